/*
 * Writes event posts for several folders, through one helper that turns an outline into a full
 * post with its answers. Start and end times are laid out around t0, so that some events are over
 * while others are running or still to come. Answers sit in each post's map, keyed by member; the
 * large meeting adds more of them after its post exists.
 */
import type { EventTimes } from "../../app/types/posts.ts";
import type { PostRecord } from "../records.ts";
import { answers, eventTimes, wholeDay } from "./eventTimes.ts";
import { range } from "./range.ts";
import { day, hour, paragraph, type Writer } from "./writer.ts";

const peter = 5;
const john = 7;
const ann = 12;
const dora = 13;
const kim = 40;

export function writeEventPosts(writer: Writer): void {
  writeTownHall(writer);
  writeLargeMeeting(writer);
  writeSummerParty(writer);
  writeFairs(writer);
  writeClub(writer);
}

interface Outline {
  post_id: number;
  folder_id: number;
  title: string;
  text: string;
  place: string;
  times: EventTimes;
  attending?: number[];
  more?: Partial<PostRecord>;
}

function write(writer: Writer, { post_id, folder_id, title, text, place, times, attending = [], more }: Outline) {
  // Counts back nine days from t0 or from the start of the event, whichever is earlier, and then
  // up to six hours more, depending on the id. For post 355, 355 % 7 is 5 and the start lies after
  // t0, so it dates from nine days and five hours before t0. Answers given at created + day
  // therefore lie before t0 as well.
  const created = Math.min(writer.t0, Number(times.start_datetime)) - 9 * day - (post_id % 7) * hour;
  // The values are set after more is spread, and merge its values in. The other way round, post
  // 357 would lose its text, place and times and keep the viewer_input alone.
  return writer.post({
    post_id,
    folder_id,
    user_id: ann,
    title,
    created,
    answers: new Map(answers("Attending", attending, created + day)),
    ...more,
    values: { body: paragraph(text), event_location: place, event_datetime: times, ...more?.values },
  });
}

function writeTownHall(writer: Writer): void {
  const { t0 } = writer;
  const folder_id = 3101;
  // Starts 23 hours after t0, and the next event after 25, so the two events with a lockout lie on
  // either side of one day.
  write(writer, {
    post_id: 355,
    folder_id,
    title: "Breakfast with the management",
    text: "Coffee, rolls and your questions. The kitchen plans by the number of guests, so nobody can cancel on the last day.",
    place: "Canteen",
    times: eventTimes(t0 + 23 * hour, t0 + 25 * hour, { lockout: true, reminders: [60, 1440] }),
    attending: [peter, john, kim],
  });
  write(writer, {
    post_id: 356,
    folder_id,
    title: "Tour of the new foundry",
    text: "Two hours, closed shoes. The bus leaves from the south gate.",
    place: "South gate",
    times: eventTimes(t0 + 25 * hour, t0 + 27 * hour, { lockout: true }),
    attending: [peter, ann],
  });
  // One response is the maximum and Ann has given it, so no place is left from the start.
  write(writer, {
    post_id: 357,
    folder_id,
    title: "Test drive of the electric van",
    text: "One of us may take it to Leeds and tell the others.",
    place: "Car park B",
    times: eventTimes(t0 + 5 * day, t0 + 5 * day + 2 * hour),
    attending: [ann],
    more: { values: { viewer_input: { max_responses: "1" } } },
  });
  // Began an hour before t0 and ends an hour after it, so it is running at t0.
  write(writer, {
    post_id: 358,
    folder_id,
    title: "Questions and answers on the new shifts",
    text: "The works council explains what changes from April on.",
    place: "Hall 1",
    times: eventTimes(t0 - hour, t0 + hour),
    attending: [ann, kim],
  });
  write(writer, {
    post_id: 359,
    folder_id,
    title: "Spring cleaning of the yard",
    text: "Gloves and soup are provided.",
    place: "Yard",
    times: eventTimes(t0 - day - 4 * hour, t0 - day),
    attending: [peter, john],
  });
  write(writer, {
    post_id: 360,
    folder_id,
    title: "Fire drill for helpers",
    text: "For everybody who has finished the lesson on extinguishers.",
    place: "Hall 2",
    times: eventTimes(t0 + 10 * day, t0 + 10 * day + 2 * hour),
    more: { values: { prereq_ids: ["extinguisher"] } },
  });
  write(writer, {
    post_id: 362,
    folder_id,
    title: "Day of the apprentices",
    text: "They run the site today. Be kind.",
    place: "Everywhere",
    times: wholeDay(t0),
  });
  write(writer, {
    post_id: 363,
    folder_id,
    title: "Eye tests",
    text: "Ten minutes each, all day long. Bring your glasses.",
    place: "Medical room",
    times: eventTimes(t0 + 3 * day - 6 * hour, t0 + 3 * day),
  });
}

