// @vitest-environment jsdom
import type { AtomShown } from "app/_templates/post-view/atoms/atomViewFiles";
import type { Atom, AtomContent } from "app/types/posts";
import jQuery from "jquery";
import { beforeEach, expect, it, vi } from "vitest";
import { AtomView } from ".";
import { courseAddress } from "./openCourse";

const cdn = "https://cdn.test";

beforeEach(() => {
  // A new stub for each test, so the window width that one test sets does not reach the next. `t`
  // hands back its phrase, which is why the tests below expect keys such as "video_processing".
  vi.stubGlobal("ZELTO", {
    appSettings: { cdn_url: cdn },
    appView: { width: 1300 },
    ___: { t: (phrase: string) => phrase },
  });
});

function draw(
  module_type: Atom["module_type"],
  content: AtomContent,
  more: Partial<AtomShown> = {},
  fieldOptions = {},
) {
  // `more` is spread last, so a test can replace any of the defaults. Only `getHTML` is called,
  // never `afterRender`, so no course or film is started. A type without a view leaves the div
  // empty.
  const data = { atom_id: 7, post_id: 3, module_type, note: "", content, ...more } as AtomShown;
  const View = AtomView[module_type];
  return jQuery("<div>").html(View ? new View({ data, fieldOptions }).getHTML() : "");
}

// The picture is 1000 by 500. From a window of 516 pixels up it is 515 wide, and 257.5 rounds to a
// height of 258; a window of 515 gives 498, which is 17 less. The source is asked for at twice the
// shown size, 1030x516, but a GIF keeps its own address, even with its ending in capitals.
it.each([
  // window, file, shown as, from
  [1300, "pics/a.jpg", [515, 258], "pics/a_1030x516.jpg"],
  [516, "pics/a.jpg", [515, 258], "pics/a_1030x516.jpg"],
  [515, "pics/a.jpg", [498, 249], "pics/a_996x498.jpg"],
  [1300, "pics/a.GIF", [515, 258], "pics/a.GIF"],
])("shows a picture in a window of %i pixels: %s", (width, image_url, size, source) => {
  Object.assign(ZELTO.appView, { width });
  const picture = draw("images", { image_url, width: 1000, height: 500 });
  const image = picture.find("img");
  expect([Number(image.attr("width")), Number(image.attr("height"))]).toEqual(size);
  expect(image.attr("src")).toBe(`${cdn}/${source}`);
  expect(picture.find(".atomImages").data("original")).toBe(`${cdn}/${image_url}`);
});

// A docx opens only if it has a `viewable_pdf`, while a pdf needs just `showPreview`. Opening adds
// a second button to the download, and `hideDownload` leaves none.
it.each([
  ["pdf", {}, { showPreview: 1 }, "1", 2],
  ["docx", { viewable_pdf: "a.pdf" }, { showPreview: 1 }, "1", 2],
  ["docx", {}, { showPreview: 1 }, "0", 1],
  ["pdf", {}, { showPreview: 0 }, "0", 1],
  ["pdf", {}, { hideDownload: 1 }, "0", 0],
] as const)("offers what can be done with a file: %s %o %o", (file_extension, content, flags, opens, buttons) => {
  const row = draw("files", { file_name: "<b>a", file_extension, ...content }, flags);
  expect(row.find(".fileAtomInfo").attr("data-id")).toBe(opens);
  expect(row.find("button")).toHaveLength(buttons);
  // Unescaped, the name would become a tag and its text would read "a".
  expect(row.find(".fileAtomName").text()).toBe("<b>a");
});

// A missing `show_download` counts as on; only 0 turns it off.
it.each([
  ["nothing is said", {}, ["download", "video_view_stats"]],
  ["the author offers nothing", { show_download: 0 }, []],
  [
    "all",
    { embed_video_code: "<i>", show_download: 1, show_view_report: "/r" },
    ["embed", "download", "video_view_stats"],
  ],
] as const)("offers the tools of a film where %s", (_, content, tools) => {
  const texts = draw("videos", content)
    .find(".vidTool")
    .map((_index, tool) => tool.textContent);
  expect(texts.get()).toEqual(tools);
});

it.each([
  [2, "video_processing"],
  [3, "video_error"],
  [undefined, "video_error"],
])("says how far a film is after %s attempts", (ffmpeg_retry_count, text) => {
  const film = draw("videos", { processing: 1 }, { ffmpeg_retry_count });
  expect(film.text().trim()).toBe(text);
  // The ids end in the `atom_id` of `draw`, 7: no player is drawn before the film is ready.
  expect(film.find("#vid7, #vT7")).toHaveLength(0);
});

it("frames a course unless its field says otherwise, and draws no links", () => {
  const course = { scorm_folder_url: "courses/a" };
  expect(draw("files", course).find("iframe")).toHaveLength(1);
  expect(draw("files", course, {}, { scormHideIframe: 1 }).find("iframe")).toHaveLength(0);
  expect(draw("urls", {}).html()).toBe("");
});

// The alias stands in only if both names are blank. With one name the joining space stays, as
// "%20".
it.each([
  ["Ann", "Lee", "Ann%20Lee"],
  ["Ann", "", "Ann%20"],
  ["", "", "ann"],
])("names the student of a course: %s %s", (first_name, last_name, name) => {
  const atom = { atom_id: 7, content: { scorm_folder_url: "a&b" } } as Atom;
  const address = courseAddress(atom, { first_name, last_name, alias: "ann", user_id: 12 });
  // The "&" of the folder must arrive as "%26", or it would begin another parameter.
  expect(address).toContain(`/views?scorm_frame=1&courseId=7&studentName=${name}&studentId=12&courseDirectory=a%26b&`);
});
