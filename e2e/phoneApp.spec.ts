/*
 * Runs the app inside a made-up phone shell and checks both directions between them. The shell's
 * record shows which device functions the app called, and events or messages sent into the page
 * play the part of the device. The shell has to be set up before the app is loaded, as the app
 * looks for it while starting. For uploads the upload manager's methods are replaced, so that a
 * test can read what the bridge reports for each upload. The remaining tests cover files, the
 * keyboard, notifications, the network and the Back button.
 */
import type { Page } from "@playwright/test";
import { toast } from "./feedback.ts";
import { expect, openApp, test } from "./harness.ts";
import { inPhoneShell, shellCalls, shellSends } from "./shells.ts";

/**
 * A recorded call is a list with the function's name first and its arguments after it. The calls
 * keep their order, which several tests compare.
 */
const operations = async (page: Page, ...names: string[]) =>
  (await shellCalls(page)).filter(([name]) => names.includes(String(name)));

/** Stands in for the upload manager, and keeps what the bridge reports to it. */
const listenToUploads = (page: Page) =>
  page.evaluate(() => {
    const reports: unknown[][] = [];
    const report =
      (name: string) =>
      (...values: unknown[]) =>
        reports.push([name, ...values]);
    Object.assign(window, { reports });
    Object.assign(ZELTO.DropView, {
      nativeUpload: report("progress"),
      nativeSuccess: report("success"),
      nativeFailure: report("failure"),
    });
  });

/**
 * The list was added to the window by hand, so its type has to be stated here.
 */
const reports = (page: Page) => page.evaluate(() => (window as unknown as { reports: unknown[][] }).reports);

const takePhoto = (page: Page, uploadId: number) =>
  page.evaluate((id) => {
    const file = { params: { visible: "1" } };
    // The address is given as a function here, while the test with the app's own folder gives it
    // as plain text. The parameters in the file are sent as further parts of the form.
    window.zelBridge.capturePhoto?.(id, { url: () => "/atoms?post_id=1", paramName: "atom", file });
  }, uploadId);

