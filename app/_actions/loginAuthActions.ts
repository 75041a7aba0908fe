import { openAddress } from "app/_helpers/addresses";
import { phoneShell } from "app/_helpers/phoneShell";
import { type Refusal, refusalText, request, requestOrThrow } from "app/_helpers/request";
import { failureText, reasonFor, ServiceError } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { flags, isDesktopApp } from "app/_helpers/y/platform";
import { clearMainDomain, getAuthHeaders, setMainDomain } from "app/_helpers/y/session";
import { ACCESS_STATUS_ERROR, ACCESS_STATUS_SUCCESS } from "app/_reducers/loginReducer";
import type { Thunk } from "app/_reducers/store";
import { settings } from "app/settings";
import type { AppSite, AuthServer, SessionKeys, SignInAnswer } from "app/types/signIn";
import { fetchAppSettings } from "./appSettingsActions";
import { isExternal, keepKeys, signInExternally } from "./externalSignIn";
import {
  accessStatus,
  checkLoginCredentialsError,
  checkLoginCredentialsSuccess,
  findAppsByEmailSuccess,
  joinError,
  resetPasswordError,
  sendingRequest,
  showError,
  switchFormView,
} from "./loginActions";

export * from "./externalSignIn";
export * from "./loginActions";

function showFailure(failure: unknown): void {
  // The request function has told the member of these statuses already.
  const isTold = failure instanceof ServiceError && [405, 429].includes(failure.status);
  if (!isTold) tellFailure(failure);
}

const providerOf = ({ auth_servers }: { auth_servers?: AuthServer[] }) => auth_servers?.[0] ?? {};

/** Asks the service which provider checks this account's password, and signs in there. */
export const checkExternalLogin =
  (user: string, password: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    let provider: AuthServer;
    try {
      const query = `usercheck=${encodeURIComponent(user)}&api_key=${settings.apiKey}&v=1`;
      provider = providerOf(await request(`/auth_servers/1/login.json?${query}`));
    } catch (failure) {
      showFailure(failure);
      dispatch(checkLoginCredentialsError(false));
      return;
    }
    await dispatch(checkLoginCredentials(user, password, provider.type, provider.settings));
  };

/** Signs in: for external types of accounts at their provider, else at the app itself. */
export const checkLoginCredentials =
  (username: string, password: string, type = "local", provider?: AuthServer["settings"]): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(sendingRequest());
    if (isExternal(type)) {
      dispatch(signInExternally(username, password, provider));
      return;
    }
    try {
      const answer = await request<SignInAnswer & Refusal>("/login.json", {
        method: "POST",
        headers: getAuthHeaders(),
        redirect: "error",
        body: JSON.stringify({ username, password, brevanta_native: settings.nativeMarker }),
      });
      const { session_key, shared_key, redirect_url } = answer.auth_info ?? {};
      if (session_key && shared_key) {
        keepKeys({ session_key, shared_key });
        const inShell = flags.isNative || isDesktopApp();
        if (/^http/.test(redirect_url ?? "")) openAddress(redirect_url, inShell ? "_system" : "_self");
        dispatch(checkLoginCredentialsSuccess(true));
        return;
      }
      const text =
        answer.params?.error_msg ||
        (providerOf(answer).type && t("enter_valid_username")) ||
        refusalText(answer) ||
        reasonFor(200);
      dispatch(checkLoginCredentialsError(false, text, "login"));
    } catch (failure) {
      showFailure(failure);
      dispatch(checkLoginCredentialsError(false, false, flags.isNative ? "native" : "login"));
    }
  };

export const resetPassword =
  (email: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(sendingRequest());
    try {
      const query = `reset_request=${encodeURIComponent(email)}&api_key=${settings.apiKey}`;
      const { exists } = await requestOrThrow<{ exists?: string }>(`/login.json?${query}`);
      if (exists === "local") dispatch(switchFormView("reset_success"));
      else dispatch(showError(t("login_error_remote_password_reset"), "login"));
    } catch (failure) {
      showFailure(failure);
      dispatch(resetPasswordError(false));
    }
  };

interface PasswordAnswer {
  errors?: unknown;
  token_mismatch?: unknown;
}

/** The answer of a refusal that says which value is wrong. Any other failure is thrown on. */
function explained(failure: unknown): PasswordAnswer {
  const answer = failure instanceof ServiceError && (failure.body as PasswordAnswer | undefined);
  if (answer && (answer.errors || answer.token_mismatch)) return answer;
  throw failure;
}

