import { View } from "app/_classes/View";
import { html, type Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { closePopup, toggleDropdown } from "app/_helpers/popup";
import { registerTemplates, render } from "app/_helpers/render";
import { t } from "app/_helpers/translator";
import { tween } from "app/_helpers/tween";
import { isOutsideMember } from "app/_helpers/userSettingsUtils";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import { flags, MOBILE } from "app/_helpers/y/platform";
import type { Loop } from "app/_models/Loop";
import subHeaderTemplate from "app/_templates/client-main/subHeaderTemplate.html?raw";
import jQuery from "jquery";

registerTemplates({ subHeaderTemplate });

type Room = Loop["attributes"];

interface Entry {
  tab: string;
  icon: string;
  phrase: string;
}

const open = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });

const isPhoneRoom = () => flags.device === MOBILE && Number(ZELTO.appRouter.currentLoop) > 0;

/** The address of the list of a room's posts. Rooms that contain only events or only tickets have special lists. */
const listAddress = ({ only_events, only_tickets }: Room, roomId: number | string) =>
  `/${only_events ? "events" : only_tickets ? "tickets" : "loops"}/${roomId}/posts`;

/** The classes that connect all subscribe buttons of the same room or folder on the page. */
function placeClasses(): string {
  const { currentLoop, currentFolder } = ZELTO.appRouter;
  return Number(currentFolder) > 0
    ? `folder subLoop${currentLoop} subFolder${currentFolder}`
    : `loop subLoop${currentLoop}`;
}

function drawEntry({ tab, icon, phrase }: Entry, roomId: number | string): Markup {
  const id = `subHeader${tab.charAt(0).toUpperCase()}${tab.slice(1)}Mobile`;
  const address = `/loops/${roomId}/posts?tab=${tab}`;
  const link = html`<a class="subHeadLink" data-tab="${tab}" href="${address}">${t(phrase)}</a>`;
  return html`<li><div id="${id}" class="subHeaderItem"><i class="fa fa-${icon}" aria-hidden="true"></i>${link}</div></li>`;
}

/** The bar above the panes: the open room with its controls, or the title of another list. */
export class SubHeader extends View {
  declare model: Loop;
  readonly loopSubHeader = this.$el;
  readonly altSubHeader = jQuery("#altSubHeader");
  readonly subHeaderIconWrapper = jQuery("#headerIcon");
  readonly subHeaderIcon = jQuery("#headerIconFa");
  readonly headerBarTrainingStatus = jQuery("#headerBarTrainingStatus").hide();

