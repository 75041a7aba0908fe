import { readdirSync, readFileSync } from "node:fs";
import { expect, test } from "vitest";

const folder = "app/_templates";
const templates = readdirSync(folder, { recursive: true, encoding: "utf8" }).filter((name) =>
  /\.(html|ts)$/.test(name),
);

test.each(templates.filter((name) => !name.includes(".test.")))("%s escapes what it inserts", (name) => {
  // "{{ }}" leaves `Markup` as it is, so nothing needs the raw form.
  expect(readFileSync(`${folder}/${name}`, "utf8")).not.toContain("<%=");
});
