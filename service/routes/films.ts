import { readFileSync } from "node:fs";

/** A film of gears that lasts one minute. It is sent for every video. */
const film = readFileSync(new URL("../data/gears.mp4", import.meta.url));

/** Sends the film, or a part of it: players ask for parts when somebody jumps. */
export function filmFor(request: Request): Response {
  const headers = { "content-type": "video/mp4", "accept-ranges": "bytes" };
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.get("range") ?? "") ?? [];
  if (first === undefined) return new Response(film, { headers });
  const from = Number(first);
  const to = Math.min(Number(last || film.length), film.length - 1);
  const range = `bytes ${from}-${to}/${film.length}`;
  return new Response(film.subarray(from, to + 1), { status: 206, headers: { ...headers, "content-range": range } });
}

export const captions = `WEBVTT

00:00.000 --> 00:08.000
Two gears that fit turn without a sound.

00:08.000 --> 00:16.000
The small one turns twice as fast.

00:16.000 --> 01:00.000
If yours are louder: a ticket in the support desk is enough.
`;
