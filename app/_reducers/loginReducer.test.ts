// @vitest-environment jsdom
import * as actions from "app/_actions/loginActions";
import { beforeEach, expect, it } from "vitest";
import { ACCESS_STATUS_ERROR, type LoginAction, type LoginState, loginReducer } from "./loginReducer";

beforeEach(() => {
  // The stub wraps a key in angle brackets, so an expected "<…>" shows that the text came from the
  // translator. The actions in the table are created earlier, while the module loads; the reducer
  // runs after this.
  window.ZELTO = { ___: { t: (key: string) => `<${key}>` } } as unknown as Zelto;
});

/**
 * Starts with a running request, a visible error and an old message, so that a case which fails to
 * reset or keep one of them stands out.
 */
const waiting: LoginState = {
  logged_in: false,
  isFetching: true,
  show_error: true,
  error_msg: "old",
  currentForm: "a",
};
const sites = [{ app_name: "A", domain_name: "a.test" }];

// The third column names only what differs from `waiting`, apart from `isFetching`.
it.each<[string, LoginAction, Partial<LoginState>]>([
  [
    "a refusal without a text shows none, and keeps one",
    actions.checkLoginCredentialsError(false, ""),
    { show_error: false, error_msg: "<enter_valid_username>", currentForm: "a" },
  ],
  [
    "a refusal can lead to another screen",
    actions.checkLoginCredentialsError(false, "No", "login"),
    { show_error: true, error_msg: "No", currentForm: "login" },
  ],
  [
    "several apps are offered",
    actions.findAppsByEmailSuccess(true, sites),
    { show_error: false, error_msg: "<find_app_no_apps>", domain_list: sites, currentForm: "domains" },
  ],
  [
    "without an app the search goes on",
    actions.findAppsByEmailSuccess(false),
    { show_error: true, error_msg: "<find_app_no_apps>", domain_list: false, currentForm: "find" },
  ],
  ["another screen has no message yet", actions.switchFormView("b"), { show_error: false, currentForm: "b" }],
])("%s", (_what, action, changed) => {
  // Compares the whole state, so an unexpected change to another field fails too. Every row must
  // end the request, which is why `isFetching: false` is set here once.
  expect(loginReducer(waiting, action)).toEqual({ ...waiting, isFetching: false, ...changed });
});

it("forgets everything else after a request for access", () => {
  const after = loginReducer(waiting, actions.accessStatus(ACCESS_STATUS_ERROR, "No"));
  // `logged_in` and `isFetching` must be gone, not merely false: `toEqual` overlooks undefined
  // fields but not false ones.
  expect(after).toEqual({ show_error: true, error_msg: "No", currentForm: "native" });
});
