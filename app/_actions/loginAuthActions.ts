import { requestOrThrow } from "app/_helpers/request";
import { getAuthHeaders, setCookie } from "app/_helpers/y/session";
import type { Thunk } from "app/_reducers/store";
import { settings } from "app/settings";

export const LOGIN_SUCCESS = "LOGIN_SUCCESS";
export const LOGIN_ERROR = "LOGIN_ERROR";
export const SENDING_REQUEST = "SENDING_REQUEST";
export const SWITCH_FORM = "SWITCH_FORM";

export type LoginAction =
  | { type: typeof LOGIN_SUCCESS; loggedIn: boolean; showPasswordField: true }
  | {
      type: typeof LOGIN_ERROR;
      loggedIn: boolean;
      showErrorMsg: boolean;
      errorMsg: string | false;
      currentForm: string | false;
    }
  | { type: typeof SENDING_REQUEST }
  | { type: typeof SWITCH_FORM; currentForm: string };

export const sendingRequest = (): LoginAction => ({ type: SENDING_REQUEST });

export const switchFormView = (currentForm: string): LoginAction => ({ type: SWITCH_FORM, currentForm });

export const checkLoginCredentialsSuccess = (loggedIn: boolean): LoginAction => ({
  type: LOGIN_SUCCESS,
  loggedIn,
  showPasswordField: true,
});

export const checkLoginCredentialsError = (
  loggedIn: boolean,
  errorMsg: string | false = false,
  currentForm: string | false = false,
): LoginAction => ({ type: LOGIN_ERROR, loggedIn, showErrorMsg: Boolean(errorMsg), errorMsg, currentForm });

interface SignInAnswer {
  auth_info?: { session_key?: string; shared_key?: string };
  params?: { error_msg?: string };
}

/** Signs in with an account of the app itself. */
export const checkLoginCredentials =
  (username: string, password: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(sendingRequest());
    try {
      const { auth_info, params } = await requestOrThrow<SignInAnswer>("/login.json", {
        method: "POST",
        headers: getAuthHeaders(),
        redirect: "error",
        body: JSON.stringify({ username, password, brevanta_native: settings.nativeMarker }),
      });
      if (auth_info?.session_key && auth_info.shared_key) {
        // The keys must stand before anybody hears of the success.
        setCookie("session_key", auth_info.session_key);
        setCookie("shared_key", auth_info.shared_key);
        dispatch(checkLoginCredentialsSuccess(true));
      } else {
        dispatch(checkLoginCredentialsError(false, params?.error_msg, "login"));
      }
    } catch {
      dispatch(checkLoginCredentialsError(false, false, "login"));
    }
  };
