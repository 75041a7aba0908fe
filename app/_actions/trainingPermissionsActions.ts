import { Latest } from "app/_helpers/Latest";
import { requestOrThrow } from "app/_helpers/request";
import { lackOfRight, ServiceError } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import type { Thunk } from "app/_reducers/store";
import {
  FILTER_TRAINING_PERMISSIONS,
  GET_TRAINING_PERMISSIONS,
  START_TRAINING_PERMISSIONS,
  START_TRAINING_PERMISSIONS_ADD,
  TRAINING_LIST_ERROR,
  TRAINING_LIST_INFO,
  TRAINING_PERMISSION_REMOVE,
  TRAINING_PERMISSIONS_ADD,
  TRAINING_PERMISSIONS_ERROR,
  TRAINING_PERMISSIONS_INFO,
  type TrainingRoom,
} from "app/_reducers/trainingPermissionsReducer";
import type { Group } from "app/types/people";
import type { TrainingPermission, TrainingRole } from "app/types/training";

const path = "/permissions.json";
const lists = new Latest();
const permissionLists = new Latest();
/** Removals that the service has not confirmed yet. A list that is loaded before would still have their rows. */
const removals = new Set<Promise<unknown>>();

/**
 * Loads the training rooms whose names match a text. Without a text the whole screen is loaded anew; an empty text
 * loads all rooms again.
 */
export const getTrainingList =
  (nameLike?: string): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const isFirst = nameLike === undefined;
    dispatch({ type: isFirst ? START_TRAINING_PERMISSIONS : FILTER_TRAINING_PERMISSIONS });
    const signal = lists.next();
    permissionLists.end();
    const filter = isFirst ? "" : `&name_like=${encodeURIComponent(nameLike)}`;
    try {
      let { groups } = getState().trainingPermissionsDashboard;
      if (groups.length === 0) {
        groups = (await requestOrThrow<{ groups?: Group[] } | undefined>("/groups.json", { signal }))?.groups ?? [];
      }
      const rooms = `/loops.json?filter=training_events${filter}`;
      const answer = await requestOrThrow<{ loops?: TrainingRoom[] } | undefined>(rooms, { signal });
      if (!signal.aborted) dispatch({ type: TRAINING_LIST_INFO, training: answer?.loops ?? [], groups });
    } catch (failure) {
      if (signal.aborted) return;
      // Without any list, its place on the screen tells of the failure.
      if (!isFirst) tellFailure(failure);
      dispatch({ type: TRAINING_LIST_ERROR, refusal: lackOfRight(failure) });
    }
  };

/** Chooses a room and loads the permissions that groups have for it. */
export const getTrainingPermissions =
  (roomId: number): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: GET_TRAINING_PERMISSIONS, roomId });
    const signal = permissionLists.next();
    if (removals.size > 0) await Promise.all(removals);
    if (signal.aborted) return;
    const query = `all=1&permission_type=group&role=assign_training,join_training&role_id=${roomId}`;
    const request = requestOrThrow<{ permissions?: TrainingPermission[] } | undefined>(`${path}?${query}`, { signal });
    try {
      const permissions = (await request)?.permissions;
      if (signal.aborted) return;
      if (!permissions) throw new ServiceError("", 200);
      dispatch({ type: TRAINING_PERMISSIONS_INFO, permissions });
    } catch (failure) {
      if (signal.aborted) return;
      tellFailure(failure);
      dispatch({ type: TRAINING_PERMISSIONS_ERROR });
    }
  };

interface NewPermissions {
  roomId: number;
  /** The group's id as the list of groups has it. */
  groupId: string;
  roles: TrainingRole[];
}

/** Creates permissions, with one request for each role. They are shown once all requests have ended. */
export const addTrainingPermission =
  ({ roomId, groupId, roles }: NewPermissions): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: START_TRAINING_PERMISSIONS_ADD, roomId });
    const create = async (role: TrainingRole) => {
      const body = JSON.stringify({ permission_type: "group", permission_type_id: groupId, role, role_id: roomId });
      const answer = await requestOrThrow<{ new_permission: TrainingPermission }>(path, { method: "POST", body });
      return answer.new_permission;
    };
    const answers = await Promise.allSettled(roles.map(create));
    const new_permissions = answers.filter((answer) => answer.status === "fulfilled").map(({ value }) => value);
    const refused = answers.find((answer) => answer.status === "rejected");
    if (refused) tellFailure(refused.reason);
    dispatch({ type: TRAINING_PERMISSIONS_ADD, roomId, new_permissions });
  };

/**
 * Removes a permission. Its row disappears at once; if the service refuses, it is there again when the room is chosen
 * the next time.
 */
export const removeTrainingPermission =
  (permission: TrainingPermission): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: TRAINING_PERMISSION_REMOVE, permission_id: permission.permission_id });
    const removal = requestOrThrow(path, { method: "DELETE", body: JSON.stringify(permission) }).catch(tellFailure);
    removals.add(removal);
    await removal;
    removals.delete(removal);
  };
