import { openAddress } from "app/_helpers/addresses";
import { sanitize } from "app/_helpers/sanitize";
import { t } from "app/_helpers/translator";
import type { MouseEvent } from "react";
import LoginBackLink from "./LoginBackLink";

interface Props {
  /** Markup; without it the maker's own text is shown. */
  aboutUs?: string;
  back: () => void;
}

/** Opens all links outside, also those for telephone and mail: no web page may take the place of the app. */
function openOutside(event: MouseEvent) {
  const link = (event.target as Element).closest("a");
  if (!link?.href) return;
  event.preventDefault();
  openAddress(link.href);
}

export default function LoginAbout({ aboutUs, back }: Props) {
  const text = sanitize(`<p>${aboutUs || t("about_us_blurb")}</p>`);
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the links inside are what is pressed, by keys as well */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: as above */}
      {/* biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned above */}
      <div className="login-about" onClick={openOutside} dangerouslySetInnerHTML={{ __html: text.text }} />
      <LoginBackLink onClick={back} />
    </>
  );
}
