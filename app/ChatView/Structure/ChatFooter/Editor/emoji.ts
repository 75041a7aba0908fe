import type { EmojiMartData } from "@emoji-mart/data";
import json from "@emoji-mart/data/sets/15/native.json";

export const emojiData = json as unknown as EmojiMartData;

export interface Emoji {
  /** ":smile:" */
  colons: string;
  native: string;
  words: string[];
}

const emojis: Emoji[] = Object.values(emojiData.emojis).map(({ id, keywords, skins }) => ({
  colons: `:${id}:`,
  native: skins[0]?.native ?? "",
  words: [id, ...id.split(/[_-]/), ...keywords].map((word) => word.toLowerCase()),
}));

/** Some emoticons belong to several emoji. These are the ones that people mean. */
const usual: Record<string, string> = { ":)": "🙂", ":D": "😀", ":(": "😞", ":'(": "😢", "<3": "❤️" };

const emoticons = new Map(
  Object.values(emojiData.emojis).flatMap(({ emoticons = [], skins }) =>
    emoticons.map((emoticon) => [emoticon, skins[0]?.native ?? ""] as const),
  ),
);
for (const [emoticon, native] of Object.entries(usual)) emoticons.set(emoticon, native);

/** The emoji of an emoticon, such as ":)". Those like "C:" and "8)" have none: they are drives and points of a list. */
export const emojiOfEmoticon = (word: string): string | undefined =>
  /^[a-z\d]/i.test(word) ? undefined : emoticons.get(word);

const mostFound = 50;

/** The emoji with a name or a keyword that begins with the text; one with exactly that name comes first. */
export function searchEmoji(text: string): Emoji[] {
  const typed = text.toLowerCase();
  const rank = ({ words: [id = "", ...others] }: Emoji) => {
    if (id === typed) return 0;
    if (id.startsWith(typed)) return 1;
    return others.some((word) => word.startsWith(typed)) ? 2 : 3;
  };
  const found = emojis.map((emoji) => ({ emoji, place: rank(emoji) })).filter(({ place }) => place < 3);
  return found
    .toSorted((one, other) => one.place - other.place)
    .slice(0, mostFound)
    .map(({ emoji }) => emoji);
}
