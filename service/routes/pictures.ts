/*
 * Answers requests for content files: an uploaded file if the organisation has one under that
 * name, otherwise a PDF, a film, captions or an SVG drawn on the spot. For a drawing the path
 * decides everything: the measures are read from its end, the rest becomes a seed, and remainders
 * of that seed choose colours and positions within the motif that the path calls for. Nothing is
 * stored between requests, so a path gives the same drawing each time.
 */
import { routes } from "../http.ts";
import { documentOf } from "./attachments.ts";
import { captions, filmFor } from "./films.ts";

const colours = ["#16a086", "#2f80c2", "#8e5bb5", "#d1603d", "#c2407a", "#4a8f3c", "#b7862a", "#50667c"];

/** A number from a text, so that the same name always gives the same picture. */
function numberFrom(text: string): number {
  // From 7, "a" gives 7 * 31 + 97 = 314, and "ab" gives 314 * 31 + 98 = 9832, so the order of the
  // characters counts. The remainder keeps the result a whole number from 0 to 100002, as the
  // remainders and shifts of the drawing functions need. An empty text gives 7.
  let number = 7;
  for (const character of text) number = (number * 31 + character.charCodeAt(0)) % 100_003;
  return number;
}

/**
 * With "slice" the drawing covers the whole area and what sticks out is cut off, so a size of
 * another ratio crops the motif instead of distorting it.
 */
