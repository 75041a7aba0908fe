import { ForwardingForm, TicketAddress } from "app/_components/HelpDeskBlacklist/ForwardingAddress";
import { lazyScreen } from "app/_components/lazyScreen";
import { mountLazyScreen } from "app/_components/mountLazyScreen";
import { t } from "app/_helpers/translator";
import type { Thunk } from "app/_reducers/store";
import type { Folder } from "app/types/rooms";
import { openGenericModal } from "./modalActions";

const LazyHelpDeskBlacklist = lazyScreen(() => import("app/_components/HelpDeskBlacklist"));

/** Opens the list of senders whose e-mails become no tickets, in member management. */
export const setUpBlacklist = (): void => mountLazyScreen("uMContent", LazyHelpDeskBlacklist);

/** The organisation's own address for tickets, from the folder's settings. */
export function extractEmailAddress(meta: unknown): string {
  try {
    return String(JSON.parse(String(meta))?.inbound_email_address ?? "");
  } catch {
    return "";
  }
}

/** Shows members the address to write to. Administrators of the room or the app can change it. */
export function displayHelpDeskForwardingModal({ folder }: { folder: Folder }): Thunk {
  return (dispatch, getState) => {
    const inboundAddress = extractEmailAddress(folder.meta);
    const { user_id = 0 } = getState().userSettings;
    const mayEdit = ZELTO.loops.isAdminOfCurrentLoop(user_id) || ZELTO.userSettingsUtils.isTeamAdmin();
    const body = mayEdit ? (
      <ForwardingForm folder={folder} inboundAddress={inboundAddress} />
    ) : (
      <TicketAddress address={inboundAddress || folder.email_address} />
    );
    const title = t("help_desk_email_forwarding");
    dispatch(openGenericModal({ title, body, showButton: false, wrapperStyle: { width: 400 } }));
  };
}
