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
 * with it is a file of its own. So is the code of the post page, because members tap a post right after the first list.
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
    // The chat does not wait for the post page either.
    const elsewhere = new Set([...later, ...reach(graph, "app/AppLoader/Chat.tsx")]);
    for (const module of reach(graph, "app/controllers/PostView/page/index.ts")) {
      if (!files.has(module) && !elsewhere.has(module)) files.set(module, "post");
    }
  }
  return files.get(id) ?? null;
}

/** Tells the page's head which files the client begins with, so that it asks for them in the best order. */
export const filesInHead = (): Plugin => ({
  name: "files-in-head",
  transformIndexHtml: {
    order: "post",
    handler(page, { bundle = {} }) {
      const chunks = Object.values(bundle).filter((file) => file.type === "chunk");
      const listed = new Set<string>();
      const add = (chunk?: (typeof chunks)[number]) => {
        if (!chunk || listed.has(chunk.fileName)) return;
        for (const file of [chunk.fileName, ...(chunk.viteMetadata?.importedCss ?? [])]) listed.add(file);
        for (const name of chunk.imports) add(chunks.find(({ fileName }) => fileName === name));
      };
      return page.replace(/\["files of (\w+)"\]/g, (_, wanted) => {
        const before = listed.size;
        add(chunks.find(({ name }) => name === wanted));
        return JSON.stringify([...listed].slice(before).map((file) => `/${file}`));
      });
    },
  },
});
