import { decodeEntities } from "../format";

/** A word that ends in one of these is an address even without "http://". */
const topLevelParts = new Set(
  "com de org jp uk net edu cn it mo fr ru nl pl ca cz ch au br kr us se at dk es be no tw hu info fi tv biz gov int mil pro co".split(
    " ",
  ),
);

/** The most addresses that are looked for in one text, so that no text takes long. */
const mostAddresses = 499;

export interface WebAddress {
  /** The address without its scheme. */
  address: string;
  secure: boolean;
  start: number;
  end: number;
}

/** The characters of words, in every language. */
const letters = String.raw`\p{L}\p{M}\p{N}_`;
const host = String.raw`[-${letters}:%+.~#?&=]{1,256}[^.]\.(\p{L}{2,4})(?![${letters}])`;
const rest = `(?:[-${letters}@;:%+.~#?&/=,$*!()]*[-${letters}@;:%+~#?&/=$!('"])?`;

/** Entities for characters that end an address, for a text that is markup. */
const endInMarkup = /&(?:nbsp|lt|gt|quot|#\d+);/i;

/** The closing brackets behind an address that belong to it, because it has an opening one for each. */
function closingBehind(address: string, text: string, end: number): string {
  const open = address.split("(").length - address.split(")").length;
  return /^\)*/.exec(text.slice(end, end + Math.max(open, 0)))?.[0] ?? "";
}

/**
 * The web addresses of a text, in order. `marks` are characters that may be before an address; those that make it an
 * attribute's value or part of an e-mail address rule it out.
 */
export function* webAddresses(text: string, marks: string): Generator<WebAddress> {
  // Every address has a dot or a slash. Chats call this for each word, and making the pattern takes longer than using
  // it.
  if (!/[./]/.test(text)) return;
  // The app's own host may have no dot, on an inner network or a developer's machine.
  const domain = ZELTO.appSettings?.main_domain_name;
  const hosts = domain ? `${host}|${domain.replace(/[.[\]]/g, "\\$&")}(?=/)` : host;
  // The search starts only where a run of marks begins. It finds the same addresses, but is fast in long rows of dots.
  const pattern = new RegExp(`(?<![${marks}])([${marks}]*)(https?://|//|)((?:${hosts})${rest})`, "iu");
  let from = 0;
  for (let examined = 0; examined < mostAddresses; examined++) {
    const found = pattern.exec(text.slice(from));
    if (!found) return;
    const [, before = "", scheme = "", longest = "", topLevel = ""] = found;
    const cut = longest.search(endInMarkup);
    const bare = cut < 0 ? longest : longest.slice(0, cut).replace(/[.,*)]+$/, "");
    const start = from + found.index + before.length;
    const address = bare + closingBehind(bare, text, start + scheme.length + bare.length);
    const end = start + scheme.length + address.length;
    from = end;
    if (before === "." || /["'@]/.test(before)) continue;
    if (!scheme && !topLevelParts.has(topLevel)) continue;
    yield { address, secure: scheme.toLowerCase() === "https://", start, end };
  }
}

/** The last "<" that no ">" has closed, and what follows it. */
export function openTagIn(text: string): string {
  const start = text.lastIndexOf("<");
  return start > text.lastIndexOf(">") ? text.slice(start) : "";
}

/** Addresses of single videos, without the scheme and without "www.", "m." and the like. */
const videoAddresses: Record<string, RegExp> = {
  youtube:
    /^(?:youtube(?:-nocookie)?\.com\/(?:watch\/?\?(?:[^#]*&(?:amp;)?)?v=|(?:embed|v|shorts|live)\/)|youtu\.be\/)([\w-]{11})(?![\w-])/i,
  vimeo: /^vimeo(?:pro)?\.com\/(?:[\w/]+\/)?(\d+)(?!\w)/i,
  twitch: /^twitch\.tv\/(?:videos\/|(?:[^#]*[?&])video=v?)(\d+)/i,
  dailymotion: /^(?:dailymotion\.com\/(?:embed\/)?video|dai\.ly)\/([a-z\d]+)/i,
};

const players: Record<string, (id: string) => string> = {
  youtube: (id) => `https://www.youtube.com/embed/${id}?rel=0&showinfo=0&ecver=1`,
  vimeo: (id) => `https://player.vimeo.com/video/${id}`,
  // This video service wants to know the host of the page around its player.
  twitch: (id) => `https://player.twitch.tv/?video=${id}&autoplay=false&parent=${location.hostname}`,
  dailymotion: (id) => `https://www.dailymotion.com/embed/video/${id}`,
};

export const playerOf = (provider: string, id: string) => players[provider]?.(encodeURIComponent(id));

/** The provider and the id in the address of a single video. */
export function videoAt(address: string): { provider: string; id: string } | undefined {
  const bare = address.replace(/^(?:https?:)?\/\//i, "").replace(/^(?:www|m|music|player|go|touch)\./i, "");
  for (const [provider, pattern] of Object.entries(videoAddresses)) {
    const id = pattern.exec(bare)?.[1];
    // The player of this video service wants a "v" before the id.
    if (id) return { provider, id: provider === "twitch" ? `v${id}` : id };
  }
  return undefined;
}

export function playerFor(address: string): string | undefined {
  const video = videoAt(address);
  return video && playerOf(video.provider, video.id);
}

interface Collection {
  get(id: string): { get(field: string): string } | undefined;
  model: { new (attributes: object): { fetch(options: object): void }; prototype: { idAttribute: string } };
}

const asked = new Set<string>();

/**
 * The name of a room or member. If the record is not known yet, it is fetched, so that the name is there at the next
 * drawing.
 */
function nameOf(collection: Collection | undefined, id: string, field: string): string | undefined {
  const known = collection?.get(id);
  // Names are stored with entities.
  if (known) return decodeEntities()(known.get(field));
  const question = `${field} ${id}`;
  if (!collection || asked.has(question)) return undefined;
  asked.add(question);
  // Not every member may see every room: `global` keeps the refusal from being shown.
  new collection.model({ [collection.model.prototype.idAttribute]: id }).fetch({ global: false });
  return undefined;
}

export interface AppPage {
  path: string;
  /** The page's name as far as the address tells it. */
  label: string;
  /** The name of the room or member, as text. */
  name?: string;
}

/** The page of the app behind an address on the app's own host. */
export function appPage(address: string): AppPage | undefined {
  const domain = ZELTO.appSettings?.main_domain_name;
  const at = domain ? address.indexOf(`${domain}/`) : -1;
  if (!domain || at < 0) return undefined;
  const path = address.slice(at + domain.length);
  const slug = /posts\/\d+-([^/]+)$/.exec(path)?.[1];
  if (slug) return { path, label: slug.replaceAll("-", " ") };
  const { loops, profiles } = ZELTO as unknown as { loops?: Collection; profiles?: Collection };
  const room = /loops\/(\d+)\/posts/.exec(path)?.[1];
  const member = /members\/(\d+)\/profiles/.exec(path)?.[1];
  const name = room ? nameOf(loops, room, "name") : member && nameOf(profiles, member, "display_user_name");
  return { path, label: address, name: name || undefined };
}
