/*
 * Draws a modal dialog with a store badge, a launch button and a cross. The two links go through
 * `openAddress`, the store's with "_system" and the app's own with "_self", and neither closes the
 * dialog; only the cross does.
 */
import { openAddress } from "app/_helpers/addresses";
import { t } from "app/_helpers/translator";
import { cdnUrl } from "app/_helpers/y/platform";
import { tempStore } from "app/_helpers/y/session";
import { useState } from "react";
import "app/_css/client-main/app-offers.css";

interface Props {
  appLogo: string;
  appName: string;
  appstoreUrl: string;
  storeType: "IOS" | "ANDROID";
  /** Opens the installed app. */
  nativeLink: string;
}

const badges = {
  IOS: { picture: "app_store.svg", text: "Get it on Apple App Store" },
  ANDROID: { picture: "play_store.png", text: "Get it on Google Play" },
};

/** Invites members who open the app in a phone's browser to its phone app. */
export default function DownloadNative({ appLogo, appName, appstoreUrl, storeType, nativeLink }: Props) {
  const [open, setOpen] = useState(true);
  // Closing is local state and dispatches no `hideModal`, so a new mount starts open again.
  if (!open) return null;

  // `storeType` picks picture and text as a pair: "IOS" gives `app_store.svg`, appended to the
  // badge folder under `cdnUrl`.
  const { picture, text } = badges[storeType];
  const dismiss = () => {
    // Nothing here reads this mark back; within this mount `open` alone hides the dialog.
    tempStore("downloadOverlayDismissed", true);
    setOpen(false);
  };
  return (
    <div id="fullScreenDownload" role="dialog" aria-modal="true" aria-labelledby="downloadAppName">
      <img className="downloadAppIcon" src={appLogo} alt={appName} />
      <div id="downloadAppName">{appName}</div>
      <button type="button" className="downloadBadge" onClick={() => openAddress(appstoreUrl, "_system")}>
        <img src={`${cdnUrl}/utils/images/store_badge/v1/${picture}`} alt={text} />
      </button>
      <button type="button" className="downloadLaunch" onClick={() => openAddress(nativeLink, "_self")}>
        {t("launch_app")}
        <small>{t("launch_subtitle")}</small>
      </button>
      <button type="button" className="downloadDismiss" aria-label={t("dismiss")} onClick={dismiss}>
        ×
      </button>
    </div>
  );
}
