import { LOGIN_NATIVE_INITAL } from "app/_actions/appSettingsActions";
import {
  ACCESS_STATUS_ERROR,
  ACCESS_STATUS_SUCCESS,
  FIND_MY_APP,
  GET_SSO_LOGIN,
  JOIN_ERROR,
  LOGIN_ERROR,
  LOGIN_SUCCESS,
  type LoginAction,
  RESET_PASSWORD_ERROR,
  RESET_PASSWORD_SUCCESS,
  SENDING_REQUEST,
  SHOW_ERROR,
  SWITCH_FORM,
} from "app/_actions/loginActions";
import type { AppSite } from "app/types/signIn";

/** After a request for access only the message and the form are left: a flag that is absent is off. */
export interface LoginState {
  logged_in?: boolean;
  /** A request is under way, or somebody signs in at his organisation's provider. */
  isFetching?: boolean;
  show_error: boolean;
  /** Which screen of the sign-in view is shown. */
  currentForm: string;
  /** Stays when it is no longer shown: it also decides whether the sign-in form asks for the password. */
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
    error_msg: action.errorMsg || ZELTO.___.t("enter_valid_username"),
    currentForm: action.currentForm || state.currentForm,
  };
}

function searched(state: LoginState, { status, domainList }: ActionOf<typeof FIND_MY_APP>): LoginState {
  return {
    ...state,
    domain_list: status && domainList,
    error_msg: ZELTO.___.t("find_app_no_apps"),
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
    case RESET_PASSWORD_SUCCESS:
      return { ...state, reset_status: action.resetStatus, isFetching: false, show_error: false };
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
