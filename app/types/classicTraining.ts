import type { Person } from "./people.ts";
import type { Completeness, CourseProgress, TrainingCourse } from "./training.ts";

/** A row of the classic lists: how many courses somebody has finished, or how many lessons of one course. */
export interface ClassicLearner extends Person {
  percent_courses_done?: number;
  courses_completed?: number;
  courses_total?: number;
  percent_lessons_done?: number;
  lessons_completed?: number;
  lessons_total?: number;
}

/** A course in the classic lists, with the progress of its learners or of one of them. */
export interface ClassicCourse extends TrainingCourse, Partial<Omit<CourseProgress, keyof TrainingCourse>> {
  is_owner?: boolean | 0 | 1;
  percent_lessons_done?: number;
  total_lessons_complete?: number;
  total_lessons?: number;
  /** The id of the learner. */
  user_id?: number;
}

/** Some lists are arrays, others are records by the ids of their items. */
export type ListOrMap<Item> = Item[] | Record<string, Item>;

/** The data of the classic screens. */
export interface TrainingSummary {
  total_courses?: number;
  total_courses_complete?: number;
  total_lessons?: number;
  total_learners?: number | null;
  total_learners_completed?: number;
  total_learners_in_list?: number;
  total_percent_progress?: number;
  completeness_filter?: Completeness;
  query?: string | null;
  multi_loop?: boolean | 0 | 1;
  progress_per_course?: ListOrMap<ClassicCourse>;
  progress_per_learner?: ListOrMap<ClassicLearner>;
  /** Set by the screens themselves: whether this is an administrator's overview, and whether it is that of one room. */
  onAdminView?: 0 | 1;
  in_loop?: 0 | 1;
}