const svg = (width: number, height: number, viewBox: string, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${viewBox}" preserveAspectRatio="xMidYMid slice">${content}</svg>`;

/**
 * The order of the shapes matters, because SVG paints later ones on top: long hair must come
 * before the face, and the fringe after it. The clothes use seed >> 3, since seed % 8 has already
 * set the backdrop and would give both the same colour. Seed 314 takes backdrop 314 % 8 = 2 and
 * clothes 39 % 8 = 7.
 */
function portrait(seed: number): string {
  const skins = ["#f2c9a5", "#d9a074", "#a86e48", "#7a4a2e", "#f6d8bf"];
  const hairs = ["#2d2320", "#5c3a21", "#a8732f", "#1d1d22", "#8a8a8a", "#b2492c"];
  const hair = hairs[seed % hairs.length];
  const longHair = seed % 2 === 0 ? `<path d="M27 46c0-32 46-32 46 0v30H27z" fill="${hair}"/>` : "";
  return `<rect width="100" height="100" fill="#fff"/>
    <rect width="100" height="100" fill="${colours[seed % colours.length]}" opacity=".35"/>
    ${longHair}
    <path d="M14 100c2-22 18-28 36-28s34 6 36 28z" fill="${colours[(seed >> 3) % colours.length]}"/>
    <rect x="42" y="58" width="16" height="20" rx="8" fill="${skins[seed % skins.length]}"/>
    <ellipse cx="50" cy="46" rx="18" ry="21" fill="${skins[seed % skins.length]}"/>
    <path d="M31 44c-2-26 40-26 38 0-4-9-12-12-20-12s-14 3-18 12z" fill="${hair}"/>`;
}

function landscape(seed: number): string {
  const colour = colours[seed % colours.length];
  // The far hill starts at a height from 58 to 71, and the near one 16 units lower. Seed 314 gives
  // 58 + 6 = 64 and 80.
  const hill = 58 + (seed % 14);
  return `<rect width="160" height="100" fill="${colour}" opacity=".25"/>
    <circle cx="${30 + (seed % 100)}" cy="28" r="10" fill="#fff" opacity=".9"/>
    <path d="M0 ${hill}q40-26 80 0t80-6V100H0z" fill="${colour}" opacity=".55"/>
    <path d="M0 ${hill + 16}q50-18 90 2t70-4V100H0z" fill="${colour}"/>`;
}

/**
 * There are eight colours, so one remainder settles both the colour and the tip of the cube, which
 * lies between 22 and 29.
 */
const roomIcon = (seed: number) => `<rect width="100" height="100" fill="${colours[seed % colours.length]}"/>
  <path d="M50 ${22 + (seed % 8)}l26 15v28L50 80 24 65V37z" fill="#fff" opacity=".85"/>
  <path d="M50 50l26-13M50 50v30M50 50L24 37" stroke="${colours[seed % colours.length]}" stroke-width="4" fill="none"/>`;

const letters = `font-family="Inter, Helvetica, Arial, sans-serif" font-weight="700" font-size="40" fill="#26292d"`;

/**
 * The width is also that of the view box, whose height is 56, so it must leave room for the text
 * in the content.
 */
interface Logo {
  width: number;
  content: string;
}

const acme: Logo = {
  width: 170,
  content: `<path d="M6 44L26 8l20 36h-11l-9-17-9 17z" fill="#268FCE"/><text x="54" y="43" ${letters}>Acme</text>`,
};

/** The logos of apps that belong to no organisation. */
const makersLogos: Record<string, Logo> = {
  "brevanta-welcome-logo3.png": {
    width: 234,
    content: `<rect x="4" y="10" width="28" height="24" rx="8" fill="#268FCE"/><rect x="18" y="22" width="28" height="24" rx="8" fill="#268FCE" opacity=".55"/>
      <text x="58" y="43" ${letters}>Brevanta</text>`,
  },
  "hvlogo.png": {
    width: 218,
    content: `<path d="M25 6l19 7v14c0 11-8 18-19 23C14 45 6 38 6 27V13z" fill="#970814"/><path d="M16 27l7 7 12-13" stroke="#fff" stroke-width="5" fill="none"/>
      <text x="56" y="43" ${letters}>Halvane</text>`,
  },
};

/** A light pattern for the background of the signed-out screens. */
const pattern = `<path d="M24 0l24 14v28L24 56 0 42V14zM24 56v28" fill="none" stroke="#f1f3f5"/>`;

const spinner = `<circle cx="50" cy="50" r="20" fill="none" stroke="#dfe2e6" stroke-width="5"/>
  <path d="M50 30a20 20 0 0 1 20 20" fill="none" stroke="#8c8e91" stroke-width="5" stroke-linecap="round">
  <animateTransform attributeName="transform" type="rotate" from="0 50 50" to="360 50 50" dur="0.9s" repeatCount="indefinite"/></path>`;

const stores: Record<string, string> = {
  "app_store.svg": "App Store",
  "play_store.png": "Google Play",
  "mas2.svg": "Mac App Store",
  "win.svg": "Windows Store",
};

const badge = (store: string) => `<rect width="300" height="90" rx="14" fill="#1b1d20"/>
  <path d="M48 24v28m-13-12l13 13 13-13M32 66h32" stroke="#fff" stroke-width="5" fill="none" stroke-linecap="round" stroke-linejoin="round"/>
  <g font-family="Inter, sans-serif" fill="#fff"><text x="84" y="35" font-size="15">Get it on</text>
  <text x="84" y="65" font-size="26" font-weight="600">${store}</text></g>`;

interface Size {
  width: number;
  height: number;
}

/**
 * The size that a picture's name asks for before its ending: "_80c80" cropped, "_100x100" fitted, "_1200x0" as high as
 * it comes.
 */
function sizeIn(path: string, whole: Size): Size {
  // A name without measures makes every part undefined, hence a width of NaN, and the whole size
  // is returned. A width of 0 ends the same way, and so do measures of more than four digits,
  // which the pattern does not match.
  const [, width, kind, height] = /_(\d{1,4})([cx])(\d{1,4})\.\w+$/.exec(path) ?? [];
  const box = { width: Number(width), height: Number(height) };
  if (!box.width) return whole;
  // A height of 0 would make the scale 0, so it is replaced by infinity and the width alone
  // decides. From 960 by 600, "_1200x0" gives scale 1.25 and 1200 by 750, while "_480x480" takes
  // the smaller of 0.5 and 0.8 and gives 480 by 300.
  const scale = Math.min(box.width / whole.width, box.height / whole.height || Number.POSITIVE_INFINITY);
  return kind === "c" ? box : { width: Math.round(whole.width * scale), height: Math.round(whole.height * scale) };
}

function draw(path: string): string {
  // Measures and ending are cut off before the seed is made, so "12_80c80.png" and "12.png" in one
  // folder show the same face.
  const seed = numberFrom(path.replace(/(_\d+[cx]\d+)?\.\w+$/, ""));
  const square = sizeIn(path, { width: 200, height: 200 });
  if (path.includes("load.gif")) return svg(150, 150, "0 0 100 100", spinner);
  const store = stores[path.slice(path.lastIndexOf("/") + 1)];
  if (store) return svg(300, 90, "0 0 300 90", badge(store));
  if (path.endsWith("login-pattern.png")) return svg(48, 84, "0 0 48 84", pattern);
  // Matches anywhere in the path, and comes before the tests for members and rooms. A logo whose
  // file name is not in the table becomes that of Acme.
  if (path.includes("logo")) {
    const { width, content } = makersLogos[path.slice(path.lastIndexOf("/") + 1)] ?? acme;
    return svg(width, 56, `0 0 ${width} 56`, content);
  }
  if (path.includes("/members/")) return svg(square.width, square.height, "0 0 100 100", portrait(seed));
  if (/\/pics\/(\w?\d+|icon)[._]|favicon/.test(path))
    return svg(square.width, square.height, "0 0 100 100", roomIcon(seed));
  const { width, height } = sizeIn(path, { width: 960, height: 600 });
  return svg(width, height, "0 0 160 100", landscape(seed));
}

/** The content host. Its pictures and documents are generated, whatever endings their names have. */
export const pictures = routes((app) => {
  app.get("*", async (c) => {
    const headers = { "content-type": "image/svg+xml", "cache-control": "max-age=86400" };
    const path = c.req.path.startsWith("/fullIcon/") ? "/cdn/pics/icon.png" : decodeURIComponent(c.req.path);
    // Uploads are stored under names without "/cdn/" and without measures: "/cdn/pics/a_80c80.png"
    // is looked up as "pics/a.png". The file is then sent in its own size.
    const uploaded = c
      .get("service")
      .organisation.files.get(path.replace("/cdn/", "").replace(/_\d+[cx]\d+(?=\.\w+$)/, ""));
    // An upload of no bytes counts as absent, so a generated picture takes its place.
    if (uploaded?.size) {
      // The local content host has the app's own origin, so uploaded pages must not run with the app's rights.
      const isPage = /html|xml/.test(uploaded.type);
      // The test above also catches SVG, whose type is "image/svg+xml". For other types the policy
      // is false, and spreading false adds no header.
      const policy = isPage && { "content-security-policy": "sandbox" };
      return c.body(await uploaded.arrayBuffer(), 200, { "content-type": uploaded.type, ...policy });
    }
    if (path.endsWith(".pdf")) {
      const title = path.slice(path.lastIndexOf("/") + 1, -".pdf".length);
      // The type must follow the spread headers, or the SVG type would win.
      return c.body(documentOf(title), 200, { ...headers, "content-type": "application/pdf" });
    }
    if (path.endsWith(".mp4")) return filmFor(c.req.raw);
    if (path.endsWith(".vtt")) return c.body(captions, 200, { ...headers, "content-type": "text/vtt" });
    return c.body(draw(path), 200, headers);
  });
});
