import Loader from "app/_components/elements/Loader";
import { request } from "app/_helpers/request";
import { appendParamToUrl } from "app/_helpers/y/format";
import type { AccountState } from "app/types/signIn";
import LoginMessage from "./LoginMessage";
import LoginPageButton from "./LoginPageButton";
import LoginPageForm from "./LoginPageForm";
import { useClaimState } from "./useClaimState";

/** Asks in which way the person with this employee id or e-mail address signs in. */
async function requestUser(usernameInput: string): Promise<AccountState | undefined> {
  const { userClaimed, verifyError, error } = await request<{
    userClaimed?: AccountState;
    verifyError?: string;
    error?: string;
  }>(appendParamToUrl("/verifyjoinnow.json", { usernameInput }));
  const refusal = verifyError ?? error;
  if (refusal !== undefined) throw new Error(refusal);
  return userClaimed;
}

interface Props {
  email: string;
  updateMainLoginEmailState: (email: string) => void;
  tryLogin: (user: string) => void;
  switchFormView: (form: string) => () => void;
}

/** The first screen of the Orvik edition: its members have an employee id, and not all have an account yet. */
export default function LoginOrvikMain({ email, updateMainLoginEmailState, tryLogin, switchFormView }: Props) {
  const { formState, headerMsg, isLoading, handleInputChange, submit } = useClaimState({ email });
  const typed = formState.email;

  /** The next screen starts with what was typed here. */
  const goOn = (form: string) => () => {
    updateMainLoginEmailState(typed);
    switchFormView(form)();
  };

  async function find() {
    const state = await requestUser(typed);
    if (state === "unclaimedUser") goOn("claim_account")();
    else if (state === "localUser") goOn("loginFormOrvikLocal")();
    else if (state === "ssoUser") {
      updateMainLoginEmailState(typed);
      tryLogin(typed);
    } else throw new Error("Employee ID or Email not registered.");
  }

  return (
    <Loader loading={isLoading}>
      <LoginMessage text={headerMsg} />
      <LoginPageForm onSubmit={() => submit(find)}>
        <div className="login-staff">
          <label htmlFor="email">Terrune Staff</label>
          <div>
            <input
              id="email"
              name="email"
              className="login-input employee-id"
              placeholder="Employee ID or email"
              autoComplete="off"
              autoCapitalize="none"
              required
              value={typed}
              onChange={handleInputChange("email")}
            />
            <LoginPageButton id="confirmJoin" value=">" title="Continue" />
          </div>
        </div>
      </LoginPageForm>
      <hr />
      <div className="login-guests">
        <div>
          <button type="button" className="login-link linkButton" onClick={goOn("join")}>
            Join /
          </button>
          <button type="button" className="login-link linkButton" onClick={goOn("loginFormOrvikLocal")}>
            Login as Guest
          </button>
        </div>
        <button type="button" className="login-link linkButton login-back" onClick={switchFormView("about")}>
          About Orvik
        </button>
      </div>
    </Loader>
  );
}