test.describe("photos", () => {
  test.beforeEach(async ({ page, signIn }) => {
    // The order counts: the shell comes before the app, and the listening after it.
    await inPhoneShell(page);
    await signIn("peter");
    await openApp(page, "/");
    await listenToUploads(page);
  });

  test("go up side by side, and one can be taken back", async ({ page, service }) => {
    await service.rule({ method: "POST", path: "/atoms", hold: "first", json: { atom_id: 5 } });
    await service.rule({ method: "POST", path: "/atoms", hold: "second" });
    await takePhoto(page, 1);
    // The second photo is taken only when the request of the first has arrived. Otherwise either
    // of them could meet the rule held as "first".
    await expect.poll(() => service.log("/atoms")).toHaveLength(1);
    await takePhoto(page, 2);
    await expect.poll(() => service.log("/atoms")).toHaveLength(2);
    await service.release("first");
    await expect.poll(() => reports(page)).toContainEqual(["success", 1, { atom_id: 5 }]);

    // Upload 1 has ended by now and upload 2 is still held. Both are told to stop, but the shell
    // must be asked just once, and only upload 2 is reported as aborted.
    await page.evaluate(() => {
      window.zelBridge.abortUpload?.(1);
      window.zelBridge.abortUpload?.(2);
    });
    await expect.poll(() => reports(page)).toContainEqual(["failure", 2, { code: "aborted" }]);
    expect(await operations(page, "fileTransfer.abort")).toHaveLength(1);
    expect(await reports(page)).toContainEqual(["progress", 1, 100, expect.objectContaining({ name: "photo 1.jpg" })]);

    const [sent] = await service.log("/atoms");
    // The photo comes before the parameters in the form.
    expect(sent?.parts).toEqual(["atom", "visible"]);
    // Takes the fourth entry of the first recorded upload, which holds the options given to the
    // shell.
    const [[, , , request]] = (await operations(page, "fileTransfer.upload")) as [[string, string, string, object]];
    // Compares only the entries named here. The two keys may have any text, as long as they are
    // sent.
    expect(request).toMatchObject({
      chunked: false,
      fileName: "photo 1.jpg",
      headers: {
        Yv: 2,
        "x-zelto-api-version": 1,
        Accept: "application/json",
        Connection: "close",
        "X-Brevanta-Native": "yes",
        "x-zelto-shared-key": expect.any(String),
        "x-zelto-session-key": expect.any(String),
      },
    });
  });

  test("whose answer cannot be read count as failed", async ({ page, service }) => {
    // A network that asks for a sign-in may answer with a page of its own. It is not the JSON that
    // an upload expects, so the photo must not count as stored.
    await service.rule({ method: "POST", path: "/atoms", text: "<h1>Welcome to the hotel's network</h1>" });
    await takePhoto(page, 3);
    await expect.poll(async () => (await reports(page)).at(-1)).toMatchObject(["failure", 3, {}]);
  });

  test("of the app's own folder go up without the device's help", async ({ page, service }) => {
    await service.rule({ method: "POST", path: "/atoms", json: { atom_id: 6 } });
    // The two uploads are started one after the other, so number 7 gets the readable answer and
    // number 8 this one.
    await service.rule({ method: "POST", path: "/atoms", text: "Try again" });
    await page.evaluate(async () => {
      const { writeToLocalAndLaunchFile, uploadFileXHR } = window.zelBridge;
      // Puts the file into the app's own folder first, so that the uploads below find it there by
      // its name.
      await writeToLocalAndLaunchFile?.(new Blob(["content"]), "text/plain", "notes.txt");
      const picked = { fullPath: "", name: "notes.txt", type: "text/plain" };
      const setting = { url: "/atoms", paramName: "atom", file: { params: { visible: "1" } } };
      await uploadFileXHR?.(picked, 7, setting);
      await uploadFileXHR?.(picked, 8, setting);
    });
    // Leaves out progress, and keeps just the kind and the number of each upload. Sorting then
    // makes the comparison independent of which one ended first.
    const ends = async () =>
      (await reports(page)).filter(([name]) => name !== "progress").map(([name, id]) => [name, id]);
    await expect
      .poll(async () => (await ends()).sort())
      .toEqual([
        ["failure", 8],
        ["success", 7],
      ]);
    const [sent] = await service.log("/atoms");
    expect(sent?.parts).toEqual(["atom", "visible"]);
    expect(sent?.body).toContain("content");
  });

  test("that cannot be taken leave a message, and nothing else", async ({ page }) => {
    await page.evaluate(() => {
      // Replaces the camera's function with one that fails. The tags in its text must appear in
      // the message as written, and not be taken as markup.
      Object.assign(window.phoneShellRuntime?.camera ?? {}, {
        takePicture: () => Promise.reject({ body: "<b>No camera</b>" }),
      });
    });
    await takePhoto(page, 4);
    await expect(toast(page)).toContainText("issue uploading the selected file [<b>No camera</b>]");
    // No progress and no failure either: the upload never began, so the upload manager hears
    // nothing of it.
    expect(await reports(page)).toEqual([]);
  });
});

test("a file from a page is written to the app's own folder, and opened", async ({ page }) => {
  await inPhoneShell(page);
  await page.goto("/");
  // Nobody signs in here, so the title tells that the app has loaded and the bridge can be used.
  await expect(page).toHaveTitle("Brevanta");
  const write = (content: string, name: string) =>
    page.evaluate(([text, to]) => window.zelBridge.writeToLocalAndLaunchFile?.(new Blob([text]), "text/plain", to), [
      content,
      name,
    ] as const);
  await write("A long text", "notes.txt");
  // The folders in the name are dropped, so this writes to the same notes.txt. The new text is
  // shorter than the old one, and the check of the opened texts shows that no end of "A long text"
  // was left behind.
  await write("Short", "..\\..\\/notes.txt");
  // Nothing is left of this name without its folders, so the file gets a made-up one, "file" with
  // digits.
  await write("Nameless", "../..");
  expect(await operations(page, "opener.open")).toEqual([
    ["opener.open", "file:///persistent/notes.txt", "text/plain"],
    ["opener.open", "file:///persistent/notes.txt", "text/plain"],
    ["opener.open", expect.stringMatching(/^file:\/\/\/persistent\/file\d+$/), "text/plain"],
  ]);
  const texts = ["A long text", "Short", "Nameless"];
  // Compares the contents as they were when opened, since the first two files share one address.
  await expect.poll(() => operations(page, "opened")).toEqual(texts.map((text) => ["opened", text]));
});

