/** The progress of members in rooms with lessons. Administrators of a room do not count as its learners. */
import type { CourseProgress, LearnerCourseProgress, LessonProgress, TrainingCourse } from "../app/types/training.ts";
import { hasCompleted, isOfType } from "./answers.ts";
import type { Organisation } from "./organisation.ts";
import type { MemberRecord, PostRecord, RoomRecord } from "./records.ts";
import { holdWords, wordsOf } from "./searchText.ts";

/**
 * A room together with the lessons and learners that its figures are counted from. Both lists are
 * computed when the course is made and do not follow later changes of membership or posts.
 */
export interface Course {
  room: RoomRecord;
  lessons: PostRecord[];
  learners: MemberRecord[];
}

/**
 * Gives 0 for an empty total, where the division would give NaN. Rounding means that 100 does not
 * prove completion: 299 of 300 is 99.67 and becomes 100.
 */
export const percentOf = (done: number, total: number) => (total ? Math.round((done / total) * 100) : 0);

export function courseOf(organisation: Organisation, room: RoomRecord, lessons: PostRecord[]): Course {
  // Ids without a member record vanish here, because flatMap adds nothing for an empty list.
  const learners = [...room.members].flatMap((id) => organisation.members.get(id) ?? []);
  return { room, lessons, learners: learners.filter(({ user_id }) => !room.admins.has(user_id)) };
}

/** All rooms that have lessons. */
export function coursesOf(organisation: Organisation): Course[] {
  const lessons = new Map<number, PostRecord[]>();
  for (const post of organisation.posts.values()) {
    // Archived lessons count neither as open nor as done, so archiving one can raise a learner's
    // percentage.
    if (post.status !== "visible" || !isOfType(organisation, post, "training")) continue;
    lessons.set(post.loop_id, [...(lessons.get(post.loop_id) ?? []), post]);
  }
  return [...organisation.rooms.values()].flatMap((room) => {
    // Goes through the rooms, not the lessons: the result keeps the order of the rooms, and
    // lessons whose room does not exist are left out.
    const its = lessons.get(room.loop_id);
    return its ? [courseOf(organisation, room, its)] : [];
  });
}

export const lessonsOf = (organisation: Organisation, { lessons }: Course, member: MemberRecord): LessonProgress[] =>
  lessons.map((post) => ({
    post_id: post.post_id,
    title: post.title,
    completed: hasCompleted(organisation, member, post) ? 1 : 0,
  }));

/**
 * The check of the length matters because "every" is true for an empty list: all learners of a
 * course without lessons would count as finished.
 */
export const hasFinished = (organisation: Organisation, { lessons }: Course, member: MemberRecord): boolean =>
  lessons.length > 0 && lessons.every((post) => hasCompleted(organisation, member, post));

const aboutCourse = ({ room }: Course): TrainingCourse => ({
  loop_id: room.loop_id,
  loop_name: room.name,
  loop_icon: room.loop_icon,
});

export function presentCourse(organisation: Organisation, course: Course): CourseProgress {
  const total = course.learners.length;
  // Counts learners who have done every lesson; partial progress adds nothing. If one of four has
  // finished and another is halfway, the result is 25 percent.
  const completed = course.learners.filter((member) => hasFinished(organisation, course, member)).length;
  return {
    ...aboutCourse(course),
    total_learners_in_loop: total,
    total_learners_in_loop_completed: completed,
    total_learners_in_loop_percent_completed: percentOf(completed, total),
  };
}

export function presentLearnerCourse(
  organisation: Organisation,
  course: Course,
  member: MemberRecord,
): LearnerCourseProgress {
  // Measures one member's lessons, unlike the figures of the whole course: two of three lessons
  // done give 67 percent.
  const done = lessonsOf(organisation, course, member).filter(({ completed }) => completed).length;
  return {
    ...aboutCourse(course),
    percent_lessons_done: percentOf(done, course.lessons.length),
    completed_lessons: done,
    count: course.lessons.length,
  };
}

/** Whether a learner or a course matches the filter. Any other value than "incomplete" and "complete" matches all. */
export const isWanted = (filter: string | undefined, isComplete: boolean): boolean =>
  filter === "complete" ? isComplete : filter !== "incomplete" || !isComplete;

/**
 * Whether a member matches: the typed words are in their name or address, and the other parameters match their profile.
 */
export function matches(
  { forms, posts }: Organisation,
  member: MemberRecord,
  text: string | undefined,
  parameters: Record<string, string>,
): boolean {
  const { display_user_name, alias, email, profile_post_id } = member;
  // Without text there are no words, and everybody passes. Several words may be found in different
  // places, one in the name and another in the address.
  if (!holdWords([display_user_name, alias, email], wordsOf(text ?? ""))) return false;
  const profile = posts.get(profile_post_id);
  // A member without a profile or its form has no fields to compare, so the parameters restrict
  // nothing.
  const fields = forms.get(profile?.form_id ?? 0)?.fields ?? [];
  return fields.every(({ name }) => {
    // Looks up parameters by field name, so those that name no field are ignored, and blank ones
    // restrict nothing. The whole value must be equal apart from case: " Sales" matches "sales",
    // but "Sale" does not.
    const wanted = parameters[name]?.trim().toLowerCase();
    return !wanted || String(profile?.values[name] ?? "").toLowerCase() === wanted;
  });
}
