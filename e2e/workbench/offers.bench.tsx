import { PushNotificationService } from "app/_classes/PushNotificationService";
import DesktopAppPrompt from "app/_components/elements/DesktopAppPrompt";

/** The header's offer, and the end of the phone's messages. */
export default function OffersBench() {
  return (
    <div style={{ display: "flex", background: "var(--theme-color-a)", color: "var(--theme-text-a)" }}>
      <DesktopAppPrompt />
      <button type="button" onClick={() => PushNotificationService.deregisterDevice()}>
        Forget this phone
      </button>
    </div>
  );
}
