/*
 * Switches the room's page between its tabs. A tap goes to `openTab`, which calls `navigateToTab`
 * and then passes the tab to `openDashboard`. Since the tabs share one pane, the old contents are
 * removed before the new ones are filled in. Some tabs show elements that are already in the page,
 * some hand over to other views, and others append an element that is removed again on the next
 * switch.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { closePopup, toggleDropdown } from "app/_helpers/popup";
import { openDashboard } from "app/_helpers/RoomDashboardLoader";
import { t } from "app/_helpers/translator";
import { unmountComponent } from "app/_helpers/y/page";
import { getPreferredPluginServer } from "app/_helpers/y/platform";
import { getSharedKey } from "app/_helpers/y/session";
import type { LoopViewBase } from "./LoopViewBase";

/** The room's tabs, and the screens that draw their contents. */
export const withTabs = <Base extends Mixable<LoopViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return { ...super.handlers(), "tap .barTab": this.openTab };
    }

    override openTab(chosen: string | JQuery.TriggeredEvent): void {
      // Code passes a name, while a tap brings an event whose button carries the name in
      // `data-tab`.
      const tab = typeof chosen === "string" ? chosen : chosen.currentTarget.dataset.tab;
      this.navigateToTab(tab);
      // This comes after `navigateToTab`, which makes the element that a dashboard is drawn into.
      openDashboard({ roomTabDefault: tab, roomId: this.model.id, tabSwitch: true });
    }

    tabAvailable(tab: string): boolean {
      // Escaping keeps a name with special characters from breaking the selector: `a.b` is looked
      // up as the id `a.bTab`, not as an id with a class.
      return this.$(`#infoPageBar #${CSS.escape(tab)}Tab`).length === 1;
    }

    /** Opens a tab. If the room has no such tab, its details are shown. */
    override navigateToTab(asked: string): void {
      // Addresses have another name for the help desk.
      const name = asked === "ticketing" ? "helpDesk" : asked;
      // For example, "ticketing" becomes "helpDesk" and needs an element `#helpDeskTab`; without
      // it, "details" opens.
      const tab = this.tabAvailable(name) ? name : "details";
      // This tab only toggles a dropdown, so the open tab stays active and keeps its contents.
      if (tab === "mobile") {
        toggleDropdown(this.$("#additionalTabsDropdown"), this.$("#mobileTab button"), 0);
        return;
      }
      closePopup();
      this.removeTabContents();
      this.$(".barTab").removeClass("active").filter(`#${tab}Tab`).addClass("active");
      this.fillTab(tab);
    }

    private fillTab(tab: string): void {
      // The entries are functions, so that only the chosen tab does any work.
      const contents: Record<string, () => void> = {
        details: () => this.$("#loopInfoDesc, #profileColHolder").show(),
        tasks: () => this.loadTasks(),
        training: () => this.makePlaceForDashboard(),
        helpDesk: () => this.makePlaceForDashboard(),
        events: () => ZELTO.eventCalendarView.loadCalendarForLoop(this.model.id),
        policy: () => ZELTO.policyTrainingView.loadPolicyAnalyticsForLoop(this.model.id),
        analytics: () => this.loadAnalytics(),
      };
      // A tab without an entry is marked as active but leaves the pane empty.
      contents[tab]?.();
    }

    override removeTabContents(): void {
      ZELTO.eventCalendarView.close();
      // The component is unmounted while its element still exists; the next line removes the
      // parent of that element.
      unmountComponent("#loop-training-mount-node");
      this.$("#loopAnalyticIframe, #component-learning").remove();
      // These elements are hidden rather than removed, because `fillTab` and `loadTasks` show them
      // again.
      this.$("#loopInfoDesc, #profileColHolder, #tasksCol").hide();
    }

    /** Makes the element that `openDashboard` draws a dashboard into, if the member may see the figures. */
    private makePlaceForDashboard(): void {
      const place = '<div class="training-container" id="loop-training-mount-node"></div>';
      this.$("> div").first().append(`<div id="component-learning">${place}</div>`);
    }

    private loadAnalytics(): void {
      const path = "/plugincore/index.php/plugins/metrics/loop_metrics_display";
      const address = `${getPreferredPluginServer()}${path}?${getSharedKey()}&loop_id=${this.model.id}`;
      const frame = html`<iframe id="loopAnalyticIframe" src="${address}" title="${t("analytics")}"></iframe>`;
      this.$("> div").first().append(String(frame));
    }
  };
