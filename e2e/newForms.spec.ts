import type { Page } from "@playwright/test";
import { expect, inMenu, navigate, openApp, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";
import { offers } from "./selectBoxes.ts";

const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();
const field = (page: Page, name: string) => page.locator("#editFieldsBox .field").filter({ hasText: name });

/** Makes a form for tasks and a room that uses it, with Peter in it. */
async function makeRoom(page: Page): Promise<void> {
  await openApp(page, "/forms");
  await press(page, "Create new");
  await press(page, "Task");
  await press(page, "Confirm");
  await page.getByLabel("Form name").fill("Errand");
  await press(page, "Save");
  await expect(page).toHaveURL("/forms/21/edit");
  await navigate(page, "/rooms");
  await page.locator("#wideScreenViewContent").getByRole("button", { name: "Discussion" }).first().click();
  await page.getByLabel("Room name").fill("Spring fair");
  await press(page, "Continue >>");
  await page.getByLabel("Form Name").fill("Errand");
  await page.getByRole("option", { name: "Errand" }).click();
  await press(page, "Continue >>");
  await press(page, "Continue >>");
  await page.getByRole("region", { name: "Members" }).getByRole("combobox").fill("Peter");
  await page.getByRole("option", { name: "Peter" }).first().click();
  await press(page, "Save");
  await expect(page).toHaveURL(/\/loops\/\d+\/posts$/);
}

async function publish(page: Page, title: string, values: Record<string, string>): Promise<void> {
  await startPost(page, title);
  for (const [name, value] of Object.entries(values)) {
    const isPicker = name === "Assigned to";
    await field(page, name)
      .locator(isPicker ? ".ts-wrapper input" : "input")
      .pressSequentially(value);
    if (isPicker) await offers(page).filter({ hasText: value }).first().click();
  }
  await page.locator("#postSave").click();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
}

test("a form that somebody else makes or changes works in a window that is open", async ({
  page,
  elsewhere,
  service,
  signIn,
}) => {
  test.setTimeout(90_000);
  await signIn("peter");
  await openApp(page, "/");
  const alan = await elsewhere("alan");
  await makeRoom(alan);
  await publish(alan, "Tables", { "Assigned to": "Peter" });

  await inMenu(page, "Spring fair").click();
  await press(page, "Got it");
  await expect(page.locator("#tasksTab")).toBeVisible();
  await page.locator("#postList").getByText("Tables").click();
  await expect(page.locator("#postFormBox")).toContainText("@peter");

  const label = { input: "Where to", post: "Destination", search: "Destination" };
  await service.as("sue", "PUT", "/forms/21", { fields: [{ name: "place", type: "input", label, editable: 1 }] });
  await publish(page, "Lamps", { "Assigned to": "Alan", "Where to": "Town hall" });
  await inMenu(alan, "Spring fair").click();
  await alan.locator("#postList").getByText("Lamps").click();
  await expect(alan.locator("#postFormBox")).toContainText("Destination");
});
