import { PushNotificationService } from "app/_classes/PushNotificationService";
import { safeAddress } from "app/_helpers/addresses";
import { markHandled } from "app/_helpers/DomLibrarySetup/requests";
import { hideTexts } from "app/_helpers/storedTexts";
import { tellFailure } from "app/_helpers/tellFailure";
import { saveBeforeLeaving } from "app/_helpers/unsaved";
import { isInShell } from "app/_helpers/y/platform";
import { clearCookies, reload } from "app/_helpers/y/session";
import jQuery from "jquery";

/** What a session stores: its keys, the member's own keys while they act as somebody else, a shell's app address. */
const traces = [
  ...["shared_key", "session_key", "original_shared_key", "original_session_key", "original_user_id"],
  ...["store", "tmpnativebackloadurl", "main_domain", "tmp-info_message"],
];

let isLeaving = false;

async function leave({ logoutUrl }: { logoutUrl?: string } = {}): Promise<void> {
  await hideTexts();
  clearCookies(traces);
  const page = !isInShell() && logoutUrl && safeAddress(logoutUrl);
  if (page) location.assign(page);
  else reload();
}

/** The keys are deleted once the service has ended the session. If it has not, the member may try again. */
export async function signOut(): Promise<void> {
  const { appRouter } = ZELTO;
  const cameByAddress = appRouter.current().route === "logout";
  // At this address the next sign-in would end at once.
  if (cameByAddress) appRouter.navigate("/", { replace: true });
  if (isLeaving) return;
  isLeaving = true;
  await saveBeforeLeaving();
  // A phone on which nobody is signed in gets no messages. The service is told while the keys are still valid.
  PushNotificationService.deregisterDevice();
  jQuery.ajax({
    url: "/login.json",
    method: "DELETE",
    data: { no_redirect: "1" },
    // After a computer has slept, an old connection may never answer.
    timeout: 30_000,
    success: leave,
    error: (request) => {
      // The session had ended before.
      if (request.status === 401) {
        markHandled(request);
        void leave();
        return;
      }
      isLeaving = false;
      tellFailure(request);
      // A page that began with this address has drawn nothing yet.
      if (cameByAddress) appRouter.navigate("/", { trigger: true, replace: true });
    },
  });
}
