/*
 * Plays the life of a form: an administrator lists, previews, builds, copies, changes and deletes
 * forms, and other tests check what is left to ordinary members and to the phone app. Most tests
 * press through the editor and then compare the screen with the requests that the service logged.
 * Saving an existing form loads the app anew, so those tests wait for the load and the start
 * before they look again. Held or failing answers and a second window bring about the cases in
 * which edits could get lost.
 */
import type { Page } from "@playwright/test";
import type { SentForm } from "../app/types/forms.ts";
import { toast } from "./feedback.ts";
import { expect, expectAccessible, navigate, openApp, started, test } from "./harness.ts";
import type { TestService } from "./service.ts";
import { inPhoneShell } from "./shells.ts";

/**
 * Forms in the list are groups and fields in the editor are regions. The names match exactly,
 * because "Trip report" is also the beginning of "Trip report (copy)", as "input" is of "input_1".
 */
const tile = (page: Page, name: string) => page.getByRole("group", { name, exact: true });
const row = (page: Page, name: string) => page.getByRole("region", { name, exact: true });
const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();
const dialog = (page: Page) => page.getByRole("dialog");
const rowNames = (page: Page) => page.locator("#wideScreenViewContent section h3");

/**
 * Gives the logged requests of one method in the order of the log, with their bodies parsed. A
 * request without a body keeps its empty value, which JSON.parse would refuse.
 */
async function sent(service: TestService, method: string): Promise<{ address: string; body: SentForm }[]> {
  const requests = (await service.log("/forms")).filter((each) => each.method === method);
  return requests.map(({ address, body }) => ({ address, body: body && JSON.parse(body) }));
}

test("the list offers what each form allows", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/forms");
  const names = page.locator("#wideScreenViewContent h3");
  await expect(names).toContainText(["Discussion", "Event", "Announcement of events", "Group task", "Task", "Lesson"]);
  // An absent entry proves something only after the list has been drawn, which the check before
  // has waited for.
  await expect(names.filter({ hasText: "System record" })).toHaveCount(0);
  await expect(tile(page, "Trip report")).toContainText("Form Type: custom");
  await expect(tile(page, "Trip report")).toContainText("Form ID: 12");
  // Three kinds of forms: one can be copied and deleted, one only copied, and one neither.
  for (const [name, titles] of [
    ["Trip report", ["Preview", "Edit", "Clone", "Delete"]],
    ["Task", ["Preview", "Edit", "Clone"]],
    ["Profile", ["Preview", "Edit"]],
  ] as const) {
    const links = tile(page, name).getByRole("button");
    // Reads the titles at once and compares their order too. The form's name is passed along so
    // that a failure tells which form it was.
    expect(await links.evaluateAll((all) => all.map((each) => each.getAttribute("title"))), name).toEqual(titles);
  }
  await expectAccessible(page);

  await tile(page, "Ticket").getByTitle("Preview").click();
  await expect(dialog(page)).toContainText("Title");
  await expect(dialog(page).getByLabel("Status")).toContainText("In Review");
  await expect(dialog(page)).not.toContainText("Ticket ID");
});

