/*
 * Lets Vitest resolve app imports and limits tests to app and service.
 */
import { fileURLToPath } from "node:url";
import { defineConfig } from "vitest/config";

export default defineConfig({
  resolve: { alias: { app: fileURLToPath(new URL("app", import.meta.url)) } },
  test: { include: ["app/**/*.test.{ts,tsx}", "service/**/*.test.ts"] },
});
