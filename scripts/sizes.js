/** What screens cost to fetch, by the last build's own import graph: script and style in kB, gzip. */
import { readFileSync } from "node:fs";
import { gzipSync } from "node:zlib";

const limits = { "Sign-in view": 139, "First list": 312 };

/** All screens by what they add: the first two by everything, the others to the first list. */
export function readSizes(folder = "dist") {
  const chunks = JSON.parse(readFileSync(`${folder}/.vite/manifest.json`, "utf8"));
  const filesOf = (...keys) => {
    const seen = new Set();
    const files = new Set();
    const visit = (key) => {
      if (seen.has(key)) return;
      seen.add(key);
      const { file, css = [], imports = [] } = chunks[key];
      for (const each of [file, ...css]) files.add(each);
      imports.forEach(visit);
    };
    keys.forEach(visit);
    return files;
  };
  const weigh = (files) =>
    Math.round([...files].reduce((sum, file) => sum + gzipSync(readFileSync(`${folder}/${file}`)).length, 0) / 1000);

  const [start, shell] = ["start", "shell"].map((name) => Object.keys(chunks).find((key) => chunks[key].name === name));
  const firstList = filesOf(start, shell);
  const first = {
    "Sign-in view": weigh(filesOf(start, "app/LoginView/index.ts")),
    "First list": weigh(firstList),
  };
  const later = Object.entries(chunks)
    .filter(([key, { isDynamicEntry }]) => isDynamicEntry && !key.includes("LoginView/index"))
    .map(([key]) => [key, weigh([...filesOf(key)].filter((file) => !firstList.has(file)))])
    .sort(([, one], [, other]) => other - one);
  return { first, later };
}

/** Prints them, and says whether the first screens keep to their limits. */
export function reportSizes() {
  const { first, later } = readSizes();
  for (const [screen, size] of Object.entries(first)) {
    console.log(`${screen}: ${size} kB of ${limits[screen]}, ${limits[screen] - size} left`);
  }
  const big = later.filter(([, size]) => size > 0);
  console.log(`Fetched when opened: ${big.map(([key, size]) => `${key} ${size}`).join(", ")}`);
  return Object.entries(first).every(([screen, size]) => size <= limits[screen]);
}

if (process.argv[1]?.endsWith("sizes.js") && !reportSizes()) process.exitCode = 1;