test.describe("on an iPhone", () => {
  test.use({
    userAgent: "Mozilla/5.0 (iPhone; CPU iPhone OS 17_2 like Mac OS X) AppleWebKit/605.1.15 Mobile/15E148",
    viewport: { width: 800, height: 900 },
  });

  test("the app takes the phone's shape and colours", async ({ page, signIn }) => {
    await inPhoneShell(page, { system: "iOS" });
    await signIn("peter");
    await openApp(page, "/");
    expect(await operations(page, "orientation.lock", "statusBar.setOverlay")).toEqual([
      ["orientation.lock", "portrait"],
      ["statusBar.setOverlay", false],
    ]);
    // The sign-in view says that it is ready each time it is drawn.
    await page.evaluate(() => {
      for (let i = 0; i < 5; i++) document.dispatchEvent(new Event("finishedMainAppInit"));
    });
    await expect(page.locator("#client")).toContainClass("ios");
    // Only the last two calls are compared, since repeated drawing may repeat them. What counts is
    // that the right colours stand at the end.
    expect((await operations(page, "statusBar.setText", "statusBar.setColor")).slice(-2)).toEqual([
      ["statusBar.setText", "light"],
      ["statusBar.setColor", "#268fce"],
    ]);

    const device = () => page.evaluate(() => ZELTO.y.device);
    expect(await device()).toBe("MOBILE");
    await page.setViewportSize({ width: 801, height: 900 });
    // At 801 the kind of device changes while the app is running, so it is not fixed at the start.
    await expect.poll(device).toBe("TABLET");
  });
});

test("the keyboard does not hide what is being written", async ({ page }) => {
  await inPhoneShell(page);
  await page.goto("/");
  await expect(page).toHaveTitle("Brevanta");
  const box = page.locator("#box");
  await page.evaluate(() => {
    document.body.innerHTML =
      '<div id="box" style="height: 100vh; overflow: auto"><form style="height: 3000px; padding-top: 1500px"><input></form></div>';
    // Without preventScroll the browser would scroll to the field by itself, and the test could
    // not tell what the app did.
    document.querySelector("input")?.focus({ preventScroll: true });
    window.dispatchEvent(new Event("keyboardDidShow"));
  });
  // The field begins 1500 pixels down in the form. Scrolled to 1350, it stands 1500 - 1350 = 150
  // pixels below the top of the box, clear of a keyboard at the bottom.
  await expect.poll(() => box.evaluate(({ scrollTop }) => scrollTop)).toBe(1350);
});

