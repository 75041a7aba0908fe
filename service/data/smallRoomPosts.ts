/*
 * Fills the smaller rooms with sample posts. A table of folders and rows feeds one function that
 * works out id, age, comments and pictures from the position of a row. Policies, targeted news and
 * private messages need more than that and have functions of their own. Times count back from the
 * writer's t0, and the post ids are fixed, so the groups must not overlap.
 */
import type { PostRecord } from "../records.ts";
import { answers } from "./eventTimes.ts";
import { pick } from "./range.ts";
import { replies } from "./topics.ts";
import { day, hour, paragraph, type Writer } from "./writer.ts";

const alan = 2;
const tina = 3;
const rosa = 4;
const peter = 5;
const john = 7;
const ann = 12;
const hannah = 22;
const kim = 40;
const eve = 11;

/**
 * The archive is not written here: a caller that wants the closed projects has to call
 * writeArchive as well.
 */
export function writeSmallRooms(writer: Writer): void {
  for (const [folder_id, rows] of everydayPosts) writeEveryday(writer, folder_id, rows);
  writePolicies(writer);
  writeTargetedNews(writer);
  writePrivatePosts(writer);
}

/**
 * The entries go by position. A row with a fourth entry gets exactly that comment and no generated
 * one.
 */
type Row = [user_id: number, title: string, text: string, answer?: { from: number; text: string }];

/**
 * The order of the rows matters, because the index decides id, age, comment and picture: a row
 * added in the middle renumbers and ages those below it. Bare numbers at the start of a row, such
 * as 104, are user ids too. Two folders with the same hundreds would get the same post ids.
 */
const everydayPosts: [folder_id: number, Row[]][] = [
  [
    201,
    [
      [
        ann,
        "Gears from the new printer",
        "The first plastic gear ran for forty hours. The teeth look fine under the microscope.",
      ],
      [john, "Why the test stand stops", "A loose plug, after all. We have clamped it and started the long run again."],
      [
        104,
        "Heat treatment: second trial",
        "Five degrees less and two minutes more. The surface is harder, and nothing has cracked.",
      ],
      [ann, "Ideas wanted for the small pump", "It should fit into a shoebox. Sketches on paper are welcome."],
      [
        110,
        "Visit from the university",
        "Four students stay until June. They measure vibration and bring their own sensors.",
      ],
      [rosa, "Old drawings are scanned", "Everything back to 1987 is in the archive now. Search by part number."],
    ],
  ],
  [
    301,
    [
      [rosa, "Samples of week 9", "Twenty taken, nineteen good. The bad one comes from the left mold."],
      [john, "New gauge for the bores", "It reads a hundredth more than the old one. Please note which one you used."],
    ],
  ],
  [
    1701,
    [
      [1, "A second plant?", "Two places are being looked at. Please keep this in the room until the board has met."],
      [ann, "Name for the new line", "Short, easy to say in four languages, and still free as an address."],
    ],
  ],
  [
    2001,
    [
      [ann, "School class on Tuesday", "Twenty-four pupils, two teachers. They want to see sparks."],
      [john, "Route for visitors with wheelchairs", "Through hall 1 and the new lift. It takes ten minutes more."],
      [106, "Helmets for children", "Twelve small ones have arrived. They are in the box at the entrance."],
    ],
  ],
  [
    2201,
    [
      [
        peter,
        "May I swap my shift with somebody from another team?",
        "We have agreed already, but the plan does not let us.",
        {
          from: tina,
          text: "We have talked to both team leaders. From April on you may swap between teams if both plans are open on that day.",
        },
      ],
      [john, "Do training hours count as working time?", "I mean the lessons that I do at home in the evening."],
      [109, "Who decides about the heating?", "Some of us freeze while others open the window."],
    ],
  ],
  [
    2301,
    [
      [tina, "Office hours of the works council", "Tuesday and Thursday from nine to eleven, room 14."],
      [tina, "Parking during the roadworks", "Use car park C until the end of the month. The barrier is open."],
    ],
  ],
  [
    2401,
    [
      [peter, "Machines to learn this year", "Milling center, then the small lathe. Ask John for the manual."],
      [peter, "Numbers that I always forget", "Gate 4417, workshop 212, first aid 112."],
    ],
  ],
  [
    2501,
    [
      [eve, "Housings are on the way", "Eighty pieces, two pallets. The truck should be with you on Thursday morning."],
      [
        ann,
        "Drawing 7 has changed",
        "The lower bore is two tenths wider. Please use the new version from the next batch on.",
      ],
      [400, "Question about the coating", "Is gray still right for the export boxes, or do they turn green, too?"],
    ],
  ],
  [
    2701,
    [
      [tina, "Where do I find my payslip?", "In the personnel portal, under “Documents”, from the 25th of each month."],
      [ann, "How do I book a meeting room?", "In the calendar: invite the room like a person."],
      [tina, "Can I bring my dog?", "Into the offices, yes, if your neighbors agree. Never into the halls."],
      [
        john,
        "Who repairs my tools?",
        "The tool store in hall 1. Bring them before ten and you have them back the same day.",
      ],
      [ann, "What does the canteen cost?", "Between four and seven euros. The soup is always two."],
      [tina, "Am I insured on the way to work?", "Yes, on the direct way, also by bicycle."],
    ],
  ],
  [
    2801,
    [
      [
        kim,
        "Team lunch: Italian or Indian?",
        "Vote with a comment. I book on Thursday.",
        { from: kim, text: "@peter always takes the soup." },
      ],
      [john, "Goalkeeper wanted", "We play every second Wednesday. Bruises are rare."],
      [107, "Choir looks for deep voices", "Three songs for the summer party, one hour a week."],
    ],
  ],
  [4301, [[ann, "Does anybody still use this room?", "If not, I will ask for it to be closed."]]],
];

