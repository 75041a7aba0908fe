/*
 * Puts a button in the header that opens a dialog with a store badge for the desktop app. The
 * dialog's own button dismisses the offer, which removes the header button as well.
 */
import { openModal } from "app/_actions/modalActions";
import { openAddress } from "app/_helpers/addresses";
import { t } from "app/_helpers/translator";
import { cdnUrl, getDesktopAppLink } from "app/_helpers/y/platform";
import { tempStore } from "app/_helpers/y/session";
import { useState } from "react";
import Icon from "./Icon";
import "app/_css/client-main/app-offers.css";

function StoreBadge() {
  const link = getDesktopAppLink();
  // Only a link that contains "macappstore" gets the Mac picture; any other link gets the Windows
  // one.
  const picture = link.includes("macappstore") ? "mas2.svg" : "win.svg";
  return (
    <a className="desktopAppBadge" href={link} title="Get the Desktop App" onClick={() => openAddress(link, "_blank")}>
      <img src={`${cdnUrl}/utils/images/dt/${picture}`} alt="Get it on Mac Store" width={300} />
    </a>
  );
}

/** The offer of the desktop app, in the header of a browser's page. There is no store's provider around it. */
export default function DesktopAppPrompt() {
  const [showIcon, setShowIcon] = useState(true);
  if (!showIcon) return null;

  // Both steps are needed: the stored mark does not redraw anything, and the state is lost when
  // the component goes away.
  const dismiss = () => {
    tempStore("downloadDesktopAppDismissed", true);
    setShowIcon(false);
  };
  // Dispatches on the global store, as the hooks for it would need a provider above.
  const offer = () =>
    ZELTO.store.dispatch(
      openModal("CONFIRM", {
        title: t("try_desktop_app"),
        body: <StoreBadge />,
        buttonText: t("dismiss"),
        buttonFunc: dismiss,
      }),
    );
  return (
    <button
      type="button"
      className="desktopAppPrompt"
      title="Get the desktop app"
      aria-label="Get the desktop app"
      onClick={offer}
    >
      <Icon name="desktop" />
    </button>
  );
}
