import type { Thunk } from "app/_reducers/store";
import type { AppSite } from "app/types/signIn";

export const LOGIN_SUCCESS = "LOGIN_SUCCESS";
export const LOGIN_ERROR = "LOGIN_ERROR";
export const RESET_PASSWORD_SUCCESS = "RESET_PASSWORD_SUCCESS";
export const RESET_PASSWORD_ERROR = "RESET_PASSWORD_ERROR";
export const SENDING_REQUEST = "SENDING_REQUEST";
export const SWITCH_FORM = "SWITCH_FORM";
export const JOIN_ERROR = "JOIN_ERROR";
export const FIND_MY_APP = "FIND_MY_APP";
export const ACCESS_STATUS_SUCCESS = "ACCESS_STATUS_SUCCESS";
export const ACCESS_STATUS_ERROR = "ACCESS_STATUS_ERROR";
export const SHOW_ERROR = "SHOW_ERROR";
export const GET_SSO_LOGIN = "GET_SSO_LOGIN";

export type AccessStatus = typeof ACCESS_STATUS_SUCCESS | typeof ACCESS_STATUS_ERROR;

/** What happens on the sign-in view. Messages are finished text. */
export type LoginAction =
  | { type: typeof LOGIN_SUCCESS; loggedIn: boolean; showPasswordField: true }
  | {
      type: typeof LOGIN_ERROR;
      loggedIn: boolean;
      showErrorMsg: boolean;
      errorMsg: string | false;
      currentForm: string | false;
    }
  | { type: typeof RESET_PASSWORD_SUCCESS | typeof RESET_PASSWORD_ERROR; resetStatus: boolean }
  | { type: typeof SENDING_REQUEST }
  | { type: typeof SWITCH_FORM; currentForm: string }
  | { type: typeof JOIN_ERROR; errorMsg: string }
  | { type: typeof FIND_MY_APP; status: boolean; domainList: AppSite[] }
  | { type: AccessStatus; showErrorMsg: true; message: string }
  | { type: typeof SHOW_ERROR; msg: string; form: string }
  | { type: typeof GET_SSO_LOGIN; msg: string };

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

export const resetPasswordSuccess = (resetStatus: boolean): LoginAction => ({
  type: RESET_PASSWORD_SUCCESS,
  resetStatus,
});

export const resetPasswordError = (resetStatus: boolean): LoginAction => ({ type: RESET_PASSWORD_ERROR, resetStatus });

export const sendingRequest = (): LoginAction => ({ type: SENDING_REQUEST });

export const switchFormView = (currentForm: string): LoginAction => ({ type: SWITCH_FORM, currentForm });

export const joinError = (errorMsg: string): LoginAction => ({ type: JOIN_ERROR, errorMsg });

export const findAppsByEmailSuccess = (status: boolean, domainList: AppSite[] = []): LoginAction => ({
  type: FIND_MY_APP,
  status,
  domainList,
});

export const accessStatus = (type: AccessStatus, message: string): LoginAction => ({
  type,
  showErrorMsg: true,
  message,
});

/** An empty form name means the sign-in form. */
export const showError =
  (msg: string, form: string): Thunk =>
  (dispatch) => {
    dispatch<LoginAction>({ type: SHOW_ERROR, msg, form });
  };

export const SEE_SSO_WINDOW = "Please see SSO window for login";

/** Somebody signs in elsewhere: in a window over the app, or in a browser beside it. */
export const getSsoLogin = (): Thunk => (dispatch) => {
  dispatch<LoginAction>({ type: GET_SSO_LOGIN, msg: SEE_SSO_WINDOW });
};
