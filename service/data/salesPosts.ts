/*
 * Fills the sales folders with sample posts. Times count back from writer.t0, so the ages stay the
 * same whenever the data is built. The hand-written posts come first, and most cover one special
 * case, such as earlier versions, drafts or a partly read thread. A themed series then supplies
 * the bulk. What counts as new or unread follows from how these times relate to each other, so
 * they have to be changed together.
 */
import type { PostRecord, PostVersion } from "../records.ts";
import { answers, eventTimes } from "./eventTimes.ts";
import { pick, range } from "./range.ts";
import { writeThemedPosts } from "./themedPosts.ts";
import { replies, sales } from "./topics.ts";
import { day, dayOf, hour, minute, paragraph, type Writer } from "./writer.ts";

const peter = 5;
const john = 7;
const ann = 12;
const kim = 40;

/**
 * All three numbers give 12 when divided by 100 and rounded down. The themed posts take the ids
 * from 12001 to 12066, so the events and tasks start at 12101 to stay clear of them.
 */
const discussions = 1201;
const customerDays = 1202;
const followUps = 1203;

/** 75 posts: five with news of today, four of yesterday, three of Monday, ten of last week, the rest older. */
export function writeSalesPosts(writer: Writer): void {
  const { t0 } = writer;
  writeReport(writer);
  writeCommentDrafts(writer);
  writeHostileTexts(writer);
  writeLongThread(writer);
  writeEventsAndTasks(writer);
  // The counts in the description go by the last change or comment. Today has the first three
  // times here plus posts 345 (45 minutes ago) and 349 (10 minutes). The next three times join
  // post 346 (27 hours), the two after them post 347 (46 hours). The five from day 5 on join post
  // 348 and the four events and tasks.
  const posts = writeThemedPosts(writer, {
    folder_id: discussions,
    theme: sales,
    times: [
      ...[95, 170, 230].map((minutes) => t0 - minutes * minute),
      ...[24, 25, 26].map((hours) => t0 - hours * hour),
      ...[47, 49].map((hours) => t0 - hours * hour),
      ...range(0, 4).map((index) => t0 - 5 * day - index * 17 * hour),
      ...range(0, 52).map((index) => t0 - 10 * day - index * 26 * hour),
    ],
  });
  // The posts come back in the order of the times, so these are the ones of 95 and 170 minutes
  // ago, and index 3 is the one of 24 hours ago.
  for (const post of posts.slice(0, 2)) post.unread_by.add(peter);
  posts[3]?.bookmarked_by.add(peter);
}

/** A post that was published and then changed twice. */
function writeReport(writer: Writer): void {
  const { t0 } = writer;
  const text = (sum: string) => ({
    body: `<p>Orders stand at ${sum}. The north did better than planned, the west needs two more visits a month.</p><p>Please read the second page before Thursday: the table decides where we go next. @peter\u00a0can you check the freight?</p>`,
  });
  const report = writer.post({
    post_id: 345,
    folder_id: discussions,
    user_id: ann,
    title: "Quarterly report",
    values: text("4.2 million"),
    tags: ["plan-a1"],
    mentions: [peter],
    created: t0 - 20 * day,
    edited: t0 - 2 * day,
    liked_by: new Set([john, kim]),
    subscribers: new Set([peter]),
  });
  writer.picture(report, "orders", { cover: 1, note: "Orders by region" });
  writer.picture(report, "visits");
  writer.file(report, "Quarterly report.pdf", "312 KB", { note: "<p>Page 2 has the <b>table</b>.</p>" });
  writer.atom(report, "urls", { type: "url", url: "https://www.example.com/markets", title: "Market figures" });
  // Has to run after the attachments are written, since the filter sees only what the list holds
  // at that moment. The first version gets just the first of these ids, the second gets all.
  const atoms = writer.atoms.filter((atom) => atom.post_id === 345).map((atom) => atom.atom_id);
  const version = (rest: Omit<PostVersion, "mentions" | "loop_mention">): PostVersion => ({
    mentions: [],
    loop_mention: 0,
    ...rest,
  });
  // Oldest first, saved 20 and 6 days ago. The present text with 4.2 million stays on the post
  // itself and is not listed here.
  report.earlier_versions = [
    version({
      history_id: 1,
      title: "Report",
      values: text("3.9 million"),
      saved_at: t0 - 20 * day,
      atoms: atoms.slice(0, 1),
      tags: [],
    }),
    version({
      history_id: 2,
      title: report.title,
      values: text("4.1 million"),
      saved_at: t0 - 6 * day,
      atoms,
      tags: report.tags,
    }),
  ];
  // Five readers have not seen the latest version.
  const readers = [1, 2, 3, 4, 6, peter, john, 8, 9, 14, 22, kim];
  // The edit was 2 days ago. Indexes 0 to 4 looked 72 to 76 hours ago, before it; the rest, from
  // Peter at index 5 (29 hours) to Kim at index 11 (35 hours), looked after it. Reordering the
  // list changes who is behind.
  readers.forEach((user_id, index) => {
    report.viewed_at.set(user_id, index < 5 ? t0 - 3 * day - index * hour : t0 - day - index * hour);
  });
  writer.comment(report, kim, "The west is short of people, not of customers.", t0 - 5 * day);
  writer.comment(report, john, "I have checked the freight: it fits.", t0 - 45 * minute);
  report.unread_by.add(peter);
}