test("a form starts from a template and grows", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/forms");
  await press(page, "Create new");
  await press(page, "Help desk");
  await expect(dialog(page).getByRole("listitem")).toHaveCount(5);
  await press(page, "Confirm");
  const preset = ["title", "body", "ticket_status", "urgency", "assigned_to", "ticket_id"];
  await expect(rowNames(page)).toHaveText(preset);
  // This field belongs to the template and is fixed: it can be neither relabelled nor deleted. In
  // the same way the choice "Closed" below is shown but cannot be removed.
  await expect(row(page, "ticket_id").getByTitle("Edit labels")).toHaveCount(0);
  await expect(row(page, "ticket_id").getByTitle("Delete")).toHaveCount(0);
  await expect(row(page, "ticket_status").getByText("Closed")).toBeVisible();
  await expect(row(page, "ticket_status").getByTitle("Remove Closed")).toHaveCount(0);
  // The new form has no id yet, so the address changes only when it is saved.
  await expect(page).toHaveURL("/forms");

  // Each new field of the same kind gets the next free name: input, input_1, input_2.
  for (const name of ["input", "input_1", "input_2"]) {
    await press(page, "Text Input");
    await expect(dialog(page).getByLabel("Name", { exact: true })).toHaveValue(name);
    await page.keyboard.press("Tab");
    // Enter in a field confirms the dialog just as its button does.
    await dialog(page).getByLabel("Input Label").press("Enter");
    await expect(dialog(page)).toHaveCount(0);
  }
  await expect(toast(page)).toHaveText("The field has been added to the form.");
  // A dialog that is closed without confirming adds nothing, so the names below end with input_2
  // and not with a fourth field.
  await press(page, "Text Input");
  await dialog(page).locator(".modalClose").click();
  await expect(rowNames(page)).toHaveText([...preset, "input", "input_1", "input_2"]);

  await row(page, "input_1").getByTitle("Edit labels").click();
  const name = dialog(page).getByLabel("Name", { exact: true });
  // The name of another field is refused, and the dialog stays open with the label that was typed
  // beside it.
  await name.fill("urgency");
  await dialog(page).getByLabel("Post View Label").fill("Kept");
  await press(page, "Update");
  await expect(dialog(page)).toContainText("Another field already has this name.");
  await expect(dialog(page).getByLabel("Post View Label")).toHaveValue("Kept");
  // No row is called "status", yet the name is not taken as it is: it becomes status_field.
  await name.fill("status");
  await press(page, "Update");
  await expect(rowNames(page)).toHaveText([...preset, "input", "status_field", "input_2"]);

  // Swaps input_2 with status_field, which is therefore the last field in the request below.
  await row(page, "input_2").getByTitle("Move up").click();
  await row(page, "title").getByTitle("Edit labels").click();
  await dialog(page).getByLabel("Input Label").fill("What is wrong?");
  await press(page, "Update");
  await press(page, "Save");
  // The demo's last form has the id 20.
  await expect(page).toHaveURL("/forms/21/edit");
  await expect(toast(page)).toHaveText("The form has been saved.");
  const [request] = await sent(service, "POST");
  expect(request?.body).toMatchObject({ form_type_name: "help_desk", save_fields: 1, creation_override: 1, loops: [] });
  // The title is no field in the request: its label travels in the options. Of the nine rows eight
  // are left, which are numbered from 0 to 7.
  expect(request?.body.options).toEqual({ title_label: "What is wrong?" });
  expect(request?.body.fields.map((field) => field.sort_index)).toEqual([0, 1, 2, 3, 4, 5, 6, 7]);
  expect(request?.body.fields.at(-1)).toMatchObject({ name: "status_field", label: { post: "Kept" } });
});

test("a choice with a comma stays one choice, also when it is saved at once", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/forms/12/edit");
  // Save is offered only once something has changed.
  await expect(page.getByRole("button", { name: "Save" })).toHaveCount(0);
  await press(page, "Dropdown");
  await press(page, "Add field");
  await row(page, "dropdown").getByText("Enter a label...").click();
  await page.keyboard.type("Yes, please");
  await press(page, "+ Add New Option");
  await page.keyboard.type("No");
  // The second choice is still being typed here. Saving has to take it in although nothing has
  // left the field before.
  await press(page, "Save");
  await expect(toast(page)).toHaveText("The form has been saved.");
  const [request] = await sent(service, "PUT");
  // Each choice is encoded before they are joined, so the comma inside the first becomes %2C and
  // only the bare comma separates two choices.
  expect(request?.body.fields.at(-1)?.values).toBe("Yes%2C%20please,No");
  // The app starts anew, at the same form.
  await page.waitForEvent("load");
  await started(page);
  await expect(row(page, "dropdown").locator(".dropdown_value")).toHaveText(["Yes, please", "No"]);
});

test("a form in use is changed with two warnings, and then the app starts anew once", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("alan");
  await openApp(page, "/forms");
  await tile(page, "Task").getByTitle("Edit").click();
  // The first warning comes before the editor opens and names the rooms. The second comes at
  // saving.
  await expect(dialog(page)).toContainText("used in 3 rooms");
  await expect(dialog(page).getByRole("listitem")).toHaveText(["Sales <North>", "Workshop", "Office"]);
  await press(page, "Confirm");
  await expect(page).toHaveURL("/forms/4/edit");
  await row(page, "priority").getByTitle("Delete").click();
  await press(page, "Confirm");
  await expect(row(page, "priority")).toHaveCount(0);

  // Counting begins after the app was opened, so only loads that follow the saving are counted.
  let starts = 0;
  page.on("load", () => {
    starts += 1;
  });
  await press(page, "Save");
  await expect(dialog(page)).toContainText("3 rooms");
  // Until the second warning is confirmed nothing may have been sent.
  expect(await sent(service, "PUT")).toEqual([]);
  await press(page, "Confirm");
  await expect(toast(page)).toHaveText("The form has been saved.");
  const [request] = await sent(service, "PUT");
  expect(request?.address).toBe("/forms/4.json");
  // A deleted field is not just missing from the list of fields: its id is sent separately for
  // removal.
  expect(request?.body).toMatchObject({ form_id: 4, remove_fields: [405], save_fields: 1 });
  expect(request?.body.loops.map(({ name }) => name)).toEqual(["Sales <North>", "Workshop", "Office"]);
  await expect.poll(() => starts).toBe(1);
  await started(page);
  await expect(rowNames(page)).toHaveText(["title", "body", "due_date", "assigned_to", "done"]);
  // The poll above would also pass at the first of several loads. Looking again after the start
  // shows that no second one has followed.
  expect(starts).toBe(1);
});

