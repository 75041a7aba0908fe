import { t } from "app/_helpers/translator";
import { useState } from "react";
import LoginBackLink from "./LoginBackLink";
import { EmailInput, NewPasswordInput } from "./LoginFields";
import LoginPageButton from "./LoginPageButton";
import LoginPageForm from "./LoginPageForm";
import { useFields } from "./useFields";

export interface JoinValues {
  email: string;
  password: string;
  passwordConfirm: string;
  /** The terms are accepted. */
  checkbox: boolean;
}

interface Props {
  email: string;
  handleJoinSubmit: (values: JoinValues) => void;
  termsAgreement: () => void;
  back: () => void;
}

export default function LoginJoinForm({ email, handleJoinSubmit, termsAgreement, back }: Props) {
  const { values, handleChange } = useFields({ email, password: "", passwordConfirm: "" });
  const [checkbox, setCheckbox] = useState(false);
  return (
    <LoginPageForm onSubmit={() => handleJoinSubmit({ ...values, checkbox })}>
      <EmailInput value={values.email} onChange={handleChange("email")} />
      <NewPasswordInput value={values.password} onChange={handleChange("password")} />
      <NewPasswordInput isRepeated value={values.passwordConfirm} onChange={handleChange("passwordConfirm")} />
      <LoginPageButton id="confirmJoin" value={t("join_now")} />
      <div className="login-terms">
        <span id="agreeTerms">
          {t("agree_terms")}
          <button type="button" className="login-link linkButton" onClick={termsAgreement}>
            Terms
          </button>
        </span>
        <input
          type="checkbox"
          aria-labelledby="agreeTerms"
          required
          checked={checkbox}
          onChange={(event) => setCheckbox(event.target.checked)}
        />
      </div>
      <LoginBackLink onClick={back} />
    </LoginPageForm>
  );
}
