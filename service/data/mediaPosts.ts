/*
 * Writes posts that carry files, pictures and films. A helper first creates the post through the
 * writer and then attaches things to the returned record, so this order must stay. Film details go
 * through video(), which fills in the usual values, and posts are dated back from writer.t0.
 */
import type { AtomContent } from "../../app/types/posts.ts";
import { eventTimes } from "./eventTimes.ts";
import { day, dayOf, paragraph, type Writer } from "./writer.ts";

const sue = 1;
const rosa = 4;
const peter = 5;
const john = 7;
const ann = 12;

export function writeMediaPosts(writer: Writer): void {
  writeEverything(writer);
  writeFlats(writer);
  writeFilms(writer);
}

/**
 * The argument "more" is spread last, so a film can replace the processing 0 set here. The name
 * also decides the thumbnails: "wheel" gives wheel-1.jpg to wheel-3.jpg.
 */
const video = (name: string, duration: number, more: AtomContent = {}): AtomContent => ({
  video_name: `${name}.mp4`,
  video_size: "12 MB",
  duration,
  width: 1280,
  height: 720,
  thumbnails: [1, 2, 3].map((frame) => `pics/films/${name}-${frame}.jpg`),
  processing: 0,
  ...more,
});

/** Every field of the form has a value, the number 0 among them. */
function writeEverything(writer: Writer): void {
  const { t0 } = writer;
  // The 0 in pieces is a value and must not be taken for an empty field. The event starts six days
  // after t0 and lasts 3600 seconds, one hour.
  const post = writer.post({
    post_id: 354,
    folder_id: 302,
    user_id: rosa,
    title: "Sample 354: gear wheel",
    values: {
      note: "Keep until the customer has answered",
      serial: "GW-354",
      body: "<p>Cut on Monday, hardened on Tuesday. <b>The third tooth</b> has a scratch.</p>",
      pieces: 0,
      budget: 1234,
      checked: 1,
      // The value is stored in the encoded form of the list of choices, with a stray backslash.
      state: "In%20work\\",
      made_on: dayOf(t0 - 9 * day),
      makers: [{ user_id: john }, { group_id: 3 }],
      contact: { button_label: "Ask Rosa", id: rosa, image: "pics/members/4.png", type: "users", name: "Rosa Roem" },
      suppliers: ["S01", "S09"],
      alt_post_id: "sample-354",
      prereq_ids: ["extinguisher"],
      event_datetime: eventTimes(t0 + 6 * day, t0 + 6 * day + 3600),
      price: 12.5,
    },
    created: t0 - 8 * day,
  });
  // The five attachments go to five different fields, 1817 to 1821. form() numbers fields by
  // position, so a field added ahead of them in the form would need new numbers here.
  writer.file(post, "Measurements.xlsx", "22 KB", { field_id: 1817 });
  writer.picture(post, "tooth", { field_id: 1818 });
  writer.file(post, "Certificate.pdf", "96 KB", { field_id: 1819 });
  writer.atom(post, "videos", video("cutting", 14), { field_id: 1820, thumbnail_url: "pics/films/cutting-1.jpg" });
  writer.atom(post, "videos", video("hardening", 31), { field_id: 1821, thumbnail_url: "pics/films/hardening-1.jpg" });
}

function writeFlats(writer: Writer): void {
  // Bedrooms and baths are text, which leaves room for "Studio " and "2.5", while the price is a
  // number. The order within a row must match the names taken apart below.
  const flats: [string, string, string, string, number, string, 0 | 1][] = [
    [
      "Bright apartment near the harbor",
      "Aker Brygge",
      "2",
      "1",
      415_000,
      "Third floor, lift, balcony to the water.",
      0,
    ],
    ["Studio above the bakery", "Grünerløkka", "Studio ", "1", 198_000, "Small, warm, and it smells of bread.", 0],
    [
      "Family flat with garden",
      "Nordstrand",
      "4",
      "2.5",
      1_250_000,
      "Ten minutes by tram. Room for three bicycles.",
      0,
    ],
    ["Top floor with a view", "Majorstuen", "3", "2", 690_000, "Taken by a colleague from Turin.", 1],
  ];
  flats.forEach(([title, neighborhood, bedrooms, baths, price, text, inactive], index) => {
    // The ids run from 38001 to 38004, with ages of 1, 6, 11 and 16 days.
    const post = writer.post({
      post_id: 38001 + index,
      folder_id: 3801,
      user_id: sue,
      title,
      values: { description: paragraph(text), inactive, neighborhood, bedrooms, baths, price },
      created: writer.t0 - (index * 5 + 1) * day,
    });
    writer.picture(post, "flat", { cover: 1 });
  });
}

/** Three films: one can be played, one is still being converted, one has failed three times. */
function writeFilms(writer: Writer): void {
  // The last number is the retry count. It alone tells the film that has failed from the one still
  // being converted, as both have processing 1.
  const films: [string, string, AtomContent, number][] = [
    ["How a gear wheel is made", "wheel", { processing: 0, show_download: 1 }, 0],
    ["The new robot at work", "robot", { processing: 1 }, 1],
    ["Summer party of last year", "party", { processing: 1 }, 3],
  ];
  films.forEach(([title, name, content, ffmpeg_retry_count], index) => {
    const post = writer.post({
      post_id: 39001 + index,
      folder_id: 3901,
      user_id: index ? peter : ann,
      title,
      values: { body: paragraph("Filmed with a phone, cut in an evening.") },
      created: writer.t0 - (index + 1) * 2 * day,
    });
    // The wheel film alone gets a picture address, as its processing is 0; a 1 counts as true and
    // gives an empty one.
    const thumbnail_url = content.processing ? "" : `pics/films/${name}-1.jpg`;
    writer.atom(post, "videos", video(name, 60, content), {
      field_id: 1701,
      thumbnail_url,
      ffmpeg_retry_count,
      cover: 1,
    });
  });
}