test("a saved form keeps what others have changed, before it was opened and afterwards", async ({
  page,
  service,
  signIn,
  elsewhere,
}) => {
  await signIn("alan");
  await openApp(page, "/forms");
  // The second window belongs to another member and has its own copy of the forms, so each window
  // can be out of date.
  const other = await elsewhere("sue");
  await openApp(other, "/forms");
  const addField = async (window: Page, kind: string) => {
    await press(window, kind);
    await press(window, "Add field");
  };
  const save = async (window: Page) => {
    // The wait begins before the press, since a load that comes quickly would otherwise be missed.
    const reloaded = window.waitForEvent("load");
    await press(window, "Save");
    await reloaded;
    await started(window);
  };
  await tile(other, "Trip report").getByTitle("Edit").click();
  await addField(other, "Date");
  await save(other);

  // This window fetched its list before the other one saved, and still has to open the form with
  // the new date field.
  await tile(page, "Trip report").getByTitle("Edit").click();
  await expect(row(page, "date")).toBeVisible();
  await addField(page, "Text Input");
  // From here on the other window changes the form while this editor is open, so this window saves
  // last and from an older state.
  await addField(other, "Text Area");
  await row(other, "destination").getByText("Required").click();
  await save(other);
  await page.getByLabel("Form name").fill("Journey");
  await save(page);
  // Asks the service itself, so the result does not depend on what either window shows.
  const { answer } = (await service.as("sue", "GET", "/forms/12")) as { answer: { forms: SentForm[] } };
  const names = answer.forms[0]?.fields.map(({ name }) => name);
  expect(names).toEqual(expect.arrayContaining(["date", "input", "body"]));
  expect(answer.forms[0]).toMatchObject({ name: "Journey" });
  expect(answer.forms[0]?.fields.find(({ name }) => name === "destination")?.required).toBeTruthy();
  // The saved fields do not include the title, which the editor shows as its first row.
  await expect(rowNames(page)).toHaveText(["title", ...(names ?? [])]);
});

test("a form that is opened again while it is being saved keeps what is typed then", async ({
  page,
  service,
  signIn,
}) => {
  await signIn("alan");
  await openApp(page, "/forms");
  const edit = tile(page, "Trip report").getByTitle("Edit");
  await edit.click();
  const name = page.getByLabel("Form name");
  await name.fill("Journey");
  // The service keeps back its answer to the saving until the test releases it, which leaves time
  // to open the form again in between.
  await service.rule({ path: "/forms/12.json", method: "PUT", hold: "save" });
  await press(page, "Save");
  await page.goBack();
  await edit.click();
  await expect(page).toHaveURL("/forms/12/edit");
  const reloaded = page.waitForEvent("load");
  // Not awaited yet: filling waits for the field, and if the editor opens only after the answer,
  // the test would wait for something that it holds back itself.
  const typed = name.fill("Journey by train");
  // An editor that opened before the answer would lose these words with it.
  await Promise.race([typed, new Promise((wait) => setTimeout(wait, 1000))]);
  // By now the words are typed, or a second has passed without an editor. Both are allowed, as
  // long as the words are there after the new start.
  await service.release("save");
  await typed;
  await reloaded;
  await started(page);
  await expect(name).toHaveValue("Journey by train");
});

test("a copy is a form of its own", async ({ page, service, signIn }) => {
  await signIn("alan");
  await openApp(page, "/forms");
  await tile(page, "Trip report").getByTitle("Clone").click();
  await expect(page).toHaveURL("/forms/12/clone");
  await expect(page.getByLabel("Form name")).toHaveValue("Trip report (copy)");
  await press(page, "Save");
  await expect(page).toHaveURL("/forms/21/edit");
  // Ids of the original in the request would tie the copy to it, so neither the form nor its
  // fields may carry any.
  const [request] = await sent(service, "POST");
  expect(request?.body).not.toHaveProperty("form_id");
  for (const field of request?.body.fields ?? []) {
    expect(field).not.toHaveProperty("form_id");
    expect(field).not.toHaveProperty("field_id");
  }
  await page.getByTitle("Cancel").click();
  await tile(page, "Trip report (copy)").getByTitle("Delete").click();
  await press(page, "Confirm");
  // Deleting the copy must leave the original in the list.
  await expect(tile(page, "Trip report")).toBeVisible();
  await expect(tile(page, "Trip report (copy)")).toHaveCount(0);
});

