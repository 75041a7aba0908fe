import { t } from "app/_helpers/translator";
import { isLoggedIn } from "app/_helpers/y/session";
import {
  type AccessStatus,
  FIND_MY_APP,
  GET_SSO_LOGIN,
  JOIN_ERROR,
  LOGIN_ERROR,
  LOGIN_SUCCESS,
  type LoginAction,
  RESET_PASSWORD_ERROR,
  SENDING_REQUEST,
  SHOW_ERROR,
  SWITCH_FORM,
} from "app/_reducers/loginReducer";
import type { Thunk } from "app/_reducers/store";
import type { AppSite } from "app/types/signIn";

export const checkLoginCredentialsError = (
  loggedIn: boolean,
  errorMsg: string | false = false,
  currentForm: string | false = false,
): LoginAction => ({ type: LOGIN_ERROR, loggedIn, showErrorMsg: Boolean(errorMsg), errorMsg, currentForm });

/** A browser that stores no data for the app has not kept the session's keys either: the sign-in view stays and says so. */
export const checkLoginCredentialsSuccess = (loggedIn: boolean): LoginAction =>
  loggedIn && !isLoggedIn()
    ? checkLoginCredentialsError(false, t("storage_blocked"))
    : { type: LOGIN_SUCCESS, loggedIn, showPasswordField: true };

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

/** Tells that the member signs in elsewhere: in a window over the app, or in a browser beside it. */
export const getSsoLogin = (): Thunk => (dispatch) => {
  dispatch<LoginAction>({ type: GET_SSO_LOGIN, msg: SEE_SSO_WINDOW });
};