/**
 * 120 members are invited: 70 attend, one of them disabled since; 3 have checked in, 10 do not come, 40 have not
 * answered.
 */
function writeLargeMeeting(writer: Writer): void {
  const { t0 } = writer;
  const meeting = write(writer, {
    post_id: 361,
    folder_id: 3101,
    title: "Works meeting in spring",
    text: "Results of the year, plans for the next one, and time to talk. Please answer, so that we get the right hall.",
    place: "City hall",
    times: eventTimes(t0 + 14 * day, t0 + 14 * day + 3 * hour, { reminders: [60, 1500] }),
    attending: [john, kim, dora, ...range(101, 164)],
    more: { featured_post: 1 },
  });
  // The post starts with 67 attending: three by name and 101 to 164. The three here, who have
  // checked in, make it 70, and the ten refusals bring the answers to 80 of 120.
  const answered = [
    ...answers("Attending", [8, 14, 22], t0 - 2 * day, 1),
    ...answers("Not Attending", range(165, 174), t0 - 2 * day),
  ];
  // An earlier answer of the same member would be replaced, so these ids must not occur among
  // those passed to write, or the counts would no longer add up.
  for (const [user_id, answer] of answered) meeting.answers.set(user_id, answer);
}

function writeSummerParty(writer: Writer): void {
  const points = [
    "Opening and lunch",
    "Football: halls against offices",
    "Music from eight",
    "Breakfast for those who stayed",
  ];
  points.forEach((title, index) => {
    // Each part lasts four hours and the next begins after five, which leaves an hour between
    // them; the fourth starts 15 hours after the first.
    const start = writer.t0 + 20 * day + index * 5 * hour;
    write(writer, {
      post_id: 32001 + index,
      folder_id: 3201,
      title,
      text: "On the meadow behind hall 3, under the roof if it rains.",
      place: "Meadow",
      times: eventTimes(start, start + 4 * hour),
    });
  });
}

/** Meetings in five rooms. In each Peter was at the last two, and has not answered for the next one. */
function writeFairs(writer: Writer): void {
  const { t0 } = writer;
  for (const loop_id of range(33, 37)) {
    // Rooms are staggered by a day, away from t0 on both sides: room 33 meets 40 and 20 days
    // before it and 6 days after, room 37 44 and 24 days before and 10 after.
    const shift = (loop_id - 33) * day;
    const dates: [string, string, number][] = [
      ["First planning of the stand", "Who brings what, and how it gets there.", t0 - 40 * day - shift],
      ["Rehearsal of the talks", "Ten minutes for each, with a clock.", t0 - 20 * day - shift],
      ["Loading the truck", "Many hands, half an hour. The heavy crates go in first.", t0 + 6 * day + shift],
    ];
    dates.forEach(([title, text, start], index) => {
      // Ids are built from the room, so room 33 gets posts 33001 to 33003 in folder 3301.
      // Comparing the start with t0 leaves Peter out of the coming event.
      write(writer, {
        post_id: loop_id * 1000 + index + 1,
        folder_id: loop_id * 100 + 1,
        title,
        text,
        place: "Hall 1",
        times: eventTimes(start, start + 2 * hour),
        attending: start < t0 ? [peter, ann, john] : [ann],
      });
    });
  }
}

function writeClub(writer: Writer): void {
  const { t0 } = writer;
  const meetings: [string, string, number][] = [
    ["Chess evening", "Boards are there. Beginners get a friendly opponent.", t0 - 14 * day],
    ["Run around the lake", "Five miles, nobody is left behind.", t0 - 7 * day],
    ["Team lunch on Friday", "At the Italian place. The table is booked for twelve.", t0 + 2 * day - 3 * hour],
  ];
  meetings.forEach(([title, text, start], index) => {
    // Here too only the past meetings list Peter, while Kim attends all three.
    write(writer, {
      post_id: 28101 + index,
      folder_id: 2802,
      title,
      text,
      place: "Club room",
      times: eventTimes(start, start + 2 * hour),
      attending: start < t0 ? [peter, kim] : [kim],
    });
  });
}