test("what the service refuses is neither lost nor called saved", async ({ page, service, signIn, expectedErrors }) => {
  expectedErrors.push(/Failed to load resource/);
  await signIn("alan");
  await openApp(page, "/forms/12/edit");
  await page.getByLabel("Form name").fill("Journey");
  await page.getByLabel("Form name").press("Tab");
  // Holding the answer makes the time of saving visible, in which the editor is hidden. The tags
  // in the error have to be shown as plain text: if they were taken as markup, the toast would
  // read just x.
  await service.rule({ path: "/forms/12.json", method: "PUT", status: 500, json: { error: "<b>x</b>" }, hold: "save" });
  await press(page, "Save");
  await expect(page.getByLabel("Form name")).toBeHidden();
  await service.release("save");
  await expect(toast(page)).toHaveText("<b>x</b>");
  // After the refusal the editor comes back with the edit, which still counts as unsaved, so
  // Cancel asks first.
  await expect(page.getByLabel("Form name")).toHaveValue("Journey");
  await page.getByTitle("Cancel").click();
  await expect(dialog(page)).toContainText("Your changes will not be saved.");
  await press(page, "Confirm");

  // This answer has no error status, but 0 is no confirmation either, so the form has to stay in
  // the list.
  await service.rule({ path: "/forms/12.json", method: "DELETE", json: 0 });
  await tile(page, "Trip report").getByTitle("Delete").click();
  await press(page, "Confirm");
  await expect(toast(page)).not.toHaveText("<b>x</b>");
  await expect(tile(page, "Trip report")).toBeVisible();
});

test("edits that were not saved are there when their author comes back", async ({ page, signIn }) => {
  await signIn("alan");
  await openApp(page, "/forms");
  await tile(page, "Trip report").getByTitle("Edit").click();
  const name = page.getByLabel("Form name");
  await name.fill("Journey");
  await row(page, "destination").getByText("Required").click();
  // Leaves by the browser's history and not by Cancel, which would ask and then discard the edits.
  await page.goBack();
  await expect(tile(page, "Trip report")).toBeVisible();
  await page.goForward();
  await expect(name).toHaveValue("Journey");
  await expect(toast(page)).toHaveText("We restored your unsaved changes.");
  // The edits also outlive a new start of the app, as it follows when another form is saved.
  await page.reload();
  await started(page);
  await expect(name).toHaveValue("Journey");
  // The restored edits include changes to fields, not just the form's name.
  await expect(row(page, "destination").getByLabel("Required")).toBeChecked();

  // Discarding on purpose also removes the kept edits: the form opens with its saved name and not
  // with the restored one.
  await page.getByTitle("Cancel").click();
  await press(page, "Confirm");
  await tile(page, "Trip report").getByTitle("Edit").click();
  await expect(name).toHaveValue("Trip report");
  await name.fill("Journey");
  await press(page, "Save");
  await page.waitForEvent("load");
  await started(page);
  await expect(name).toHaveValue("Journey");
  // After a successful saving nothing may be restored as unsaved, so there is no button to save.
  await expect(page.getByRole("button", { name: "Save" })).toHaveCount(0);
});

test("who is no administrator makes copies only", async ({ page, signIn }) => {
  await signIn("peter");
  await openApp(page, "/");
  await navigate(page, "/forms/12/clone");
  await press(page, "Save");
  await expect(toast(page)).toHaveText("The form has been saved.");
  // An administrator would go on to the editor of the new form, whereas this member ends at the
  // start page.
  await expect(page).toHaveURL("/");
  await navigate(page, "/forms/12/clone");
  await page.getByTitle("Cancel").click();
  await press(page, "Confirm");
  // Cancel leads to a screen that this member may not open, so the app says so and shows the start
  // page.
  await expect(toast(page)).toContainText("you do not have access");
  await expect(page).toHaveURL("/");
});

test("the phone app only shows the forms", async ({ page, signIn }) => {
  await inPhoneShell(page);
  await signIn("alan");
  await openApp(page, "/#forms");
  // The one button left is the preview, where the desktop offers four for the same form.
  await expect(tile(page, "Trip report").getByRole("button")).toHaveCount(1);
  await expect(page.getByRole("button", { name: "Create new" })).toHaveCount(0);
  await tile(page, "Trip report").getByTitle("Preview").click();
  await expect(dialog(page)).toContainText("Destination");
});
