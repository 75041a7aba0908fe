import { t } from "app/_helpers/translator";
import LoginBackLink from "./LoginBackLink";
import { EmailInput } from "./LoginFields";
import LoginInput from "./LoginInput";
import LoginPageButton from "./LoginPageButton";
import LoginPageForm from "./LoginPageForm";
import { useFields } from "./useFields";

interface Props {
  handleGetAccessSubmit: (values: { name: string; email: string; message: string }) => void;
  back: () => void;
}

/** People without an account write to the maker. */
export default function LoginGetAccess({ handleGetAccessSubmit, back }: Props) {
  const { values, handleChange } = useFields({ name: "", email: "", message: "" });
  const help = t("how_can_we_help");
  return (
    <LoginPageForm onSubmit={() => handleGetAccessSubmit(values)}>
      <LoginInput
        className="name"
        placeholder={t("name")}
        autoCapitalize="words"
        autoComplete="name"
        value={values.name}
        onChange={handleChange("name")}
      />
      <EmailInput value={values.email} onChange={handleChange("email")} />
      <textarea
        className="login-input message"
        placeholder={help}
        aria-label={help}
        value={values.message}
        onChange={handleChange("message")}
      />
      <LoginPageButton id="loginContactSubmit" value={t("submit")} />
      <LoginBackLink onClick={back} />
    </LoginPageForm>
  );
}
