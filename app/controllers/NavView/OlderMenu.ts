/*
 * Draws the older left menu from `ZELTO.navItems` and keeps its marks in step with the store.
 * `build` makes the entries and their markup and hands the markup to `navView.replaceMenu`, which
 * passes it back to `replaceMenu` here. The first drawing into an existing `#leftNavLinks` also
 * starts the store subscription and the route listener. From then on `follow` compares the store's
 * values with those it saw last, and updates only what differs. New markup carries no marks, so
 * `replaceMenu` has to put them all back.
 */
import "app/_css/client-main/older-menu.css";
import { startChatRoomCreator } from "app/_actions/chatActions";
import { type Handlers, View } from "app/_classes/View";
import { history } from "app/_helpers/DataLayerOverride";
import { html, type Markup } from "app/_helpers/html";
import { getTextColorBasedOffThemeA } from "app/_helpers/y/format";
import { flags, hasPhoneWidth, MOBILE } from "app/_helpers/y/platform";
import { settings } from "app/settings";
import { throttle } from "es-toolkit";
import jQuery from "jquery";
import { countBy, max } from "underscore";
import { markOnline, markUnread } from "./marks";
import { buildNavItems } from "./navItems";
import * as quickFilter from "./quickFilter";

type Tap = JQuery.TriggeredEvent;

/** Milliseconds between building the menu and drawing it. */
const drawDelay = 10;
/** Milliseconds that the menu takes to fold. */
const foldTime = 300;

/**
 * Ids in the page: the keys `chatsSection` and `directMessagesSection` with "NavHeader" added.
 */
const chatSections = ["chatsSectionNavHeader", "directMessagesSectionNavHeader"];

/** The entry with this id. The filter shows copies of entries, which are found as well. */
const withId = (id: string) => jQuery(`[id="${CSS.escape(id)}"]`);

const open = (address: string) => ZELTO.appRouter.navigate(address, { trigger: true });

/** The kind of room that most entries of a section are. */
function kindIn(section: Element): string {
  // Decided by id, because a section for chats may be drawn while it is still empty.
  if (chatSections.includes(section.id)) return "chat";
  const kinds = jQuery(section)
    .find<HTMLElement>(".navLink")
    .toArray()
    .map(({ dataset }) => dataset.type ?? "");
  // Two entries of type "chat" and one of type "plugin" give { chat: 2, plugin: 1 }, so the kind
  // is "chat". Entries of nested sections are counted as well. Without entries, `max` returns
  // -Infinity, which as text is simply a kind other than "chat".
  const amounts = countBy(kinds);
  const most = max(Object.keys(amounts), (kind) => amounts[kind] ?? 0);
  return most === "plugin" ? "Discussion" : String(most);
}

/** Draws the older left menu into elements that an organisation has in its page, and handles the taps in it. */
export class OlderMenu extends View {
  readonly filter = quickFilter;
  /**
   * Set by `applyCollapsedStyle`, so that `replaceMenu` can give the class to newly drawn entries
   * too.
   */
  private isCollapsed = false;
  private isDrawn = false;
  /**
   * This and the next two fields hold what `follow` saw last. They are compared by identity, so a
   * store change that leaves them alone costs little.
   */
  private onlineMembers: unknown;
  private unreadCounts: unknown;
  private selected: unknown;
  /** A double tap folds or unfolds a section only once. */
  private readonly fold = throttle((header: HTMLElement) => this.toggleSection(header), 400, { edges: ["leading"] });

  constructor() {
    // With the body as root, the handlers also reach the filter and the lock, and they outlive
    // every replacement of the menu's markup.
    super({ el: document.body });
  }

  override handlers(): Handlers {
    return {
      "tap #leftNavLinks .navLink, #leftNavAutoSearch .navLink": this.navigateToLink,
      "keydown .pluginLink": (event: Tap) => {
        if (event.key === "Enter") this.navigateToLink(event);
      },
      "tap #leftNavLinks .navLoopCreate": this.createRoom,
      "tap #leftNavLinks .navSectionHeader": ({ currentTarget }: Tap) => this.fold(currentTarget),
      "tap #appSettingsLink": () => ZELTO.navEditorView.loadEditor(),
      "tap #menuLock": (event: Tap) => ZELTO.leftMenuLock.toggle(event),
      ...quickFilter.handlers,
    };
  }

