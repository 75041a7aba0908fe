// @vitest-environment jsdom
import { Folders } from "app/_collections/Folders";
import { Forms } from "app/_collections/Forms";
import { Loops } from "app/_collections/Loops";
import { beforeEach, expect, it } from "vitest";
import { buildNavItems } from "./navItems";

/**
 * The key and the id are the same, so the last test can find the drawn entry under "pl7".
 */
const plugin = { uid: "pl7", id: "pl7", title: "Time Sheets", type: "plugin" as const };

beforeEach(() => {
  const no = () => false;
  // The member has no admin rights, so only membership decides which rooms are listed.
  window.ZELTO = {
    ___: { t: (key: string) => key },
    appSettings: { cdn_url: "https://cdn.test", profile_form_id: 6 },
    appView: { navView: { myPlugins: ["pl7"] } },
    userSettingsUtils: { isSuperAdmin: no, isAppAdmin: no, isTeamAdmin: no },
    userMenuSettings: { disabled: 1 },
    loops: new Loops(),
    folders: new Folders(),
    forms: new Forms(),
  } as unknown as Zelto;
  const room = (loop_id: number, more: object) => ({ loop_id, name: `Room ${loop_id}`, is_member: 1, ...more });
  // Room 2 is for events and training, and room 1 is a chat that is also for events, which shows
  // which address wins. Rooms 3 and 4 must stay out: the member is not in the first, and the
  // second holds private posts.
  ZELTO.loops.reset([
    room(2, { only_events: 1, contains_training: 1 }),
    room(1, { visibility: "realtime", only_events: 1 }),
    room(3, { is_member: 0 }),
    room(4, { visibility: "private_posts" }),
  ]);
});

/** The keys of the entries in their order, each after the key of its section. */
function build(): string[] {
  buildNavItems([plugin]);
  // Parent "loops" and key "l2" give "loops/l2", while an entry at the top level, whose parent is
  // "0", gives just its key.
  return ZELTO.navItems.map((item) => [item.get("parent"), item.id].filter((key) => key !== "0").join("/"));
}

it("lists the member's rooms, and the screens that the member may open", () => {
  const rooms = ["loops/l2", "loops/l1", "loops/loopsUnsorted"];
  const sections = ["loops", "chatsSection", "directMessagesSection"];
  expect(build()).toEqual([
    ...["yh", "ynf", "ymtr", "yf", ...sections, ...rooms],
    ...["pluginsUnsorted", "pl7", "yb", "yd", "yu"],
  ]);
  const addresses = ["l1", "l2"].map((key) => ZELTO.navItems.get(key)?.get("href"));
  expect(addresses).toEqual(["/rooms/1/chat", "/events/2/posts"]);
});

it("follows the organisation's arrangement, and then the member's", () => {
  // "gone" names no entry and has to be passed over. "section2" is never defined as a section, so
  // "l2" must end up at the top level.
  ZELTO.globalMenuSettings = {
    extend: { section1: { title: "Projects", type: "section", parent: 0 } },
    parents: { section1: ["l1", "gone"], section2: ["l2"] },
    order: ["section1", "l1", "yu"],
  };
  ZELTO.userMenuSettings = { order: ["yu"] };
  // The member's order puts "yu" in front, and the organisation's order still holds for the
  // entries after it.
  expect(build().slice(0, 4)).toEqual(["yu", "section1", "section1/l1", "yh"]);
  expect(ZELTO.navItems.get("l2")?.get("parent")).toBe("0");
});

it("draws sections that hold something, and those for chats as soon as there is a chat", () => {
  ZELTO.globalMenuSettings = {
    extend: { loops: { title: "<b>&amp;", type: "section", expand: "0" }, section1: { type: "section" } },
    parents: { loops: ["l2", "directMessagesSection"] },
  };
  build();
  // The flag is passed in, so both cases can be drawn from the same entries, although room 1 is a
  // chat.
  const draw = (hasChats: boolean) => {
    document.body.innerHTML = ZELTO.navItems
      .where({ parent: "0" })
      .map(({ view }) => String(view.generateHtml(hasChats)))
      .join("");
    return [...document.querySelectorAll(".navSection")].map(({ id }) => id);
  };
  expect(draw(false)).toEqual(["loopsNavHeader"]);
  expect(draw(true)).toEqual(["loopsNavHeader", "directMessagesSectionNavHeader", "chatsSectionNavHeader"]);
  // The tag appears as plain text, while the entity `&amp;` appears as the character it stands
  // for.
  expect(document.querySelector(".navHeaderTitle")?.textContent).toBe("<b>&");
  // With `expand` set to "0" the section is folded, but its entries are still in the page.
  expect(document.querySelector(".navSectionCollapsed + .navSectionContents > #navLinkl2")).not.toBeNull();
  expect(document.getElementById("pl7")?.textContent).toBe("Time Sheets");
});
