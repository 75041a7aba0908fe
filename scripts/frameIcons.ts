import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";
import { resolve } from "node:path";
import subsetFont from "subset-font";
import type { Plugin } from "vite";

const root = resolve(import.meta.dirname, "..");
const sheet = resolve(root, "app/_css/frameIcons.css");
const folder = resolve(root, "node_modules/.cache/frame-icons");
const fonts = { regular: "fa-regular-400.woff2", solid: "fa-solid-900.woff2" };

/** The characters behind the icons that the sheet names: "\f086", or a character itself. */
const charactersIn = (css: string): string[] =>
  [...css.matchAll(/--fa: "(?:\\([0-9a-f]+)|(.))"/g)].map(([, code, character]) =>
    code ? String.fromCodePoint(Number.parseInt(code, 16)) : (character as string),
  );

/**
 * Makes small fonts of the icons that `frameIcons.css` names. They are there with the first list; the whole fonts, which
 * weigh fifteen times as much, come when another icon needs them.
 */
export const frameIcons = (): Plugin => ({
  name: "frame-icons",
  enforce: "pre",
  async config() {
    const characters = charactersIn(readFileSync(sheet, "utf8")).join("");
    const { resolve: find } = createRequire(import.meta.url);
    mkdirSync(folder, { recursive: true });
    for (const [name, file] of Object.entries(fonts)) {
      const whole = readFileSync(find(`@fortawesome/fontawesome-free/webfonts/${file}`));
      writeFileSync(resolve(folder, `${name}.woff2`), await subsetFont(whole, characters, { targetFormat: "woff2" }));
    }
    return { resolve: { alias: { "frame-icons": folder } } };
  },
  transform: {
    filter: { id: /frameIcons\.css$/ },
    handler(css) {
      const codes = charactersIn(css).map((character) => `U+${character.codePointAt(0)?.toString(16)}`);
      return { code: css.replaceAll("U+f000", [...new Set(codes)].join(", ")), map: null };
    },
  },
});
