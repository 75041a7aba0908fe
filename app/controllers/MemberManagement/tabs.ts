/*
 * Draws the tabs of the member management screen and fills the area below them with the contents
 * of the one that is chosen. A tab's `id` ties the two halves together: it is written to `data-id`
 * when the tabs are drawn, and it is the key under which the filling function is looked up. Some
 * contents are plug-in pages in a frame, others are left to another view.
 */
import "app/_css/admin/member-management.css";
import { setUpBlacklist } from "app/_actions/inboundHelpDeskBlacklistActions";
import { html, type Markup } from "app/_helpers/html";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { flags, getPreferredPluginServer } from "app/_helpers/y/platform";
import { getSharedKey } from "app/_helpers/y/session";

interface Tab {
  id: string;
  label: string;
  /**
   * Called at each drawing, so the tabs follow the member's present rights and not those at the
   * time of loading.
   */
  isOffered: () => boolean;
}

const { isTeamAdmin, isAppAdmin } = userSettingsUtils;

const tabs: Tab[] = [
  { id: "users", label: "Member Details", isOffered: () => isTeamAdmin() && !flags.isNative },
  { id: "mapping", label: "Group Mapping", isOffered: isTeamAdmin },
  { id: "sync", label: "External Sync", isOffered: isAppAdmin },
  { id: "blacklist", label: "Inbound Help Desk Blacklist", isOffered: isTeamAdmin },
  { id: "invite", label: "Invite", isOffered: () => true },
];

export const drawTabs = (): Markup =>
  html`${tabs
    .filter(({ isOffered }) => isOffered())
    .map(
      ({ id, label }) =>
        html`<li id="uM_${id}" class="uMTab" data-id="${id}"><button type="button">${label}</button></li>`,
    )}`;

const frame = (id: string, title: string, page: string) => {
  const address = `${getPreferredPluginServer()}/plugincore/index.php/plugins/${page}`;
  return html`<iframe id="${id}" title="${title}" src="${address}"></iframe>`;
};

/** The contents of the tabs. Tabs that are not listed here show the members. */
const contents: Record<string, (place: JQuery) => void> = {
  mapping: (place) => {
    const page = `zelto_group_mgmt/groups_to_loops.html?${getSharedKey()}&include_member_mapping=1&hide_header=1`;
    // The frame is added after whatever `place` already holds, so the caller has to empty it
    // first.
    place.append(String(frame("userMappingIframe", "Group Mapping", page)));
  },
  users: (place) => {
    const page = `user_management/query_users_notification_settings.php?${getSharedKey()}&app_id=${ZELTO.appSettings?.zelp_id}`;
    place.append(String(frame("userDetailsIframe", "Member Details", page)));
  },
  // This entry and the two after it ignore `place` and start another part of the app.
  sync: () => ZELTO.syncManagementView.load(),
  blacklist: () => setUpBlacklist(),
  invite: () => ZELTO.inviteMembers.openInviteScreen(1),
};

export const fillTab = (id: string, place: JQuery): void => (contents[id] ?? contents.users)?.(place);
