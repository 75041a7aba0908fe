import { t } from "app/_helpers/translator";
import { isDesktopApp, isGenericNativeApp } from "app/_helpers/y/platform";
import LoginPageButton from "./LoginPageButton";

/** [id, phrase, screen] */
const ofAnyOrganisation = [
  ["loginFindAppsByEmail", "log_in", "find"],
  ["loginAboutButton", "about_us", "about"],
  ["loginGetAccess", "get_access", "access"],
] as const;

const ofOneOrganisation = [
  ["loginShowFormButton", "log_in", "loginForm"],
  ["loginAboutButton", "about_us", "about"],
  ["loginJoinNow", "join_now", "join"],
] as const;

/** The first screen of the phone and desktop apps. */
export default function LoginNativeMain({ switchFormView }: { switchFormView: (form: string) => () => void }) {
  const buttons = isGenericNativeApp() || isDesktopApp() ? ofAnyOrganisation : ofOneOrganisation;
  return (
    <div className="login-native-view-container">
      {buttons.map(([id, phrase, form]) => (
        <div key={id} className="login-native-view-button">
          <LoginPageButton id={id} value={t(phrase)} onClick={switchFormView(form)} />
        </div>
      ))}
    </div>
  );
}
