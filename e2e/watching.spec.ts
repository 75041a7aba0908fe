/*
 * Plays films, opens courses and reads documents in posts, and checks when the cover over a post's
 * answer goes away. The cover is the common sign: it stays while a film or course is unfinished,
 * and goes once the end was reached or the service confirms it. Other tests make the service fail,
 * to see that the rest of the post still works. Films run in a real player, so positions are
 * polled instead of being read once.
 */
import type { Page } from "@playwright/test";
import { expect, expectAccessible, openApp, test } from "./harness.ts";

// Films play in real time.
test.slow();

/**
 * The layer over the answer, which shows as long as something has to be watched or completed
 * first.
 */
const cover = (page: Page) => page.locator("#postView .requireOverlay");

test("a film that was seen to its end is reported once, and frees the answer", async ({ page, service, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/372");
  await expect(cover(page)).toBeVisible();
  const film = page.locator("#postView video");
  const position = () => film.evaluate((video: HTMLVideoElement) => video.currentTime);
  // The seconds are handed over as an argument, because a function that runs in the page cannot
  // see the variables of the test.
  const jumpTo = (seconds: number) =>
    film.evaluate((video: HTMLVideoElement, to) => {
      video.currentTime = to;
    }, seconds);
  const play = page.getByRole("button", { name: "Play Video" });
  await play.click();
  await expect.poll(position).toBeGreaterThan(0);
  await jumpTo(30);
  // A position beyond 30, not equal to it, proves that the film plays on after the jump.
  await expect.poll(position).toBeGreaterThan(30);
  // The post is drawn anew, as after a comment, and the film goes on where it was.
  await page.evaluate(() => ZELTO.postView?.refresh());
  await play.click();
  // A film that began anew would need half a minute to get here, so passing 30 soon shows that the
  // position was kept.
  await expect.poll(position).toBeGreaterThan(30);
  // The film lasts 60 seconds. The last one is played, so the end is reached by playing and not by
  // the jump.
  await jumpTo(59);
  await expect(cover(page)).toBeHidden();
  const reports = await service.asked("/track_user_view_time/0/videos");
  // The film was started twice and the post drawn twice, yet a single report may have been sent.
  expect(reports).toHaveLength(1);
  expect(reports[0]).toMatch(/seconds_watched=60&user_id=5&atom_id=\d+&video_duration=60$/);
});

test("a course opens in the post and in a window of its own, and frees the answer", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("peter");
  await openApp(page, "/posts/373");
  const course = page.locator(".scormIframe").contentFrame();
  await expect(course.getByRole("heading")).toHaveText("Data protection");
  await expectAccessible(page);
  // The wait for the new window begins together with the click, since the event could otherwise be
  // missed.
  const [window] = await Promise.all([
    page.waitForEvent("popup"),
    page.getByRole("button", { name: "Open the course" }).click(),
  ]);
  await expect(window.getByRole("heading")).toHaveText("Data protection");
  // Opening the course in a window does not count as completing it.
  await expect(cover(page)).toBeVisible();
  // The player may also report the end itself: then the service is asked whether it is true.
  await course.locator("body").evaluate(() => parent.postMessage({ action: "triggerTrainingComplete" }, "*"));
  // The message from the frame leads to one question to the service. The steps that follow then
  // bring the course to its real end.
  await expect.poll(() => service.asked("/posts/373.json")).toHaveLength(1);
  for (const step of ["Next", "Next", "Finish"]) await course.getByRole("button", { name: step }).click();
  await expect(cover(page)).toBeHidden();
});

test("an answer that was freed unheard is free after a tap", async ({ page, service, signIn, expectedErrors }) => {
  // Announces the error that the 500 below leaves behind, before it can occur.
  expectedErrors.push(/status of 500/);
  await signIn("peter");
  await openApp(page, "/posts/373");
  const course = page.locator(".scormIframe").contentFrame();
  await expect(cover(page)).toBeVisible();
  // Set only when the post is already shown, so that the failure meets the question asked at the
  // end of the course and not the opening of the post.
  await service.rule({ path: "/posts/373.json", status: 500 });
  for (const step of ["Next", "Next", "Finish"]) await course.getByRole("button", { name: step }).click();
  // Waits until the question was asked, so that the tap comes after it and not in its place.
  await expect.poll(() => service.asked("/posts/373.json")).toHaveLength(1);
  await cover(page).click();
  await expect(cover(page)).toBeHidden();
});

test("documents of a field open by themselves, and captions come with a warning", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/354");
  const papers = page.locator(".fieldObj", { hasText: "Certificate.pdf" });
  // Asks for something drawn inside the opened container, as the container alone could be empty.
  // The next check allows no second opened document on the page.
  await expect(papers.locator(".pdfViewContainer.opened > *")).toBeVisible();
  await expect(page.locator(".pdfViewContainer.opened")).toHaveCount(1);
  await expect(page.getByText("For the team only")).toHaveCount(0);

  const player = page.locator(".video-js").first();
  await player.getByRole("button", { name: "Play Video" }).click();
  await player.getByRole("button", { name: "Captions" }).click();
  // Opening the menu of captions brings no warning yet. Choosing a language does.
  await expect(page.locator("#confirmMsg")).toBeHidden();
  await player.getByRole("menuitemradio", { name: "English" }).click();
  await expect(page.locator("#confirmMsg")).toContainText("DISCLAIMER");
});

test("a film that cannot be had leaves the rest of the post as it is", async ({
  page,
  service,
  signIn,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 500/);
  await signIn("peter");
  // Fails up to nine requests for the film's parts, so that further tries of the player fail as
  // well. The post itself is asked for at another path and still arrives.
  await service.rule({ method: "GET", path: "/posts/372/atoms/*", status: 500, times: 9 });
  await openApp(page, "/posts/372");
  await expect(page.locator("#postView .videoSizeBox")).toBeVisible();
  await expect(page.locator(".vidToolDownload")).toBeHidden();
  await expect(page.locator("video")).toHaveCount(0);
  // A button outside the film has to keep working after the failure.
  await page.locator("#postBookmarkButton").click();
  await expect(page.locator("#postBookmarkButton")).toHaveAttribute("aria-pressed", "true");
});

test("the tools below a film show its code and offer the file", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/posts/77");
  await expectAccessible(page);
  await page.getByRole("button", { name: "Embed" }).click();
  await expect(page.getByRole("textbox", { name: "Embed" })).toHaveValue(/^<iframe src=/);
  const [window] = await Promise.all([page.waitForEvent("popup"), page.locator(".vidToolDownload").click()]);
  // The address carries the file's name with its spaces encoded, so it is decoded before the
  // comparison.
  await expect(window).toHaveURL(({ href }) => decodeURI(href).includes("Through our halls.mp4"));
});
