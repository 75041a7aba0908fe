import { joinSlice } from "./joinSlice";

export interface PlatformState {
  loading: boolean;
  appsLoading: boolean;
  /** What the last failed request left; null when an answer came without its list. */
  error: unknown;
  /** The mini apps of the account that was asked for last. */
  apps: Record<string, unknown>[];
  accounts: Record<string, unknown>[];
}

const initialState: PlatformState = { loading: true, appsLoading: false, error: {}, apps: [], accounts: [] };

export const platformReducer = (state = initialState): PlatformState => state;

declare global {
  interface LateSlices {
    platform: { state: PlatformState; action: never };
  }
}

joinSlice("platform", platformReducer);
