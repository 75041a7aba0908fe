/*
 * Checks a post's history, its readers, the reminder to those who have not read it, and the
 * acceptance of a policy by version. The times of creation and last edit are read from the stored
 * post, so the tests depend on the sample data but on no fixed time. Each test gets a new service,
 * because editing and reminding change it.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { askAs } from "../askAs.ts";
import { Service, type Sockets } from "../service.ts";

const report = 345;
const policy = 380;
let service: Service;

beforeEach(() => {
  service = new Service();
  service.sockets = { send: () => {} } as unknown as Sockets;
});

const ask = (user: string, method: string, path: string, fields?: Record<string, string>) =>
  askAs(service, user, method, path, fields);
const names = (people: { n: string }[]) => people.map(({ n }) => n);

it("the history keeps what each version said, by whom, and ends with the present one", async () => {
  await ask("rosa", "PATCH", `/posts/${report}`, { status: "visible", title: "Final report" });
  const { history } = await ask("peter", "GET", `/posts/${report}/history`);
  const seen = history.map((version: { title: string; display_user_name: string }) => [
    version.title,
    version.display_user_name,
  ]);
  expect(seen).toEqual([
    ["Report", "Ann Lee"],
    ["Quarterly report", "Ann Lee"],
    ["Quarterly report", "Ann Lee"],
    ["Final report", "Rosa Roem"],
  ]);
  // The second and third versions look the same here, so their ids have to tell them apart.
  expect(new Set(history.map(({ history_id }: { history_id: number }) => history_id)).size).toBe(4);
  // The content is JSON within a string and has to be parsed a second time.
  expect(JSON.parse(history[0].atoms[0].content)).toHaveProperty("image_url");
});

describe("the readers of a post", () => {
  it("are parted by its last edit, and leave the others unread", async () => {
    const { created, edited } = service.organisation.posts.get(report) ?? {};
    const viewed = await ask("peter", "GET", `/who_viewed/${report}?since=${created}&edit=${edited}`);
    // The latest readers come first, so the position of `after_user` is the number of those who
    // read the post since the edit: 7 of 12, which leaves 5 who saw only the earlier text.
    const before = viewed.views.findIndex(({ u }: { u: number }) => u === viewed.after_user);
    expect([viewed.total, before]).toEqual([12, 7]);
    const { views } = await ask("peter", "GET", `/unread/0/who_viewed/${report}?since=${created}`);
    // Nobody may stand in both lists.
    expect(names(views).filter((name) => names(viewed.views).includes(name))).toEqual([]);
    await ask("ann", "POST", `/renotify/${report}/notifications/0`);
    expect(service.outbox).toContainEqual(expect.objectContaining({ kind: "unread post", post_id: report }));
    // Being able to see the post is not enough to send reminders.
    expect(await ask("peter", "POST", `/renotify/${report}/notifications/0`)).toMatchObject({ status: 405 });
  });

  it("accept a policy in one of its versions", async () => {
    const { edited } = service.organisation.posts.get(policy) ?? {};
    const of = (list: string, query: string) => ask("alan", "GET", `/${list}/${policy}/viewer_input/1?${query}`);
    // The end is exclusive and the start inclusive, so an acceptance at the very moment of the
    // edit counts for the new version only.
    const first = await of("get_accepted", `start=0&end=${edited}`);
    expect(names(first.accepted)).toEqual(["Hannah Cole", "Kim Forty"]);
    expect((await of("get_accepted", `start=${edited}`)).accepted_count).toBe(3);
    // The two who accepted only the earlier version are among these 3; with the 3 above they make
    // up the room's 6 members.
    expect((await of("get_unaccepted", `start=${edited}`)).total).toBe(3);
  });
});
