import { screenBody } from "app/_classes/screenBody";
import { View } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { requestOrThrow } from "app/_helpers/request";
import { t } from "app/_helpers/translator";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { whileHere } from "app/_helpers/visit";
import type { Group } from "app/types/people";
import jQuery from "jquery";

const body = screenBody(() => import("./InviteScreen"), "administrators");

/** Screens beside the list. The invite screen, opened from the header, covers them. */
const besideTheList = ["viewPost", "members", "loopDetailsView", "subscribeSettings", "notificationSettings"];

/** The invite screen for administrators, which opens from the header or in a tab of member management. */
export class InviteMembers extends View {
  /** Groups that people can be invited to. */
  appGroups: Group[] = [];
  /** Whether the invite screen covers another one, which opens again in the end. */
  private isCovering = false;

  constructor() {
    super({ el: document.body });
    this.listenToOnce(ZELTO.hooks, "enter:finishedRun", this.waitForRights);
  }

  override handlers() {
    return { ...super.handlers(), "tap #invitePplButton": () => this.openInviteScreen() };
  }

  /** The member's own record may arrive after the start. */
  private waitForRights(): void {
    const { store } = ZELTO;
    const isKnown = () => store.getState().userSettings.user_id !== undefined;
    if (isKnown()) {
      this.offer();
      return;
    }
    const unsubscribe = store.subscribe(() => {
      if (!isKnown()) return;
      unsubscribe();
      this.offer();
    });
  }

  private offer(): void {
    const { admin_level = "none", loops_admin_of = "" } = ZELTO.store.getState().userSettings;
    const mayInvite = admin_level !== "none" || String(loops_admin_of) !== "";
    if (!ZELTO.appSettings?.invite_tool_active || !mayInvite) return;
    const label = t("invite_your_colleagues");
    const button = html`<button type="button" id="invitePplButton" title="${label}" aria-label="${label}">
      <i class="fa fa-user-plus" aria-hidden="true"></i>
    </button>`;
    jQuery(String(button)).hide().insertAfter("#headerControlsRight #headerAvatar").fadeIn(1000);
    if (userSettingsUtils.isTeamAdmin()) this.fetchGroups();
  }

  private async fetchGroups(): Promise<void> {
    try {
      const { groups } = await requestOrThrow<{ groups?: Group[] }>("/groups.json");
      if (groups) this.appGroups = groups;
    } catch {
      // Without groups, people can still be invited to rooms.
    }
  }

  /** Opens the screen in member management if `inTab` is 1, else in the wide pane. */
  openInviteScreen(inTab?: unknown): void {
    const { memberManagement, routes, wideScreenView } = ZELTO;
    const isInTab = inTab === 1;
    const former = document.getElementById("invitePage");
    const isOpenAgain = wideScreenView.visible && wideScreenView.el.contains(former);
    if (!isOpenAgain) {
      const isWide = Boolean(wideScreenView.visible) || memberManagement.isOpen;
      this.isCovering = !isInTab && (isWide || besideTheList.includes(routes.lastRoute));
    }
    // Removes an earlier screen, which may still be in the other place.
    former?.remove();
    const frame = String(html`<div id="invitePage"></div>`);
    if (isInTab) {
      memberManagement.loadPage(frame);
    } else {
      memberManagement.closeView(1);
      wideScreenView.localView(frame);
    }
    const page = document.getElementById("invitePage");
    const here = whileHere();
    const options = { isInTab, isCovering: this.isCovering, groups: this.appGroups };
    if (page) body.into(page, ({ InviteScreen }) => here.aborted || new InviteScreen(page, options));
  }
}

declare global {
  interface Zelto {
    inviteMembers: InviteMembers;
  }
}
