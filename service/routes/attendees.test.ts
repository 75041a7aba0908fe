/*
 * Checks the lists of people invited to a post and the changes that its managers make to their
 * answers. Requests run against a new service each time, by default as Ann, who may manage the
 * meeting. Counts come from the replies, while changes are read from the stored post.
 */
import { beforeEach, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

const meeting = 361;
const kim = 40;
let service: Service;

beforeEach(() => {
  service = new Service();
});

const list = async (query: string, post = meeting, user = "ann", kind = "admin_get_list") =>
  askAs(service, user, "GET", `/${kind}/31/viewer_input/${post}.json?get_list_counts=1&${query}`);

/**
 * Without a value the body is empty, which is how a check-in is sent.
 */
const change = (path: string, value?: string, user = "ann") =>
  askAs(service, user, "PUT", `/${path}/viewer_input/${meeting}.json`, value ? { value_being_set: value } : {});

it("lists those who are invited in pages, with the counts of all", async () => {
  // With 70 attending and pages of 30, the page at offset 60 holds the last 10. The counts cover
  // all 120, whatever the page.
  const first = await list("value_looking_for=attending&limit=30&offset=0");
  const last = await list("value_looking_for=attending&limit=30&offset=60");
  expect(first.attendee_counts).toMatchObject({ all_count: 120, attending: 70, not_attending_count: 10 });
  expect([first.users_info.length, last.users_info.length]).toEqual([30, 10]);
});

it("names the answers as each list asks for them", async () => {
  const responses = async (query: string, post?: number, kind?: string) => {
    const { users_info } = await list(query, post, "sue", kind);
    // Repeated responses collapse, so a single name proves that nobody with another answer slipped
    // into the list.
    return [...new Set(users_info.map(({ response }: { response: unknown }) => response))];
  };
  expect(await responses("value_looking_for=not%20attending")).toEqual(["Not Attending"]);
  expect(await responses("value_looking_for=no_response")).toEqual(["No Response"]);
  expect(await responses("value_looking_for=pending", 371)).toEqual(["pending"]);
  expect(await responses("value_looking_for=Not%20Started", 460, "admin_assigned_list")).toEqual(["Not Started"]);
});

it("keeps a check-in until the answer is set again", async () => {
  // Looked up anew at each call, because a change may replace or remove the record.
  const ofKim = () => service.organisation.posts.get(meeting)?.answers.get(kim);
  await change(`check_in/${kim}`);
  expect(ofKim()).toMatchObject({ value: "Attending", checked_in: 1 });
  await change(`manage_attendees_update_status/${kim}`, "Attending");
  expect(ofKim()).toMatchObject({ value: "Attending", checked_in: 0 });
  // "No Response" is not stored as an answer: the record goes, and Kim counts as not having
  // answered.
  await change(`manage_attendees_update_status/${kim}`, "No Response");
  expect(ofKim()).toBeUndefined();
});

it("is for those who look after the post", async () => {
  // Peter is refused both reading the list and changing it.
  expect(await list("value_looking_for=all", meeting, "peter")).toMatchObject({ status: 405 });
  expect(await change(`check_in/${kim}`, undefined, "peter")).toMatchObject({ status: 405 });
});
