export const theme_color_a_default = "#268fce";

export const monthNames = ["Jan", "Feb", "Mar", "Apr", "May", "June", "July", "Aug", "Sept", "Oct", "Nov", "Dec"];

// Colours

interface Rgb {
  r: number | string;
  g: number | string;
  b: number | string;
}

const toHex = (channels: number[]) =>
  `#${channels.map((channel) => Math.round(channel).toString(16).padStart(2, "0")).join("")}`;

export function hexToRGB(colour: string): Record<keyof Rgb, number> {
  const channels = /^#?([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(colour)?.slice(1);
  if (!channels) throw new Error(`Not a colour of six digits: ${colour}`);
  const [r = 0, g = 0, b = 0] = channels.map((channel) => Number.parseInt(channel, 16));
  return { r, g, b };
}

export function hexToRGBA(colour: unknown, alpha: number | string): string {
  const { r, g, b } = hexToRGB(String(colour));
  return `rgba(${r},${g},${b},${alpha})`;
}

export function rgbToHex(colour: string): string {
  const channels = /^rgb\((\d{1,3}), *(\d{1,3}), *(\d{1,3})\)$/.exec(colour)?.slice(1);
  if (!channels) throw new Error(`Not of the form rgb(…): ${colour}`);
  return toHex(channels.map(Number));
}

/** The text colour that is readable on a background. */
export function getContrast({ r, g, b }: Rgb): "#333" | "#FFF" {
  return Math.round((299 * Number(r) + 587 * Number(g) + 114 * Number(b)) / 1000) > 125 ? "#333" : "#FFF";
}

export const getTextColorFromColor = (colour: string) => getContrast(hexToRGB(colour));

export const getTextColorBasedOffThemeA = () =>
  getTextColorFromColor(ZELTO.appSettings?.theme_color_a || theme_color_a_default);

/** Mixes a colour: towards black for a negative fraction, towards white for a positive one. */
export function shadeColor(colour: string, fraction: number): string {
  const target = fraction < 0 ? 0 : 255;
  return toHex(Object.values(hexToRGB(colour)).map((c) => c + Math.round((target - c) * Math.abs(fraction))));
}

/** Each channel lighter or darker by a fraction of itself. */
export function colorLuminance(colour: string, fraction = 0): string {
  const digits = String(colour).replace(/[^\da-f]/gi, "");
  const sixDigits = digits.length < 6 ? digits.slice(0, 3).replace(/./g, "$&$&") : digits.slice(0, 6);
  return toHex(Object.values(hexToRGB(sixDigits)).map((c) => Math.min(Math.max(0, c + c * fraction), 255)));
}

/** Which of the twelve background colours ("cBG1" to "cBG12") a text gets by its first letter. */
export const getColorAlpha = (text: unknown) =>
  typeof text === "string" && text !== "" ? (text.charCodeAt(0) % 12) + 1 : 1;

// Dates. The service's times are Unix seconds; a missing time gives an empty text.

/** The reader's time zone on that day, in English: the names in other languages do not abbreviate to what people know. */
const zoneOn = (date: Date) =>
  new Intl.DateTimeFormat("en-US", { timeZoneName: "long" }).format(date).replace(/.*, (.*)/, "($1)");

/** The short name of a time zone: "CEST" from "… (Central European Summer Time)". */
export function tzAbbr(date: Date | string = new Date()): string | null {
  const text = typeof date === "string" ? date : zoneOn(date);
  const [, inParentheses, atTheEnd] = /\(([^()]*)\)$|([A-Z]+) \d{4}$/.exec(text) ?? [];
  // Zones without a name are called by their distance: "GMT-05:00".
  const capitals = (inParentheses ?? atTheEnd ?? "")
    .replace("European Standard", "European")
    .replace(/[^A-Z\d:+-]-?/g, "");
  return capitals === "CUT" ? "UTC" : capitals || null;
}

type Seconds = number | string | null | undefined;

/**
 * Writes days in UTC. A day that a member picked is stored as the midnight at which it begins for them: east of
 * Greenwich that is still the day before in UTC.
 */
function written(seconds: Seconds, write: (date: Date) => string): string {
  if (!Number(seconds)) return "";
  const date = new Date(Number(seconds) * 1000);
  const [year, month, day] = [date.getFullYear(), date.getMonth(), date.getDate()];
  const wasPicked = date.getTime() === new Date(year, month, day).getTime();
  return write(wasPicked ? new Date(Date.UTC(year, month, day)) : date);
}