  // Drawing

  build(): void {
    const { navView } = ZELTO.appView;
    buildNavItems(navView.defaultItems);
    const { navItems } = ZELTO;
    this.fitHead();
    // One chat among the entries is enough for the sections for chats to be drawn, even if they
    // are empty.
    const hasChats = navItems.some((item) => item.get("loopType") === "chat");
    // Only top-level entries are drawn here; a section's view draws its own contents. The markup
    // is fixed at this point, so changes made to entries during the delay do not appear in it.
    const markup = html`${navItems.where({ parent: "0" }).map(({ view }) => view.generateHtml(hasChats))}`;
    setTimeout(() => navView.replaceMenu(markup), drawDelay);
  }

  /** The phone app has no lock for the menu. Without the pencil, the filter gets more room. */
  private fitHead(): void {
    if (flags.isNative) jQuery("#menuLock").hide();
    const mayEdit = ZELTO.userSettingsUtils.isSuperAdmin() || ZELTO.appSettings?.zelp_id === settings.openMenuEditorApp;
    if (mayEdit) return;
    jQuery("#appSettingsLink").hide();
    jQuery("#leftNavAuto").css("width", flags.isNative || hasPhoneWidth() ? "90%" : "70%");
  }

  replaceMenu(markup: Markup | string): void {
    const place = jQuery("#leftNavLinks");
    place.html(String(markup));
    ZELTO.hooks.trigger("render", "leftNav");
    // The event above goes out even without the element, because plug-ins rely on it to learn of
    // new entries. Everything below needs the element.
    if (place.length === 0) return;
    jQuery("#navViewContent").css("opacity", 1);
    for (const section of place.find(".navSection")) {
      const button = html`<button type="button" class="navLoopCreate" title="Create New Room" data-type="${kindIn(section)}"><i class="fa fa-plus" aria-hidden="true"></i></button>`;
      // `children` picks the section's own header; `find` would also add the button to the headers
      // of sections nested in it.
      jQuery(section).children(".navSectionHeader").append(String(button));
    }
    for (const { id, attributes } of ZELTO.loops.models) this.navBubbleUpdate(`#navLinkl${id}`, attributes.unread);
    if (this.isCollapsed) this.applyCollapsedStyle();
    this.markPlace();
    // Done once only, since each further subscription would run `follow` one more time per store
    // change.
    if (!this.isDrawn) {
      this.isDrawn = true;
      ZELTO.leftMenuLock.meetMenu();
      ZELTO.store.subscribe(() => this.follow());
      this.listenTo(ZELTO.appRouter, "route", this.markPlace);
    }
    // Forgetting the members gets `follow` past its early return, so the new entries receive their
    // online marks. Unread marks were already set from the rooms above.
    this.onlineMembers = undefined;
    this.follow();
    // The filter's results are copies of the former entries, so a text still in the field must be
    // applied again.
    quickFilter.doFilter();
  }

