/*
 * Writes hostile markup into post titles, member names and room texts, walks through the pages
 * that show them, and checks that none of it ran or loaded anything it should not. Two traces are
 * kept: a mark on the window, set if a text manages to call a function, and a list of requests
 * that left the local host. Both are set up before the app opens, so that nothing escapes them.
 */
import { expect, navigate, openApp, test } from "./harness.ts";

/** Texts that a member can write for others. Each would call `attacked`, ask a foreign host, or press something. */
const attacks = [
  "<img src=//evil.test/a.png onerror=attacked()>",
  "<\ue0c0img src=//evil.test/b.png onerror=attacked()>",
  "<svg/onload=attacked()>",
  "&lt;img src=//evil.test/c.png onerror=attacked()&gt;",
  "&amp;lt;img src=//evil.test/d.png onerror=attacked()&amp;gt;",
  "<&feature=youtu.beimg src=//evil.test/e.png onerror=attacked()>",
  "\"><script>attacked()</script><a href='javascript:attacked()'>x</a>",
  "' onfocus=attacked() autofocus x=\"",
  "<b class='appLink' href='/logout' data-view=postListView data-func=refreshList>press</b>",
  "<style>*{background:url(//evil.test/f.png)}</style><p style='position:fixed;inset:0;z-index:99999'>Sign in again</p>",
  "{{ attacked() }}<%= attacked() %>%{name}",
];

test.use({ expectedErrors: [/pictures\.test/] });

test("whatever members write, nothing runs and no foreign host is asked", async ({ page, service, signIn }) => {
  // Triples the time limit, as 17 pages are visited with a pause on each.
  test.slow();
  const foreign: string[] = [];
  page.on("request", (request) => {
    if (!/^(http:\/\/localhost|ws:|data:|blob:)/.test(request.url())) foreign.push(request.url());
  });
  // Runs before the page's own scripts, so the function exists when the first text is drawn.
  await page.addInitScript(() => {
    Object.assign(window, { attacked: () => Object.assign(window, { isHurt: true }) });
  });
  // Paired with the texts by position, so both lists need the same length. The third text, for
  // example, goes to posts 402 and 12003, member 103 and room 2.
  const rooms = [12, 1, 2, 3, 5, 8, 10, 11, 13, 14, 15];
  for (const [i, attack] of attacks.entries()) {
    await service.data("posts", 400 + i, { title: attack });
    await service.data("posts", 12_001 + i, { title: attack });
    await service.data("members", 101 + i, { display_user_name: attack });
    // Descriptions may show pictures, so theirs get another host: a request to evil.test can then
    // only stem from a title or a name.
    const description = attack.replaceAll("evil", "pictures");
    await service.data("rooms", rooms[i] ?? 0, { name: attack, description });
  }
  await signIn("peter");
  await openApp(page, "/");
  const places = ["/", "/loops/12/members", "/notifications", "/posts/12001", "/search?q=a", "/loops?public=1"];
  for (const address of [...rooms.map((room) => `/loops/${room}/posts?tab=details`), ...places]) {
    await navigate(page, address);
    // Gives pictures and handlers time to act before the next page replaces them.
    await page.waitForTimeout(400);
  }
  expect(await page.evaluate(() => "isHurt" in window)).toBe(false);
  // Pictures in texts may come from anywhere. Titles and names show no pictures.
  expect(foreign.filter((url) => !url.includes("pictures.test"))).toEqual([]);
  // Proves that the listener works and that the descriptions were really drawn; otherwise the
  // check above could pass on an empty list.
  expect(foreign).not.toEqual([]);
});
