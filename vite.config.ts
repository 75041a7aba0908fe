/*
 * Configures Vite for the development server, the preview and the build, with the local service
 * added as a plugin. Both servers share one port and, being strict about it, stop with an error if
 * it is taken instead of trying the next.
 */
import { fileURLToPath } from "node:url";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";
import { frameIcons } from "./scripts/frameIcons.ts";
import { filesInHead, startFile } from "./scripts/startFiles.ts";
import { updateManifest } from "./scripts/updateManifest.ts";
import { localService } from "./service/index.ts";

/**
 * Resolves against this config's own location, so the aliases do not depend on the directory Vite
 * is started from.
 */
const inProject = (path: string) => fileURLToPath(new URL(path, import.meta.url));
const port = Number(process.env.PORT ?? 4000);

export default defineConfig({
  plugins: [react(), frameIcons(), filesInHead(), localService(), updateManifest()],
  resolve: { alias: { app: inProject("app"), "object.entries": inProject("app/polyfills/objectEntries.cjs") } },
  server: { port, strictPort: true },
  preview: { port, strictPort: true },
  // The manifest says what each screen fetches; `scripts/sizes.js` reads it.
  build: {
    target: "es2022",
    chunkSizeWarningLimit: 700,
    manifest: true,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      output: {
        codeSplitting: { groups: [{ name: startFile, debugName: "start" }], includeDependenciesRecursively: false },
      },
    },
  },
});