  /** Marks the entry of the shown screen, however the member came there. */
  private markPlace(): void {
    const { selected } = ZELTO.store.getState().menu;
    const isShown = (address = "") => address.replace(/^\//, "") === history.fragment;
    const { navItems, tweens } = ZELTO;
    // The store's selection goes first. Otherwise the address decides: "/rooms/1/chat" loses its
    // leading slash and matches the fragment "rooms/1/chat". If nothing matches, an empty set is
    // passed on.
    const entry = navItems.get(selected) ?? navItems.find((item) => item.has("href") && isShown(item.get("href")));
    tweens.navSelectMoveTo(entry ? withId(entry.get("id") || `navLink${entry.id}`) : jQuery());
  }

  /** Keeps the marks up to date: members online, unread posts, and the shown screen. */
  private follow(): void {
    const { menu, onlineMembersReducer, notifications, userSettings } = ZELTO.store.getState();
    if (menu.selected !== this.selected) {
      this.selected = menu.selected;
      this.markPlace();
    }
    const { members } = onlineMembersReducer;
    const { unreadCounts } = notifications;
    if (unreadCounts !== this.unreadCounts) {
      this.unreadCounts = unreadCounts;
      // A room that the new counts do not mention keeps its present number.
      for (const room of ZELTO.loops.models) room.set("unread", unreadCounts[room.id ?? ""] ?? room.get("unread"));
    }
    // This return must stay behind the other two checks, or they would be skipped whenever the
    // members are unchanged.
    if (members === this.onlineMembers) return;
    this.onlineMembers = members;
    // The member is left out, so a chat with nobody else in it gets the count 0 and shows no mark.
    const others = members.filter(({ user_id }) => user_id !== userSettings.user_id);
    for (const { id } of ZELTO.loops.where({ loop_type: "chat" })) {
      const present = others.filter(({ loop_ids }) => loop_ids?.includes(Number(id)));
      this.navOnlineUpdate(`#navLinkl${id}`, present.length);
    }
  }

  // Marks

  navBubbleUpdate(selector: string, count?: number): void {
    // A missing count leaves the mark as it is, whereas 0 hides it.
    if (count !== undefined) markUnread(selector, count);
  }

  navOnlineUpdate(selector: string, count?: number): void {
    if (count !== undefined) markOnline(selector, count);
  }

  /** Makes the entries narrow enough for the visible strip of the folded menu. */
  applyCollapsedStyle(): void {
    this.isCollapsed = true;
    jQuery(".navLink, .trayIcon, #navViewContent .navSectionHeader, .navArrow").addClass("collapsed");
  }

  adjustIconColor(): void {
    const selected = jQuery(".navLink.navSelected");
    selected.find(".fa-trayIcon").add(selected.filter("a")).css("color", getTextColorBasedOffThemeA());
  }

  navChangeCollapse(): void {
    if (flags.device !== MOBILE) ZELTO.tweens.navCollapse(false);
  }

  // Taps

  private navigateToLink({ currentTarget }: Tap): void {
    const address = currentTarget.getAttribute("href");
    if (!address) return;
    // Plug-ins open their page and mark their entry themselves.
    if (currentTarget.classList.contains("pluginLink")) {
      open(address);
      return;
    }
    const { clientView, tweens } = ZELTO;
    // The screen opens once the menu has had time to fold: about 303 ms after the tap if the menu
    // was open, about 4 ms if it was already folded.
    const patience = tweens.navCollapsed ? 1 : foldTime;
    clientView.$postListLoading.show();
    tweens.navSelectMoveTo(withId(currentTarget.id));
    setTimeout(() => {
      this.navChangeCollapse();
      setTimeout(() => {
        open(address);
        // On a phone, the shade stays over the list while the menu is open.
        if (tweens.mobileState !== "onNav") clientView.$postListLoading.hide();
      }, patience);
    }, 3);
  }

  private createRoom(event: Tap): void {
    // The button sits in the section's header, so without this the same tap would also fold the
    // section.
    event.stopPropagation();
    const { dataset } = event.currentTarget as HTMLElement;
    const isForDirectMessages = jQuery(event.currentTarget)
      .closest(".navSection")
      .is("#directMessagesSectionNavHeader");
    if (dataset.type === "chat") ZELTO.store.dispatch(startChatRoomCreator(isForDirectMessages));
    else open("/rooms");
  }

  private toggleSection(header: HTMLElement): void {
    const { navView } = ZELTO.appView;
    // The flag is used up by one tap: it goes back to 0 and this tap does nothing more.
    if (navView.skipNextToggle) {
      navView.skipNextToggle = 0;
      return;
    }
    const isFolded = header.classList.toggle("navSectionCollapsed");
    const $header = jQuery(header);
    $header.find(".navArrow i").attr("class", `fa fa-chevron-${isFolded ? "right" : "down"}`);
    $header.find(".navHeaderTitle").attr("aria-expanded", String(!isFolded));
    // Completes a slide that is still running, so that the next one starts from a fully open or
    // closed section.
    const content = $header.next(".navSectionContents").stop(true, true);
    if (isFolded) content.slideUp();
    else content.slideDown();
  }
}
