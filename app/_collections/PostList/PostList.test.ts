// @vitest-environment jsdom
import { hooks } from "app/_classes/Hooks";
import { requestOrThrow } from "app/_helpers/request";
import jQuery from "jquery";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { Notifications } from "../Notifications";
import { Posts } from "../Posts";
import { PostList } from "./index";

// Vitest hoists this above the imports, so the list gets the mocked module. Tests give
// `requestOrThrow` its results one call at a time.
vi.mock("app/_helpers/request");

/**
 * One call of `jQuery.ajax` that a test settles by hand: `answer` runs its success handler, `fail`
 * its error handler.
 */
interface Request {
  url: string;
  answer(answer: object): void;
  fail(): void;
}

/** The requests under way, oldest first. */
let requests: Request[];
/** The events of the list and the calls of its view, in their order. */
let story: unknown[];
let list: PostList;
let mayPost: 0 | 1;

beforeEach(() => {
  vi.useFakeTimers();
  // Lists are loaded at the end of the task that opens them.
  vi.stubGlobal("queueMicrotask", (run: () => void) => run());
  requests = [];
  story = [];
  mayPost = 1;
  vi.spyOn(jQuery, "ajax").mockImplementation(((settings: JQueryAjaxSettings) => {
    // Set by the first outcome, be it success, failure or abort. Whatever comes later is dropped.
    let isOver = false;
    const end = (step: unknown, ...values: unknown[]) => {
      if (isOver) return;
      isOver = true;
      (step as (...given: unknown[]) => void)(...values);
    };
    const request: Request = {
      url: settings.url ?? "",
      answer: (answer) => end(settings.success, answer),
      fail: () => end(settings.error, { status: 500 }, "error"),
    };
    requests.push(request);
    // An aborted request leaves the queue without a call of its handlers, so `requests` holds just
    // those that a test can still settle.
    settings.signal?.addEventListener("abort", () => {
      requests = requests.filter((each) => each !== request);
      isOver = true;
    });
    return {};
  }) as never);
  document.body.innerHTML = '<div id="postListViewEmptyText"></div><div id="postList"></div>';
  hooks.lastRoute = "loopListView";
  list = new PostList();
  window.ZELTO = {
    ___: { t: (key: string) => key },
    hooks,
    appRouter: { currentLoop: 12, placeAddress: "/" },
    loops: { curLoopId: 12 },
    userSettingsUtils: { canPostInRoom: () => mayPost },
    postListView: {
      updateNeeded: 0,
      // A new frame clears the notice. The tests of notices build on this: one that is still there
      // after a redraw must have been announced again.
      newList(kind?: unknown) {
        story.push(["frame", kind]);
        this.updateNeeded = 0;
      },
      showUpdateNotice(on: 0 | 1) {
        this.updateNeeded = on;
      },
      $list: { trigger: () => list.fetchPage() },
    },
    posts: new Posts(),
    notifications: new Notifications(),
    postList: list,
  } as unknown as Zelto;
  // The `all` event passes the name of the real event first, so one listener can put pages, as
  // lists of ids, in order with the frames. Of the others only `updating`, `updated`,
  // `done-loading` and `page-failed` match; the rest stay out of the story.
  list.on("all", (name: string, first: unknown, second: unknown) => {
    if (name === "add-page") story.push([name, (first as { id: number }[]).map(({ id }) => id), second]);
    else if (/updat|loading|failed/.test(name)) story.push([name, first]);
  });
});

/** Answers the oldest request, and gives its address. */
function answer(given: object): string | undefined {
  const request = requests.shift();
  request?.answer({ t: 1, ...given });
  // Runs what the list has put off by up to 2 ms, so that a following request is in the queue
  // before the test goes on.
  vi.advanceTimersByTime(2);
  return request?.url;
}

/**
 * Rows with equal ids are equal in all fields, so only ids and their order make a difference
 * unless a test sets the counts itself.
 */
