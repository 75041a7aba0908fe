/*
 * Builds the entries of the older menu from the member's rooms, rights and plug-ins, and puts them
 * in `ZELTO.navItems`. `allEntries` gives the full list in its basic order. `arrange` then changes
 * entries and moves them into sections, once for the organisation and once for the member. Only
 * after both can entries without an existing section be brought to the top level, and sorting
 * comes last. Everything is read from `ZELTO` at the time of the call, so a change there shows
 * after the next build.
 */
import { NavItems } from "app/_collections/NavItems";
import { t } from "app/_helpers/translator";
import { flags } from "app/_helpers/y/platform";
import type { Loop } from "app/_models/Loop";
import { settings } from "app/settings";
import type { NavEntry } from "app/types/menu";

type Entry = Partial<NavEntry>;

/** The arrangement of the entries by the organisation or by a member. */
interface Arrangement {
  /** Sections by their keys, and changes to other entries. */
  extend?: Record<string, Entry>;
  /**
   * Keys of entries, the first one on top. Entries that are not named follow after these.
   */
  order?: string[];
  /** The keys of each section's entries. The key "0" has those outside all sections. */
  parents?: Record<string, string[]>;
}

const hasCatalogue = () => settings.trainingCatalogueApps.some((id) => id === ZELTO.appSettings?.zelp_id);

/**
 * A function, because the address contains a form id that must be read when the menu is built.
 */
const catalogue = (): Entry => ({
  uid: "ytrcat",
  id: "trainingCatalogue",
  title: "Training Catalogue",
  iconSrc: `${settings.contentHost}/utils/images/training-catalogue.png`,
  href: `/search?q=&adv_training=reg&adv_sort_relevance=1&form_id_i=${ZELTO.appSettings?.loop_form_id}`,
});

/** Entries that only some members get, the last one first. */
function specialEntries(): Entry[] {
  const { direct_report = [], folders, forms, userSettingsUtils } = ZELTO;
  // Both checks are called without their object below, so they must not rely on `this`.
  const { isAppAdmin, isTeamAdmin } = userSettingsUtils;
  const hasTraining = forms.showTrainingLeftNav();
  // A form without a type name becomes the text "undefined", which does not match.
  const eventForms = forms.filter((form) => String(form.get("form_type_name")).startsWith("event"));
  // Every entry is created, even one that is then dropped, so creating an entry must not depend on
  // its condition being met.
  const choices: [isShown: unknown, entry: Entry][] = [
    [
      isTeamAdmin(),
      {
        uid: "yuseman",
        id: "memberManagementLink",
        title: t("member_management"),
        iconFa: "fa-users",
        href: "/membermanagement",
      },
    ],
    [
      folders.foldersWithFormId(eventForms).length > 0,
      { uid: "ycal", id: "userCalendarLink", title: t("calendar"), iconFa: "fa-calendar", href: "/calendar" },
    ],
    [
      hasTraining && direct_report.length > 0,
      {
        uid: "ymanag",
        id: "manageesDash",
        title: "My Team - Training Progress",
        iconFa: "fa-list-alt",
        href: "/managees",
      },
    ],
    [
      forms.showTrainingDashboardLeftNav(),
      { uid: "ytr", id: "userTrainingLink", title: t("training_dashboard"), iconFa: "fa-bar-chart", href: "/training" },
    ],
    [hasTraining && hasCatalogue(), catalogue()],
    [
      hasTraining,
      { uid: "ymtr", id: "myTrainingLink", title: t("my_training"), iconFa: "fa-graduation-cap", href: "/mytraining" },
    ],
    [
      isAppAdmin(),
      {
        uid: "ytp",
        id: "trainingPermissionsLink",
        title: t("training_permissions"),
        iconFa: "fa-plus-circle",
        href: "/trainingPermissions",
      },
    ],
    [
      isTeamAdmin(),
      {
        uid: "yea",
        id: "engagementAnalyticsLink",
        title: t("analytics"),
        iconFa: "fa-pie-chart",
        href: "/engagementanalytics",
      },
    ],
    [
      flags.hasPM,
      {
        uid: "ypp",
        id: "navLinkPrivatePosts",
        title: t("private_posts"),
        iconFa: "fa-comments",
        href: "/private_posts",
      },
    ],
  ];
  return choices.filter(([isShown]) => isShown).map(([, entry]) => entry);
}

/**
 * The order of the checks decides for rooms of several kinds. A chat that is also for events gets
 * "/rooms/1/chat", and an events room with training gets "/events/2/posts".
 */
function addressOf(room: Loop): string {
  const { visibility, only_events, only_tickets, contains_training, contains_task } = room.attributes;
  if (visibility === "realtime") return `/rooms/${room.id}/chat`;
  if (only_events) return `/events/${room.id}/posts`;
  if (only_tickets) return `/tickets/${room.id}/posts`;
  if (contains_training) return `/loops/${room.id}/posts?tab=training`;
  return contains_task ? `/tasks/${room.id}/posts?tab=tasks` : `/loops/${room.id}/posts`;
}

