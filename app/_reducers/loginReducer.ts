import { LOGIN_NATIVE_INITAL } from "app/_actions/appSettingsActions";
import {
  LOGIN_ERROR,
  LOGIN_SUCCESS,
  type LoginAction,
  SENDING_REQUEST,
  SWITCH_FORM,
} from "app/_actions/loginAuthActions";

export interface LoginState {
  logged_in: boolean;
  isFetching: boolean;
  show_error: boolean;
  /** Which screen of the sign-in view is shown. */
  currentForm: string;
  error_msg?: string;
  show_password_field?: boolean;
  error: null;
  joinErrorMsg: string;
  domainList: false;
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

function refused(state: LoginState, action: Extract<LoginAction, { type: typeof LOGIN_ERROR }>): LoginState {
  return {
    ...state,
    logged_in: action.loggedIn,
    isFetching: false,
    show_error: action.showErrorMsg,
    error_msg: action.errorMsg || ZELTO.___.t("enter_valid_username"),
    currentForm: action.currentForm || state.currentForm,
  };
}

export function loginReducer(
  state = initialState,
  action: LoginAction | { type: typeof LOGIN_NATIVE_INITAL },
): LoginState {
  switch (action.type) {
    case LOGIN_NATIVE_INITAL:
      return { ...state, currentForm: "native" };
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
    default:
      return state;
  }
}