const posts = (...ids: number[]) => ({ posts: ids.map((post_id) => ({ post_id, comment_count: 0, read: 0 })) });
/**
 * Empties the story as it returns it, so each expectation sees only what happened since the last
 * call.
 */
const told = () => story.splice(0);

describe("pages", () => {
  // Pages overlap by one row: with 1 and 2 listed the list asks for offset 1, gets 2 and 3, and
  // adds only 3. A `last_key` of 90 takes the place of the counted offset.
  it("follow each other to an empty one, and bring no post twice", () => {
    list.newList("12");
    const addresses = [
      answer(posts(1, 2)),
      answer(posts(2, 3)),
      answer({ ...posts(3, 4), last_key: 90 }),
      answer(posts()),
    ];
    expect(addresses.map((address) => address?.match(/offset=\d+/)?.[0])).toEqual([
      "offset=0",
      "offset=1",
      "offset=2",
      "offset=90",
    ]);
    expect(told()).toEqual([
      ["frame", "12"],
      ["add-page", [1, 2], 0],
      ["updated", undefined],
      ["add-page", [3], 1],
      ["add-page", [4], 2],
      ["done-loading", 90],
    ]);
    list.fetchPage();
    expect(requests).toEqual([]);
  });

  it("are asked for only where the list stays", async () => {
    vi.unstubAllGlobals();
    list.newList("12");
    list.newList("events", "12", "type=loops&filter=upcoming");
    // The real `queueMicrotask` is back here. Its callbacks were queued before this await, so they
    // have run when the test goes on, and only the second list has sent a request.
    await Promise.resolve();
    expect(requests.map(({ url }) => url)).toEqual([expect.stringContaining("/events/12/posts")]);
  });

  it("show without the records that are none", () => {
    list.newList("12");
    answer({ posts: [null, 5, {}, { post_id: null, title: "x" }, ...posts(1).posts] });
    expect(told()).toContainEqual(["add-page", [1], 0]);
  });

  it("of the list before never come into the new one", () => {
    list.newList(12);
    answer(posts(1));
    told();
    // Whatever room 12 still has under way is aborted and leaves the queue, so the next `answer`
    // reaches the request of room 13.
    list.newList(13);
    expect(told()).toEqual([["frame", 13]]);
    answer(posts(5));
    expect(told()).toContainEqual(["add-page", [5], 0]);
  });

  it("that fail are no end", () => {
    list.newList(12);
    answer(posts(1, 2));
    told();
    requests.shift()?.fail();
    expect(told()).toEqual([["page-failed", "encountered_error"]]);
    // The failed page is asked for again from the same place: two rows are listed, hence offset 1.
    list.fetchPage();
    expect(answer(posts(2, 3))).toContain("offset=1");
    expect(told()).toEqual([["add-page", [3], 1]]);
  });

  it("of the inbox follow its key", () => {
    const notices = (first: number, length: number, last_key: number | null) => ({
      notifications: Array.from({ length }, (_, index) => ({ notification_id: first + index })),
      last_key,
    });
    list.newList("notifications");
    answer(notices(1, 30, 7));
    // With an unchanged key the list only goes on after a full page.
    expect(answer(notices(31, 30, 7))).toContain("offset=7&last_key=7");
    // Five rows are no full page and the key is still 7, so the list ends with 30 + 30 + 5 = 65
    // rows. Below, a null key ends it even after a full page.
    answer(notices(61, 5, 7));
    expect(told().at(-1)).toEqual(["done-loading", 65]);
    list.newList("notifications");
    answer(notices(1, 30, null));
    expect(told().at(-1)).toEqual(["done-loading", 30]);
  });
});

