/*
 * Computes training progress for the classic screens from three sides: a member's own courses, the
 * whole app, and one room. The routes choose the summary and check the rights first, while the
 * summaries themselves check nothing. In each summary the totals are taken before the search and
 * completeness filters, which narrow only the list of courses or learners. Nothing is stored here;
 * every request counts anew.
 */
import type { ClassicCourse, ClassicLearner, TrainingSummary } from "../../app/types/classicTraining.ts";
import type { Completeness } from "../../app/types/training.ts";
import { allow, memberOf, numberOf, type Request, routes } from "../http.ts";
import type { Organisation } from "../organisation.ts";
import { presentPerson } from "../present/people.ts";
import type { MemberRecord } from "../records.ts";
import { hasLevel, isRoomAdministrator } from "../rights.ts";
import { holdWords, wordsOf } from "../searchText.ts";
import {
  type Course,
  coursesOf,
  hasFinished,
  isWanted,
  lessonsOf,
  matches,
  percentOf,
  presentCourse,
  presentLearnerCourse,
} from "../training.ts";
import { memberNamed } from "./memberAdministration.ts";

/**
 * Both fields are optional, and the routes without a search pass an empty object.
 */
interface Filter {
  query?: string;
  completeness_filter?: Completeness;
}

/**
 * Compares member records by identity, so the member must be the very object that the organisation
 * holds, not a copy.
 */
const attended = (courses: Course[], member: MemberRecord) =>
  courses.filter(({ learners }) => learners.includes(member));

/** A learner's progress in a course, with the field names of the classic lists. */
function learnerCourse(organisation: Organisation, course: Course, member: MemberRecord): ClassicCourse {
  // Two fields are taken out to be returned under their classic names; the rest passes through
  // unchanged.
  const { completed_lessons, count, ...common } = presentLearnerCourse(organisation, course, member);
  return { ...common, total_lessons_complete: completed_lessons, total_lessons: count, user_id: member.user_id };
}

/**
 * The number of finished courses comes from the caller, because it depends on whose progress is
 * meant. The percentage is of courses, not of lessons.
 */
function totals(courses: Course[], completed: number): TrainingSummary {
  return {
    total_courses: courses.length,
    total_courses_complete: completed,
    total_lessons: courses.reduce((sum, { lessons }) => sum + lessons.length, 0),
    total_percent_progress: percentOf(completed, courses.length),
  };
}

/** The courses that a member takes. */
function ownSummary(organisation: Organisation, member: MemberRecord, { query = "", ...filter }: Filter) {
  const courses = attended(coursesOf(organisation), member);
  // Counted over all of the member's courses, so a search for one room does not change the totals.
  const completed = courses.filter((course) => hasFinished(organisation, course, member)).length;
  // The search runs before the progress is computed, and completeness after it, since that needs
  // the percentage.
  const progress_per_course = courses
    .filter(({ room }) => holdWords([room.name], wordsOf(query)))
    .map((course) => learnerCourse(organisation, course, member))
    .filter(({ percent_lessons_done }) => isWanted(filter.completeness_filter, percent_lessons_done === 100));
  return { ...totals(courses, completed), progress_per_course };
}

/** All courses of the app, or all of its learners. */
function appSummary(organisation: Organisation, type: string | undefined, { query = "", ...filter }: Filter) {
  const courses = coursesOf(organisation);
  // Somebody who takes three courses appears in three lists of learners but counts once.
  const learners = [...new Set(courses.flatMap((course) => course.learners))];
  const summary: TrainingSummary = { ...totals(courses, 0), total_learners: learners.length };
  // Any type other than "user", including none, gives the list of courses.
  if (type !== "user") {
    const progress_per_course = courses
      .filter(({ room }) => holdWords([room.name], wordsOf(query)))
      .map((course): ClassicCourse => ({ ...presentCourse(organisation, course), is_owner: 1 }))
      .filter((course) =>
        isWanted(filter.completeness_filter, course.total_learners_in_loop_percent_completed === 100),
      );
    return { ...summary, progress_per_course };
  }
  const progress_per_learner = learners
    .filter((member) => matches(organisation, member, query, {}))
    .map((member): ClassicLearner => {
      // Only the courses that this learner takes count towards the percentage, not all those of
      // the app.
      const own = attended(courses, member);
      const completed = own.filter((course) => hasFinished(organisation, course, member)).length;
      return {
        ...presentPerson(member),
        courses_total: own.length,
        courses_completed: completed,
        percent_courses_done: percentOf(completed, own.length),
      };
    })
    .filter(({ percent_courses_done }) => isWanted(filter.completeness_filter, percent_courses_done === 100));
  // total_learners stays the number before filtering, and total_learners_in_list is the number
  // after it.
  return { ...summary, progress_per_learner, total_learners_in_list: progress_per_learner.length };
}

