import type { LanguageMap } from "app/types/appSettings";
import Polyglot from "node-polyglot";
import { ownTexts } from "./ownTexts";

type Values = Record<string, unknown> & { smart_count?: number };

export interface Translator {
  /**
   * The phrase of a key with its values filled in; a bare number is the value of `smart_count`. An unknown key is
   * returned as it is.
   */
  t(key: string, values?: Values | number): string;
  locale(): string;
}

declare global {
  interface Zelto {
    /**
     * Exists once the first settings have arrived. Look phrases up when they are drawn: it changes with the language.
     */
    ___: Translator;
  }
}

export function createTranslator(phrases: LanguageMap = {}, locale?: string): Translator {
  if (locale) document.documentElement.lang = locale.replace("_", "-");
  const book = new Polyglot({ phrases: { ...ownTexts, ...phrases }, locale, onMissingKey: (key) => key });
  return { t: (key, values) => book.t(key, values as never), locale: () => book.locale() };
}

/** The phrase of a key, in the member's present language: call it when a text is drawn, never while a module loads. */
export const t: Translator["t"] = (key, values) => ZELTO.___.t(key, values);
