import { pick, range } from "./range.ts";
import { alan, type RoomPlan, room } from "./roomBuilder.ts";

const peter = 5;
const lena = 8;

export const courseTopics = [
  "Lifting safely",
  "Reading drawings",
  "Hearing protection",
  "First aid",
  "Writing offers",
  "Hazardous goods",
  "Cutting tools",
  "Data protection",
  "Talking to customers",
  "Welding basics",
  "Working at heights",
  "Planning a week",
  "Measuring well",
  "Forklift driving",
  "Fair buying",
  "Cyber security",
  "Leading a shift",
  "Saving energy",
  "Packing and shipping",
];

/**
 * Lena is in all rooms but the last ones. She may still join the last two, and has already joined one of the rooms that
 * are offered to her.
 */
const isLenas = (loop_id: number) => loop_id <= 241 || loop_id === 257;

const names: Record<number, string> = { 202: 'R&D "A" <b>x</b>' };

function course(loop_id: number): RoomPlan {
  const topic = pick(courseTopics, loop_id);
  const first = 101 + ((loop_id * 13) % 240);
  return room(loop_id, names[loop_id] ?? `Course ${loop_id} ${topic}`, `${topic}: three short lessons.`, {
    loop_type: "Training",
    members: [alan, ...(isLenas(loop_id) ? [lena] : []), ...range(first, first + 11)],
    admins: [alan],
    folders: [[6, "Lessons"]],
    ...(loop_id === 201 && { more: { loop_icon: "" } }),
  });
}

/** Sixty rooms with lessons: Lena learns in 45 of them, Peter in 5 and 6. */
export const createCourseRooms = (): RoomPlan[] => [
  room(5, "First steps", "Your first weeks at Acme, in eight lessons.", {
    loop_type: "Training",
    members: [alan, peter, lena, ...range(101, 124)],
    admins: [alan],
    folders: [[6, "Lessons"]],
  }),
  room(6, "Fire safety", "Alarm, way out, extinguisher.", {
    loop_type: "Training",
    members: [alan, peter, lena, ...range(125, 150)],
    admins: [alan],
    folders: [[6, "Lessons"]],
  }),
  room(50, "Great course", "For everybody who handles customer data.", {
    loop_type: "Training",
    members: [alan, lena, ...range(101, 349)],
    admins: [alan],
    folders: [[6, "Lessons"]],
  }),
  ...range(201, 257).map(course),
];