/**
 * Room 12 gets the key "l12", and its element the id "navLinkl12", by which `OlderMenu` finds it
 * to set marks. Chats start in the section "loops" like other rooms, until an arrangement moves
 * them.
 */
function roomEntry(room: Loop): Entry {
  const { name, visibility, loop_type, loop_icon } = room.attributes;
  const look =
    visibility === "realtime"
      ? { loopType: "chat", iconFa: "fa-comments-o" }
      : { loopType: loop_type, iconSrc: loop_icon };
  return { uid: `l${room.id}`, title: name, isLoop: Number(room.id), parent: "loops", href: addressOf(room), ...look };
}

/**
 * A super admin gets rooms without being a member of them. Rooms for private posts are left out
 * for everybody.
 */
const roomEntries = (): Entry[] =>
  ZELTO.loops
    .filter((room) => Boolean(ZELTO.userSettingsUtils.isSuperAdmin() || room.get("is_member")))
    .filter((room) => room.get("visibility") !== "private_posts")
    .map(roomEntry);

/**
 * The basic order of the menu. Plug-ins stand last here, but the sorting in `buildNavItems` brings
 * them behind `pluginsUnsorted`.
 */
const allEntries = (plugins: Entry[]): Entry[] => [
  { uid: "yh", id: "navLinkHome", title: t("home"), iconFa: "fa-home", href: "/" },
  {
    uid: "ynf",
    id: "navLinkNotifications",
    title: t("notifications_inbox"),
    iconFa: "fa-envelope-o",
    href: "/notifications/?type=priority",
  },
  ...specialEntries(),
  { uid: "yf", id: "navLinkFeatured", title: t("featured"), iconFa: "fa-star-o", href: "/featured_posts" },
  { uid: "loops", title: t("loops"), type: "section" },
  { uid: "chatsSection", title: t("team_chat"), type: "section" },
  { uid: "directMessagesSection", title: t("direct_message_smart", { smart_count: 2 }), type: "section" },
  ...roomEntries(),
  { uid: "loopsUnsorted", title: t("unsorted_loops"), type: "unsorted", parent: "loops" },
  { uid: "pluginsUnsorted", title: t("unsorted_plugins"), type: "unsorted" },
  { uid: "yb", title: t("bookmarks"), iconFa: "fa-bookmark-o", href: "/bookmarks/0/posts" },
  { uid: "yd", title: t("my_drafts"), iconFa: "fa-pencil-square-o", href: "/posts?status=draft" },
  {
    uid: "yu",
    id: "userSearchLink",
    title: t("user_search"),
    iconFa: "fa-user",
    href: `/users/0/search?q=&form_id_i=${ZELTO.appSettings?.profile_form_id}`,
  },
  ...plugins,
];

function arrange(items: NavItems, { extend = {}, parents = {} }: Arrangement): void {
  for (const [uid, entry] of Object.entries(extend)) {
    // With `merge`, a key that already exists changes that entry instead of being ignored. The
    // parent becomes text, since the top level is looked up as "0"; an entry given without a
    // parent therefore moves to the top level.
    items.add({ ...entry, uid, parent: String(entry.parent ?? 0) }, { merge: true, sort: false });
  }
  for (const [parent, uids] of Object.entries(parents)) {
    // Runs after the loop above, so a place given here wins over the parent in `extend`. Keys
    // without an entry are passed over, such as a room that the member is not in.
    for (const uid of uids) items.get(uid)?.set({ parent, placed: 1, parentPlaced: 1 });
  }
}

/** Makes `ZELTO.navItems` anew. The organisation's arrangement is applied first, then the member's own. */
export function buildNavItems(plugins: Entry[]): void {
  // The member's arrangement comes second and so overrides the organisation's. Missing settings
  // count as an empty arrangement.
  const arrangements = [ZELTO.globalMenuSettings, ZELTO.userMenuSettings].map((each) => (each ?? {}) as Arrangement);
  const items = new NavItems();
  // The former entries must stop listening to changes of their rooms.
  for (const item of ZELTO.navItems?.models ?? []) item.stopListening();
  ZELTO.navItems = items;
  items.add(allEntries(plugins), { sort: false });
  for (const arrangement of arrangements) arrange(items, arrangement);
  // Drawing starts from the parent "0", so an entry whose section does not exist would never
  // appear. This has to wait for both arrangements, because either one may add the section.
  for (const item of items.models) if (!items.get(item.get("parent") ?? "0")) item.set("parent", "0");
  // The second order works on the list as sorted by the first: ["section1", "l1", "yu"] and then
  // ["yu"] give "yu", "section1", "l1" and the rest.
  for (const { order = [] } of arrangements) {
    items.newSortOrder(order);
    items.sort();
  }
}
