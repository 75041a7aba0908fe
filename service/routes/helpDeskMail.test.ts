/*
 * Checks who may change the list of blocked senders and the address of a folder. A refused request
 * shows up as status 405 in the answer.
 */
import { beforeEach, expect, test } from "vitest";
import { askAs } from "../askAs.ts";
import { Service } from "../service.ts";

let service: Service;
beforeEach(() => {
  service = new Service();
});

test("only administrators of the app keep senders out", async () => {
  const email = JSON.stringify({ email: "ex.com" });
  for (const [method, path] of [
    ["GET", "/blacklist.json"],
    ["POST", "/add/1/blacklist.json"],
  ] as const) {
    expect(await askAs(service, "peter", method, path, method === "POST" ? email : undefined)).toMatchObject({
      status: 405,
    });
  }
  await askAs(service, "alan", "POST", "/add/1/blacklist.json", email);
  // The same address is sent a second time, and the length shows that it was not added again. The
  // count includes entries that a new Service starts with.
  const { blacklist } = await askAs(service, "alan", "POST", "/add/1/blacklist.json", email);
  expect(Object.keys(blacklist)).toHaveLength(3);
});

test("a folder's address is settled by who administers its room, and by nobody from another room", async () => {
  const meta = JSON.stringify({ meta: { inbound_email_address: "help@org.com" } });
  const save = (user: string, path: string) => askAs(service, user, "PUT", path, meta);
  expect(await save("peter", "/loops/15/folders/1501.json")).toMatchObject({ status: 405 });
  // Folder 102 is not in room 15. The next line shows that tina may change folders there, so it is
  // the folder that causes this refusal.
  expect(await save("tina", "/loops/15/folders/102.json")).toMatchObject({ status: 405 });
  expect(await save("tina", "/loops/15/folders/1501.json")).toMatchObject({ status: 200 });
  expect(service.organisation.folders.get(1501)?.meta).toEqual({ inbound_email_address: "help@org.com" });
});
