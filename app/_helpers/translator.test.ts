/*
 * Checks the order of lookup: the phrases passed in come first, then the client's own texts, then
 * the key itself.
 */
import { expect, test } from "vitest";
import { createTranslator } from "./translator";

test("the client's own words stand in for phrases that the language map does not have", () => {
  const { t } = createTranslator({ save: "Sichern", reload: "Neu laden" });
  expect([t("save"), t("reload"), t("suggestions"), t("nobody knows")]).toEqual([
    "Sichern",
    "Neu laden",
    "Suggestions",
    "nobody knows",
  ]);
});
