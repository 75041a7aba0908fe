// @vitest-environment jsdom
import { renderToStaticMarkup } from "react-dom/server";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import phrases from "../../../service/data/phrases.json";
import { createTranslator } from "../translator";
import * as people from "./people";

beforeEach(() => {
  window.ZELTO = {
    y: people,
    ___: createTranslator(phrases),
    appSettings: { cdn_url: "https://cdn.test/files" },
  } as unknown as Zelto;
});

/**
 * String() turns the Markup into plain text, so that results can be compared with toBe.
 */
const userAvatar = (...values: Parameters<typeof people.userAvatar>) => String(people.userAvatar(...values));

/** What an avatar shows: title, initials, colour. */
function shown(member: object): string {
  // The markup is parsed by the DOM, so an escaped title or initial is compared as the reader sees
  // it. The member is copied because nameOf may write names into the record it gets, which would
  // change the table rows.
  const box = document.createElement("div");
  box.innerHTML = userAvatar({ ...member }, 40, 40);
  const element = box.firstElementChild as HTMLElement;
  return `${element.title}|${element.textContent}|${/cBG\d+/.exec(element.className) ?? ""}`;
}

describe("a member without a picture", () => {
  // Each row takes another path through nameOf and initialsOf. An empty first_name falls back to
  // the e-mail even when a last name exists. A blank display_user_name leads to user_alias, then
  // to alias. "j.doe" has no first name or e-mail, so its initials come from the runs of letters
  // "j" and "doe". Without initials the colour class is left out, hence "||".
  it.each([
    [{ first_name: "Jane", last_name: "Doe" }, "Jane Doe|JD|cBG3"],
    [{ first_name: "jane", last_name: "" }, "jane |j|cBG11"],
    [{ first_name: "", last_name: "Doe", email: "ann@acme.test" }, "ann@acme.test|a|cBG2"],
    [{ display_user_name: "Jane Q Doe" }, "Jane Q Doe|JQ|cBG3"],
    [{ display_user_name: "Åsa" }, "Åsa|Å|cBG6"],
    [{ display_user_name: " ", user_alias: "ghost" }, "ghost|g|cBG8"],
    [{ display_user_name: " ", alias: "ghost" }, "ghost|g|cBG8"],
    [{ alias: "j.doe" }, "j.doe|jd|cBG11"],
    [{ display_user_name: '"<b>x</b>', user_id: 1 }, '"<b>x</b>|"|cBG11'],
    [{ user_id: 3 }, "||"],
  ])("%j is shown as %s", (member, expected) => expect(shown(member)).toBe(expected));

  // The display name is split at spaces and just the first two parts are kept: "Jane Q Doe" gives
  // "Jane" and "Q", and "Doe" is dropped.
  it("gets the missing names written into the record", () => {
    const member = { display_user_name: "Jane Q Doe" };
    userAvatar(member, 40, 40);
    expect(member).toEqual({ display_user_name: "Jane Q Doe", first_name: "Jane", last_name: "Q" });
  });

  // A blank display name takes the branch of nameOf that writes nothing, so the second call starts
  // from the same record.
  it("looks the same every time", () => {
    const member = { display_user_name: " ", user_alias: "ghost" };
    expect(userAvatar(member, 40, 40)).toBe(userAvatar(member, 40, 40));
  });
});

it("draws the same avatar as markup and as an element", () => {
  const member = { user_id: 5, first_name: "Jane", last_name: "Doe" };
  const markup = userAvatar(member, 30, 30, "small");
  expect(markup).toContain('data-id="5" style="width:30px;height:30px;line-height:30px">JD</span>');
  // The strings must match exactly, including the order of the attributes. React adds "px" to a
  // numeric width and height but not to lineHeight, which is why the component passes that one as
  // text.
  expect(renderToStaticMarkup(people.userAvatarElement(member, 30, 30, "small"))).toBe(markup);
  expect([userAvatar("x", 1, 1), people.userAvatarElement(null, 1, 1)]).toEqual(["", ""]);
});

