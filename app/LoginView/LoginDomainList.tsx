/*
 * Lists the sites as buttons and hands the domain of the pressed one to `choose`.
 */
import { clearMainDomain } from "app/_helpers/y/session";
import type { AppSite } from "app/types/signIn";
import LoginBackLink from "./LoginBackLink";
import LoginPageButton from "./LoginPageButton";

interface Props {
  /**
   * `domain_name` is both the key of a row and the answer given, so it must be unique in the list;
   * `app_name` is only shown.
   */
  items: AppSite[];
  choose: (domain: string) => void;
  back: () => void;
}

/** People who belong to several organisations pick one. */
export default function LoginDomainList({ items, choose, back }: Props) {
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
          // Comes first, so that the main domain is already cleared when `back` runs.
          clearMainDomain();
          back();
        }}
      />
    </div>
  );
}