describe("a list that posts leave", () => {
  /** Each round is another order of reading, closing and answering. */
  const chanceOf = (round: number) => {
    // The sequence depends on the round alone, so a failing round can be repeated. Rounds must not
    // start at 0, which would yield 0 forever. Round 1 starts with 16807 / 2147483647, nearly 0,
    // and so gets the smallest list, 20 posts.
    let state = round;
    return () => {
      state = (state * 16_807) % 2_147_483_647;
      return state / 2_147_483_647;
    };
  };

  it.each([
    ["/loops/12/posts", 12],
    ["/notifications", "notifications"],
  ] as const)(
    "comes to its end with all that remain, each once: %s",
    (_, kind) => {
      for (let round = 1; round <= 200; round++) {
        const chance = chanceOf(round);
        const open = Array.from({ length: 20 + Math.floor(chance() * 60) }, (_, index) => index + 1);
        // A copy, because `open` changes in place. Only posts that were there from the start must
        // be listed in the end; later ones may be missed.
        const first = [...open];
        /** By anybody, in any window: often one post, at times many. */
        const close = () => {
          if (chance() < 0.4) return;
          const many = chance() < 0.1 ? Math.floor(chance() * open.length) : 1;
          open.splice(Math.floor(chance() * open.length), many);
        };
        // Each round needs empty collections and an empty cache, else the list would begin with
        // the rows of the round before.
        ZELTO.posts = new Posts();
        ZELTO.notifications = new Notifications();
        list.pageLimit = 10;
        list.cacheList = {};
        list.newList(kind);
        // The member scrolls on only after a while.
        ZELTO.postListView.$list.trigger = vi.fn();
        for (let asked = 0; !list.allLoaded; asked++) {
          // Makes a list that never ends fail here instead of hanging.
          expect(asked).toBeLessThan(200);
          close();
          // New posts push all others down by a row. Ids from 1000 on cannot meet the first ones,
          // which end at 79 at most.
          if (chance() < 0.5) open.unshift(1000 + asked);
          list.fetchPage();
          close();
          // The page is cut from `open` as it is now, at the offset that was sent earlier. Posts
          // can thus leave before the request, between request and reading, and between reading
          // and answer.
          const offset = Number(requests[0]?.url.match(/offset=(\d+)/)?.[1]);
          const page = open.slice(offset, offset + 10);
          // With 25 posts, offset 10 gives the key 20, and offset 20 gives null, as its five rows
          // reach the end. Only answers of the inbox carry it.
          const last_key = offset + page.length < open.length ? offset + page.length : null;
          close();
          const notifications = page.map((post_id) => ({ notification_id: post_id, post_id }));
          answer(kind === "notifications" ? { notifications, last_key } : { posts: notifications });
        }
        const listed = list.postPages.flat().map((record) => record.get("post_id"));
        expect(new Set(listed).size).toBe(listed.length);
        // The round is part of both sides, so that a failure names the one to repeat.
        expect([round, first.filter((id) => open.includes(id) && !listed.includes(id))]).toEqual([round, []]);
      }
    },
    30_000,
  );

  it("is not asked for without end where the service leaves rows out of its pages", () => {
    list.newList(12);
    answer(posts(1, 2, 3));
    for (let asked = 0; !list.allLoaded; asked++) {
      expect(asked).toBeLessThan(9);
      // Beyond offset 0 even the overlapping row is missing, which looks as if posts had left.
      // Starting over finds the same three, so the list has to settle for them.
      answer(/offset=0/.test(requests[0]?.url ?? "") ? posts(1, 2, 3) : posts());
    }
  });
});

