import type { LearnerProgress, RoomLearnerProgress } from "../../app/types/training.ts";
import { isOfType } from "../answers.ts";
import { allow, memberOf, pageOf, type Request, routes } from "../http.ts";
import { postsOf } from "../organisation.ts";
import { presentPerson, shownNameOf } from "../present/people.ts";
import type { MemberRecord } from "../records.ts";
import { hasLevel, isRoomAdministrator } from "../rights.ts";
import { holdWords, wordsOf } from "../searchText.ts";
import {
  courseOf,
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

const byName = (one: MemberRecord, other: MemberRecord) => shownNameOf(one).localeCompare(shownNameOf(other));

function roomAskedFor(c: Request) {
  const { organisation } = c.get("service");
  const room = organisation.rooms.get(Number(c.req.query("loop_id")));
  allow(room && isRoomAdministrator(organisation, memberOf(c), room));
  return room;
}

/** The training of the whole app, and of a room. */
export const training = routes((app) => {
  app.get("/admin_courses/1/training", (c) => {
    const { organisation } = c.get("service");
    allow(hasLevel(memberOf(c), "app"));
    const { query = "", filter, totals } = c.req.query();
    const courses = coursesOf(organisation);
    const found = courses
      .filter(({ room }) => holdWords([room.name], wordsOf(query)))
      .map((course) => presentCourse(organisation, course))
      .filter((course) => isWanted(filter, course.total_learners_in_loop_percent_completed === 100));
    const counts = {
      total_courses: courses.length,
      total_learners: new Set(courses.flatMap(({ learners }) => learners)).size,
      total_lessons: courses.reduce((sum, { lessons }) => sum + lessons.length, 0),
    };
    return c.json({ progress_per_course: pageOf(c, found), ...(totals && counts) });
  });

  app.get("/admin_learners/1/training", (c) => {
    const { organisation } = c.get("service");
    allow(hasLevel(memberOf(c), "app"));
    const parameters = c.req.query();
    const learners = new Map<MemberRecord, { total: number; completed: number }>();
    for (const course of coursesOf(organisation)) {
      for (const member of course.learners) {
        const { total, completed } = learners.get(member) ?? { total: 0, completed: 0 };
        learners.set(member, {
          total: total + 1,
          completed: completed + (hasFinished(organisation, course, member) ? 1 : 0),
        });
      }
    }
    const found = [...learners]
      .filter(([, { total, completed }]) => isWanted(parameters.filter, completed === total))
      .filter(([member]) => matches(organisation, member, parameters.query, parameters))
      .sort(([one], [other]) => byName(one, other));
    const progress_per_learner = pageOf(c, found).map(
      ([member, { total, completed }]): LearnerProgress => ({
        ...presentPerson(member),
        courses_total: total,
        courses_completed: completed,
        percent_courses_completed: percentOf(completed, total),
      }),
    );
    return c.json({ progress_per_learner });
  });

  app.get("/courses_by_user/:user/training", (c) => {
    const { organisation } = c.get("service");
    allow(hasLevel(memberOf(c), "app"));
    const learner = memberNamed(c);
    const courses = coursesOf(organisation).filter(({ learners }) => learners.includes(learner));
    return c.json({
      progress_per_course: courses.map((course) => presentLearnerCourse(organisation, course, learner)),
      progress_per_lesson: Object.fromEntries(
        courses.map((course) => [course.room.loop_id, lessonsOf(organisation, course, learner)]),
      ),
    });
  });

  app.get("/admin_loop_view/1/training", (c) => {
    const { organisation } = c.get("service");
    const room = roomAskedFor(c);
    const parameters = c.req.query();
    const lessons = postsOf(organisation, room).filter((post) => isOfType(organisation, post, "training"));
    const course = courseOf(organisation, room, lessons);
    const finished = new Set(course.learners.filter((member) => hasFinished(organisation, course, member)));
    const found = course.learners
      .filter((member) => isWanted(parameters.filter, finished.has(member)))
      .filter((member) => matches(organisation, member, parameters.query, parameters))
      .sort(byName);
    const progress_per_learner = pageOf(c, found, 100).map((member): RoomLearnerProgress => {
      const own = lessonsOf(organisation, course, member);
      const done = own.filter(({ completed }) => completed).length;
      return {
        ...presentPerson(member),
        lessons: own,
        lessons_total: own.length,
        lessons_completed: done,
        percent_lessons_done: percentOf(done, own.length),
      };
    });
    if (parameters.nototals) {
      return c.json({ progress_per_learner, total_members: { total_members: room.members.size } });
    }
    return c.json({
      progress_per_learner,
      total_lessons: lessons.length,
      total_learners: course.learners.length,
      total_learners_completed: finished.size,
      total_percent_progress: percentOf(finished.size, course.learners.length),
    });
  });

  app.get("/xls/1/training", (c) => {
    const { email = "", completeness_filter, loop_id } = c.req.query();
    if (loop_id) roomAskedFor(c);
    else allow(hasLevel(memberOf(c), "app"));
    c.get("service").outbox.push({ kind: "training report", to: email, completeness_filter, loop_id });
    return c.json({});
  });
});