function writeEveryday(writer: Writer, folder_id: number, rows: Row[]): void {
  rows.forEach(([user_id, title, text, answer], index) => {
    // For the second row of folder 2201, 2201 / 100 rounds down to 22, so the id is 22002, and the
    // post is 3 days and 9 hours old. The 9 hours keep even the newest post old enough for an
    // answer 3 hours later to lie in the past.
    const post = writer.post({
      post_id: Math.floor(folder_id / 100) * 1000 + index + 1,
      folder_id,
      user_id,
      title,
      values: { body: paragraph(text) },
      created: writer.t0 - 9 * hour - index * 3 * day,
    });
    // A written answer wins and comes 3 hours after the post. Otherwise only rows with an odd
    // index get a comment, after one hour. Adding the folder number varies the reply between
    // rooms: index 1 asks for 202 in folder 201 and for 302 in folder 301.
    if (answer) writer.comment(post, answer.from, answer.text, post.created + 3 * hour);
    else if (index % 2)
      writer.comment(post, pick([kim, hannah, john], index), pick(replies, folder_id + index), post.created + hour);
    // True for index 2, then 6, so a folder with fewer than three rows gets no picture.
    if (index % 4 === 2) writer.picture(post, "photo", { cover: 1 });
  });
}

/** Closed projects: found only by a search of the archive. */
export function writeArchive(writer: Writer): void {
  const reports = [
    "Ceramic bearings",
    "Hoist with two speeds",
    "Paint without solvents",
    "Folding crane",
    "Magnet coupling",
  ];
  // The ids run from 16001 to 16005, and the ages grow by 30 days from 400 to 520, so the first
  // report is the newest.
  reports.forEach((title, index) => {
    writer.post({
      post_id: 16001 + index,
      folder_id: 1601,
      user_id: pick([ann, john, rosa], index),
      title: `Final report: ${title.toLowerCase()}`,
      values: { body: paragraph("The project has ended. Results, drawings and costs are in the archive.") },
      status: "archived",
      created: writer.t0 - (400 + index * 30) * day,
    });
  });
}

