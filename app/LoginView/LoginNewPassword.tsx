import { t } from "app/_helpers/translator";
import { type ChangeEventHandler, useState } from "react";
import { EmailInput, NewPasswordInput } from "./LoginFields";
import LoginPageButton from "./LoginPageButton";
import LoginPageForm from "./LoginPageForm";
import { useFields } from "./useFields";

export interface NewPasswords {
  newPassword1: string;
  newPassword2: string;
}

interface Props {
  email: string;
  handleEmailChange: ChangeEventHandler<HTMLInputElement>;
  submitNewPassword: (values: NewPasswords) => void;
}

/** Sets a new password. The link in the mail opens this screen. */
export default function LoginNewPassword({ email, handleEmailChange, submitNewPassword }: Props) {
  const { values, handleChange } = useFields({ newPassword1: "", newPassword2: "" });
  // The link may have the member's user name, which the browser would refuse as an e-mail address.
  const [type] = useState(email && !email.includes("@") ? "text" : "email");
  return (
    <LoginPageForm onSubmit={() => submitNewPassword(values)}>
      <EmailInput type={type} value={email} onChange={handleEmailChange} />
      <NewPasswordInput value={values.newPassword1} onChange={handleChange("newPassword1")} />
      <NewPasswordInput isRepeated value={values.newPassword2} onChange={handleChange("newPassword2")} />
      <LoginPageButton id="confirmNewPassword" value={t("submit")} />
    </LoginPageForm>
  );
}
