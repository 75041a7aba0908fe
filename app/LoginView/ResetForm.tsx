import { t } from "app/_helpers/translator";
import type { ChangeEventHandler } from "react";
import LoginBackLink from "./LoginBackLink";
import LoginInput from "./LoginInput";
import LoginPageButton from "./LoginPageButton";
import LoginPageForm from "./LoginPageForm";

interface Props {
  email: string;
  handleChange: ChangeEventHandler<HTMLInputElement>;
  handleSubmit: () => void;
  back: () => void;
}

/** Asks for a link that allows to set a new password. */
export default function ResetForm({ email, handleChange, handleSubmit, back }: Props) {
  return (
    <LoginPageForm onSubmit={handleSubmit}>
      <p>{t("enter_email_reset")}</p>
      <LoginInput
        placeholder={t("login_msg_email_or_usr")}
        autoComplete="email"
        value={email}
        onChange={handleChange}
      />
      <LoginPageButton id="resetPassword" value={t("login_send_pw_reset")} />
      <LoginBackLink onClick={back} />
    </LoginPageForm>
  );
}