/** Four policies, three of which Peter has accepted. */
function writePolicies(writer: Writer): void {
  const policies: [string, string, number[]][] = [
    ["Safety shoes in all halls", "No exceptions, also not for visitors.", [peter, ann, john, kim, hannah]],
    ["Photos on the site", "Ask before you take a picture of people, and never show drawings.", [peter, ann, kim]],
    ["Gifts from suppliers", "Up to twenty euros, and always on the list.", [peter, john]],
    ["Working from home", "Up to two days a week. Your team agrees on them together.", [ann, hannah]],
  ];
  // Ids 380 to 383, created 50 to 47 days ago. The third entry of each tuple lists who accepted,
  // at first all of them 20 days ago. The contact repeats Ann's name and picture beside her id, so
  // the three have to change together.
  policies.forEach(([title, text, accepted], index) => {
    const post = writer.post({
      post_id: 380 + index,
      folder_id: 1001,
      user_id: alan,
      title,
      values: {
        body: paragraph(text),
        contact: { button_label: "Ask Ann", id: ann, image: "pics/members/12.png", type: "users", name: "Ann Lee" },
      },
      created: writer.t0 - (50 - index) * day,
      answers: new Map(answers(1, accepted, writer.t0 - 20 * day)),
    });
    writer.file(post, `${title}.pdf`, "84 KB", { field_id: 801 });
    if (index === 0) rewritePolicy(post, writer.t0);
  });
}

/** Adds an earlier version of the policy, which did not mention visitors yet. Two members had accepted that one. */
function rewritePolicy(post: PostRecord, t0: number): void {
  // The earlier version takes the creation time of the post as its saving time. Tags and mentions
  // are the same arrays as on the post, so changing one in place would change both. The values are
  // copied one level deep and get a body of their own.
  const { tags, mentions, loop_mention, created: saved_at } = post;
  const text = { title: "Safety shoes", values: { ...post.values, body: paragraph("No exceptions.") } };
  post.earlier_versions = [{ history_id: 38_001, saved_at, ...text, tags, mentions, loop_mention, atoms: [] }];
  // The edit lies between two rounds of answers. The loop below replaces the answers that Kim and
  // Hannah got 20 days ago by ones of 30 days ago, so of the five members only Peter, Ann and John
  // accepted after the edit. This works only once the post has its first answers.
  post.edited = t0 - 25 * day;
  for (const [user_id, answer] of answers(1, [kim, hannah], t0 - 30 * day)) post.answers.set(user_id, answer);
}

function writeTargetedNews(writer: Writer): void {
  // The id also sets the age, 7 hours for each step below 395: post 390 is 35 hours old, 391 is 28
  // and 392 is 21. An id above 395 would put the post in the future.
  const write = (post_id: number, title: string, text: string, target: NonNullable<PostRecord["values"]["targeted"]>) =>
    writer.post({
      post_id,
      folder_id: 2302,
      user_id: tina,
      title,
      values: { body: paragraph(text), targeted: target },
      created: writer.t0 - (395 - post_id) * 7 * hour,
    });
  write(390, "Your new locker", "Number 118, next to the stairs. The key is at the gate.", [{ user_id: peter }]);
  write(391, "Night shift: free taxi home", "After two in the morning. Call the number on your badge.", [
    { group_id: 4 },
  ]);
  write(392, "Development: new laboratory hours", "Open from seven on, also on Saturdays.", [{ group_id: 3 }]);
}

function writePrivatePosts(writer: Writer): void {
  const { t0 } = writer;
  const write = (post_id: number, user_id: number, title: string, text: string, created: number) =>
    writer.post({ post_id, folder_id: 2601, user_id, title, values: { body: paragraph(text) }, created });
  // This post and the next are kept in variables because comments follow. Both were created 4 days
  // ago, so only the comments set them apart in time: one comes an hour later, the other 0.6 days,
  // which is 14.4 hours.
  const gift = write(
    610,
    ann,
    "A present for Kim",
    "Her birthday is on Friday. I thought of a book and flowers. Do you join in, @peter?",
    t0 - 4 * day,
  );
  writer.comment(gift, john, "Of course!", t0 - 4 * day + hour);
  const lift = write(611, peter, "Lift to the fair", "I drive on Monday at six and have two seats left.", t0 - 4 * day);
  writer.comment(lift, ann, "One seat for me, please.", t0 - 3.4 * day);
  // The helper returns the new record, so the unread mark can be added to it directly.
  write(
    612,
    john,
    "Can you check my speech?",
    "Five minutes, and I am nervous. The text is below.",
    t0 - 3 * hour,
  ).unread_by.add(peter);
}
