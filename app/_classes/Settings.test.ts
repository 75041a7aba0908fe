// @vitest-environment jsdom
import jQuery from "jquery";
import { expect, it, vi } from "vitest";
import { Settings } from "./Settings";

it("saves what is set in a record that was empty, however the service writes that", () => {
  const sent = vi.spyOn(jQuery, "ajax").mockReturnValue({} as JQuery.jqXHR);
  vi.stubGlobal("ZELTO", {
    clientSettings: Settings.read("[]"),
    store: { getState: () => ({ userSettings: { user_id: 5 } }) },
  });
  // `set` changes the record that `read` returned, and `save` hands that same record to the mocked
  // `ajax`.
  Settings.set("tutorials.w1", 1).save();
  const [{ data } = {}] = sent.mock.lastCall as unknown as [JQuery.AjaxSettings?];
  // `jQuery.param` walks a list by index, so a value set by name on `[]` would be missing here.
  expect(jQuery.param(data as object)).toContain(encodeURIComponent("settings[tutorials][w1]"));
});