// The size goes in front of an extension at the very end of the address. With "?v=2" behind it
// nothing matches, so just the host is added. An address containing "http" gets no host, and an
// empty one gives the grey picture from cdnUrl, which does not depend on the ZELTO settings above.
it.each([
  ["pics/5.png", true, "https://cdn.test/files/pics/5_80c80.png"],
  ["pics/5.png", false, "https://cdn.test/files/pics/5_80x80.png"],
  ["pics/5.png?v=2", true, "https://cdn.test/files/pics/5.png?v=2"],
  ["https://other.test/5.png", true, "https://other.test/5_80c80.png"],
  ["", false, "http://localhost:3000/utils/images/grey_80x80.png"],
])("finds %s (cropped: %s) at %s", (src, crop, address) => expect(people.imageSize(src, 80, 80, crop)).toBe(address));

it("shows a picture from elsewhere as it is, and ours at double size", () => {
  // The pattern stops at the first raw quote, so the whole address is captured only if the quote
  // inside it was escaped.
  const src = (user_avatar_src: string) => /src="([^"]*)"/.exec(userAvatar({ user_avatar_src }, 40, 40))?.[1];
  expect(src('http://x.test/"5.png')).toBe("http://x.test/&quot;5.png");
  expect(src("members/5.png")).toBe("https://cdn.test/files/members/5_80c80.png");
});

it("a post is pictured by its picture, its room or its author", () => {
  const author = { display_user_name: "Ann Lee" };
  // Lists the class attributes in document order, without their closing quotes. The post itself
  // serves as the member record, so the author's name lies directly on it.
  const classes = (post: object) =>
    String(people.postThumb(post, 50, 50, "k"))
      .match(/class="[^"]*/g)
      ?.join("|");
  expect(classes({ ...author, thumbnail_url: "a.png", loop_icon: "b.png" })).toBe('class="postThumb k');
  expect(classes({ ...author, loop_icon: "b.png" })).toBe(
    'class="noThumbHolder|class="userAvatarDefault postNoThumb k cBG6|class="listItemLoopIcon',
  );
  expect(classes(author)).toBe('class="userAvatarDefault postThumb k cBG6');
});

describe("a thumbnail that is not ready", () => {
  // The addresses requested so far. The request at index n is answered with sizes[n], or with a
  // square of 100 by 100 when there is no such entry, which checkLoaded takes for the placeholder
  // if no width is given.
  const asked: string[] = [];
  let sizes: [number, number][] = [];

  beforeEach(() => {
    vi.useFakeTimers();
    asked.length = 0;
    vi.stubGlobal(
      "Image",
      class {
        onload?: () => void;
        naturalWidth = 0;
        naturalHeight = 0;
        /**
         * Setting the address loads at once, so onload must be assigned before src, as checkLoaded
         * does. The sizes are filled in first because the handler reads them.
         */
        set src(address: string) {
          asked.push(address);
          [this.naturalWidth, this.naturalHeight] = sizes[asked.length - 1] ?? [100, 100];
          this.onload?.();
        }
      },
    );
    document.body.innerHTML = '<img id="t" src="/a.png"><div id="d" style="background-image: url(/a.png)"></div>';
  });
  afterEach(() => vi.unstubAllGlobals());

  // Reads the attribute as written; the src property would give the resolved address.
  const shownSrc = () => document.getElementById("t")?.getAttribute("src");

  it("is shown once it is there", () => {
    // Two squares count as placeholders, and 160 by 90 is the real picture. The first look comes
    // after 100 ms, the retries at most 12 and 12.15 seconds later, so 60 seconds cover them all.
    sizes = [
      [100, 100],
      [100, 100],
      [160, 90],
    ];
    expect(people.checkLoaded("/a.png", "/wait.png", "t")).toBe("t");
    vi.advanceTimersByTime(100);
    expect(shownSrc()).toBe("/wait.png");
    vi.advanceTimersByTime(60_000);
    expect(shownSrc()).toBe("/a.png?_=2");
    expect(asked).toEqual(["/a.png", "/a.png?_=1", "/a.png?_=2"]);
  });

  it("may be the background of a box of a given size", () => {
    // With a width given, the placeholder is recognised by the exact size 300 by 200, not by being
    // square. The height 169 differs, so the second answer counts as real. As no placeholder
    // address is passed, the original address is the one replaced.
    sizes = [
      [300, 200],
      [300, 169],
    ];
    people.checkLoaded("/a.png", "", "d", 300, 200);
    vi.advanceTimersByTime(60_000);
    expect(document.getElementById("d")?.style.backgroundImage).toContain("/a.png?_=1");
  });

  it("is given up after a hundred tries, or when its element has gone", () => {
    sizes = [];
    people.checkLoaded("/a.png", "/wait.png", "t");
    vi.advanceTimersByTime(3_000_000);
    // The first look plus a hundred retries. Even with the longest random delays they take about
    // 1,943 seconds, less than the 3,000 advanced here.
    expect(asked).toHaveLength(101);
    people.checkLoaded("/b.png", "", "t");
    vi.advanceTimersByTime(100);
    document.body.innerHTML = "";
    vi.advanceTimersByTime(3_000_000);
    // Just the first look for /b.png is added. The retry finds no element and returns before it
    // makes a request.
    expect(asked).toHaveLength(102);
  });

  it("gets an id of its own", () => expect(people.checkLoaded("/a", "")).not.toBe(people.checkLoaded("/a", "")));
});

