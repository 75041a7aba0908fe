import type { Person } from "./people.ts";

export type Completeness = "all" | "incomplete" | "complete";

/** A room with lessons. */
export interface TrainingCourse {
  loop_id: number;
  loop_name: string;
  loop_icon: string;
}

/** How far all learners of a course are. */
export interface CourseProgress extends TrainingCourse {
  total_learners_in_loop: number;
  total_learners_in_loop_completed: number;
  total_learners_in_loop_percent_completed: number;
}

/** How far one learner is in a course. */
export interface LearnerCourseProgress extends TrainingCourse {
  percent_lessons_done: number;
  completed_lessons: number;
  /** The lessons of the course. */
  count: number;
}

export interface LessonProgress {
  post_id: number;
  title: string;
  completed: boolean | 0 | 1;
}

/** A learner among all learners of the app. */
export interface LearnerProgress extends Person {
  percent_courses_completed: number;
  courses_completed: number;
  courses_total: number;
}

/** Somebody who reports to the member. */
export interface ReportProgress extends Person {
  percent_courses_done: number;
  courses_completed: number;
  courses_total: number;
}

/** A learner of one course. */
export interface RoomLearnerProgress extends Person {
  percent_lessons_done: number;
  lessons_completed: number;
  lessons_total: number;
  lessons: LessonProgress[];
}

/** What a group may do with a training room: give it to those who report to one, or take it into one's own plan. */
export type TrainingRole = "assign_training" | "join_training";

export interface TrainingPermission {
  permission_id: number;
  permission_type: "group";
  permission_type_id: number;
  role: TrainingRole;
  /** The training room. */
  role_id: number;
  permission_info: { group_name: string };
}
