import { joinSlice } from "./joinSlice";

export interface TrainingPermissionsState {
  loading: boolean;
  /** False, or the last failure. */
  errorMsg: unknown;
  /** Kept as received: a removal sends the whole row back. */
  permissions: Record<string, unknown>[];
  /** The training rooms. */
  training: Record<string, unknown>[];
  listLoading: { training: boolean; permissions: boolean };
  groups: Record<string, unknown>[];
  initialLoad: boolean;
  /** A filtered list of rooms is awaited. */
  onFilter: boolean;
}

const initialState: TrainingPermissionsState = {
  loading: false,
  errorMsg: false,
  permissions: [],
  training: [],
  listLoading: { training: true, permissions: true },
  groups: [],
  initialLoad: true,
  onFilter: false,
};

export const trainingPermissionsReducer = (state = initialState): TrainingPermissionsState => state;

declare global {
  interface LateSlices {
    trainingPermissionsDashboard: { state: TrainingPermissionsState; action: never };
  }
}

joinSlice("trainingPermissionsDashboard", trainingPermissionsReducer);
