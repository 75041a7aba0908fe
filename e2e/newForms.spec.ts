/*
 * Two windows run side by side here: Peter's stays open from the start, while Alan's makes a form
 * and a room and requests in Sue's name change the form's fields. The test is one long chain, in
 * which makeRoom gives the form and the room, publish and startPost write posts there, and later
 * steps rely on the numbers and fields that earlier ones left. Nothing in it reloads Peter's
 * window, so what that window shows has to follow the changes by itself.
 */
import type { Page } from "@playwright/test";
import type { Field } from "../app/types/forms.ts";
import type { Post } from "../app/types/posts.ts";
import { expect, inMenu, navigate, openApp, test } from "./harness.ts";
import { startPost } from "./postSteps.ts";
import { offers } from "./selectBoxes.ts";

/**
 * By default a name also matches as a part of a longer one, and Playwright refuses a click that
 * fits several buttons. The exact match keeps "Save" or "Task" to one button.
 */
const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();
/**
 * Finds a field of the editor by any text in it, so the name has to occur in one field only.
 */
const field = (page: Page, name: string) => page.locator("#editFieldsBox .field").filter({ hasText: name });

/** Makes a form for tasks and a room that uses it, with Peter in it. */
async function makeRoom(page: Page): Promise<void> {
  await openApp(page, "/forms");
  await press(page, "Create new");
  await press(page, "Task");
  await press(page, "Confirm");
  await page.getByLabel("Form name").fill("Errand");
  await press(page, "Save");
  // Later requests name /forms/21 outright, so a form with another number has to fail here and not
  // further on.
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

/**
 * Needs a window that is in the room already. Fields are filled in the order of the record's keys,
 * and the editor's tray is gone on return, so a caller can look for the post or open another
 * editor.
 */
async function publish(page: Page, title: string, values: Record<string, string>): Promise<void> {
  await startPost(page, title);
  for (const [name, value] of Object.entries(values)) {
    // In a picker, typing only narrows the offers; the value is set by the click on an offer.
    // "Peter" is typed and then the first offer with "Peter" in it is taken.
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

  // One field has two names: the editor asks for "Where to", while the published post says
  // "Destination". That is why the two windows are checked for different words.
  const label = { input: "Where to", post: "Destination", search: "Destination" };
  // The entry has no field_id, which makes it a new field. "Assigned to" is not listed and can
  // still be filled in on the next line.
  await service.as("sue", "PUT", "/forms/21", { fields: [{ name: "place", type: "input", label, editable: 1 }] });
  await publish(page, "Lamps", { "Assigned to": "Alan", "Where to": "Town hall" });
  await inMenu(alan, "Spring fair").click();
  await alan.locator("#postList").getByText("Lamps").click();
  await expect(alan.locator("#postFormBox")).toContainText("Destination");

  // Its fields change while somebody writes: they follow, and what was typed stays.
  const form = (await service.as("sue", "GET", "/forms/21")) as { answer: { forms: { fields: Field[] }[] } };
  const idOf = (name: string) => form.answer.forms[0]?.fields.find((each) => each.name === name)?.field_id;
  // The hold begins before the editor opens and ends only after the typing and the change, which
  // fixes the order of the three.
  await service.rule({ path: "/forms/21", hold: "form" });
  await startPost(page, "Chairs");
  await field(page, "Where to").locator("input").fill("School");
  // Takes the focus out of "Where to", so that its text has to survive the change without the
  // field being in use.
  await page.locator("#postEditTitle").focus();
  const fields = [
    { field_id: idOf("done"), name: "done", values: "to do,fetched" },
    { field_id: idOf("place"), name: "place", required: 1 },
  ];
  await service.as("sue", "PUT", "/forms/21", { fields });
  await service.release("form");
  await expect(field(page, "Where to")).toContainText("*");
  await expect(field(page, "Where to").locator("input")).toHaveValue("School");
  await expect(field(page, "Status").locator("option")).toHaveText(["to do", "fetched"]);

  // A published post keeps a choice that the form has lost. Fields that are gone are not offered.
  await page.locator("#postSave").click();
  // The editor must be closed before the form changes again, or the change would reach an open
  // editor instead of a published post.
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  const renamed = [{ field_id: idOf("done"), name: "done", values: "planned,fetched" }];
  await service.as("sue", "PUT", "/forms/21", { fields: renamed, remove_fields: [idOf("place")] });
  await page.locator("#postEditButton").click();
  // The post holds "to do", which the form now lacks: the old choice comes first, then the form's
  // own "planned" and "fetched". A list given to toHaveText checks number and order too.
  await expect(field(page, "Status").locator("option")).toHaveText(["to do", "planned", "fetched"]);
  await expect(field(page, "Where to")).toHaveCount(0);
  await page.locator("#postEditTitle").fill("Chairs and benches");
  await page.locator("#postSave").click();
  await expect(page.locator("#postEditTrayBox")).toBeHidden();
  await expect(page.locator("#postFormBox")).toContainText("to do");
  const id = /\d+$/.exec(page.url())?.[0];
  const stored = (await service.as("sue", "GET", `/posts/${id}`)) as { answer: { posts: Post[] } };
  // Saving a new title must not swap the lost choice for one that the form still has. Other
  // properties of the post are not compared.
  expect(stored.answer.posts[0]).toMatchObject({
    title: "Chairs and benches",
    content: { form: { done: { value: "to do" } } },
  });
});
