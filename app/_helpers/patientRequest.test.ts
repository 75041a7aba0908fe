// @vitest-environment jsdom
import { expect, it, vi } from "vitest";
import { patientRequest } from "./patientRequest";

// Replaces the real 30 seconds, so that the test ends quickly.
vi.mock("./patience", () => ({ patience: 20 }));

it("gives up a connection that stays silent", async () => {
  // This request never gets an answer; it rejects only when its signal aborts.
  const silence = (_address: string, { signal }: RequestInit) =>
    new Promise((_, reject) => signal?.addEventListener("abort", () => reject(signal.reason)));
  vi.stubGlobal("fetch", silence);
  await expect(patientRequest("PATCH", "/posts/345", {})).rejects.toThrow();
});
