import { joinSlice } from "./joinSlice";

export interface MyTeamDashboardState {
  loading: boolean;
  /** Only the list is being loaded again. */
  bodyLoader: boolean;
  training: Record<string, unknown>;
}

const initialState: MyTeamDashboardState = { loading: false, bodyLoader: false, training: {} };

export const myTeamDashboardReducer = (state = initialState): MyTeamDashboardState => state;

declare global {
  interface LateSlices {
    myTeamDashboard: { state: MyTeamDashboardState; action: never };
  }
}

joinSlice("myTeamDashboard", myTeamDashboardReducer);