describe("notices", () => {
  // A comment_id of 0 counts as no comment, so the phrases speak of a post. The tags in the name
  // show whether it is escaped.
  const notice = { from_user_name: "<i>Al</i>", from_user_id: 12, comment_id: 0, status: "", post_id: 500 };

  // Gives reason, action label and action target for each row; the last two are undefined where
  // the row has no action. Unescaped tags in a name would be parsed as elements and be missing
  // from textContent.
  const rows = (post: object) => {
    const box = document.createElement("div");
    box.innerHTML = people.postNotifications(post);
    return [...box.querySelectorAll<HTMLElement>(".postNotificationItem")].map((row) => {
      const action = row.querySelector<HTMLElement>(".postNotifyWhat");
      return [row.querySelector(".postNotifyWhy")?.textContent, action?.textContent, action?.dataset.how];
    });
  };

  it("say above a post why it is there, and how to end that", () => {
    // Two of the six give no row: the archived one is filtered out, and the one with an empty type
    // has no text. The last expected row comes from the status of the post itself.
    const notifications = [
      { ...notice, type: "like", comment_id: 3 },
      { ...notice, type: "like", status: "archived" },
      { ...notice, type: "following_post" },
      { ...notice, type: "following_user" },
      { ...notice, type: "ticket_closed" },
      { ...notice, type: "" },
    ];
    expect(rows({ notifications, status: "archived" })).toEqual([
      ["<i>Al</i> liked your comment.", undefined, undefined],
      ["<i>Al</i> posted in a post you are subscribed to.", "Unsubscribe", "post"],
      ["You are subscribed to <i>Al</i>.", "Unsubscribe", "member 12"],
      ["Ticket #500 was closed.", undefined, undefined],
      ["This post is archived.", undefined, undefined],
    ]);
    expect(rows({ notifications: [{ ...notice, status: "archived" }], status: "visible" })).toEqual([]);
  });

  const name = "&lt;i&gt;Al&lt;/i&gt;";
  // A reply with priority "priority" is bold and has the reply icon, other replies have the feed
  // icon. "subscribed_loop" has no case of its own and, without a comment, ends as plain "posted".
  it.each([
    [{ type: "mentioned" }, `${name} mentioned you`, "@"],
    [
      { type: "subscribed_search", hashtag: "<u>" },
      `${name} added a post that matches your saved search “&lt;u&gt;”`,
      "",
    ],
    [{ type: "like", comment_id: 2 }, `${name} liked your comment`, "fa-heart-o"],
    [{ type: "task_assigned" }, "You were assigned a task", ""],
    [{ type: "replied_to_post", comment_id: 2, priority: "priority" }, `<b>${name} replied to you</b>`, "fa-reply"],
    [{ type: "replied_to_post", comment_id: 2 }, `${name} replied`, "fa-rss"],
    [{ type: "subscribed_loop" }, "posted", "fa-rss"],
  ] as const)("say in the inbox for %j: %s", (values, text, icon) => {
    // The badge begins with a space and its span, so splitting there separates the text from it.
    // Reasons without a badge leave the second part empty.
    const [line, badge = ""] = String(people.notificationListBlurbs({ ...notice, ...values })).split(" <span");
    expect(line).toBe(text);
    expect(badge).toContain(icon);
  });
});
