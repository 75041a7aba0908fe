import type { MemberOrGroup } from "../records.ts";
import { pick } from "./range.ts";
import { day, paragraph, type Writer } from "./writer.ts";

const printers = 1501;

const urgencies = ["Unable to work", "Able to work but hampered", "Not time sensitive"];

/** Eleven colleagues who answer tickets; tickets that nobody has taken count as "Unassigned". */
const responders = [3, 4, 7, 8, 12, 14, 22, 40, 101, 102, 103];
const reporters = [5, 12, 7, 104, 105, 106, 14, 107, 108];

const open: [folder_id: number, title: string, text: string][] = [
  [
    printers,
    "Printer in hall 2 prints stripes",
    "The left side is fine, the right side is not. New toner did not help.",
  ],
  [
    printers,
    "No paper tray for the printer on floor 3",
    "Somebody has borrowed it. Until it is back we walk to floor 2.",
  ],
  [printers, "Printer asks for a code", "It has never done that before. Which code does it want?"],
  [1504, "No network at bench 7", "The cable looks fine. The other benches work."],
  [1508, "Meeting room 2 is too cold", "Seventeen degrees this morning, with the heating on full."],
  [1507, "Key for the bicycle cellar", "Mine bends. A new one before it breaks, please."],
];

/** The titles of tickets, one for each of the twenty folders. */
const troubles =
  "Toner has run out|Laptop does not charge|Phone rings only once|Cable comes out of the wall|Drawing program will not start|" +
  "Locked out of my account|Badge does not open the south door|Radiator knocks at night|Lamp over desk 12 flickers|" +
  "Chair sinks slowly|Van 3 needs new wipers|Conveyor stops without reason|Torque wrench is missing|Gloves in size 7|" +
  "Barrier stays closed after six|Dishwasher leaves spots|Payslip of January is missing|Ticket to Lyon was not refunded|" +
  "Bins in hall 1 are full|Clock in the corridor is late";

/**
 * 40 tickets: 6 open, 8 assigned, 4 in review, 22 closed. Six came in during the last week, four of them are solved.
 */
export function writeTicketPosts(writer: Writer): void {
  const { t0 } = writer;
  open.forEach(([folder_id, title, text], index) => {
    const created = t0 - (index < 2 ? index + 1 : index * 9) * day;
    writeTicket(writer, { index, folder_id, title, text, status: "Open", created });
  });
  for (let index = 6; index < 40; index++) {
    const place = index % 20;
    // Older posts have "In Review" in the encoded form of the list of choices.
    const status = index < 14 ? "Assigned" : index < 18 ? "In%20Review" : "Closed";
    const isRecent = index >= 36;
    const created = t0 - (isRecent ? 42 - index : 8 + index) * day;
    writeTicket(writer, {
      index,
      folder_id: printers + place,
      title: pick(troubles.split("|"), place),
      text: "It started last week. I am at my place until four if somebody wants to have a look.",
      status,
      created,
      responder: pick(responders, index),
    });
  }
}

interface Ticket {
  index: number;
  folder_id: number;
  title: string;
  text: string;
  status: string;
  created: number;
  responder?: number;
}

/**
 * Writes a ticket. Recent ones get their first answer after an hour and two minutes and are solved a day after the
 * question; older ones took longer.
 */
function writeTicket(writer: Writer, { index, folder_id, title, text, status, created, responder }: Ticket): void {
  const assigned_to: MemberOrGroup[] = responder ? [{ user_id: responder }] : [];
  const isRecent = created > writer.t0 - 7 * day;
  const post = writer.post({
    post_id: 500 + index,
    folder_id,
    user_id: pick(reporters, index),
    title,
    values: {
      body: paragraph(text),
      ticket_status: status,
      urgency: index === 39 ? "" : pick(urgencies, index),
      assigned_to,
      ticket_id: String(500 + index),
    },
    created,
    edited: status === "Closed" ? created + (isRecent ? 1 : 2) * day : 0,
  });
  if (responder) {
    writer.comment(post, responder, "I am on my way.", created + (isRecent ? 3725 : 7500));
  }
}
