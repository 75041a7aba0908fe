/*
 * Draws the sign-in form: name, password if wanted, and links to the other forms. The values
 * belong to the caller, who gets changes through `handleInputChange` and reads its own state on
 * submit.
 */
import { t } from "app/_helpers/translator";
import { flags, MOBILE } from "app/_helpers/y/platform";
import LoginBackLink from "./LoginBackLink";
import LoginInput from "./LoginInput";
import LoginPageButton from "./LoginPageButton";
import LoginPageForm from "./LoginPageForm";
import type { HandleChange } from "./useFields";

interface Props {
  email: string;
  password: string;
  /** Some apps ask for the password only after they know who signs in. */
  hidePassword: boolean;
  isOrvikLogin?: boolean;
  /**
   * Called with a field's name while drawing, it returns the handler for that field.
   */
  handleInputChange: HandleChange<"email" | "password">;
  handleSubmit: () => void;
  /**
   * Works the same way: `switchFormView("reset")` changes nothing yet, but returns what the click
   * runs.
   */
  switchFormView: (form: string) => () => void;
}

export default function LoginForm(props: Props) {
  // The way back is offered on mobile devices and for `isOrvikLogin`. If both hold, the latter
  // decides, and the link leads to "orvikMain" instead of "native".
  const { email, password, hidePassword, isOrvikLogin, handleInputChange, handleSubmit, switchFormView } = props;
  return (
    <LoginPageForm onSubmit={handleSubmit}>
      <LoginInput
        className="username"
        placeholder={t("login_msg_email_or_usr")}
        autoComplete="email"
        value={email}
        onChange={handleInputChange("email")}
      />
      {!hidePassword && (
        <LoginInput
          className="password"
          type="password"
          placeholder={t("login_password")}
          autoComplete="current-password"
          value={password}
          onChange={handleInputChange("password")}
        />
      )}
      <LoginPageButton id="confirmLogin" value={t("log_in")} />
      <button type="button" className="login-link linkButton" onClick={switchFormView("reset")}>
        {t("login_no_access")}
      </button>
      {(isOrvikLogin || flags.device === MOBILE) && (
        <LoginBackLink onClick={switchFormView(isOrvikLogin ? "orvikMain" : "native")} />
      )}
    </LoginPageForm>
  );
}
