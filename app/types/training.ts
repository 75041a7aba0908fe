import type { Person } from "./people.ts";

export type Completeness = "all" | "incomplete" | "complete";

/** A room with lessons. */
export interface TrainingCourse {
  loop_id: number;
  loop_name: string;
  loop_icon: string;
}

/** The progress of all learners of a course. */
export interface CourseProgress extends TrainingCourse {
  total_learners_in_loop: number;
  total_learners_in_loop_completed: number;
  total_learners_in_loop_percent_completed: number;
}

/** The progress of one learner in a course. */
export interface LearnerCourseProgress extends TrainingCourse {
  percent_lessons_done: number;
  completed_lessons: number;
  /** The number of lessons in the course. */
  count: number;
}

export interface LessonProgress {
  post_id: number;
  title: string;
  completed: boolean | 0 | 1;
}

/** A learner in the list of all learners of the app. */
export interface LearnerProgress extends Person {
  percent_courses_completed: number;
  courses_completed: number;
  courses_total: number;
}

/** A person who reports to the member. */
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

/**
 * The right of a group's members in a training room: to assign it to people who report to them, or to add it to their
 * own plan.
 */
export type TrainingRole = "assign_training" | "join_training";

export interface TrainingPermission {
  permission_id: number;
  permission_type: "group";
  permission_type_id: number;
  role: TrainingRole;
  /** The id of the training room. */
  role_id: number;
  permission_info: { group_name: string };
}
