/*
 * Builds the messages that the chat rooms start with. The writers run one after the other on a
 * shared collector, which numbers messages as they arrive, and they place every message in time
 * relative to t0. Ids follow time within a room, but not across rooms.
 */
import type { MessageAtom, MessageRecord } from "../records.ts";
import { pick } from "./range.ts";
import { day, hour, minute, paragraph } from "./writer.ts";

const sue = 1;
const peter = 5;
const john = 7;
const ann = 12;
const kim = 40;

/** Replaced by the address of the page, which is only known when a request is answered. */
export const pageAddress = "https://page.invalid";

const smallTalk = [
  "Good morning!",
  "Has anybody seen the keys of van 3?",
  "They hang next to the coffee machine.",
  "Found them, thank you.",
  "The meeting starts ten minutes later.",
  "Fine with me.",
  "I am on the phone until eleven.",
  "Could somebody open the south gate?",
  "On my way.",
  "The new drawings are in the folder.",
  "Which one is the latest?",
  "The one with the blue corner.",
  "Lunch at twelve?",
  "I will be there.",
  "Please bring the small ladder back.",
  "It is in hall 2, behind the door.",
  "Who has the torque wrench?",
  "Me, ten more minutes.",
  "The truck from Porto is here.",
  "Great, I will tell the night shift.",
];

class Messages {
  readonly all: MessageRecord[] = [];

  add(loop_id: number, user_id: number, content: string, sent_at: number, atoms: MessageAtom[] = []): void {
    // The id is the position in the list, counted from 1, and the uuid is derived from it, so both
    // stay the same from run to run: message 12 gets a uuid that ends in 000000000012.
    const message_id = this.all.length + 1;
    const uuid = `00000000-0000-4000-8000-${String(message_id).padStart(12, "0")}`;
    this.all.push({ message_id, loop_id, user_id, content, sent_at, uuid, atoms });
  }
}

export function createMessages(t0: number): MessageRecord[] {
  const messages = new Messages();
  // The order of these calls fixes the ids: the big talk takes 1 to 120, the small talk 121 to
  // 140, lunch 141 to 146, all hands 147 to 195, and the three messages below 196 to 198.
  writeBigTalk(messages, t0);
  writeSmallTalk(messages, t0);
  writeLunchChat(messages, t0);
  writeAllHands(messages, t0);
  messages.add(7, ann, paragraph("The launch is set for the 2nd of April."), t0 - 2 * day);
  messages.add(7, peter, paragraph("Do we have enough brochures?"), t0 - 2 * day + 4 * minute);
  messages.add(7, ann, paragraph("Eight boxes. That should do!"), t0 - 2 * day + 5 * minute);
  return messages.all;
}

/** Special content of messages: links of every kind, code, and scripts that must not run. */
const specialTexts = [
  `Our plans are in ${pageAddress}/rooms/12/chat`,
  `Please read ${pageAddress}/posts/345-quarterly-sales-plan`,
  "The rules are on https://www.example.com/rules, second page.",
  "Two films: https://www.youtube.com/watch?v=aqz-KE-bpKQ and https://vimeo.com/1084537",
  "<pre><code>curl https://www.example.com/status</code></pre>",
  '<img src=x onerror=alert(1)> <iframe src="https://www.example.com"></iframe> <a href="javascript:alert(2)">more</a>',
];

/** 120 messages, one a minute; the author changes after every four. */
function writeBigTalk(messages: Messages, t0: number): void {
  const authors = [ann, john, peter, kim, 101, 22];
  for (let index = 0; index < 120; index++) {
    // An index below 112 gives a negative place and thus undefined, and 118 and 119 lie past the
    // end. So indexes 112 to 117 take the six special texts, and the others fall back to small
    // talk.
    const special = specialTexts[index - 112];
    // Special texts that begin with a tag are markup already and stay unwrapped.
    const content = special?.startsWith("<") ? special : paragraph(special ?? pick(smallTalk, index));
    // Index 0 lies 129 minutes before t0, index 119 ten minutes.
    messages.add(4, pick(authors, Math.floor(index / 4)), content, t0 - (129 - index) * minute);
  }
}

/** 20 messages. Messages of one author stay together for less than five minutes, counted from the first. */
function writeSmallTalk(messages: Messages, t0: number): void {
  for (let index = 0; index < 14; index++) {
    messages.add(
      9,
      pick([john, kim, peter, sue], index),
      paragraph(pick(smallTalk, index + 5)),
      t0 - day + index * minute,
    );
  }
  const write = (user_id: number, text: string, sent_at: number) => messages.add(9, user_id, paragraph(text), sent_at);
  const start = t0 - 2 * hour;
  write(ann, "I have the results of the survey.", start);
  write(ann, "Most of you want the meeting in the morning.", start + 299);
  // Only one second after the previous message but 300 after the first, so this is the earliest
  // moment that no longer counts as less than five minutes.
  write(ann, "So it will be at nine.", start + 300);
  write(ann, "Any objections?", start + hour);
  // Peter's answer separates two messages of Ann's that are only 40 seconds apart.
  write(peter, "None!", start + hour + 20);
  write(ann, "Good.", start + hour + 40);
}

function writeLunchChat(messages: Messages, t0: number): void {
  const at = (minutes: number) => t0 - 4 * hour + minutes * minute;
  messages.add(21, ann, paragraph("Today: lentil soup, fish, or pasta with mushrooms."), at(0));
  // Attachments travel in messages of their own, with empty content and a single atom.
  messages.add(21, ann, "", at(1), [
    { atom_id: 9001, type: "file", url: "files/chat/Menu.pdf", name: "Menu.pdf", size: "48 KB", extension: "pdf" },
  ]);
  messages.add(21, kim, paragraph("The soup looks good:"), at(8));
  messages.add(21, kim, "", at(9), [
    { atom_id: 9002, type: "image", url: "pics/chat/soup.jpg", name: "soup.jpg", width: 300, height: 120 },
  ]);
  messages.add(21, sue, "", at(30), [
    { atom_id: 9003, type: "video", url: "files/chat/kitchen.mp4", name: "kitchen.mp4", width: 640, height: 360 },
  ]);
  messages.add(21, sue, paragraph("Table by the window, twelve o'clock?"), at(31));
}

/** 49 messages: one less than a page. */
function writeAllHands(messages: Messages, t0: number): void {
  // At eleven minutes apart, the last message comes 528 minutes after the first, still more than
  // two days before t0.
  for (let index = 0; index < 49; index++) {
    const user_id = pick([sue, ann, 101, john, 105, kim, 110], index * 3);
    messages.add(29, user_id, paragraph(pick(smallTalk, index * 7)), t0 - 3 * day + index * 11 * minute);
  }
}