describe("looks for news", () => {
  const commented = { post_id: 2, comment_count: 1 };
  // The last two columns are the reactions at the top of the list and further down. An unknown
  // post above the known ones is new, as 5 is; post 4 below them has merely moved up. A higher
  // count with `read: 1` is the member's own comment.
  it.each([
    ["nothing", posts(1, 2, 3), "", ""],
    ["a post that has moved up", posts(1, 2, 3, 4), "", ""],
    ["a new post", posts(5, 1, 2, 3), "shown", "announced"],
    ["a page of new posts", posts(5, 6, 7), "shown", "announced"],
    ["a comment of others", { posts: [{ ...commented, read: 0 }, ...posts(1, 3).posts] }, "shown", "announced"],
    ["a comment of one's own", { posts: [{ ...commented, read: 1 }, ...posts(1, 3).posts] }, "", ""],
    ["a post that has left", posts(1, 3, 4), "shown", ""],
    ["a row without an id", { posts: [{ title: "x" }, ...posts(1, 2, 3).posts] }, "", ""],
  ])("and finds %s", async (_, given, atTop, below) => {
    for (const [scrollTop, expected] of [
      [500, below],
      [0, atTop],
    ] as const) {
      let reaction = "";
      Object.assign(ZELTO.postListView, {
        showUpdateNotice: () => (reaction = "announced"),
        $list: { trigger: vi.fn(), scrollTop: () => scrollTop },
      });
      list.newList(12);
      answer(posts(1, 2, 3));
      vi.spyOn(list, "refreshList").mockImplementation(() => (reaction = "shown"));
      // News is asked for through `requestOrThrow`, not `jQuery.ajax`, so this answer never passes
      // through `requests`.
      vi.mocked(requestOrThrow).mockResolvedValueOnce(given);
      await list.lookForNews();
      expect(reaction).toBe(expected);
    }
  });
});

it("stays as it is when news cannot be had", async () => {
  list.newList(12);
  answer(posts(1, 2));
  vi.mocked(requestOrThrow).mockRejectedValueOnce(new Error());
  // The await is the check: a rejection that came through would fail the test.
  await list.lookForNews();
});

it("looks for news again when those came while its first page was under way", async () => {
  list.newList(12);
  // The first page has not arrived yet, so this look has to be made up for after its answer.
  await list.lookForNews();
  Object.assign(ZELTO.postListView.$list, { scrollTop: () => 0 });
  vi.mocked(requestOrThrow).mockResolvedValueOnce(posts(1));
  answer(posts());
  // The look runs through promises, which `answer` does not wait for. The request that turns up is
  // the list loading itself again.
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  answer(posts(1));
  expect(told().slice(-2)).toEqual([
    ["add-page", [1], 0],
    ["updated", undefined],
  ]);
});

describe("a list that is opened again", () => {
  beforeEach(() => {
    list.newList(12);
    answer(posts(1, 2));
    answer(posts());
    told();
    // The tests start from this second opening: the rows come from the cache, and the request for
    // a fresh first page still waits for its outcome.
    list.newList(12);
  });

  const before = [
    ["frame", 12],
    ["updating", undefined],
    ["add-page", [1, 2], 0],
  ];

  it("is shown at once, and stays as it is when nothing has changed", () => {
    expect(told()).toEqual(before);
    answer(posts(1, 2));
    expect(told()).toEqual([["updated", undefined]]);
  });

  it.each([
    ["a comment", { posts: [{ post_id: 1, comment_count: 1, read: 0 }, { post_id: 2 }] }, [1, 2]],
    ["another order", posts(2, 1), [2, 1]],
    ["a new post", posts(3, 1, 2), [3, 1, 2]],
  ])("is drawn anew after %s", (_, given, ids) => {
    told();
    answer(given);
    // A redraw passes no kind to the view, unlike an opening, so its frame is told with
    // `undefined`.
    expect(told().slice(0, 2)).toEqual([
      ["frame", undefined],
      ["add-page", ids, 0],
    ]);
  });

  it.each([
    ["keeps the notice of a post that came after its page", posts(4, 3, 1, 2), 1],
    ["drops the notice of a post that its page has", posts(3, 1, 2), 0],
  ])("%s", async (_, present, notice) => {
    // Away from the top, news is announced instead of shown. The redraw for post 3 clears the
    // notice, and the look after it brings the notice back only if something newer, such as post
    // 4, stands above.
    Object.assign(ZELTO.postListView.$list, { scrollTop: () => 500 });
    ZELTO.postListView.showUpdateNotice(1);
    vi.mocked(requestOrThrow).mockResolvedValueOnce(present);
    const look = vi.spyOn(list, "lookForNews");
    answer(posts(3, 1, 2));
    // The list starts this look itself, so the test takes the promise from the spy, which still
    // calls the real method.
    await look.mock.results[0]?.value;
    expect(ZELTO.postListView.updateNeeded).toBe(notice);
  });

  it("keeps its rows when the fresh page cannot be had", () => {
    requests.shift()?.fail();
    expect(told()).toEqual([...before, ["page-failed", "encountered_error"]]);
  });

  it("does not bring back posts that are gone", () => {
    answer(posts());
    told();
    list.newList(12);
    expect(told()).toEqual([["frame", 12]]);
  });
});