function writeCommentDrafts(writer: Writer): void {
  const { t0 } = writer;
  const post = writer.post({
    post_id: 346,
    folder_id: discussions,
    user_id: ann,
    title: "Which offers are still open?",
    values: { body: paragraph("I count eleven. Please write under this post if one of yours is missing.") },
    created: t0 - 2 * day,
  });
  writer.comment(post, peter, "Two of mine are missing: the dairy and the ferry.", t0 - 27 * hour, {
    draft: { body: paragraph("Three of mine are missing: the dairy, the ferry and the crane.") },
  });
  writer.comment(post, peter, "I will call the", t0 - 3 * hour, { status: "draft" });
}

/** Texts that would run, load or break out if they were shown unchanged. */
function writeHostileTexts(writer: Writer): void {
  const { t0 } = writer;
  // Each alert has its own number, 1 in the title, 2 in the link and 3 in the comment, so a popup
  // tells which text was shown unescaped.
  const trap = writer.post({
    post_id: 347,
    folder_id: discussions,
    user_id: john,
    title: '"><img src=x onerror=alert(1)>',
    values: { body: '<p>Copied from a mail. <a href="javascript:alert(2)">More</a></p>' },
    created: t0 - 3 * day,
  });
  writer.comment(trap, kim, "Strange <img src=x onerror=alert(3)> title.", t0 - 46 * hour);

  const code = "<htmlcode><b>hi</b>";
  const framed = writer.post({
    post_id: 348,
    folder_id: discussions,
    user_id: ann,
    title: "Signature for our mails",
    values: { body: code },
    created: t0 - 7 * day,
  });
  writer.comment(framed, john, "", t0 - 6 * day, { body: code });
}

/** Peter has read the first 17 of the 25 comments. */
function writeLongThread(writer: Writer): void {
  const { t0 } = writer;
  const post = writer.post({
    post_id: 349,
    folder_id: discussions,
    user_id: ann,
    title: "Where shall we have the summer meeting?",
    values: { body: paragraph("Forty people, one night, not more than two hours by train. Write down what you like.") },
    created: t0 - 4 * day,
    viewed_at: new Map([[peter, t0 - 8.5 * 20 * minute]]),
    unread_by: new Set([peter]),
  });
  const places = [
    "@peter, do you know the old mill?",
    "Somewhere with a kitchen.",
    "The lake house again!",
    "Not the lake, please.",
  ];
  // Runs from the oldest to the newest: back 24 is 490 minutes ago, back 0 is 10. Back 8 falls on
  // 170 minutes, exactly the time of Peter's view (8.5 times 20), so a comment as old as the view
  // has to count as read. The eight after it are unread.
  for (const back of range(0, 24).reverse()) {
    // Odd values take a place, and halving turns 1, 3, 5, 7 into 0, 1, 2, 3, so that all four
    // places are reached.
    const text = back % 2 ? pick(places, (back - 1) / 2) : pick(replies, back);
    writer.comment(post, pick([john, kim, 14, 22, 101, 102], back), text, t0 - back * 20 * minute - 10 * minute);
  }
}

function writeEventsAndTasks(writer: Writer): void {
  const { t0 } = writer;
  // The first two are for the events, the last two for the tasks.
  const times = [5.2, 5.6, 6.2, 6.6].map((days) => t0 - days * day);
  const event = (post_id: number, title: string, start: number, created = t0): PostRecord =>
    writer.post({
      post_id,
      folder_id: customerDays,
      user_id: ann,
      title,
      values: {
        event_datetime: eventTimes(start, start + 3 * hour),
        event_location: "Meeting room 2",
        body: paragraph("Bring your list of customers. Coffee is ready a little earlier."),
      },
      created,
      answers: new Map(answers("Attending", [ann, john, kim], created + hour)),
    });
  event(12101, "Customer day for dairies", t0 + 4 * day - 5 * hour, times[0]);
  event(12102, "Planning of the autumn tour", t0 + 9 * day - 6 * hour, times[1]);
  const task = (post_id: number, title: string, created = t0) =>
    writer.post({
      post_id,
      folder_id: followUps,
      user_id: ann,
      title,
      values: {
        body: paragraph("The customer expects an answer this month."),
        assigned_to: [{ user_id: ann }, { user_id: kim }],
        done: "in progress",
        priority: "medium",
        due_date: dayOf(t0 + 12 * day),
      },
      created,
    });
  task(12103, "Call back Tatra Rail", times[2]);
  task(12104, "Send samples to Garda Boats", times[3]);
}
