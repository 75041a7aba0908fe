/*
 * Works through the app with the keyboard alone and checks where the focus lands. The first test
 * counts presses: keys sent through the counter add up until the next goal is reached, where the
 * sum must be within the limit and starts again from zero, while typed words are left out. The
 * other tests check single moves of the focus: past the menu, back to a list row, to a new
 * comment, to an answer that comes late, and out of the editor's tray.
 */
import type { Locator, Page } from "@playwright/test";
import { expect, expectSignedIn, navigate, openApp, openSignIn, test } from "./harness.ts";

/**
 * The most presses allowed between two goals.
 */
const most = 10;

/** Counts the keys that a member presses from one task to the next, without the letters of words. */
function presses(page: Page) {
  // Shared by the three functions below and reset only on arrival, so several ways in a row draw
  // on the same ten presses.
  let count = 0;
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
    // A chord is one string and counts as one press, as Control+End does.
    count += keys.length;
  };
  return {
    press,
    /** Presses a key until a control has the keyboard. */
    async to(control: Locator, key = "Tab") {
      // The control may not be drawn yet; keys pressed before it exists would run past its place.
      await control.waitFor({ state: "attached" });
      const isThere = () => control.evaluate((element) => element === document.activeElement);
      while (!(await isThere())) {
        // Checked before each press, so the tenth is still allowed and an eleventh fails. This
        // also ends the loop when the control can't be reached at all.
        expect(count, `presses on the way to ${control}`).toBeLessThan(most);
        await press(key);
      }
    },
    async arrive(control: Locator) {
      await expect(control).toBeFocused();
      expect(count).toBeLessThanOrEqual(most);
      count = 0;
    },
  };
}

const heading = (page: Page, name: string | RegExp) => page.getByRole("heading", { name });

test("a new member gets everywhere by keyboard, with ten presses at most", async ({ page, service }) => {
  // Triples the time limit, since this one test goes through the whole app.
  test.slow();
  // Empties the member's stored settings, so that the app treats peter as new.
  await service.data("members", 5, { client_settings: {} });
  const keys = presses(page);
  const type = (text: string) => page.keyboard.type(text);

  await openSignIn(page);
  await keys.to(page.getByPlaceholder("Email or Username"));
  await type("peter");
  await keys.to(page.getByPlaceholder("Password", { exact: true }));
  await type("test");
  await keys.press("Enter");
  await expectSignedIn(page, "Peter Plain");
  await keys.arrive(page.locator("#zTutInfo"));

  await keys.press("Escape");
  await expect(heading(page, "Home")).toBeFocused();
  await keys.press("Tab", "ArrowDown");
  const unread = page.locator(".postListItem[data-id] a").first();
  await expect(unread).toBeFocused();
  // The arrow key already shows the post while the focus stays on its row; Enter then moves the
  // focus into the post.
  await expect(heading(page, "Where shall we have the summer meeting?")).toBeVisible();
  await keys.press("Enter");
  // Four presses since the last goal: Escape, Tab, ArrowDown and Enter.
  await keys.arrive(heading(page, "Where shall we have the summer meeting?"));

  await keys.to(page.getByRole("button", { name: "25 comments" }));
  await keys.press("Enter");
  await expect(page.getByRole("textbox", { name: "comment" })).toBeFocused();
  await type("At the lake.");
  await keys.to(page.locator("#commentSave"));
  await keys.press("Enter");
  await keys.arrive(page.locator(".commentMain", { hasText: "At the lake." }));

  await keys.press("Escape");
  await keys.arrive(unread);

  await keys.press("Escape");
  await keys.to(page.getByRole("button", { name: "Create a post" }).first(), "Shift+Tab");
  await keys.press("Enter");
  const title = page.locator("#postEditTitle");
  await keys.arrive(title);
  await type("Paint");
  // The room box comes before the title, so the way there is backwards.
  await keys.to(page.locator("#postEditToLoops-ts-control"), "Shift+Tab");
  await type("road");
  await expect(page.getByRole("option", { name: "Road map" })).toBeVisible();
  await keys.press("Enter");
  const text = page.getByRole("textbox", { name: "Description" });
  await keys.to(text);
  // Starts the count anew here, so that formatting the text has ten presses of its own.
  await keys.arrive(text);
  await type("All gears orange");
  // Selects the last word, "orange", and then steps back out of the text into the toolbar, where
  // the arrow keys move from button to button.
  await keys.press("Control+Shift+ArrowLeft", "Shift+Tab");
  await keys.to(page.locator("#editFieldsBox").getByRole("button", { name: /^Text colou?r/ }), "ArrowRight");
  await keys.press("Enter");
  await keys.arrive(page.getByRole("button", { name: "Black" }));
  // Tab goes on from black to the next colour and Enter takes it, which is the orange checked
  // after saving.
  await keys.press("Tab", "Enter");
  await keys.arrive(text);
  await keys.to(page.locator("#postSave"));
  await keys.press("Enter");
  await keys.arrive(heading(page, "Paint"));
  // The pattern matches the span's whole text, so the colour must be on the selected word alone.
  await expect(page.locator("#postView span", { hasText: /^orange$/ })).toHaveCSS("color", "rgb(255, 102, 0)");

  const edit = page.locator("#postTopControls").getByRole("button", { name: "Edit post" });
  await keys.to(edit, "Shift+Tab");
  await keys.press("Enter");
  await keys.arrive(title);
  await keys.to(text);
  // Puts the caret behind the last word; what is typed next has to continue the sentence.
  await keys.press("Control+End");
  await keys.arrive(text);
  await type(", and the hall");
  await keys.to(page.locator("#postSave"));
  await keys.press("Enter");
  await expect(page.locator("#postView")).toContainText("All gears orange, and the hall");
  await keys.arrive(heading(page, "Paint"));

  await keys.press("Escape", "Escape");
  await keys.to(page.locator("#searchIcon"), "Shift+Tab");
  await keys.press("Enter");
  await expect(page.locator("#searchInput")).toBeFocused();
  await type("gearbox");
  await keys.press("Enter");
  await keys.arrive(heading(page, /Search results/));

  await keys.press("Escape");
  await expect(page.getByRole("textbox", { name: "Jump to" })).toBeFocused();
  await type("lunch");
  // Waits until the list is filtered. Tabbing earlier would lead through links that are about to
  // go and use up presses.
  await expect(page.locator("#navView").getByRole("link", { name: "Home" })).toHaveCount(0);
  await keys.to(page.getByRole("link", { name: "Lunch chat" }));
  await keys.press("Enter");
  const message = page.getByRole("textbox", { name: "Message" });
  await keys.arrive(message);
  await type("I am coming.");
  await keys.press("Enter");
  await expect(page.getByRole("log")).toContainText("I am coming.");
  // Sending leaves the focus in the box, ready for the next message.
  await keys.arrive(message);
});