export const unixDateToISODate = (seconds: Seconds) => written(seconds, (date) => date.toISOString().slice(0, 10));

export const unixDateToSlashDate = (seconds: Seconds) =>
  written(seconds, (date) => `${date.getUTCMonth() + 1}/${date.getUTCDate()}/${date.getUTCFullYear()}`);

export const unixDateToAbrDate = (seconds: Seconds, withYear = false) =>
  written(seconds, (date) => {
    const day = `${monthNames[date.getUTCMonth()]} ${date.getUTCDate()}`;
    return withYear ? `${day}, ${date.getUTCFullYear()}` : day;
  });

/** The last midnight. */
export const unixStartOfDayTimestamp = () => new Date().setHours(0, 0, 0, 0) / 1000;

function partsOfSlashDate(text: string): [year: number, month: number, day: number] | undefined {
  const [, month, day, year] = /^(\d{1,2})\/(\d{1,2})\/(\d{4})$/.exec(text) ?? [];
  return month ? [Number(year), Number(month) - 1, Number(day)] : undefined;
}

export function slashDateToUnixDate(text: string): number | "" {
  const parts = partsOfSlashDate(text);
  return parts ? new Date(...parts).getTime() / 1000 : "";
}

/** Writes a day as the search wants it; false for a text that is no day. */
export function niceDate(text: string): string | false {
  const parts = partsOfSlashDate(text);
  if (parts) return new Date(Date.UTC(...parts)).toISOString().slice(0, 10);
  return /^\d{4}-\d{1,2}-\d{1,2}$/.test(text) && text;
}

// Numbers

export const commaNumber = (number: number | string) => String(number).replace(/\B(?=(\d{3})+(?!\d))/g, ",");

export function commaNumberK(number: number | string): string {
  const value = Number(number);
  if (value > 999_999) return `${Math.floor(value / 10_000) / 100}M`;
  if (value > 999) return `${Math.floor(value / 10) / 100}K`;
  return commaNumber(number);
}

export function fileSize(bytes: number): string {
  if (bytes >= 2 ** 30) return `${Math.round(bytes / 2 ** 30)}GB`;
  if (bytes >= 2 ** 20) return `${Math.round(bytes / 2 ** 20)}MB`;
  return bytes >= 1024 ? `${Math.round(bytes / 1024)}KB` : `${Math.round(bytes)}b`;
}

export const isPositiveInteger = (text: string) => /^\d+$/.test(text);

// Text

/** The text of markup. A template's content is parsed only: no picture in it loads, no script runs. */
export function stripTags(markup: unknown): string {
  const text = String(markup ?? "");
  if (!/[<&]/.test(text)) return text;
  const template = document.createElement("template");
  template.innerHTML = text;
  return template.content.textContent;
}

export { stripTags as strip };

export function truncate(text: string, length: number): string {
  if (text.length <= length) return text;
  const nextSpace = text.indexOf(" ", length);
  let cut = nextSpace > 0 ? text.slice(0, nextSpace) : text;
  const lastSpace = cut.lastIndexOf(" ");
  if (cut.length > length && lastSpace > 0) cut = cut.slice(0, lastSpace);
  return `${cut}...`;
}

