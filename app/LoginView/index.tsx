import { checkLoginCredentials } from "app/_actions/loginAuthActions";
import { Toast } from "app/_components/MessageBoxes";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import type { ScreenProps } from "app/types/screens";
import { type FormEvent, useEffect, useState } from "react";
import "app/_css/client-main/login-page.css";

/** Signing in with an account of the app. */
export default function LoginView({ loginParent }: ScreenProps) {
  const dispatch = useAppDispatch();
  const app = useAppSelector((state) => state.appSettings.app_settings);
  const { logged_in, isFetching, show_error, error_msg } = useAppSelector((state) => state.loginSettings);
  const [username, setUsername] = useState("");
  const [password, setPassword] = useState("");
  const { ___ } = ZELTO;

  useEffect(() => {
    if (logged_in) loginParent(true);
  }, [logged_in, loginParent]);

  function submit(event: FormEvent) {
    event.preventDefault();
    if (!isFetching) dispatch(checkLoginCredentials(username, password));
  }

  return (
    <main className="login-container">
      <Toast />
      <form className="login-card" onSubmit={submit}>
        {app.app_logo ? <img className="login-logo" src={app.app_logo} alt={app.app_name} /> : <h1>{app.app_name}</h1>}
        {show_error && (
          <p className="login-error" role="alert">
            {error_msg}
          </p>
        )}
        <label>
          {___.t("login_msg_email_or_usr")}
          <input
            name="username"
            autoComplete="username"
            autoCapitalize="none"
            required
            value={username}
            onChange={(event) => setUsername(event.target.value)}
          />
        </label>
        <label>
          {___.t("login_password")}
          <input
            name="password"
            type="password"
            autoComplete="current-password"
            required
            value={password}
            onChange={(event) => setPassword(event.target.value)}
          />
        </label>
        <button type="submit" aria-busy={isFetching}>
          {___.t("log_in")}
        </button>
      </form>
    </main>
  );
}
