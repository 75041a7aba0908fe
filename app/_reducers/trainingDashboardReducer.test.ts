// @vitest-environment jsdom
import type { CourseProgress, LearnerProgress } from "app/types/training";
import { legacy_createStore as createStore } from "redux";
import { expect, it } from "vitest";
import { reduceJoined } from "./joinSlice";
import {
  ADMIN_TRAINING_LEARNERS_COURSES,
  GET_ADMIN_TRAINING_LEARNERS,
  type TrainingDashboardAction,
  type TrainingDashboardState,
  UPDATE_ADMIN_TRAINING_COURSES,
  UPDATE_ADMIN_TRAINING_LEARNERS,
} from "./trainingDashboardReducer";

/**
 * Partial rows are enough, since the reducer reads only loop_id and user_id of them. The names
 * merely show which row was kept.
 */
const course = (loop_id: number, loop_name: string) => ({ loop_id, loop_name }) as CourseProgress;
const learner = (user_id: number, alias: string) => ({ user_id, alias }) as LearnerProgress;

/**
 * Each call builds a new store, so no state passes from one test to the next. The slice is there
 * because importing the reducer module runs its joinSlice call.
 */
function after(...actions: TrainingDashboardAction[]): TrainingDashboardState {
  const store = createStore(reduceJoined);
  for (const action of actions) store.dispatch(action);
  return (store.getState() as { trainingDashboard: TrainingDashboardState }).trainingDashboard;
}

it("takes a course's later row, in the order of the rooms, and a learner's earlier one", () => {
  const { adminTab, learnersTab } = after(
    { type: UPDATE_ADMIN_TRAINING_COURSES, progress_per_course: [course(50, "old"), course(6, "a")] },
    { type: UPDATE_ADMIN_TRAINING_COURSES, progress_per_course: [course(50, "new")] },
    { type: GET_ADMIN_TRAINING_LEARNERS, progress_per_learner: [learner(9, "first"), learner(2, "b")] },
    { type: UPDATE_ADMIN_TRAINING_LEARNERS, progress_per_learner: [learner(9, "later")], offset: 100, done: false },
  );
  // Room 50 was received before room 6, but integer-like keys are listed in ascending order, so
  // "a" comes first. The second row of room 50 has replaced the "old" one.
  expect(Object.values(adminTab.progress_per_course).map(({ loop_name }) => loop_name)).toEqual(["a", "new"]);
  // Learner 9 came twice and kept the row and the place of the first time.
  expect(learnersTab.progress_per_learner.map(({ alias }) => alias)).toEqual(["first", "b"]);
});

it("keeps the courses of several learners until there is a new list", () => {
  const details = { progress_per_course: [], progress_per_lesson: {} };
  const open: TrainingDashboardAction[] = [
    { type: ADMIN_TRAINING_LEARNERS_COURSES, id: 2, ...details },
    { type: ADMIN_TRAINING_LEARNERS_COURSES, id: 9, ...details },
    { type: UPDATE_ADMIN_TRAINING_LEARNERS, progress_per_learner: [], offset: 100, done: true },
  ];
  expect(after(...open).learnersTab.progress_per_course).toEqual({ 2: [], 9: [] });
  const renewed = after(...open, { type: GET_ADMIN_TRAINING_LEARNERS, progress_per_learner: [] });
  expect(renewed).toMatchObject({ offset: 50, learnersTab: { progress_per_course: {} } });
  // toMatchObject accepts extra keys where an empty object is expected, so it takes this exact
  // check to prove that the courses of 2 and 9 are gone.
  expect(renewed.learnersTab.progress_per_course).toEqual({});
});
