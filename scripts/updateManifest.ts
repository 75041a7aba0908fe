import { createHash } from "node:crypto";
import type { Plugin } from "vite";

/** "2021.02.24-03.04.22" */
const stamp = (time: Date) =>
  time.toISOString().slice(0, 19).replaceAll("-", ".").replaceAll(":", ".").replace("T", "-");

const hash = (content: string | Uint8Array) => createHash("sha256").update(content).digest("hex");

/**
 * Installed phone apps fetch new bundles by themselves. `update.json` tells their shell where to look and which release
 * it has; `update-files.json` lists the files, so that it fetches only those that changed. The source is set when the
 * client is built, like the values of `app/settings.ts`.
 */
export function updateManifest(): Plugin {
  let source = "";
  return {
    name: "update-manifest",
    apply: "build",
    configResolved({ env }) {
      source = env.VITE_UPDATE_SOURCE ?? "https://updates.brevanta.example/phone";
    },
    generateBundle: {
      order: "post",
      handler(_options, bundle) {
        const files = Object.values(bundle).map((file) => ({
          file: file.fileName,
          hash: hash(file.type === "chunk" ? file.code : file.source),
        }));
        const manifest = { content_url: source, release: stamp(new Date()), min_native_interface: 1, update: "resume" };
        for (const [fileName, content] of Object.entries({ "update.json": manifest, "update-files.json": files })) {
          this.emitFile({ type: "asset", fileName, source: JSON.stringify(content, null, 2) });
        }
      },
    },
  };
}
