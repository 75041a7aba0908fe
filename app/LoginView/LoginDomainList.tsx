import { clearMainDomain, setMainDomain } from "app/_helpers/y/session";
import type { AppSite } from "app/types/signIn";
import LoginBackLink from "./LoginBackLink";
import LoginPageButton from "./LoginPageButton";

interface Props {
  items: AppSite[];
  retrieveAppSettings: (keepForm: boolean) => void;
  tryLogin: () => void;
  back: () => void;
}

/** Whoever belongs to several organisations picks one. */
export default function LoginDomainList({ items, retrieveAppSettings, tryLogin, back }: Props) {
  function choose(domain: string) {
    setMainDomain(domain);
    retrieveAppSettings(true);
    tryLogin();
  }
  return (
    <div className="login-domain-list">
      <h1>Select your main Brevanta URL</h1>
      <ul className="domain-list">
        {items.map(({ app_name, domain_name }) => (
          <li key={domain_name}>
            <LoginPageButton
              data-domain={domain_name}
              value={`${app_name}(${domain_name})`}
              onClick={() => choose(domain_name)}
            />
          </li>
        ))}
      </ul>
      <LoginBackLink
        onClick={() => {
          clearMainDomain();
          back();
        }}
      />
    </div>
  );
}
