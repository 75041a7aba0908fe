/*
 * Shows the form for claiming an account and turns a successful claim into a sign-in. The inputs
 * are drawn from `fields`, and their values live in `useClaimState`. On submit the values are sent
 * to the service, the session keys it returns are kept, and only then is `logUserIn` called.
 */
import { keepKeys } from "app/_actions/loginAuthActions";
import Loader from "app/_components/elements/Loader";
import { requestOrThrow } from "app/_helpers/request";
import { t } from "app/_helpers/translator";
import type { SessionKeys } from "app/types/signIn";
import LoginBackLink from "./LoginBackLink";
import LoginMessage from "./LoginMessage";
import LoginPageButton from "./LoginPageButton";
import LoginPageForm from "./LoginPageForm";
import { useClaimState } from "./useClaimState";

interface Field {
  name: "employee_id" | "date_of_birth" | "email" | "phone" | "password1" | "password2";
  label: string;
  type: string;
  className: string;
  autoComplete?: string;
  /**
   * Can only be switched off: a field that leaves it out is required, through the default where
   * the inputs are drawn.
   */
  required?: false;
}

/**
 * The order here is the order on the screen. Whatever is not taken out by name in the loop, such
 * as `type` and `autoComplete`, goes to the input as it is.
 */
const fields: Field[] = [
  { name: "employee_id", label: "Employee ID", type: "text", className: "employee-id" },
  { name: "date_of_birth", label: "Date Of Birth", type: "date", className: "birth" },
  { name: "email", label: "Email Address", type: "email", className: "email", autoComplete: "email" },
  { name: "phone", label: "Phone Number", type: "tel", className: "phone", autoComplete: "tel", required: false },
  { name: "password1", label: "Set Password", type: "password", className: "password", autoComplete: "new-password" },
  {
    name: "password2",
    label: "Verify Password",
    type: "password",
    className: "password",
    autoComplete: "new-password",
  },
];

/**
 * Built from the field names, so a new field also needs a start value in the component.
 */
type ClaimForm = Record<Field["name"], string>;

/** The browser gives a date as year-month-day; the service expects month/day/year. */
function cleanFormParams(form: ClaimForm): ClaimForm {
  // "1990-04-07" becomes "04/07/1990". The result is a copy: the date input goes on showing the
  // form's value, which has to stay year-month-day.
  const [year, month, day] = form.date_of_birth.split("-");
  return { ...form, date_of_birth: `${month}/${day}/${year}` };
}

async function makeRequest(form: ClaimForm): Promise<SessionKeys> {
  const { verifyError, session_key, shared_key } = await requestOrThrow<
    Partial<SessionKeys> & { verifyError?: string }
  >("/verifyjoinnow.json", { method: "POST", body: JSON.stringify(cleanFormParams(form)) });
  // Any `verifyError`, even an empty one, ends the claim with its text as the message.
  if (verifyError !== undefined) throw new Error(verifyError);
  // One key without the other is no session.
  if (!session_key || !shared_key) throw new Error(t("encountered_error"));
  return { session_key, shared_key };
}

interface Props {
  email: string;
  logUserIn: () => void;
  back: () => void;
}

/** Staff who are known to the app, but have never signed in, claim their account. */
export default function LoginClaimAccount({ email, logUserIn, back }: Props) {
  // What was typed as `email` on the way here fills the employee ID; the email field itself starts
  // empty.
  const { formState, headerMsg, isLoading, handleInputChange, submit } = useClaimState({
    employee_id: email,
    date_of_birth: "",
    email: "",
    phone: "",
    password1: "",
    password2: "",
  });
  const claim = async () => {
    // The keys must be kept before `logUserIn` runs. A refused request throws here, so neither
    // happens.
    keepKeys(await makeRequest(formState));
    logUserIn();
  };
  return (
    <Loader loading={isLoading}>
      <LoginMessage text={headerMsg} />
      <LoginPageForm onSubmit={() => submit(claim)}>
        {fields.map(({ name, label, className, required = true, ...attributes }) => (
          <label key={name}>
            {label}
            <input
              {...attributes}
              className={`login-input ${className}`}
              name={name}
              required={required}
              value={formState[name]}
              onChange={handleInputChange(name)}
            />
          </label>
        ))}
        <LoginPageButton id="confirmJoin" value={t("join_now")} />
        <LoginBackLink onClick={back} />
      </LoginPageForm>
    </Loader>
  );
}