/** The learners of one room. */
function roomSummary(organisation: Organisation, course: Course, { query, completeness_filter }: Filter) {
  // Counts every learner of the course, including those whom the filters below leave out.
  const completed = course.learners.filter((member) => hasFinished(organisation, course, member)).length;
  const progress_per_learner = course.learners
    .filter((member) => matches(organisation, member, query, {}))
    .map((member): ClassicLearner => {
      // Reuses the figures of the course list, so both views agree on a learner's progress.
      const { total_lessons_complete, total_lessons, percent_lessons_done } = learnerCourse(
        organisation,
        course,
        member,
      );
      return {
        ...presentPerson(member),
        lessons_total: total_lessons,
        lessons_completed: total_lessons_complete,
        percent_lessons_done,
      };
    })
    .filter(({ percent_lessons_done }) => isWanted(completeness_filter, percent_lessons_done === 100));
  // Here the percentage is the share of learners who have finished, whereas totals gives the share
  // of courses.
  return {
    total_lessons: course.lessons.length,
    total_learners: course.learners.length,
    total_learners_completed: completed,
    total_learners_in_list: progress_per_learner.length,
    total_percent_progress: percentOf(completed, course.learners.length),
    progress_per_learner,
  };
}

function courseNamed(c: Request, id: number): Course {
  const { organisation } = c.get("service");
  const course = coursesOf(organisation).find(({ room }) => room.loop_id === id);
  // A room without a course fails the same check as a room that the member does not administer, so
  // the reply does not tell them apart.
  allow(course && isRoomAdministrator(organisation, memberOf(c), course.room));
  return course;
}

/** The data of the older training screens. */
export const classicTraining = routes((app) => {
  app.get("/overall/1/training", (c) => {
    const { organisation } = c.get("service");
    const { admin, type } = c.req.query();
    // The check applies only if the admin parameter is given; without it, members get their own
    // courses and need no special level.
    allow(!admin || hasLevel(memberOf(c), "app"));
    const training = admin ? appSummary(organisation, type, {}) : ownSummary(organisation, memberOf(c), {});
    return c.json({ training: { ...training, completeness_filter: "all" } });
  });

  app.get("/loops/:room/training", (c) => {
    const training = roomSummary(c.get("service").organisation, courseNamed(c, numberOf(c, "room")), {});
    return c.json({ training: { ...training, completeness_filter: "all" } });
  });

  app.get("/search_filter/1/training", (c) => {
    const { organisation } = c.get("service");
    const { admin, type, loop_filter, query, completeness_filter } = c.req.query();
    // The cast only satisfies the types; the text of the request is not checked here.
    const filter = { query, completeness_filter: completeness_filter as Completeness };
    allow(!admin || hasLevel(memberOf(c), "app"));
    // The order matters: admin outranks loop_filter, and a member's own summary is what remains.
    // For a room, courseNamed makes the check that the line above does not.
    const summary = () => {
      if (admin) return appSummary(organisation, type, filter);
      if (loop_filter) return roomSummary(organisation, courseNamed(c, Number(loop_filter)), filter);
      return ownSummary(organisation, memberOf(c), filter);
    };
    // The filter is sent back along with the result. Fields that were not given are undefined and
    // drop out of the JSON.
    return c.json({ training: { ...summary(), ...filter } });
  });

  app.get("/loops/:room/training/:user", (c) => {
    // The room is checked before the learner is looked up.
    const course = courseNamed(c, numberOf(c, "room"));
    return c.json({
      training: { lesson_completion: lessonsOf(c.get("service").organisation, course, memberNamed(c)) },
    });
  });

  /** A learner's progress in the courses that the viewer administers. */
  app.get("/courses/:viewer/training/:user", (c) => {
    const { organisation } = c.get("service");
    const viewer = memberOf(c);
    const learner = memberNamed(c);
    // Keeps the courses that the learner takes and the viewer also administers, so progress in
    // other rooms stays hidden.
    const courses = attended(coursesOf(organisation), learner).filter(({ room }) =>
      isRoomAdministrator(organisation, viewer, room),
    );
    // Without a course in common the request is refused rather than answered with an empty list.
    allow(courses.length > 0);
    return c.json({
      training: { progress_per_course: courses.map((course) => learnerCourse(organisation, course, learner)) },
    });
  });
});