test("the phone gets the member's messages", async ({ page, service, signIn }) => {
  await inPhoneShell(page);
  await signIn("peter");
  await openApp(page, "/");
  // The shell hands over the id under which the phone can be reached. The app passes it on as
  // device_token, together with what it knows of the device.
  await shellSends(page, "push.registration", { registrationId: "token" });
  await expect.poll(() => service.log("/user_devices.json")).toHaveLength(1);
  const [registered] = await service.log("/user_devices.json");
  expect(registered).toMatchObject({ method: "POST", member: "peter", status: 200 });
  expect(registered?.body).toBe(
    "uuid=device-1&device_token=token&platform=Android&os_version=17.2&model=Model+1&bundle_id=com.brevanta.all&app_version=4.10.0&debug=0",
  );

  // Playwright dismisses a dialog that nobody listens for, which would mean no to the question.
  // The listener therefore comes before the message, and accepting leads to the address that the
  // message names.
  page.on("dialog", (dialog) => dialog.accept());
  const additionalData = { foreground: true, content_url: "/tasks" };
  await shellSends(page, "push.notification", { message: "A new task", count: 2, additionalData });
  await expect(page).toHaveURL(/#\/?tasks$/);
  expect(await operations(page, "push.setBadge")).toEqual([["push.setBadge", 2]]);
});

test("without a network the app says so at its start, not at every tunnel", async ({ page }) => {
  const alerts: string[] = [];
  page.on("dialog", (dialog) => {
    alerts.push(dialog.message());
    // A listener has to answer the dialog itself, or the page would stand still at the alert.
    dialog.accept();
  });
  await inPhoneShell(page);
  await page.goto("/");
  await expect(page).toHaveTitle("Brevanta");
  const happens = (...events: string[]) =>
    page.evaluate((names) => {
      for (const name of names) document.dispatchEvent(new Event(name));
    }, events);
  await happens("offline");
  expect(alerts).toEqual(["Sorry an internet connection is required to use this application."]);
  // The connection comes back and is lost once more, and the number of alerts stays at one.
  await happens("online", "offline");
  expect(alerts).toHaveLength(1);
  // Coming back to the foreground makes the app look for updates, first of the manifest and then
  // of the release.
  await happens("resume");
  const [fetched, released] = await operations(page, "manifestUpdate.fetch", "releaseUpdate.synchronise");
  expect(fetched).toEqual(["manifestUpdate.fetch"]);
  expect(released).toEqual(["releaseUpdate.synchronise", { install: "onNextResume", minimumBackgroundSeconds: 120 }]);
});

test("a shell that can do nothing is no hindrance", async ({ page, signIn }) => {
  // The functions named here are missing from the shell, so the bridge has to check for each
  // before using it.
  await inPhoneShell(page, {
    without: [
      "device",
      "statusBar",
      "splashScreen",
      "orientation",
      "camera",
      "files",
      "manifestUpdate",
      "releaseUpdate",
    ],
  });
  await signIn("peter");
  await openApp(page, "/");
  await takePhoto(page, 1);
  // There is nothing to compare at the end. An error thrown by the bridge's call, or a failed
  // writing of the file, rejects this step and so fails the test.
  await page.evaluate(async () => {
    for (const name of ["finishedMainAppInit", "resume"]) document.dispatchEvent(new Event(name));
    await window.zelBridge.writeToLocalAndLaunchFile?.(new Blob(["x"]), "text/plain", "x.txt");
  });
});

test.describe("the phone's Back", () => {
  test.use({ viewport: { width: 400, height: 800 } });

  // The handler tells the shell that Back was used up by throwing a value. It is caught and
  // returned here, so "ignore" means something was closed, and undefined means that nothing was
  // thrown.
  const goBack = (page: Page) =>
    page.evaluate(() => {
      try {
        window.zelBridge.backButtonHandler?.(new Event("backbutton", { cancelable: true }));
      } catch (told) {
        return told;
      }
    });

  test("leads through the screens for signing in, and out of the first", async ({ page }) => {
    await inPhoneShell(page, { bundleId: "com.halvane.hvall" });
    await page.goto("/");
    const first = page.locator("#loginFindAppsByEmail");
    await first.click();
    await expect(first).toBeHidden();
    await goBack(page);
    await expect(first).toBeVisible();
    // The first Back led to the earlier screen and must not have left the app. Only the second, on
    // the first screen, does.
    expect(await operations(page, "app.exit")).toEqual([]);
    await goBack(page);
    expect(await operations(page, "app.exit")).toEqual([["app.exit"]]);
  });

  test("closes what lies on top, then leads from pane to pane and out", async ({ page, signIn }) => {
    await inPhoneShell(page);
    await signIn("peter");
    await openApp(page, "/#posts/345");
    await expect(page.locator("#postTitle")).toBeVisible();
    await page.evaluate(() => ZELTO.postEditView.loadEditorNew());
    const editor = page.locator("#postEditTitle");
    await editor.fill("Half a post");
    // Opened in the order editor, question, tray and dialog. Back is expected to close them in
    // another order, by what lies on top and not by what came last.
    await page.evaluate(() => {
      ZELTO.y.confirmMsg("Leave?", "Really?", "Yes", undefined, "No");
      ZELTO.searchView.openTray();
    });
    const question = page.getByRole("alertdialog", { name: "Leave?" });
    await expect(question).toBeVisible();
    await page.evaluate(() => {
      ZELTO.store.dispatch({
        type: "OPEN_MODAL",
        modalType: "CONFIRM",
        modalProps: { title: "Delete", body: "Really?" },
      });
    });
    const dialog = page.getByRole("dialog", { name: "Delete" });
    await expect(dialog).toBeVisible();
    const tray = page.locator("#searchInput");
    await expect(tray).toBeVisible();

    // The order of the names is the order in which Back should close them, and Object.entries
    // keeps it.
    const layers = { question, dialog, editor, tray };
    const left = new Set(Object.values(layers));
    for (const [name, layer] of Object.entries(layers)) {
      expect(await goBack(page), name).toBe("ignore");
      await expect(layer, name).toBeHidden();
      left.delete(layer);
      // One Back closes one layer, so whatever is still in the set must remain visible.
      for (const below of left) await expect(below, name).toBeVisible();
    }

    const pane = () => page.evaluate(() => ZELTO.tweens.mobileState);
    expect(await pane()).toBe("onPost");
    // With nothing left on top, Back goes from the post to the list, then to the navigation, and
    // from there out of the app.
    for (const next of ["onList", "onNav"]) {
      await goBack(page);
      expect(await pane()).toBe(next);
    }
    expect(await operations(page, "app.exit")).toEqual([]);
    await goBack(page);
    expect(await operations(page, "app.exit")).toEqual([["app.exit"]]);
  });

  test("closes the lists of a field before the editor around it", async ({ page, signIn }) => {
    await inPhoneShell(page);
    await signIn("peter");
    await openApp(page, "/#loops/31/posts");
    await page.locator("#headerNewPost").click();
    // A field and the list it opens: the time, the date and the choice of rooms. The lists come
    // from different places, so closing one kind does not show that the others close.
    for (const [field, list] of [
      [".startTime", ".timeList"],
      [".startDate", ".vc:not([data-vc-calendar-hidden])"],
      ["#postEditToLoops + .ts-wrapper .ts-control", "#postEditToLoops-ts-dropdown"],
    ] as const) {
      await page.locator("#postEditTray").locator(field).click();
      await expect(page.locator(list), field).toBeVisible();
      await goBack(page);
      await expect(page.locator(list), field).toBeHidden();
      // The same Back must not reach the editor, or the half-written post would be lost along with
      // the list.
      await expect(page.locator("#postEditTitle"), field).toBeVisible();
    }
    // No list is open any more, so this Back closes the editor.
    await goBack(page);
    await expect(page.locator("#postEditTitle")).toBeHidden();
  });

  test("closes the suggestions in a chat, and then leads out of it", async ({ page, signIn }) => {
    await inPhoneShell(page);
    await signIn("peter");
    await openApp(page, "/#rooms/21/chat");
    await page.locator(".jodit-wysiwyg[aria-label=Message]").click();
    await page.keyboard.type("@an");
    const suggestions = page.getByRole("listbox", { name: "Suggestions" });
    await expect(suggestions).toBeVisible();
    const pane = () => page.evaluate(() => ZELTO.tweens.mobileState);
    await goBack(page);
    await expect(suggestions).toBeHidden();
    // The chat counts as "onList" on a phone. The first Back closed the suggestions and left the
    // pane as it was, so the way out takes two more.
    expect(await pane()).toBe("onList");
    await goBack(page);
    expect(await pane()).toBe("onNav");
    await goBack(page);
    expect(await operations(page, "app.exit")).toEqual([["app.exit"]]);
  });
});
