/*
 * Asks for an email address or user name and submits it to look up the member's app. The form
 * holds no state: the caller owns `email` and changes it in `handleChange`.
 */
import { t } from "app/_helpers/translator";
import type { ChangeEventHandler } from "react";
import LoginBackLink from "./LoginBackLink";
import LoginInput from "./LoginInput";
import LoginPageButton from "./LoginPageButton";
import LoginPageForm from "./LoginPageForm";

interface Props {
  email: string;
  handleChange: ChangeEventHandler<HTMLInputElement>;
  /**
   * Gets no arguments, so the caller reads the address from its own state.
   */
  handleSubmit: () => void;
  back: () => void;
}

/** An app that serves every organisation has to find the member's own first. */
export default function LoginFindApp({ email, handleChange, handleSubmit, back }: Props) {
  return (
    <LoginPageForm onSubmit={handleSubmit}>
      <LoginInput
        className="username"
        placeholder={t("login_msg_email_or_usr")}
        value={email}
        onChange={handleChange}
      />
      <LoginPageButton id="confirmFindApp" value={t("find_my_app")} />
      <LoginBackLink onClick={back} />
    </LoginPageForm>
  );
}
