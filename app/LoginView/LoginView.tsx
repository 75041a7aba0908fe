import {
  checkExternalLogin,
  checkLoginCredentialsSuccess,
  chooseApp,
  findAppsByEmail,
  getAccessSubmit,
  joinNow,
  newPassword,
  resetPassword,
  SEE_SSO_WINDOW,
  showError,
  switchFormView,
} from "app/_actions/loginAuthActions";
import Loader from "app/_components/elements/Loader";
import { lazyScreen } from "app/_components/lazyScreen";
import Toast from "app/_components/Toast";
import { openAddress } from "app/_helpers/addresses";
import { t } from "app/_helpers/translator";
import { getCookie } from "app/_helpers/y/session";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { settings } from "app/settings";
import { themeProperties } from "app/theme/pageColors";
import type { ScreenProps } from "app/types/screens";
import { type ReactNode, useEffect, useLayoutEffect, useState } from "react";
import { shallowEqual } from "react-redux";
import LoginBackLink from "./LoginBackLink";
import LoginDomainList from "./LoginDomainList";
import LoginFindApp from "./LoginFindApp";
import LoginForm from "./LoginForm";
import LoginMessage from "./LoginMessage";
import LoginNativeMain from "./LoginNativeMain";
import { deconstructUrl, hideSecrets } from "./pageAddress";
import ResetForm from "./ResetForm";
import { useFields } from "./useFields";
import "app/_css/client-main/login-page.css";

// Few people ever see these screens.
const LoginAbout = lazyScreen(() => import("./LoginAbout"));
const LoginClaimAccount = lazyScreen(() => import("./LoginClaimAccount"));
const LoginGetAccess = lazyScreen(() => import("./LoginGetAccess"));
const LoginJoinForm = lazyScreen(() => import("./LoginJoinForm"));
const LoginNewPassword = lazyScreen(() => import("./LoginNewPassword"));
const LoginOrvikMain = lazyScreen(() => import("./LoginOrvikMain"));

const pattern = `url("${settings.contentHost}/utils/images/login-pattern.png")`;
const withoutMessage = ["join", "about", "access", "domains"];

/** Keeps the height of a screen while a request takes its place, so that the card does not jump. */
function holdHeight(screen: HTMLDivElement) {
  const place = screen.parentElement;
  if (place) place.style.minHeight = "";
  return () => {
    if (place) place.style.minHeight = `${screen.offsetHeight}px`;
  };
}