/** Makes a function that turns "&amp;" into "&". Tags stay text. */
export const decodeEntities = () => (text: unknown) =>
  String(text ?? "").replace(/&(#\d+|#x[\da-f]+|[a-z][\da-z]*);?/gi, (reference) => stripTags(reference));

const capitalised = (word: string) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase();
const words = /[\p{L}\p{N}_]\S*/gu;

export const toTitleCase = (text: string) => text.replace(words, capitalised);

/** The parts of a word are joined by "/", whatever separated them before. */
export const toTitleCaseMultiple = (text: string, separator: string) =>
  text.replace(words, (word) => word.split(separator).map(capitalised).join("/"));

// Records

export function isJsonString(text: string): boolean {
  try {
    return typeof JSON.parse(text) === "object";
  } catch {
    return false;
  }
}

/** Also reads a record in script style, `{name: 'x', size: "2"}`, as far as its values are quoted. */
export function jsParseToJson(text: string): unknown {
  if (isJsonString(text)) return JSON.parse(text);
  const pairs = text.split(",").flatMap((piece) => {
    const [quoted] = /(["'])(\\.|(?!\1)[^\\])*\1/.exec(piece) ?? [];
    const key = (piece.split(":")[0] ?? "").replace(/^[\r\n\t {}↵]+|[\r\n\t {}↵]+$/g, "");
    return quoted && key ? [[key, quoted.replace(/^["']+|["']+$/g, "")]] : [];
  });
  return Object.fromEntries(pairs);
}

export function checkNested(record: unknown, ...path: string[]): boolean {
  let current = record;
  for (const key of path) {
    if (!current || !Object.hasOwn(current, key)) return false;
    current = (current as Record<string, unknown>)[key];
  }
  return true;
}

interface FieldEntry {
  value?: unknown;
  used?: boolean;
}

interface WithForm {
  content?: { form?: Record<string, FieldEntry | undefined> };
}

/**
 * The value of a post's field, passed through another member of `y` when one is named. Marks the field as used, so
 * that the list of the remaining fields leaves it out.
 */
export function getField(name: string, post: WithForm, converter?: string): unknown {
  const field = post.content?.form?.[name];
  if (!field?.value) return undefined;
  field.used = true;
  if (!converter) return field.value;
  return (ZELTO.y as unknown as Record<string, (value: unknown) => unknown>)[converter]?.(field.value);
}

/** The label of a field for a place. Labels are one text, or a record of texts by place. */
export function getLabel(place: string, label: unknown): unknown {
  return label && typeof label === "object" ? ((label as Record<string, unknown>)[place] ?? "") : label;
}

export interface Choice {
  /** The choice as posts store it. */
  key: string;
  /** The same choice as the form has it, encoded. */
  value: string;
}

/** The choices of a field. Form builders write them encoded, older forms have plain text. */
export function keyValue(values: string | number | null | undefined): Choice[] {
  if (values === null || values === undefined) return [];
  return String(values)
    .split(",")
    .map((value) => ({ key: decodeURIComponentSafe(value).replaceAll("\\", ""), value }));
}

/**
 * Decodes piece by piece, so that one bad escape leaves the rest readable. Two-byte letters of the Cyrillic range are
 * pieces of their own. With `mode` 1 a bad piece gets its loose percent signs escaped.
 */
export function decodeURIComponentSafe(text: unknown, mode = 0): string {
  return String(text ?? "")
    .split(/(%d[01]%..)/)
    .map((piece) => {
      try {
        return decodeURIComponent(piece);
      } catch {
        return mode ? piece.replace(/%(?!\d)/g, "%25") : piece;
      }
    })
    .join("");
}

// Addresses

export function appendParamToUrl(address: string, params: Record<string, string>): string {
  const pairs = Object.entries(params).map(
    ([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`,
  );
  if (pairs.length === 0) return address;
  return `${address}${address.includes("?") ? "&" : "?"}${pairs.join("&")}`;
}

/** Sets the last parameter of that name, or adds one. "&", "=", "?" and "/" in the value stay as they are. */
export function appendUrlParam(name: string, value: string, address: string): string {
  const [base, query] = address.split("?");
  const params = query ? query.split("&") : [];
  const param = `${encodeURI(name)}=${encodeURI(value)}`;
  const index = params.findLastIndex((each) => each.split("=")[0] === encodeURI(name));
  params.splice(index < 0 ? params.length : index, 1, param);
  return `${base}?${params.join("&")}`;
}

export function parseQueryString(query?: string): Record<string, string | undefined> {
  if (!query) return {};
  let decoded = query;
  try {
    decoded = decodeURI(query);
  } catch {
    // A saved search may hold a lone "%", which cannot be decoded. It is read as it is.
  }
  return Object.fromEntries(
    decoded.split("&").map((part) => {
      const [name, value, ...others] = part.split("=");
      return [name, others.length === 0 ? value : undefined];
    }),
  );
}

/** The value of the last parameter with that name in the page's address, or null. */
export function findGetParameter(name: string): string | null {
  let found: string | null = null;
  for (const pair of location.search.slice(1).split("&")) {
    const [key, ...value] = pair.split("=");
    if (key === name) found = decodeURIComponentSafe(value.join("="));
  }
  return found;
}
