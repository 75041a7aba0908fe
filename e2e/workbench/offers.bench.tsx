import { AutoLogoutListener } from "app/_classes/AutoLogoutListener";
import { PushNotificationService } from "app/_classes/PushNotificationService";
import DesktopAppPrompt from "app/_components/elements/DesktopAppPrompt";
import { useEffect } from "react";

/** What the signed-in shell starts beside its screens, and the header's offer. */
export default function OffersBench() {
  useEffect(() => {
    new PushNotificationService();
    new AutoLogoutListener().registerWindowListeners();
  }, []);
  return (
    <div style={{ display: "flex", background: "var(--theme-color-a)", color: "var(--theme-text-a)" }}>
      <DesktopAppPrompt />
      <button type="button" onClick={() => PushNotificationService.deregisterDevice()}>
        Forget this phone
      </button>
    </div>
  );
}
