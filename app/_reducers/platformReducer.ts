/*
 * Holds the platform accounts, the one that is picked and the mini apps of an account, as the late
 * slice `platform`. Accounts and apps are requested separately and each has its own loading flag.
 * Picking an account changes the id alone; its apps follow with a later answer, which names the
 * account it belongs to.
 */
import type { MiniApp, PlatformAccount } from "app/types/platform";
import { joinSlice } from "./joinSlice";

export const PICK_PLATFORM_ACCOUNT = "PICK_PLATFORM_ACCOUNT";
export const FETCH_PLATFORM_ACCOUNTS = "FETCH_PLATFORM_ACCOUNTS";
export const RECEIVED_PLATFORM_ACCOUNTS = "RECEIVED_PLATFORM_ACCOUNTS";
export const FETCH_PLATFORM_APPS = "FETCH_PLATFORM_APPS";
export const RECEIVED_PLATFORM_APPS = "RECEIVED_PLATFORM_APPS";
export const FETCH_PLATFORM_ERROR = "FETCH_PLATFORM_ERROR";

type AccountId = PlatformAccount["platform_account_id"];

/**
 * Sent along with an answer, but not kept in the state.
 */
interface Page {
  limit: number;
  offset: number;
}

export type PlatformAction =
  | { type: typeof FETCH_PLATFORM_ACCOUNTS | typeof FETCH_PLATFORM_APPS }
  | { type: typeof PICK_PLATFORM_ACCOUNT; accountId: AccountId }
  | ({ type: typeof RECEIVED_PLATFORM_ACCOUNTS; accounts: PlatformAccount[] } & Page)
  | ({ type: typeof RECEIVED_PLATFORM_APPS; apps: MiniApp[]; accountId: AccountId } & Page)
  | { type: typeof FETCH_PLATFORM_ERROR; error: unknown };

export interface PlatformState {
  loading: boolean;
  appsLoading: boolean;
  /** The error of the last failed request; null if an answer arrived without a list. */
  error: unknown;
  accounts: PlatformAccount[];
  /** The account that is picked; empty if there is none. */
  pickedAccountId: AccountId;
  apps: MiniApp[];
  /** The account of `apps`. Another one may be picked already while its apps are being loaded. */
  appsAccountId: AccountId;
}

declare global {
  interface LateSlices {
    platform: { state: PlatformState; action: PlatformAction };
  }
}

const initialState: PlatformState = {
  loading: true,
  appsLoading: false,
  error: {},
  accounts: [],
  pickedAccountId: "",
  apps: [],
  appsAccountId: "",
};

export function platformReducer(state = initialState, action: PlatformAction): PlatformState {
  switch (action.type) {
    case PICK_PLATFORM_ACCOUNT:
      // The apps of the former account stay in `apps` for now. Comparing `pickedAccountId` with
      // `appsAccountId` tells whether they belong to the picked one.
      return { ...state, pickedAccountId: action.accountId };
    case FETCH_PLATFORM_ACCOUNTS:
      return { ...state, loading: true };
    case RECEIVED_PLATFORM_ACCOUNTS:
      // The answer replaces the list rather than extending it, and the picked id is not checked
      // against the new accounts.
      return { ...state, loading: false, accounts: action.accounts };
    case FETCH_PLATFORM_APPS:
      return { ...state, appsLoading: true };
    case RECEIVED_PLATFORM_APPS:
      // Apps and their account id are set in one step, so the two cannot drift apart even if
      // another account was picked meanwhile.
      return { ...state, loading: false, appsLoading: false, apps: action.apps, appsAccountId: action.accountId };
    case FETCH_PLATFORM_ERROR:
      // Ends both kinds of loading, as the action does not say which request failed. Accounts and
      // apps loaded earlier remain.
      return { ...state, loading: false, appsLoading: false, error: action.error };
    default:
      return state;
  }
}

joinSlice("platform", platformReducer);
