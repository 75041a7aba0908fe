import { resolve } from "node:path";
import type { Plugin } from "vite";

interface Graph {
  getModuleInfo(id: string): { importedIds: string[]; dynamicallyImportedIds: string[] } | null;
}

const pathOf = (file: string) => resolve(import.meta.dirname, "..", file);

/** The modules that a module brings along, with `isWhole` also those that it fetches later. */
function reach(graph: Graph, start: string, isWhole = false): Set<string> {
  const found = new Set<string>();
  const waiting = [pathOf(start)];
  for (let id = waiting.pop(); id !== undefined; id = waiting.pop()) {
    const module = found.has(id) ? null : graph.getModuleInfo(id);
    found.add(id);
    if (module) waiting.push(...module.importedIds, ...(isWhole ? module.dynamicallyImportedIds : []));
  }
  return found;
}

let files: Map<string, string> | undefined;

/**
 * Names the file for a module. What each page begins with is one file, and the signed-in shell another one: on a slow
 * line each further file costs as much as a big one. The little that the sign-in view or a phone's bridge shares with
 * the shell is in the first file, so that neither waits for the shell. What only the sign-in view's further pages share
 * with it is a file of its own. The modules that fetch others have their own files, too.
 */
export function startFile(id: string, graph: Graph): string | null {
  if (!files) {
    const [index, shell, login] = ["app/index.ts", "app/AppLoader/AppLoader.tsx", "app/LoginView/index.ts"];
    const first = reach(graph, index);
    const beside = [reach(graph, "app/_classes/ZeltoNativeBridge.ts"), reach(graph, login)];
    const later = reach(graph, login, true);
    const fileFor = (module: string) => {
      if (first.has(module) || beside.some((other) => other.has(module))) return "start";
      return later.has(module) ? "shared" : "shell";
    };
    files = new Map([...first, ...reach(graph, shell)].map((module) => [module, fileFor(module)]));
    for (const entry of [index, shell]) files.delete(pathOf(entry));
  }
  return files.get(id) ?? null;
}

/** Tells the page's head which files the signed-in shell has, so that they are fetched together with the first ones. */
export const shellFilesInHead = (): Plugin => ({
  name: "shell-files-in-head",
  transformIndexHtml: {
    order: "post",
    handler(page, { bundle = {} }) {
      const chunks = Object.values(bundle).filter((file) => file.type === "chunk");
      const files = new Set<string>();
      const add = (chunk?: (typeof chunks)[number]) => {
        if (!chunk || files.has(chunk.fileName)) return;
        files.add(chunk.fileName);
        for (const style of chunk.viteMetadata?.importedCss ?? []) files.add(style);
        for (const name of chunk.imports) add(chunks.find(({ fileName }) => fileName === name));
      };
      add(chunks.find(({ facadeModuleId }) => facadeModuleId === pathOf("app/AppLoader/AppLoader.tsx")));
      const missing = [...files].filter((file) => !page.includes(file)).map((file) => `/${file}`);
      return page.replace('["shell files"]', JSON.stringify(missing));
    },
  },
});
