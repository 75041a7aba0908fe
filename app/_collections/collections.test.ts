// @vitest-environment jsdom
import jQuery from "jquery";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { Folders } from "./Folders";
import { Forms } from "./Forms";
import { Loops } from "./Loops";

/** The service answers at once. */
const sent = vi.spyOn(jQuery, "ajax").mockImplementation(((settings: { complete?: () => void }) => {
  // Runs before `ajax` returns, so whatever waits for the end of a request is done when the tested
  // call comes back. `success` and `error` are not called here; a test that needs a failure calls
  // `error` itself.
  settings.complete?.();
  return {};
}) as never);
const requests = () => sent.mock.calls.map(([{ method, url } = {}]) => `${method} ${url}`);
/**
 * `formTypeLikeExists` gives `false` when nothing matches, and other lookups may give undefined.
 * Both become an empty list.
 */
const ids = (models: { id: string | number }[] | false = []) => (models || []).map((model) => model.id);

beforeEach(() => {
  // Forgets the recorded calls but keeps the fake answer, which is set up once for all tests.
  sent.mockClear();
  const userSettings = { admin_level: "app", external_user: 1 };
  window.ZELTO = {
    store: { getState: () => ({ userSettings }) },
    appSettings: { profile_form_id: 8, realtime_form_id: 3 },
    loops: new Loops(),
    folders: new Folders(),
    forms: new Forms(),
  } as unknown as Zelto;
  const member = { is_member: 1, visibility: "public" };
  // The rooms differ in one respect each: 2 lets only admins post and the member is none, 3 has
  // the same limit but the member is its admin, 4 is a realtime room, and 5 gets no folder below.
  ZELTO.loops.reset([
    { loop_id: 1, ...member },
    { loop_id: 2, ...member, only_admin_can_create_posts: 1 },
    { loop_id: 3, ...member, only_admin_can_create_posts: 1, is_admin: 1, contains_training: 1 },
    { loop_id: 4, ...member, visibility: "realtime" },
    { loop_id: 5, ...member },
  ]);
  // Forms 1 and 8 share a type, so their order counts. Form 7 has `postable` as a string, and 3
  // and 8 are the forms that `appSettings` names.
  ZELTO.forms.reset([
    { form_id: 1, form_type_name: "discussion", postable: 1, folder_creation_permissions: "external" },
    { form_id: 2, form_type_name: "event", postable: 0, folder_creation_permissions: "internal" },
    { form_id: 3, form_type_name: "realtime", postable: 1, folder_creation_permissions: "super_admin" },
    { form_id: 7, form_type_name: "event_vo", postable: "1", folder_creation_permissions: "system" },
    { form_id: 8, form_type_name: "discussion", postable: 1, folder_creation_permissions: "external" },
  ]);
  // The pairs are room and form, and the folder ids count up from 10: room 1 has 10 and 11, room 2
  // has 12, room 3 has 13, room 4 has 14. Only folder 10 starts without a subscription.
  ZELTO.folders.reset(
    [
      [1, 1],
      [1, 2],
      [2, 1],
      [3, 1],
      [4, 3],
    ].map(([loop_id, form_id], i) => ({ folder_id: 10 + i, loop_id, form_id, subscribed_to_folder: i === 0 ? 0 : 1 })),
  );
});

describe("where the member can post", () => {
  it("needs a folder, membership and leave", () => {
    const { loops, forms, folders } = ZELTO;
    expect(ids(loops.loopsCanPostIn())).toEqual([1, 3]);
    expect(ids(loops.loopsCanPostTypeIn("1"))).toEqual([1, 3]);
    // Form 2 has `postable` 0, and the answer is then undefined, not an empty list.
    expect(loops.loopsCanPostTypeIn(2)).toBeUndefined();
    expect(ids(loops.loopsIsAdminOfFromForm(1))).toEqual([3]);
    expect(ids(loops.loopsWithFormId(2))).toEqual([1]);
    expect(ids(forms.newPostTypes())).toEqual([1]);
    expect(forms.firstLoopFolderForForm(1)?.id).toBe(10);
    expect([1, 2, "1"].map((id) => loops.hasMultipleFormTypes(id))).toEqual([true, false, true]);
    // Ids and models can be mixed: "2" finds folder 11, and the model of form 3 finds folder 14.
    expect(ids(folders.foldersWithFormId(["2", forms.get(3)]))).toEqual([11, 14]);
  });
});