  constructor() {
    super({ el: "#inLoopSubHeader" });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #loopIcon": this.openLoopDetails,
      "tap #loopListButton": this.filterList,
      "tap .subscribeButton": this.toggleSubscribe,
      "tap #subHeaderMore": this.toggleControls,
      "tap .subHeaderItem": this.goToLink,
      "tap #viewArchivedPostsMobile": this.viewArchivedPosts,
    };
  }

  loadLoop(room: Loop): void {
    ZELTO.appRouter.setTitle(room.get("name") ?? "");
    this.stopListening();
    this.model = room;
    this.listenTo(room, "change:total_post_count", () => this.$("#postsCount").text(room.get("total_post_count") ?? 0));
    this.listenTo(room, "change:total_members change:admins", () => {
      this.calcTotalMembers();
      this.$("#membersCount").text(room.get("total_members") ?? 0);
    });
    this.listenTo(room, "change:name", () => {
      const name = decodeEntities()(room.get("name"));
      this.$("#curLoopName").text(name).attr("title", name);
    });
    this.render();
  }

  override render(): this {
    this.calcTotalMembers();
    this.headerBarTrainingStatus.hide().css("width", "0%");
    const room = this.model.attributes;
    const data = {
      ...room,
      total_post_count: room.total_post_count ?? 0,
      total_members: room.total_members ?? 0,
      isExternal: isOutsideMember(ZELTO.store.getState().userSettings),
      listAddress: listAddress(room, this.model.id),
      iconAddress: imageSize(room.loop_icon, 120, 120, 1),
    };
    this.$el.html(render("subHeaderTemplate", data)).css("display", "block");
    this.showSubscription();
    return this;
  }

  /** Whether the bar shows this room. A chat hides the bar, but leaves its room as it was. */
  isOf(room: number | string): boolean {
    return this.$el.css("display") !== "none" && looselyEqual(this.model?.id, room);
  }

  /** The subscribe button applies to the open folder, or else to the room. */
  showSubscription(): void {
    this.$(".subscribeButton")
      .attr("class", `subscribeButton ${placeClasses()}`)
      .toggleClass("subscribed", Boolean(ZELTO.folders.isSubscribedToCurrent()));
  }

  altHeader(title: string): void {
    this.$el.hide();
    this.headerBarTrainingStatus.hide();
    this.altSubHeader.html(title).css("display", "block");
    ZELTO.appRouter.setTitle(this.altSubHeader.text());
  }

  /** Sets the page's title to that of the list again, after a screen with another title has closed. */
  bringTitleBack(): void {
    const isRoom = this.altSubHeader.css("display") === "none";
    // The number of search results is not part of the title.
    const alternative = () => this.altSubHeader.clone().children("#searchResultCnt").remove().end().text();
    ZELTO.appRouter.setTitle(isRoom ? (this.model?.get("name") ?? "") : alternative());
  }

  switchIcon(icon: string): void {
    this.subHeaderIcon.html(icon);
    this.altSubHeader.add(this.subHeaderIconWrapper).css("display", "inline-block");
  }

  hideAlt(): void {
    this.altSubHeader.hide();
  }

  setFolderFilter(folder?: unknown): void {
    ZELTO.postListView.setFolderFilter(folder);
  }

  /**
   * The bar of some organisations also has a button for the room's details. Phones then show either that button or the
   * one for the list.
   */
  listDetailsToggle(isList?: unknown): void {
    const details = this.$("#loopDetailsButton");
    if (!isPhoneRoom() || details.length === 0) return;
    details.css("display", isList ? "block" : "none");
    this.$("#loopListButton").css("display", isList ? "none" : "block");
  }

  /** Shows the member's progress in the room's training. */
  redrawProgressBar(total: number, complete: number): void {
    const line = this.headerBarTrainingStatus.show().get(0);
    if (line && total > 0) tween(line, 1, { width: `${Math.round((100 * complete) / total)}%` });
  }

  openLoopDetails(): void {
    if (flags.device === MOBILE) this.listDetailsToggle();
    else open(listAddress(this.model.attributes, ZELTO.appRouter.currentLoop));
    ZELTO.tweens.onInfo();
  }

  filterList(): void {
    const { appRouter } = ZELTO;
    const chosen = jQuery("#curLoopFolder option:selected");
    const folder = Number(chosen.val() ?? 0);
    appRouter.currentFolderName = chosen.text();
    appRouter.currentFolder = folder;
    const subscribe = folder ? `folder subFolder${folder}` : `loop subLoop${appRouter.currentLoop}`;
    jQuery("#listViewSettings .subscribeButton").attr("class", `subscribeButton ${subscribe}`);
    open(folder ? `/folders/${folder}/posts` : `/loops/${appRouter.currentLoop}/posts`);
    this.listDetailsToggle(1);
  }

  toggleSubscribe({ currentTarget }: JQuery.TriggeredEvent): void {
    const { currentFolder, currentLoop } = ZELTO.appRouter;
    ZELTO.folders.subscribeToFolder(currentFolder, currentLoop, !jQuery(currentTarget).hasClass("subscribed"));
  }

  /** In a room for questions, members do not see each other, so only the administrators and the member are counted. */
  calcTotalMembers(): void {
    const { request_loop, is_admin, admins = [] } = this.model.attributes;
    if (Number(request_loop) === 1 && Number(is_admin) !== 1) this.model.set("total_members", admins.length + 1);
  }

  /** The entries of the menu that depend on the room's contents. */
  private get listScript(): Entry[] {
    const room = this.model.attributes;
    const { isAdminOfRoom, isSuperAdmin } = ZELTO.userSettingsUtils;
    const entries: [isShown: unknown, Entry][] = [
      [room.is_admin || isSuperAdmin(), { tab: "analytics", icon: "area-chart", phrase: "analytics" }],
      [room.contains_events, { tab: "events", icon: "calendar", phrase: "calendar" }],
      [room.contains_policy, { tab: "policy", icon: "list", phrase: "policy" }],
      [room.my_tasks?.length, { tab: "tasks", icon: "asterisk", phrase: "tasks" }],
      [room.total_training, { tab: "training", icon: "graduation-cap", phrase: "training" }],
      [
        room.contains_tickets && isAdminOfRoom(ZELTO.appRouter.currentLoop),
        { tab: "helpDesk", icon: "ticket", phrase: "help_desk" },
      ],
    ];
    return entries.filter(([isShown]) => isShown).map(([, entry]) => entry);
  }

  toggleControls(): void {
    // The menu has four entries for every room. The others are added when it is first opened.
    if (this.$(".subHeaderItem").length < 5) {
      this.$("#subHeaderDropdown").append(
        String(html`${this.listScript.map((entry) => drawEntry(entry, this.model.id))}`),
      );
    }
    this.dropdownController();
  }

  dropdownController(): void {
    toggleDropdown(this.$("#subHeaderDropdown"), this.$("#subHeaderMore"), 45);
  }

  goToLink({ currentTarget }: JQuery.TriggeredEvent): void {
    const link = jQuery(currentTarget).find(".subHeadLink");
    const tab = link.attr("data-tab");
    const address = link.attr("href");
    if (tab) {
      ZELTO.tweens.onInfo();
      ZELTO.loopView.openTab(tab);
    } else if (address) {
      open(address);
    }
    // Opening another screen has already closed the menu, unless the entry only opened a tab.
    closePopup();
  }

  viewArchivedPosts(): void {
    open(`/archived/${this.model.id}`);
  }
}

declare global {
  interface Zelto {
    subHeader: SubHeader;
  }
}