/** All signed-out screens. The store says which one is shown; what is typed is kept here for all of them. */
export default function LoginView({ loginParent }: ScreenProps) {
  const dispatch = useAppDispatch();
  const app = useAppSelector((state) => state.appSettings.app_settings);
  // The slice is compared field by field, because every message renews it, even one that is shown already.
  const login = useAppSelector((state) => state.loginSettings, shallowEqual);
  const { logged_in, show_error, error_msg, currentForm, domain_list } = login;
  const isWaiting = login.isFetching || logged_in;

  const [given] = useState(() => deconstructUrl(location.search.slice(1)));
  const { values, change, handleChange } = useFields({ email: given.email, password: given.password });
  const { email, password } = values;
  // An app that is found later brings its own colour; the screens stay as they were.
  const [themeColor] = useState(() => themeProperties(app));
  const [isOrvikLogin] = useState(() => settings.orvikAppIds.some((id) => id === app.zelp_id));
  const [isLookingUp, setLookingUp] = useState(false);

  async function tryLogin(user = email, secret = password) {
    if (isLookingUp) return;
    setLookingUp(true);
    await dispatch(checkExternalLogin(user, secret));
    setLookingUp(false);
  }

  /** This screen has no field to correct a refused password in, so each try begins without one. */
  function tryName() {
    change({ password: "" });
    tryLogin(email, "");
  }

  const switchTo = (form: string) => () => {
    dispatch(switchFormView(form));
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: the values of the page's address count once
  useLayoutEffect(() => {
    hideSecrets();
    const notice = getCookie("tmp-info_message");
    if (given.pw_token) dispatch(switchFormView("new_password"));
    else if (notice) dispatch(showError(notice, ""));
    if (given.email && !given.pw_token) tryLogin();
  }, []);

  useEffect(() => {
    if (logged_in) loginParent(true);
  }, [logged_in, loginParent]);

  useEffect(() => {
    // The shells take their splash screen away, and adapt to what is drawn.
    document.dispatchEvent(new CustomEvent("finishedMainAppInit"));
    if (app.error && !logged_in) dispatch(showError(app.error, ""));
  });

  const startsWithId = currentForm === "native" || (currentForm === "login" && !email);
  const form = isOrvikLogin && startsWithId ? "orvikMain" : currentForm;

  function drawScreen(): ReactNode {
    switch (form) {
      case "native":
        return <LoginNativeMain switchFormView={switchTo} />;
      case "find":
        return (
          <LoginFindApp
            email={email}
            handleChange={handleChange("email")}
            handleSubmit={() => dispatch(findAppsByEmail(email))}
            back={switchTo("native")}
          />
        );
      case "domains":
        return (
          <LoginDomainList
            items={domain_list || []}
            choose={async (domain) => {
              if (await dispatch(chooseApp(domain, true))) tryLogin();
            }}
            back={switchTo("find")}
          />
        );
      case "about":
        return <LoginAbout aboutUs={app.about_us} back={switchTo("native")} />;
      case "access":
        return (
          <LoginGetAccess
            handleGetAccessSubmit={(asked) => dispatch(getAccessSubmit(asked.name, asked.email, asked.message))}
            back={switchTo("native")}
          />
        );
      case "join":
        return (
          <LoginJoinForm
            email={email}
            handleJoinSubmit={(joining) => {
              change({ email: joining.email });
              dispatch(joinNow(joining.email, joining.password, joining.passwordConfirm));
            }}
            termsAgreement={() => openAddress(settings.termsPage)}
            back={switchTo("native")}
          />
        );
      case "reset":
        return (
          <ResetForm
            email={email}
            handleChange={handleChange("email")}
            handleSubmit={() => {
              if (app.password_reset_override) openAddress(app.password_reset_override);
              else dispatch(resetPassword(email));
            }}
            back={switchTo("login")}
          />
        );
      case "reset_success":
        return (
          <>
            <p>{t("password_reset_complete")}</p>
            <button type="button" className="login-link linkButton login-password-reset" onClick={switchTo("login")}>
              {t("return_to_login")}
            </button>
          </>
        );
      case "new_password":
        return (
          <LoginNewPassword
            email={email}
            handleEmailChange={handleChange("email")}
            submitNewPassword={({ newPassword1, newPassword2 }) => {
              if (newPassword1 === newPassword2) dispatch(newPassword(email, newPassword1, given.pw_token));
              else dispatch(showError(t("pass_error_match"), "new_password"));
            }}
          />
        );
      case "orvikMain":
        return (
          <LoginOrvikMain
            email={email}
            updateMainLoginEmailState={(typed) => change({ email: typed })}
            tryLogin={tryLogin}
            switchFormView={switchTo}
          />
        );
      case "claim_account":
        return (
          <LoginClaimAccount
            email={email}
            logUserIn={() => dispatch(checkLoginCredentialsSuccess(true))}
            back={switchTo("orvikMain")}
          />
        );
      default: {
        const isOrvikLocal = form === "loginFormOrvikLocal";
        const knowsName = error_msg === t("enter_password");
        const hidePassword = Boolean(app.hide_password_field) && !knowsName && !isOrvikLocal;
        return (
          <LoginForm
            email={email}
            password={password}
            hidePassword={hidePassword}
            isOrvikLogin={isOrvikLogin && !isOrvikLocal}
            handleInputChange={handleChange}
            handleSubmit={hidePassword ? tryName : tryLogin}
            switchFormView={switchTo}
          />
        );
      }
    }
  }

  const heading = form === "new_password" && t("new_password");
  const message = show_error && (isWaiting || !withoutMessage.includes(form)) ? error_msg : heading;
  return (
    <main className="login-container" style={{ ...themeColor, backgroundImage: pattern }}>
      <Toast />
      <div className="login-card" aria-busy={isLookingUp}>
        {app.app_logo ? <img className="login-logo" src={app.app_logo} alt={app.app_name} /> : <h1>{app.app_name}</h1>}
        <LoginMessage text={message} />
        <div className="login-place">
          <Loader loading={Boolean(isWaiting)}>
            <div key={form} ref={holdHeight} className="login-screen">
              {drawScreen()}
            </div>
          </Loader>
        </div>
        {isWaiting && message === SEE_SSO_WINDOW && <LoginBackLink onClick={switchTo(currentForm)} />}
      </div>
    </main>
  );
}