describe("forms", () => {
  it("are found by type: the last one counts", () => {
    const { forms } = ZELTO;
    expect([forms.formIdOfType("discussion"), forms.formIdOfType("none"), forms.getDiscussionId()]).toEqual([8, 0, 8]);
    expect([forms.formIdsOfType("discussion"), forms.formIdsOfType("none")]).toEqual(["1,8", ""]);
    // A part of the type is enough, so `event` also finds form 7 with `event_vo`.
    expect([ids(forms.formTypeLikeExists("event")), forms.formTypeLikeExists("x")]).toEqual([[2, 7], false]);
  });

  it("are offered by rights", () => {
    const { forms } = ZELTO;
    expect(ids(forms.formsAllowedToCreateFolders())).toEqual([1, 3, 8]);
    expect(ids(forms.formsAllowedToCreate())).toEqual([1, 8]);
    expect(ids(forms.formsAllowedToSearch())).toEqual([1, 2, 8]);
    expect([forms.showTrainingLeftNav(), forms.showTrainingDashboardLeftNav()]).toEqual([true, true]);
  });
});

describe("the form that a room opens with", () => {
  it("is the one asked for, else discussions, else that of its first folder", () => {
    const { folders, forms } = ZELTO;
    // Form 8 is the last discussion form, but no folder holds it. Without it, form 1 becomes the
    // discussion form that a room can fall back on.
    forms.remove(forms.get(8));
    // Room 1 has a folder for form 2 and opens with it. Room 2 has none, so it falls back to form
    // 1.
    expect([folders.firstFormTypeInLoop(1, 2), folders.firstFormTypeInLoop(2, 2)]).toEqual([2, 1]);
    expect([folders.firstFormTypeInLoop(4), folders.firstFormTypeInLoop(5), folders.firstFormTypeInLoop(0)]).toEqual([
      3, 0, 0,
    ]);
    // With no folders at all there is nothing to check against, and the form asked for is taken as
    // it is.
    folders.reset();
    expect(folders.firstFormTypeInLoop(1, 2)).toBe(2);
  });
});

describe("subscribing", () => {
  // Folder id 0 means the room itself, followed by its two folders. The marks start as 0, 0, 1.
  const marks = () => [0, 10, 11].map((id) => ZELTO.folders.isSubscribed(id, 1));

  it("the last folder subscribes the room", () => {
    document.body.innerHTML = '<i class="loop subLoop1"></i>';
    ZELTO.folders.subscribeToFolder(10, 1, 1);
    expect([marks(), requests()]).toEqual([
      [1, 1, 1],
      ["PUT /folders/10/subscribed", "PUT /loops/1/subscribed"],
    ]);
    expect(document.body.innerHTML).toContain("subscribed");
    // Leaving one folder also ends the room's subscription, but folder 10 keeps its own.
    ZELTO.folders.subscribeToFolder(11, 1, 0);
    expect(marks()).toEqual([0, 1, 0]);
    expect(document.body.innerHTML).not.toContain("subscribed");
    ZELTO.folders.subscribeToFolder(0, 1, false);
    expect([marks(), requests().at(-1)]).toEqual([[0, 0, 0], "DELETE /loops/1/subscribed"]);
  });

  it.each([0, 10])("what the service does not take is taken back (%i)", (folder) => {
    document.body.innerHTML =
      '<i class="loop subLoop1"></i><i class="subFolder10"></i><i class="subFolder11 subscribed"></i>';
    const before = [marks(), document.body.innerHTML.replaceAll(' class=""', "")];
    ZELTO.folders.subscribeToFolder(folder, 1, 1);
    expect(marks()).toEqual([1, 1, 1]);
    // The marks are set before any answer comes. Failing each request afterwards, in the order
    // sent, must bring back both the records and the classes on the page.
    for (const [{ error } = {}] of sent.mock.calls) {
      (error as (request: object) => void)({ status: 500, responseText: "<h1>Hotel</h1>" });
    }
    expect([marks(), document.body.innerHTML]).toEqual(before);
  });
});
