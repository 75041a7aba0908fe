/*
 * Opens the `graphql` workbench page and checks that a component root sends the member's keys with
 * its question and with its socket's greeting. The socket passes through a route of the test,
 * which notes the greetings and can break the connection; the service's log supplies the headers
 * of the question for comparison.
 */
import type { Page, WebSocketRoute } from "@playwright/test";
import { expect, test } from "./harness.ts";

const open = (page: Page) => page.getByRole("button", { name: "Open" }).click();

const keysIn = (headers: Record<string, string>) => ({
  shared_key: headers["x-zelto-shared-key"],
  session_key: headers["x-zelto-session-key"],
});

test("a component root asks and hears with the member's keys, also after its socket broke", async ({
  page,
  workbench,
  service,
  signIn,
}) => {
  const sockets: WebSocketRoute[] = [];
  const greetings: Record<string, string>[] = [];
  await page.routeWebSocket("**/graphql", (socket) => {
    const server = socket.connectToServer();
    sockets.push(socket);
    // A handler takes over the page's messages, so they have to be sent on by hand; those of the
    // server still pass by themselves.
    socket.onMessage((message) => {
      const { type, payload } = JSON.parse(String(message));
      if (type === "connection_init") greetings.push(payload);
      server.send(message);
    });
  });
  const notices = page.getByRole("status");
  const publish = (type: string) => service.publish("userOnlineNotification", { userId: 5 }, { type, id: 5 });

  await signIn("peter");
  await workbench("graphql");
  await open(page);
  await expect(page.getByText("Peter Plain of Acme")).toBeVisible();
  const [question] = await service.log("/graphql");
  expect(question?.member).toBe("peter");
  // News published before the subscription stands may be missed, so publishing is repeated until a
  // notice arrives.
  await expect(async () => {
    await publish("checkIn");
    await expect(notices).toContainText("checkIn", { timeout: 100 });
  }).toPass();
  expect(keysIn(greetings[0] ?? {})).toEqual(keysIn(question?.headers ?? {}));

  const keys = await service.session("peter");
  await page.evaluate(
    (renewed) => {
      for (const [name, value] of Object.entries(renewed)) ZELTO.y.setCookie(name, value);
    },
    { ...keys },
  );
  // The renewed keys are stored before the break, so that the greeting of the next socket can
  // carry them.
  await sockets[0]?.close({ code: 1012 });
  await expect(async () => {
    await publish("checkOut");
    await expect(notices).toContainText("checkOut", { timeout: 100 });
  }).toPass();
  expect(greetings.map(keysIn).at(-1)).toEqual(keys);
});

test.describe("without settings", () => {
  test.use({ expectedErrors: [/500/] });

  test("a component root says so and keeps the phrases", async ({ page, workbench, service }) => {
    await workbench("graphql");
    // Set after the page has opened, the rule meets the request that opening the root causes.
    await service.rule({ path: "/app_settings*", status: 500, json: { error: "Out of order" } });
    await open(page);
    await expect(page.getByRole("alert")).toHaveText("Error when loading settings.");
    expect(await page.evaluate(() => ZELTO.___.t("cancel_send"))).not.toBe("cancel_send");
  });
});
