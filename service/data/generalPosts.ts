/*
 * Fills the folders 101 and 102 with posts, comments and files through the writer it is given.
 * Each helper writes one group of posts and dates them back from writer.t0. The post ids are fixed
 * numbers that other data relies on: the inbox cites 77, 123, 1001 and 1003.
 */
import type { PostRecord } from "../records.ts";
import { day, dayOf, hour, minute, paragraph, type Writer } from "./writer.ts";

/**
 * The same member ids stand as constants in inbox.ts, so they must be changed together.
 */
const peter = 5;
const john = 7;
const ann = 12;
const kim = 40;

const news = 101;
const paintOrders = 102;

/** Room 1: twelve posts, two archived ones and Peter's drafts. */
export function writeGeneralPosts(writer: Writer): void {
  // The count comes out as 1 welcome, 5 news, 4 about money and 2 paint orders, twelve in all; the
  // archived ones and the two drafts come on top.
  writeWelcome(writer);
  writeNews(writer);
  writeAboutMoney(writer);
  writeDrafts(writer);
  writePaintOrders(writer);
}

function writeWelcome(writer: Writer): void {
  const { t0 } = writer;
  const welcome = writer.post({
    post_id: 77,
    folder_id: news,
    user_id: ann,
    title: "Welcome",
    values: {
      body: "<p>Good to have you here! This room is for news that concern everybody at Acme.</p><ul><li>Look around in the other rooms.</li><li>Follow the ones that you need.</li><li>Ask. Somebody knows.</li></ul>",
    },
    tags: ["newcomers"],
    created: t0 - 30 * day,
    featured_post: 1,
    liked_by: new Set([john, kim, 14]),
  });
  writer.picture(welcome, "hall", { cover: 1 });
  const thanks = writer.comment(welcome, john, "Thank you! Where do I find the canteen menu?", t0 - 29 * day);
  // A reply needs the comment_id of its parent, so the thanks must be written first. Both replies
  // hang under it; the last comment names no parent.
  const answer = { parent_comment_id: thanks.comment_id };
  writer.comment(welcome, ann, "In the lunch chat, every morning.", t0 - 29 * day + hour, {
    ...answer,
    liked_by: new Set([john]),
  });
  writer.comment(welcome, 101, "Wrong room, sorry.", t0 - 28 * day, { ...answer, status: "deleted" });
  writer.comment(welcome, kim, "The list of rooms is worth a look, too.", t0 - 27 * day);
}

function writeNews(writer: Writer): void {
  const { t0 } = writer;
  const write = (post_id: number, user_id: number, title: string, text: string, created: number): PostRecord =>
    writer.post({ post_id, folder_id: news, user_id, title, values: { body: paragraph(text) }, created });
  write(
    123,
    peter,
    "my first post",
    "Hello everybody! I work on the milling machines and like cycling.",
    t0 - 25 * day,
  );
  const gate = write(
    1001,
    john,
    "North gate closed on Friday",
    "The road gets a new surface. Please use the south gate from six in the morning until the evening.",
    t0 - 5 * hour,
  );
  // The same seven members get an update about this post in inbox.ts, at the same age of five
  // hours.
  for (const user_id of [1, 2, 3, peter, 6, 8, ann]) gate.unread_by.add(user_id);
  write(
    1002,
    ann,
    "New bicycle stands behind hall 3",
    "Forty places with a roof, and six sockets for electric bicycles. The old stands go next week.",
    t0 - 28 * hour,
  );
  write(
    1004,
    22,
    "New first-aid boxes",
    "They hang next to the lifts now. Whoever takes something out writes it on the list inside the door.",
    t0 - 9 * day,
  );
  const open = write(
    1003,
    104,
    "Open day: who helps?",
    "We expect three hundred visitors. There are still places at the machines, at the entrance and in the kitchen.",
    t0 - 6 * day,
  );
  writer.picture(open, "visitors", { cover: 1 });
  writer.comment(open, kim, "I can be at the entrance until noon.", t0 - 5 * day);
}

/** Only in these posts is the word "budget" found: twice in archived ones, once only inside a file. */
function writeAboutMoney(writer: Writer): void {
  const { t0 } = writer;
  // The age follows from the id: 600 is ten days old and 605 fifteen, so a higher id means an
  // older post here. An id of 590 or less would not lie in the past. Whatever "more" holds
  // replaces the values before it.
  const write = (post_id: number, title: string, text: string, more: Partial<PostRecord> = {}): PostRecord =>
    writer.post({
      folder_id: news,
      user_id: ann,
      title,
      values: { body: paragraph(text) },
      created: t0 - (post_id - 590) * day,
      post_id,
      ...more,
    });
  write(600, "Budget for the spring", "The numbers are out. Each team finds its line on the first page.", {
    tags: ["budget"],
  });
  write(601, "Questions about the tools", "Hand tools come out of the team's own budget, machines do not.");
  write(602, "Travel this year", "The travel budget stays as it is. Please book trains two weeks ahead.");
  // Title and body must do without the word, so that the text of the file is the one place where
  // it can be found.
  const plan = write(603, "Plan for hall 2", "The drawing and the list of costs are attached.");
  writer.file(plan, "Hall 2.pdf", "1.4 MB", {
    text: "Costs of the new floor. The budget covers the paint, not the lights.",
  });
  const archived = { status: "archived" } as const;
  write(604, "Budget of last year", "Closed in December. Kept here for comparison.", archived);
  write(605, "Old budget rules", "These rules ended with the last year.", archived);
}

function writeDrafts(writer: Writer): void {
  const { t0 } = writer;
  const draft = { folder_id: news, user_id: peter, status: "draft" } as const;
  writer.post({
    ...draft,
    post_id: 352,
    title: "Lost: a blue jacket",
    values: { body: paragraph("I think I left it in the") },
    created: t0 - 2 * day,
  });
  writer.post({
    ...draft,
    post_id: 353,
    title: "",
    values: { body: paragraph("Does anybody") },
    created: t0 - 20 * minute,
  });
}

function writePaintOrders(writer: Writer): void {
  const { t0 } = writer;
  // Again the age follows from the id: 700 is 40 days old and 701 is 41. The keys of values are
  // the field names of form 9, and supplier is a list of codes from createDataSets.
  const write = (post_id: number, title: string, color: string, amount: number, supplier: string) =>
    writer.post({
      post_id,
      folder_id: paintOrders,
      user_id: john,
      title,
      values: {
        body: paragraph("For the handrails in hall 3."),
        color,
        size: "Large",
        amount,
        ordered_on: dayOf(t0 - 40 * day),
        supplier: [supplier],
        contact_person: [{ user_id: ann }],
        rush: 0,
      },
      created: t0 - (post_id - 660) * day,
    });
  write(700, "Paint order: red", "Red", 5, "S01");
  // Two ticked colors are stored as one string with a comma, written like the choices of the
  // field.
  write(701, "Paint order: red and blue", "Red,Blue", 50, "S04");
}