test("who comes by the address bar skips the menu", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await page.keyboard.press("Tab");
  await expect(page.getByRole("button", { name: "Skip to content" })).toBeInViewport();
  await page.keyboard.press("Enter");
  await expect(heading(page, "Sales <North>").first()).toBeFocused();
});

test("a post that fills a phone gives the keyboard back to its row", async ({ page, signIn }) => {
  // Narrow enough that the post takes the place of the list, so the row has to get the focus back
  // when the list returns.
  await page.setViewportSize({ width: 400, height: 800 });
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  const row = page.locator("#p345 a").first();
  await row.press("Enter");
  await expect(heading(page, "Quarterly report")).toBeFocused();
  await page.keyboard.press("Escape");
  await expect(row).toBeFocused();
});

test("the keyboard goes along to the first new comment", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/loops/12/posts");
  await page.locator("#p349 a").first().press("Enter");
  await expect(page.locator("#postView [id^=comment]:focus")).toBeInViewport();
});

test("the keyboard goes along to the first new comment also where its code comes late", async ({ page, signIn }) => {
  await signIn("peter");
  // Replaced at once by the promise's own resolve function, as a promise runs its executor
  // immediately.
  let loadCode = () => {};
  const isWanted = new Promise<void>((resolve) => {
    loadCode = resolve;
  });
  // Holds these scripts back until loadCode is called. The route must be set before the app opens,
  // or they could load unhindered.
  await page.route("**/ways*.js", async (route) => {
    await isWanted;
    await route.continue();
  });
  await openApp(page, "/loops/12/posts");
  await page.locator("#p349 a").first().press("Enter");
  // Without the code the comment is only marked for the focus, yet it must already be in view.
  await expect(page.locator("#postView [id^=comment][autofocus]")).toBeInViewport();
  loadCode();
  await expect(page.locator("#postView [id^=comment]:focus")).toBeInViewport();
});

test("the keyboard goes where a late answer is to show, unless the member has gone on", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("peter");
  await openApp(page, "/");
  const card = page.locator("#homeFeatured a").first();
  // Keeps the answer back until the release below, so that the focus has to wait for the post.
  await service.rule({ path: "/posts/77", hold: "post" });
  await card.press("Enter");
  await service.release("post");
  await expect(heading(page, "Welcome").and(page.locator("#postTitle"))).toBeFocused();

  await navigate(page, "/");
  await service.rule({ path: "/posts/77", hold: "post" });
  await card.press("Enter");
  // The member goes elsewhere while the answer is still held.
  await page.locator("#listQuickFilter").focus();
  await page.keyboard.type("oil");
  await service.release("post");
  // Waits for the late post to show; only then does it mean something that the focus has not
  // moved.
  await expect(page.locator("#postTitle")).toHaveText("Welcome");
  await expect(page.locator("#listQuickFilter")).toBeFocused();
});

test("Escape closes the editor's tray, but first what is open in it", async ({ page, signIn }) => {
  await signIn("ann");
  await openApp(page, "/posts/345");
  const edit = page.locator("#postTopControls").getByRole("button", { name: "Edit post" });
  await edit.press("Enter");
  await expect(page.locator("#postEditTitle")).toBeFocused();
  // From the first button the arrow wraps round to the end of the toolbar, and Enter opens the
  // list that holds "Outdent".
  await page.locator("#editFieldsBox [role=toolbar] button").first().press("ArrowLeft");
  await page.keyboard.press("Enter");
  await expect(page.getByRole("button", { name: "Outdent" })).toBeFocused();
  // The first Escape closes only that list, the second the tray, and the focus returns to the
  // button that opened it.
  await page.keyboard.press("Escape");
  await expect(page.getByRole("button", { name: "Outdent" })).toHaveCount(0);
  await expect(page.locator("#postEditTrayBox")).toBeVisible();
  await page.keyboard.press("Escape");
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  await expect(edit).toBeFocused();
});
