/*
 * Fills training folders with lessons and with the answers of the members who took them. Two
 * hand-written courses come first, then a three-lesson course is generated for loop 50 and for
 * each of a series of further loops. All of them go through lesson(), which supplies the common
 * values and hands the post to the writer. The writer must already know each folder used here, or
 * it throws. Who has finished what is computed from ids, so each run gives the same picture.
 */
import type { PostRecord } from "../records.ts";
import { courseTopics } from "./courseRooms.ts";
import { answers } from "./eventTimes.ts";
import { pick, range } from "./range.ts";
import { day, paragraph, type Writer } from "./writer.ts";

const alan = 2;
const peter = 5;
const lena = 8;

export function writeTrainingPosts(writer: Writer): void {
  writeFirstSteps(writer);
  writeFireSafety(writer);
  writeCourse(writer, 50, "Handling customer data", range(101, 349));
  for (const loop_id of range(201, 257)) {
    // Moves the range of learners on by 13 for each next loop and wraps at 240, so the start lies
    // between 101 and 340. Loop 201: 2613 % 240 is 213, which gives 314 as the first learner and
    // 325 as the upper bound.
    const first = 101 + ((loop_id * 13) % 240);
    writeCourse(writer, loop_id, pick(courseTopics, loop_id), range(first, first + 11));
  }
}

function lesson(
  writer: Writer,
  folder_id: number,
  post_id: number,
  title: string,
  text: string,
  more: Partial<PostRecord> = {},
): PostRecord {
  // The values come after the spread of "more" and are merged one by one; otherwise a caller that
  // passes only prereq_ids would lose the body. Each higher post_id makes a lesson ten minutes
  // older, starting again at multiples of 50: post 370 is 60 days and 200 minutes older than t0.
  return writer.post({
    post_id,
    folder_id,
    user_id: alan,
    title,
    created: writer.t0 - 60 * day - (post_id % 50) * 600,
    ...more,
    values: { body: paragraph(text), duration: "10 minutes", ...more.values },
  });
}

/** Peter has finished three of the eight lessons. */
function writeFirstSteps(writer: Writer): void {
  const { t0 } = writer;
  // A function, so that each lesson gets a Map of its own and a later answer to one does not show
  // up in the others.
  const done = () => new Map([...answers(1, [peter, lena, 101, 102], t0 - 10 * day), ...answers(0, [103], t0)]);
  const write = (post_id: number, title: string, text: string, more?: Partial<PostRecord>) =>
    lesson(writer, 501, post_id, title, text, more);

  write(370, "Your first day", "Where to go, whom to ask, what to bring.", { answers: done() });
  write(
    371,
    "Working with the crane",
    "Read the rules. Then show your team leader that you can do it: he approves the lesson.",
    {
      values: { viewer_input: { require_approval: 1 } },
      answers: new Map([...answers("pending", [peter], t0 - 2 * day), ...answers(1, [lena], t0 - 9 * day)]),
    },
  );
  const film = write(
    372,
    "The way of a gearbox",
    "One minute through the whole plant. Watch it to the end to complete the lesson.",
  );
  // The thumbnail is given here because atom() would otherwise derive it from an image_url, which
  // a video does not have.
  writer.atom(
    film,
    "videos",
    {
      video_name: "Gearbox.mp4",
      video_size: "8 MB",
      duration: 60,
      width: 1280,
      height: 720,
      thumbnails: ["pics/films/gearbox-1.jpg", "pics/films/gearbox-2.jpg", "pics/films/gearbox-3.jpg"],
      processing: 0,
      required: 1,
      required_possible: 1,
    },
    { field_id: 602, thumbnail_url: "pics/films/gearbox-1.jpg" },
  );
  const course = write(373, "Data protection in ten questions", "The course opens below. Your result is kept.");
  writer.atom(
    course,
    "files",
    {
      file_name: "Data protection.zip",
      file_size: "3 MB",
      file_extension: "zip",
      scorm_folder_url: "courses/data-protection",
      required: 1,
      required_possible: 1,
    },
    { field_id: 601 },
  );
  write(374, "Your own tools", "How to order them, and how to look after them.", {
    values: { prereq_ids: ["way-of-a-gearbox"] },
  });
  // Must be the same string as in the prereq_ids of lesson 374. Setting it this late works because
  // post() returns the very object that it has collected.
  film.values.alt_post_id = "way-of-a-gearbox";
  write(375, "Breaks and shifts", "When we work, when we rest, and how to swap a shift.", { answers: done() });
  write(376, "Reporting a fault", "A ticket in the support desk is enough. Add a picture if you can.", {
    answers: done(),
  });
  write(377, "Who is who", "The people whom you will meet in your first month.");
}

function writeFireSafety(writer: Writer): void {
  const { t0 } = writer;
  lesson(
    writer,
    601,
    378,
    "Alarm and way out",
    "Know two ways out of your hall. The meeting point is the south car park.",
    {
      answers: new Map(answers(1, [peter, lena, 125, 126], t0 - 12 * day)),
    },
  );
  // Member 5 is left out here, and so has finished only the first of the two lessons.
  lesson(
    writer,
    601,
    379,
    "Using an extinguisher",
    "Pull, aim, squeeze, sweep. Never let the fire get between you and the door.",
    {
      values: { alt_post_id: "extinguisher" },
      answers: new Map(answers(1, [lena, 125], t0 - 12 * day)),
    },
  );
}

/** Members who finish every course that they begin. */
const isDiligent = (user_id: number) => user_id > 150 && user_id % 12 === 0;

/** Three lessons. Some learners have finished them all, some one or two, some none. */
function writeCourse(writer: Writer, loop_id: number, topic: string, learners: number[]): void {
  const lessons: [string, string][] = [
    ["What can go wrong", "Five short stories from our own halls, and what they have in common."],
    ["How we do it here", "The rules on one page, with the reasons."],
    ["Check yourself", "Six questions. Most people need four minutes."],
  ];
  lessons.forEach(([title, text], index) => {
    // The remainder is the number of finished lessons, counted from the first, so nobody has a
    // later one without those before it. In loop 50, user 101 has 151 % 4 = 3 and finishes all;
    // user 102 has 0 and finishes none.
    const finished = learners.filter((user_id) => isDiligent(user_id) || (user_id + loop_id) % 4 > index);
    // Member 8 is outside the learners' ids and is added by another remainder: two lessons in loop
    // 50, none in loop 201.
    if (loop_id % 3 > index) finished.push(lena);
    // Folder and post ids derive from the loop: loop 50 uses folder 5001 and posts 50001 to 50003.
    // Its answers date from 7 days before t0, as 50 % 14 is 8.
    lesson(writer, loop_id * 100 + 1, loop_id * 1000 + index + 1, `${topic}: ${title.toLowerCase()}`, text, {
      answers: new Map(answers(1, finished, writer.t0 - 15 * day + (loop_id % 14) * day)),
    });
  });
}
