/*
 * Turns a short table of roles and groups into training permission records, built anew on each
 * call.
 */
import type { TrainingRole } from "../../app/types/training.ts";
import type { TrainingPermissionRecord } from "../records.ts";

const everybody = 1;
const research = 3;

const given: [role_id: number, group: number, role: TrainingRole][] = [
  [5, research, "assign_training"],
  [5, research, "join_training"],
  [255, everybody, "join_training"],
  [256, everybody, "join_training"],
  [257, everybody, "join_training"],
];

/**
 * Ids follow the order of the table: its third row becomes permission 3, so append new rows at the
 * end.
 */
export const createTrainingPermissions = (): TrainingPermissionRecord[] =>
  given.map(([role_id, permission_type_id, role], index) => ({
    permission_id: index + 1,
    permission_type: "group",
    permission_type_id,
    role,
    role_id,
  }));
