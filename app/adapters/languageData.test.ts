/*
 * Checks languageData against FullCalendar's real language data: English yields nothing, "pt_BR"
 * matches despite its underscore, and "zh" falls back to an entry with a region.
 */
import { expect, it, vi } from "vitest";
import { languageData } from "./languageData";

it.each([
  ["en", undefined, undefined],
  ["de", "Heute", 1],
  ["fr", "Aujourd'hui", 1],
  ["es", "Hoy", 1],
  ["pt_BR", "Hoje", undefined],
  ["zh", "今天", 1],
])("in %s calendars say %s, and weeks begin on day %s", async (language, today, firstDay) => {
  vi.stubGlobal("ZELTO", { ___: { locale: () => language } });
  const data = await languageData();
  expect([data?.todayText, data?.week?.dow]).toEqual([today, firstDay]);
});
