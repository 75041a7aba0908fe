/*
 * Holds the training rooms and groups, the room that is chosen and the permissions of that room.
 * The list of rooms comes first; choosing a room empties the permissions and starts their loading,
 * and additions and removals then change them. Loading the list of rooms anew drops the chosen
 * room along with its permissions. Actions for additions name their room and are ignored while
 * another one is chosen.
 */
import type { Group } from "app/types/people";
import type { Loop } from "app/types/rooms";
import type { TrainingPermission } from "app/types/training";
import { uniqBy } from "es-toolkit";
import { joinSlice } from "./joinSlice";

export const START_TRAINING_PERMISSIONS = "START_TRAINING_PERMISSIONS";
export const FILTER_TRAINING_PERMISSIONS = "FILTER_TRAINING_PERMISSIONS";
export const TRAINING_LIST_INFO = "TRAINING_LIST_INFO";
export const TRAINING_LIST_ERROR = "TRAINING_LIST_ERROR";
export const GET_TRAINING_PERMISSIONS = "GET_TRAINING_PERMISSIONS";
export const TRAINING_PERMISSIONS_INFO = "TRAINING_PERMISSIONS_INFO";
export const TRAINING_PERMISSIONS_ERROR = "TRAINING_PERMISSIONS_ERROR";
export const START_TRAINING_PERMISSIONS_ADD = "START_TRAINING_PERMISSIONS_ADD";
export const TRAINING_PERMISSIONS_ADD = "TRAINING_PERMISSIONS_ADD";
export const TRAINING_PERMISSION_REMOVE = "TRAINING_PERMISSION_REMOVE";

export type TrainingRoom = Pick<Loop, "loop_id" | "name" | "loop_icon">;

export type TrainingPermissionsAction =
  | {
      type: typeof START_TRAINING_PERMISSIONS | typeof FILTER_TRAINING_PERMISSIONS | typeof TRAINING_PERMISSIONS_ERROR;
    }
  | { type: typeof TRAINING_LIST_ERROR; refusal?: string | undefined }
  | { type: typeof TRAINING_LIST_INFO; training: TrainingRoom[]; groups: Group[] }
  | { type: typeof GET_TRAINING_PERMISSIONS | typeof START_TRAINING_PERMISSIONS_ADD; roomId: number }
  | { type: typeof TRAINING_PERMISSIONS_INFO; permissions: TrainingPermission[] }
  | { type: typeof TRAINING_PERMISSIONS_ADD; roomId: number; new_permissions: TrainingPermission[] }
  | { type: typeof TRAINING_PERMISSION_REMOVE; permission_id: TrainingPermission["permission_id"] };

export interface TrainingPermissionsState {
  /** True until a list of rooms has arrived. */
  initialLoad: boolean;
  /** Says that the member may not see the lists. */
  refusal?: string | undefined;
  /** The training rooms. */
  training: TrainingRoom[];
  groups: Group[];
  /** The id of the chosen room. */
  roomId?: number;
  /** The permissions of the chosen room, as they were received: a removal sends the whole record back. */
  permissions: TrainingPermission[];
  listLoading: { training: boolean; permissions: boolean };
}

const initialState: TrainingPermissionsState = {
  initialLoad: true,
  training: [],
  groups: [],
  permissions: [],
  listLoading: { training: true, permissions: false },
};

/**
 * The explicit undefined is needed: spread after the state, it overwrites the former roomId, which
 * a missing key would leave in place.
 */
const noRoom = { roomId: undefined, permissions: [] };

/**
 * The first row with an id wins, so the order of the arguments decides which copy is kept and
 * which rows come first.
 */
const merged = (...lists: TrainingPermission[][]) => uniqBy(lists.flat(), ({ permission_id }) => permission_id);

function trainingPermissionsReducer(state = initialState, action: TrainingPermissionsAction): TrainingPermissionsState {
  // The check below lets GET_TRAINING_PERMISSIONS through, as that action is the one that sets the
  // room. With room 7 chosen, an addition for room 4 returns the same state, so the loading flag
  // of room 7 isn't touched either.
  const { permissions, listLoading } = state;
  // Permissions that were created for another room are shown when that room is chosen.
  if ("roomId" in action && action.type !== GET_TRAINING_PERMISSIONS && action.roomId !== state.roomId) return state;
  switch (action.type) {
    case START_TRAINING_PERMISSIONS:
      return initialState;
    case FILTER_TRAINING_PERMISSIONS:
      // The former rooms and groups stay until a new list arrives.
      return { ...state, ...noRoom, listLoading: { training: true, permissions: false } };
    case TRAINING_LIST_INFO: {
      const { training, groups } = action;
      // Built without the former state, so a refusal disappears once a list has arrived.
      return { initialLoad: false, training, groups, ...noRoom, listLoading: { training: false, permissions: false } };
    }
    case TRAINING_LIST_ERROR:
      return { ...state, refusal: action.refusal, listLoading: { ...listLoading, training: false } };
    case GET_TRAINING_PERMISSIONS: {
      const { roomId } = action;
      return { ...state, roomId, permissions: [], listLoading: { ...listLoading, permissions: true } };
    }
    case TRAINING_PERMISSIONS_ERROR:
      // The room is dropped as well. If it stayed chosen, its empty list would look like a room
      // without permissions.
      return { ...state, ...noRoom, listLoading: { ...listLoading, permissions: false } };
    // The received rows go first: 1 and 2 from the list with 3 already here give 1, 2, 3. A row
    // found in both is taken from the list.
    case TRAINING_PERMISSIONS_INFO:
      // Permissions that are here already were created while the list was being loaded, so it may not have them yet.
      return {
        ...state,
        permissions: merged(action.permissions, permissions),
        listLoading: { ...listLoading, permissions: false },
      };
    case START_TRAINING_PERMISSIONS_ADD:
      return { ...state, listLoading: { ...listLoading, permissions: true } };
    case TRAINING_PERMISSIONS_ADD:
      // Here the present rows go first and win: 1 and 2 with 2 and 3 added give 1, 2, 3, and 2
      // keeps its old row.
      return {
        ...state,
        permissions: merged(permissions, action.new_permissions),
        listLoading: { ...listLoading, permissions: false },
      };
    case TRAINING_PERMISSION_REMOVE:
      return { ...state, permissions: permissions.filter((row) => row.permission_id !== action.permission_id) };
    default:
      return state;
  }
}

declare global {
  interface LateSlices {
    trainingPermissionsDashboard: { state: TrainingPermissionsState; action: TrainingPermissionsAction };
  }
}
joinSlice("trainingPermissionsDashboard", trainingPermissionsReducer);
