// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from "vitest";
import { requestOrThrow } from "./request";

vi.mock("./request", () => ({ requestOrThrow: vi.fn() }));
// Everything but `reload` stays real, so the tests can check the keys that are actually stored.
vi.mock("./y/session", async (load) => ({ ...(await load<object>()), reload: vi.fn() }));

/**
 * "+", "%" and "=" would change their meaning in an address, so these values show whether the keys
 * are encoded.
 */
const max = { original_shared_key: "s+1", original_session_key: "k%1=", original_user_id: "6" };
const stored = () => ({ ...localStorage });

beforeEach(() => {
  // A page switches only once, so each test loads the module anew.
  vi.resetModules();
  window.ZELTO = {} as Zelto;
  localStorage.clear();
  sessionStorage.clear();
  // Each test starts in the middle of acting: the member's own keys are set aside, and s2 and k2
  // belong to somebody else.
  Object.assign(localStorage, { ...max, shared_key: "s2", session_key: "k2" });
});

it("a member who switches twice still returns to their own session", async () => {
  const { actAs, ownSession } = await import("./actAsMember");
  // The answer brings no original keys, so the switch must leave the stored ones untouched.
  vi.mocked(requestOrThrow).mockResolvedValue({ shared_key: "s3", session_key: "k3" });
  await actAs("7", `&isNative=1${ownSession()}`);
  expect(requestOrThrow).toHaveBeenLastCalledWith(
    "/su/7/sessions/0.json?no_location_forward=1&isNative=1" +
      "&original_shared_key=s%2B1&original_session_key=k%251%3D&original_user_id=6",
  );
  expect(stored()).toMatchObject({ ...max, shared_key: "s3", session_key: "k3" });
});

it("returns once, however often it is asked for, and takes all traces along", async () => {
  const { returnToSelf, isActing } = await import("./actAsMember");
  localStorage.setItem("tmpnativebackloadurl", "x");
  // The mock outlives the module reset, so earlier calls are wiped before they are counted.
  vi.mocked(requestOrThrow).mockClear().mockResolvedValue({ shared_key: "s+1", session_key: "k%1=" });
  // The first call marks the switch as begun before it waits for anything; the second finds that
  // mark and ends without a request.
  await Promise.all([returnToSelf(["tmpnativebackloadurl"]), returnToSelf()]);
  expect(requestOrThrow).toHaveBeenCalledOnce();
  expect(isActing()).toBe(false);
  // An exact comparison: a leftover original key or trace would fail it.
  expect(stored()).toEqual({ shared_key: "s+1", session_key: "k%1=" });
});
