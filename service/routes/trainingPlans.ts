import type { ReportProgress } from "../../app/types/training.ts";
import { allow, memberOf, numberOf, pageOf, type Request, routes } from "../http.ts";
import { joinRoom, tellOfMembership } from "../membership.ts";
import type { Organisation } from "../organisation.ts";
import { presentPerson } from "../present/people.ts";
import { presentRoom } from "../present/rooms.ts";
import type { MemberRecord, RoomRecord } from "../records.ts";
import { holdWords, wordsOf } from "../searchText.ts";
import {
  type Course,
  coursesOf,
  hasFinished,
  isWanted,
  lessonsOf,
  matches,
  percentOf,
  presentLearnerCourse,
} from "../training.ts";
import { memberNamed } from "./memberAdministration.ts";

const coursesOfLearner = (courses: Course[], member: MemberRecord) =>
  courses.filter(({ learners }) => learners.includes(member));

/** The member in the address, who has to report to the member who sent the request. */
function reportNamed(c: Request): MemberRecord {
  const report = memberNamed(c);
  allow(memberOf(c).direct_reports.has(report.user_id));
  return report;
}

function presentReport(organisation: Organisation, courses: Course[], member: MemberRecord): ReportProgress {
  const own = coursesOfLearner(courses, member);
  const completed = own.filter((course) => hasFinished(organisation, course, member)).length;
  return {
    ...presentPerson(member),
    courses_total: own.length,
    courses_completed: completed,
    percent_courses_done: percentOf(completed, own.length),
  };
}

/** The rooms that the member may add to their plan, by one of their groups. */
function offeredTo({ trainingPermissions, rooms }: Organisation, { groups }: MemberRecord): RoomRecord[] {
  const offered = [...trainingPermissions.values()].filter(
    ({ role, permission_type_id }) => role === "join_training" && groups.has(permission_type_id),
  );
  return [...new Set(offered.flatMap(({ role_id }) => rooms.get(role_id) ?? []))];
}

/** The training of those who report to a member, and the member's own. */
export const trainingPlans = routes((app) => {
  app.get("/training/1/direct_reports", (c) => {
    const { organisation } = c.get("service");
    const { direct_reports } = memberOf(c);
    allow(direct_reports.size > 0);
    const parameters = c.req.query();
    const { q, completeness_filter } = parameters;
    const courses = coursesOf(organisation);
    const found = [...direct_reports]
      .flatMap((id) => organisation.members.get(id) ?? [])
      .filter((member) => matches(organisation, member, q, parameters))
      .map((member) => presentReport(organisation, courses, member))
      .filter(({ courses_total, courses_completed }) =>
        isWanted(completeness_filter, courses_total === courses_completed),
      );
    // The older team view asks for no page, because it shows all learners.
    const shown = parameters.limit ? pageOf(c, found) : found;
    const rows = shown.map((report) => [report.user_id, report]);
    return c.json({
      training: {
        total_learners_in_list: found.length,
        progress_per_learner: Object.fromEntries(rows),
        completeness_filter,
        query: q,
      },
    });
  });

  app.get("/courses/:user/direct_reports", (c) => {
    const { organisation } = c.get("service");
    const report = reportNamed(c);
    const progress_per_course = coursesOfLearner(coursesOf(organisation), report).map((course) =>
      presentLearnerCourse(organisation, course, report),
    );
    return c.json({ training: { user_id: report.user_id, progress_per_course } });
  });

  app.get("/lessons/:user/direct_reports", (c) => {
    const { organisation } = c.get("service");
    const report = reportNamed(c);
    const roomId = Number(c.req.query("loop_id"));
    const course = coursesOfLearner(coursesOf(organisation), report).find(({ room }) => room.loop_id === roomId);
    allow(course);
    return c.json({ training: { lesson_completion: lessonsOf(organisation, course, report) } });
  });

  app.get("/xls/1/direct_reports", (c) => {
    allow(memberOf(c).direct_reports.size > 0);
    const { email = "", completeness_filter } = c.req.query();
    c.get("service").outbox.push({ kind: "team training report", to: email, completeness_filter });
    return c.json({});
  });

  app.get("/mytraining/1/training", (c) => {
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const { query = "", filter } = c.req.query();
    const plan = coursesOfLearner(coursesOf(organisation), member);
    const courses = plan.map((course) => presentLearnerCourse(organisation, course, member));
    const completed = courses.filter(({ completed_lessons, count }) => completed_lessons === count).length;
    const found = courses.filter(
      ({ loop_name, completed_lessons, count }) =>
        holdWords([loop_name], wordsOf(query)) && isWanted(filter, completed_lessons === count),
    );
    return c.json({
      courses: pageOf(c, found),
      total_courses: plan.length,
      total_courses_complete: completed,
      total_lessons: plan.reduce((sum, { lessons }) => sum + lessons.length, 0),
      total_percent_progress: percentOf(completed, plan.length),
    });
  });

  app.get("/loops", async (c, next) => {
    if (c.req.query("filter") !== "join_training") return next();
    const { organisation } = c.get("service");
    const member = memberOf(c);
    const loops = offeredTo(organisation, member).map((room, index) => {
      const { is_member, ...rest } = presentRoom(organisation, member, room);
      // Flags may be numbers or text, as in other answers.
      return { ...rest, is_member: index % 2 === 0 ? String(is_member) : is_member };
    });
    return c.json({ loops });
  });

  /** "0" is the member who sent the request. */
  app.put("/loops/:room/members/0", (c) => {
    const service = c.get("service");
    const { organisation } = service;
    const member = memberOf(c);
    const room = organisation.rooms.get(numberOf(c, "room"));
    allow(room && offeredTo(organisation, member).includes(room));
    joinRoom(organisation, member, room);
    tellOfMembership(service, member, member, "joined_room", room);
    return c.json({});
  });
});