/** Sets a new password by a link from an e-mail, and signs in with it. */
export const newPassword =
  (username: string, password: string, pw_token: string | null): Thunk<Promise<void>> =>
  async (dispatch) => {
    const refused = () => dispatch(showError(t("pass_error_reset"), "new_password"));
    dispatch(sendingRequest());
    try {
      const answer = await requestOrThrow<PasswordAnswer | undefined>("/login.json", {
        method: "PUT",
        body: JSON.stringify({ username, password, pw_token }),
      }).catch(explained);
      if (answer?.token_mismatch) dispatch(showError(t("expired_token"), "reset"));
      else if (answer?.errors) refused();
      else await dispatch(checkLoginCredentials(username, password));
    } catch (failure) {
      showFailure(failure);
      refused();
    }
  };

/** Asks the maker's own service, which has the list of all apps. It answers with JSON whatever the status. */
async function askMaker<Answer>(path: string, options: RequestInit): Promise<Answer> {
  const address = `${settings.pluginService}/plugincore/index.php/plugins/zzz_test_playground/${path}`;
  const response = await fetch(address, options).catch(() => {
    throw new ServiceError();
  });
  return response.json().catch(() => {
    throw new ServiceError("", response.status);
  });
}

const tellMaker = <Answer>(path: string, values: object) =>
  askMaker<Answer>(path, {
    method: "POST",
    body: JSON.stringify({ brevanta_native: settings.nativeMarker, ...values }),
  });

/**
 * Connects this shell with an app. If the app's settings cannot be loaded, the member is told, the former screen stays,
 * and the result is false.
 */
export const chooseApp =
  (domain: string, keepForm = false): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const { appSettings } = ZELTO;
    const { currentForm } = getState().loginSettings;
    setMainDomain(domain);
    await dispatch(fetchAppSettings(keepForm));
    // The app's settings have arrived, and its sign-in form is shown.
    if (ZELTO.appSettings !== appSettings) return true;
    clearMainDomain();
    showFailure(getState().appSettings.error);
    dispatch(switchFormView(currentForm));
    return false;
  };

export const findAppsByEmail =
  (input: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(sendingRequest());
    if (!input) {
      dispatch(findAppsByEmailSuccess(false));
      return;
    }
    try {
      const { sites } = await askMaker<{ sites?: AppSite[] }>(
        `login_router.json?extension_find_apps=1&input=${encodeURIComponent(input)}`,
        { headers: getAuthHeaders() },
      );
      const found = Array.isArray(sites) ? sites.filter((site) => site?.domain_name) : [];
      const [only, ...others] = found;
      if (!only || others.length > 0) {
        dispatch(findAppsByEmailSuccess(found.length > 0, found));
        return;
      }
      if (!(await dispatch(chooseApp(only.domain_name)))) dispatch(findAppsByEmailSuccess(false));
    } catch (failure) {
      showFailure(failure);
      dispatch(findAppsByEmailSuccess(false));
    }
  };

/** Makes an account for the app that this phone app was built for. */
export const joinNow =
  (email: string, password: string, passwordConfirm: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(sendingRequest());
    try {
      const appName = phoneShell.bundleId();
      if (!appName) throw new Error(t("join_in_phone_app"));
      const { new_user_info = {}, error } = await tellMaker<{ new_user_info?: Partial<SessionKeys>; error?: string }>(
        "public_user_create.json",
        { email, pw1: password, pw2: passwordConfirm, appName },
      );
      const { session_key, shared_key } = new_user_info;
      if (session_key && shared_key) {
        keepKeys({ session_key, shared_key });
        dispatch(checkLoginCredentialsSuccess(true));
      } else {
        const text = `There was an issue signing up.  Please contact ${settings.supportEmail} for help.`;
        dispatch(joinError(error || text));
      }
    } catch (failure) {
      showFailure(failure);
      dispatch(switchFormView("join"));
    }
  };

/** Asks the maker to get in touch. */
export const getAccessSubmit =
  (name: string, email: string, helpWords: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    dispatch(sendingRequest());
    try {
      const { error } = await tellMaker<{ error?: string }>("contact_us_app.json", { email, name, helpWords });
      if (error) throw new Error(error);
      dispatch(accessStatus(ACCESS_STATUS_SUCCESS, t("contact_you_shortly")));
    } catch (failure) {
      dispatch(accessStatus(ACCESS_STATUS_ERROR, failureText(failure)));
    }
  };
