import { t } from "app/_helpers/translator";
import type { AppSite } from "app/types/signIn";
import { LOGIN_NATIVE_INITAL } from "./appSettingsReducer";

export const LOGIN_SUCCESS = "LOGIN_SUCCESS";
export const LOGIN_ERROR = "LOGIN_ERROR";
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

/** The actions of the sign-in view. Messages are texts for the member, and no keys. */
export type LoginAction =
  | { type: typeof LOGIN_SUCCESS; loggedIn: boolean; showPasswordField: true }
  | {
      type: typeof LOGIN_ERROR;
      loggedIn: boolean;
      showErrorMsg: boolean;
      errorMsg: string | false;
      currentForm: string | false;
    }
  | { type: typeof RESET_PASSWORD_ERROR; resetStatus: boolean }
  | { type: typeof SENDING_REQUEST }
  | { type: typeof SWITCH_FORM; currentForm: string }
  | { type: typeof JOIN_ERROR; errorMsg: string }
  | { type: typeof FIND_MY_APP; status: boolean; domainList: AppSite[] }
  | { type: AccessStatus; showErrorMsg: true; message: string }
  | { type: typeof SHOW_ERROR; msg: string; form: string }
  | { type: typeof GET_SSO_LOGIN; msg: string };

/** After a request for access only the message and the form are left: a flag that is absent is off. */
export interface LoginState {
  logged_in?: boolean;
  /** A request is under way, or the member is signing in at the organisation's provider. */
  isFetching?: boolean;
  show_error: boolean;
  /** Which screen of the sign-in view is shown. */
  currentForm: string;
  /**
   * The last message. It is kept when it is no longer shown, because it also decides whether the sign-in form asks for
   * the password.
   */
  error_msg?: string;
  /** The apps found for an e-mail address. */
  domain_list?: AppSite[] | false;
  show_password_field?: boolean;
  reset_status?: boolean;
  error?: null;
  joinErrorMsg?: string;
  domainList?: false;
}

const initialState: LoginState = {
  logged_in: false,
  isFetching: false,
  show_error: false,
  currentForm: "login",
  error: null,
  joinErrorMsg: "",
  domainList: false,
};

type ActionOf<Type> = Extract<LoginAction, { type: Type }>;

function refused(state: LoginState, action: ActionOf<typeof LOGIN_ERROR>): LoginState {
  return {
    ...state,
    logged_in: action.loggedIn,
    isFetching: false,
    show_error: action.showErrorMsg,
    error_msg: action.errorMsg || t("enter_valid_username"),
    currentForm: action.currentForm || state.currentForm,
  };
}

function searched(state: LoginState, { status, domainList }: ActionOf<typeof FIND_MY_APP>): LoginState {
  return {
    ...state,
    domain_list: status && domainList,
    error_msg: t("find_app_no_apps"),
    show_error: !status,
    isFetching: false,
    currentForm: status ? "domains" : "find",
  };
}

export function loginReducer(
  state = initialState,
  action: LoginAction | { type: typeof LOGIN_NATIVE_INITAL },
): LoginState {
  switch (action.type) {
    case LOGIN_NATIVE_INITAL:
      return { ...state, currentForm: "native" };
    case ACCESS_STATUS_SUCCESS:
    case ACCESS_STATUS_ERROR:
      return { show_error: action.showErrorMsg, error_msg: action.message, currentForm: "native" };
    case SENDING_REQUEST:
      return { ...state, isFetching: true };
    case SWITCH_FORM:
      return { ...state, currentForm: action.currentForm, isFetching: false, show_error: false };
    case LOGIN_SUCCESS:
      return {
        ...state,
        logged_in: action.loggedIn,
        show_password_field: action.showPasswordField,
        isFetching: false,
        show_error: false,
      };
    case LOGIN_ERROR:
      return refused(state, action);
    case RESET_PASSWORD_ERROR:
      return { ...state, reset_status: action.resetStatus, isFetching: false };
    case JOIN_ERROR:
      return { ...state, error_msg: action.errorMsg, show_error: true, currentForm: "login", isFetching: false };
    case FIND_MY_APP:
      return searched(state, action);
    case SHOW_ERROR:
      return { ...state, error_msg: action.msg, show_error: true, isFetching: false, currentForm: action.form };
    case GET_SSO_LOGIN:
      return { ...state, show_error: true, isFetching: true, error_msg: action.msg };
    default:
      return state;
  }
}
