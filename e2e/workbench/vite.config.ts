import { defineConfig, mergeConfig } from "vite";
import client from "../../vite.config.ts";

/** The workbench is built beside the client, never into it. */
export default defineConfig(
  mergeConfig(client, {
    base: "/workbench/",
    build: {
      outDir: "test-results/workbench",
      emptyOutDir: true,
      rollupOptions: { input: "e2e/workbench/index.html" },
    },
  }),
);
