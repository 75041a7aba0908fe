import type { RoomCreatorState } from "app/_reducers/roomCreatorReducer";
import type { AppSettings } from "app/types/appSettings";
import type { EditedOptions, EditedRoom, RoomInfo } from "app/types/roomCreator";
import { expect, it } from "vitest";
import { cleanStateForSaving, emptyRoom, getRoomDetails, idsOf, missingIn, withOthersChanges } from "./editedRoom";

const settings = { cdn_url: "https://cdn.test", app_icon_url: "https://cdn.test/app.png" } as Partial<AppSettings>;

const filled = (roomInfo: RoomInfo, more: Partial<RoomCreatorState> = {}): EditedRoom => {
  const creator = { roomInfo, currentView: "edit_room", pageOverride: null, ...more } as RoomCreatorState;
  return { ...emptyRoom, ...getRoomDetails(creator, settings as AppSettings) };
};

it.each([
  [undefined, ""],
  ["", "https://cdn.test/app.png"],
  ["icons/12.png", "https://cdn.test/icons/12.png"],
  ["HTTPS://other.test/12.png", "HTTPS://other.test/12.png"],
  ["data:image/png;base64,AA", "data:image/png;base64,AA"],
])("the icon %j shows from %j", (loop_icon, address) => {
  expect(filled(loop_icon === undefined ? {} : { loop_icon }).loop_icon).toBe(address);
});

it("a record without values opens as an empty room, with the app's icon and an empty description", () => {
  const keys = ["name", "description", "visibility", "folders", "loop_icon"];
  const room = filled(Object.fromEntries(keys.map((key) => [key, undefined])));
  expect(room).toEqual({ ...filled({}), description: "", loop_icon: settings.app_icon_url });
});

it("only a new room starts with its owner, and an address wins over the page that was left", () => {
  const admins = [{ type: "users", user_id: 2 }];
  expect(filled({ admins }).admins).toEqual([]);
  expect(filled({ admins }, { currentView: "new_room" }).admins).toEqual(admins);
  expect(filled({ page: 2 }).page).toBe(2);
  expect(filled({ page: 2 }, { pageOverride: 4 }).page).toBe(4);
});

it("a save keeps what others have changed since the room was opened", () => {
  const opened = { loop_id: 12, name: "Sales", description: "Old", visibility: "public", wiki_room: 0 };
  const creator = { roomInfo: opened, currentView: "edit_room", pageOverride: null } as unknown as RoomCreatorState;
  const edited = cleanStateForSaving(opened, { ...filled(opened), description: "Mine", page: 2 });
  const latest = { ...opened, name: "Offers", description: "Theirs", visibility: "private", wiki_room: 1 };
  expect(withOthersChanges(edited, latest, creator, settings as AppSettings)).toMatchObject({
    ...latest,
    description: "Mine",
  });
});

it("the list with which a room opens leaves the archive as others have set it", () => {
  const archive = (status: string, days: number) => ({ auto_archive: { status, days, folders: [] } });
  const opened = { loop_id: 12, meta: archive("inactive", 60) } as RoomInfo;
  const creator = { roomInfo: opened, currentView: "edit_room", pageOverride: null } as unknown as RoomCreatorState;
  const options = { meta: { ...opened.meta, postListRoute: "allOpen" as const } };
  const edited = cleanStateForSaving(opened, { ...filled(opened), options });
  const latest = { ...opened, meta: { ...archive("active", 30), roomTab: "analytics" } } as RoomInfo;
  expect(withOthersChanges(edited, latest, creator, settings as AppSettings)).toMatchObject({
    meta: { ...latest.meta, postListRoute: "allOpen" },
    auto_archive: 30,
  });
});

it("a save keeps the folders that others have renamed, added and deleted", () => {
  const named = (names: Record<string, string>) =>
    Object.entries(names).map(([id, name]) => ({ folder_id: Number(id) || id, name }));
  const opened = { loop_id: 12, folders: named({ 1: "News", 2: "Offers", 3: "Old" }) };
  const creator = { roomInfo: opened, currentView: "edit_room", pageOverride: null } as unknown as RoomCreatorState;
  const folders = named({ 1: "Mine", 2: "Offers", 3: "Old", _a: "New" });
  const edited = cleanStateForSaving(opened, { ...filled(opened), folders });
  const latest = { ...opened, folders: named({ 1: "News", 2: "Theirs", 4: "Added" }) };
  const saved = withOthersChanges(edited, latest, creator, settings as AppSettings).folders;
  expect(saved.map(({ name }) => name)).toEqual(["Mine", "Theirs", "New", "Added"]);
});

it("a folder that was saved just now is sent once, with the name that it has got since", () => {
  const creator = { roomInfo: { loop_id: 12 }, currentView: "edit_room", pageOverride: null } as RoomCreatorState;
  const edited = cleanStateForSaving({}, { ...filled({}), loop_id: 12, folders: [{ folder_id: 7, name: "Travel" }] });
  const latest = { loop_id: 12, folders: [{ folder_id: 7, name: "Trips" }] };
  const { folders } = withOthersChanges(edited, latest, creator, settings as AppSettings);
  expect(folders).toEqual(edited.folders);
});

it("a room that waited for the form builder comes back whole", () => {
  const room: EditedRoom = {
    ...filled({ name: "Fair", description: "<p>Stand</p>", folders: [{ folder_id: "_a", name: "Travel" }] }),
    page: 2,
    members: [{ type: "unknown", name: "guest@partner.test" }],
    options: { wiki_room: true, meta: { roomTab: "analytics" } },
    loop_icon: "data:image/png;base64,AA",
  };
  const waiting = cleanStateForSaving({}, room, true);
  expect(filled(waiting)).toEqual(room);
});

it.each<[string, EditedOptions["meta"], object]>([
  ["days while it is on", { auto_archive: { status: "active", days: "30" } }, { auto_archive: "30" }],
  ["false while it is off", { auto_archive: { status: "inactive", days: 60 } }, { auto_archive: false }],
  ["nothing without days", { auto_archive: { status: "active", days: "" } }, {}],
  ["false for a room that never chose", {}, { auto_archive: false }],
])("a save says of the archive: %s", (_, meta, sent) => {
  const { auto_archive } = cleanStateForSaving({}, { ...emptyRoom, options: { meta } }) as { auto_archive?: unknown };
  expect(auto_archive === undefined ? {} : { auto_archive }).toEqual(sent);
});

it("people are sent by their kinds: members, groups and addresses", () => {
  const selection = [
    { type: "users", user_id: 2 },
    { user_id: 3 },
    { type: "groups", id: "groups-12" },
    { type: "group", id: "7" },
    { type: "unknown", name: "guest@partner.test" },
  ];
  expect(idsOf(selection)).toEqual({ user_ids: "2,3", group_ids: "12,7", unknowns: "guest@partner.test" });
});

it("the first folder decides whether a room can be saved", () => {
  const folder = (name: string) => ({ folder_id: `_${name}`, name });
  const missing = (name: string, names: string[]) => missingIn({ ...emptyRoom, name, folders: names.map(folder) });
  expect(missing("", [])).toEqual(["Room Name", "At least one folder"]);
  expect(missing("Fair", ["", "Travel"])).toEqual(["At least one folder"]);
  expect(missing("Fair", ["Travel", ""])).toEqual([]);
});
