import type { LocaleInput } from "fullcalendar";

/** The captions of a calendar, and as `dow` the day on which weeks begin, counted from Sunday. */
type LanguageData = LocaleInput & { week?: { dow: number } };

/** How calendars look in the member's language. English needs no data. If it cannot be loaded, calendars are in English. */
export async function languageData(): Promise<LanguageData | undefined> {
  const language = ZELTO.___.locale().toLowerCase().replace("_", "-");
  if (language === "en") return undefined;
  const { default: known } = await import("fullcalendar/locales-all").catch(() => ({ default: [] as LanguageData[] }));
  // French and Spanish are there twice: first as in America, then as in Europe.
  const find = (code?: string) => known.findLast((each) => each.code === code);
  // Chinese is there only with a region.
  return find(language) ?? find(language.split("-")[0]) ?? known.find(({ code }) => code?.startsWith(`${language}-`));
}
