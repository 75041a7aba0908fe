import { Latest } from "app/_helpers/Latest";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import {
  FETCH_PLATFORM_ACCOUNTS,
  FETCH_PLATFORM_APPS,
  FETCH_PLATFORM_ERROR,
  PICK_PLATFORM_ACCOUNT,
  RECEIVED_PLATFORM_ACCOUNTS,
  RECEIVED_PLATFORM_APPS,
} from "app/_reducers/platformReducer";
import type { Thunk } from "app/_reducers/store";
import type { MiniApp, PlatformAccount } from "app/types/platform";

type AccountId = PlatformAccount["platform_account_id"];

/** A list of apps does not name its account, so only the list that was asked for last counts. */
const appLists = new Latest();

const fail =
  (error: unknown): Thunk =>
  (dispatch) => {
    tellFailure(error);
    dispatch({ type: FETCH_PLATFORM_ERROR, error });
  };

export const getPlatformAccounts =
  (limit = 200, offset = 0): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch({ type: FETCH_PLATFORM_ACCOUNTS });
    try {
      const path = `/accounts/1/platform.json?limit=${limit}&offset=${offset}`;
      const answer = await requestOrThrow<{ accounts?: PlatformAccount[] } | undefined>(path);
      if (answer?.accounts) dispatch({ type: RECEIVED_PLATFORM_ACCOUNTS, accounts: answer.accounts, limit, offset });
      else dispatch({ type: FETCH_PLATFORM_ERROR, error: null });
    } catch (failure) {
      dispatch(fail(failure));
    }
  };

/** Loads the apps of the picked account. Nothing is loaded for another one: its apps are loaded when it is picked. */
export const getPlatformApps =
  (accountId: AccountId, limit = 200, offset = 0): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!looselyEqual(getState().platform.pickedAccountId, accountId)) return;
    const signal = appLists.next();
    dispatch({ type: FETCH_PLATFORM_APPS });
    try {
      const path = `/apps/${accountId}/platform.json?limit=${limit}&offset=${offset}`;
      const answer = await requestOrThrow<{ apps?: MiniApp[] } | undefined>(path, { signal });
      if (signal.aborted) return;
      if (answer?.apps) dispatch({ type: RECEIVED_PLATFORM_APPS, apps: answer.apps, accountId, limit, offset });
      else dispatch({ type: FETCH_PLATFORM_ERROR, error: null });
    } catch (failure) {
      if (!signal.aborted) dispatch(fail(failure));
    }
  };

export const pickPlatformAccount =
  (accountId: AccountId): Thunk<Promise<void>> =>
  (dispatch) => {
    dispatch({ type: PICK_PLATFORM_ACCOUNT, accountId });
    return dispatch(getPlatformApps(accountId));
  };

/** Opens the platform's screen with the first account. */
export const openPlatform = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  appLists.end();
  dispatch({ type: PICK_PLATFORM_ACCOUNT, accountId: "" });
  await dispatch(getPlatformAccounts());
  const { accounts, pickedAccountId } = getState().platform;
  const [first] = accounts;
  if (first && !pickedAccountId) await dispatch(pickPlatformAccount(first.platform_account_id));
};