// `t` returns its key, so the expected text is the keys run together. `right` only matters for
// rooms and folders: private posts offer to create one without it, bookmarks do not even with it.
// A search in a room goes by the kind, not the route.
it.each([
  ["a room", "loopListView", 12, 1, "nothing_here_yetcreate_post"],
  ["a folder", "folderListView", false, 1, "nothing_here_yetcreate_post"],
  ["a room of others", "loopListView", 12, 0, "nothing_here_yet"],
  ["private posts", "privatePosts", "privatePosts", 0, "nothing_here_yetcreate_post"],
  ["bookmarks", "bookmarks", "bookmarks", 1, "nothing_here_yet"],
  ["search results", "searchResults", "searchResults", 1, ""],
  ["a search in a room", "loopListView", "searchResults", 1, "nothing_here_yet"],
] as const)("says what an empty list is for: %s", (_, route, kind, right, text) => {
  hooks.lastRoute = route;
  mayPost = right;
  list.newList(kind);
  answer(posts());
  expect(document.body.textContent).toBe(text);
  expect(told().at(-1)).toEqual(["done-loading", 0]);
});

it("an answer that comes late is judged by the place that asked", () => {
  const asked = vi.spyOn(ZELTO.userSettingsUtils, "canPostInRoom");
  ZELTO.loops.curLoopId = 0;
  hooks.lastRoute = "bookmarks";
  list.newList("bookmarks");
  // The route changes while the request is under way. The text must still be that for bookmarks,
  // without a question about rights in a room.
  hooks.lastRoute = "loopListView";
  answer(posts());
  expect(document.body.textContent).toBe("nothing_here_yet");
  expect(asked).not.toHaveBeenCalled();
});

it("shows cards above the home feed only", () => {
  PostList.Highlights = class {
    setHighlights() {}
    generateHighlightsHtml = () => document.createElement("b");
  };
  const cards = (currentLoop: number | string) => {
    // Both answers carry `hfh`, so the place alone decides about the cards. The home feed is tried
    // with the string "0" here and the number 0 in `newList`.
    ZELTO.appRouter.currentLoop = currentLoop;
    list.newList(Number(currentLoop));
    answer({ ...posts(1), hfh: {} });
    return document.querySelectorAll("#postList b").length;
  };
  expect([cards(12), cards("0")]).toEqual([0, 1]);
  // When the home feed opens again, they are shown before the answer arrives.
  document.querySelector("#postList")?.replaceChildren();
  list.newList(0);
  expect(document.querySelectorAll("#postList b")).toHaveLength(1);
  // The class outlives the test, and `beforeEach` does not reset this property.
  PostList.Highlights = undefined;
});

it("tells everybody about each answer", () => {
  const listener = vi.fn();
  hooks.on("postList:pageLoad-drafts", listener);
  list.newList("drafts");
  answer(posts(1));
  // The listener gets the event's name without `postList:`. The answer is matched in part, because
  // the helper adds `t` to it.
  expect(listener).toHaveBeenCalledWith("pageLoad-drafts", expect.objectContaining(posts(1)));
});
