/*
 * Writes the tasks of three folders, which record progress in two ways. The first two folders keep
 * one state per task in done; the third has no such value and keeps an answer per member in a map.
 * Post ids are fixed in separate ranges, 400 to 444, 450 to 458 and 460 to 465. In the last two
 * ranges the id also sets the creation and due dates, so renumbering a task moves it in time.
 */
import type { MemberOrGroup, PostRecord } from "../records.ts";
import { answers } from "./eventTimes.ts";
import { pick } from "./range.ts";
import { day, dayOf, hour, paragraph, type Writer } from "./writer.ts";

const sue = 1;
const peter = 5;
const john = 7;
const ann = 12;
const anna = 14;
const janeDoe = 18;
const hannah = 22;
const kim = 40;

const members = (...ids: number[]): MemberOrGroup[] => ids.map((user_id) => ({ user_id }));

export function writeTaskPosts(writer: Writer): void {
  writeWorkshop(writer);
  writeOffice(writer);
  writeRelay(writer);
}

const jobs =
  "Oil the lathe|Change the saw blade|Test the emergency stop|Sweep the chip tray|Calibrate the scales|Check the crane hook|" +
  "Replace the coolant|Label the new shelves|Sharpen the drills|Measure the noise at bench 4|Fix the leaking valve|" +
  "Count the spare belts|Clean the light barrier|Tighten the vice|Repaint the floor lines|Charge the radio batteries|" +
  "Empty the oil separator|Check the ladders|Sort the cutting plates|Update the machine log|Repair the door closer|" +
  "Order safety glasses|Test the smoke alarm";

/** 45 open tasks, all of them Peter's: five late, 30 due from tomorrow on, ten without a date. */
function writeWorkshop(writer: Writer): void {
  const { t0 } = writer;
  // Index 0 was due 5 days ago and index 4 yesterday; index 5 is due tomorrow and index 34 in 30
  // days. No task is due today, and from index 35 on there is no date.
  const dueDate = (index: number) => {
    if (index < 5) return dayOf(t0 - (5 - index) * day);
    return index < 35 ? dayOf(t0 + (index - 4) * day) : undefined;
  };
  for (let index = 0; index < 45; index++) {
    const due_date = dueDate(index);
    // There are 23 jobs for 45 tasks, so the names repeat from task 24 on and the number keeps the
    // titles apart. Its leading zero makes them sort correctly as text. Spreading an undefined
    // due_date adds nothing, so undated tasks lack the key altogether.
    writer.post({
      post_id: 400 + index,
      folder_id: 1801,
      user_id: pick([sue, ann, john], index),
      title: `Task ${String(index + 1).padStart(2, "0")}: ${pick(jobs.split("|"), index)}`,
      values: {
        body: paragraph("Write down what you found, and tell the next shift if something has to wait."),
        assigned_to: members(peter),
        done: index % 4 === 1 ? "in progress" : "not started",
        priority: pick(["high", "medium", "low", ""], index),
        ...(due_date && { due_date }),
      },
      created: t0 - 12 * day - index * 5 * hour,
    });
  }
}

/** Nine tasks, seven of them completed. */
function writeOffice(writer: Writer): void {
  const { t0 } = writer;
  // Post 450 was due 4 days ago and is still in progress, so it is late; 452 is due today and 458
  // in 12 days. Their creation dates run from 20 days ago for 450 to 12 for 458.
  const write = (post_id: number, title: string, assigned_to: MemberOrGroup[], done: string) =>
    writer.post({
      post_id,
      folder_id: 1901,
      user_id: sue,
      title,
      values: {
        body: paragraph("Nothing urgent, but everybody will notice."),
        assigned_to,
        done,
        priority: pick(["medium", "low"], post_id),
        due_date: dayOf(t0 + (post_id - 452) * 2 * day),
      },
      created: t0 - (470 - post_id) * day,
    });
  const many = [...members(ann, anna, hannah, kim, janeDoe), { group_id: 2 }];
  write(450, "Tidy up the shared drive", many, "in progress");
  write(451, "Water the plants in the hall", members(john), "completed");
  write(452, "Find a new coffee supplier", members(john), "not started");
  const finished =
    "Order business cards|Replace the wall clock|Update the phone list|Frame the certificate|Repair the blinds|Collect old badges";
  finished.split("|").forEach((title, index) => {
    write(453 + index, title, members(pick([ann, kim, hannah, 101], index)), "completed");
  });
}

/** Group tasks, for which each assigned member gives their own answer. */
function writeRelay(writer: Writer): void {
  const { t0 } = writer;
  // The lists completed and started must not overlap: a Map keeps the last entry for a key, so a
  // member in both would end as "In Progress". A member in neither has no answer yet, like Hannah
  // in post 460. The newest task is 5 days old, so answers from 2 and 3 days ago come after it.
  const write = (
    post_id: number,
    title: string,
    assigned: number[],
    completed: number[],
    started: number[],
  ): PostRecord =>
    writer.post({
      post_id,
      folder_id: 1401,
      user_id: sue,
      title,
      values: {
        body: paragraph("Everybody does a part and marks it here."),
        assigned_to: members(...assigned),
        priority: "medium",
        due_date: dayOf(t0 + (post_id - 455) * day),
      },
      created: t0 - (470 - post_id) * day,
      answers: new Map([
        ...answers("Completed", completed, t0 - 2 * day),
        ...answers("In Progress", started, t0 - 3 * day),
      ]),
    });
  write(460, "Read the new safety sheet", [ann, kim, hannah, john], [john, ann], [kim]);
  write(461, "Send in your holiday dates", [ann, kim, hannah], [kim], [hannah]);
  write(462, "Check your first-aid kit", [ann, kim, hannah], [ann, kim, hannah], []);
  write(463, "Clear your locker", [ann, kim], [ann], [kim]);
  write(464, "Try the new headset", [kim, hannah], [], [kim, hannah]);
  write(465, "Update your emergency contact", [ann, hannah], [hannah], [ann]);
}
