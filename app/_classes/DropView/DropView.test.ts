// @vitest-environment jsdom
import { expect, it } from "vitest";
import { droppedAddress, droppedFiles, fileNameOf } from "./dropped";
import { partFor } from "./preview";
import { uploadTarget } from "./send";

const app = "https://files.acme.test";

it.each<[string, string, string | false, string, string]>([
  [`${app}/atoms?visible=1&post_id=5`, "atom", false, `${app}/atoms.json?visible=1&post_id=5`, "atom"],
  [`${app}/files?visible=1`, "file", false, `${app}/files.json?visible=1`, "file"],
  ["/members/7", "user_avatar_src", false, "/members/7.json", "user_avatar_src"],
  ["/x.json?next=a?b", "file", false, "/x.json?next=a?b", "file"],
  // For the shells the service takes files at the address for pictures.
  [`${app}/files?visible=1&name=files`, "file", app, `${app}/atoms.json?visible=1&name=files`, "atom"],
  ["/files?a=1", "file", app, `${app}/atoms.json?a=1`, "atom"],
  ["/loops/3", "loop_icon", app, `${app}/loops/3.json`, "loop_icon"],
])("%s with %s in the shell of %s goes to %s as %s", (url, name, domain, address, paramName) => {
  expect(uploadTarget(url, name, domain)).toEqual({ address, paramName });
});

it.each([
  ["smaller than its box", [150, 150], [0, 0, 150, 150], [150, 150]],
  ["narrower than its box", [150, 900], [0, 0, 150, 900], [150, 900]],
  ["wider", [400, 200], [100, 0, 200, 200], [200, 200]],
  ["higher", [400, 1000], [0, 300, 400, 400], [200, 200]],
])("the preview of a picture that is %s", (_, [width = 0, height = 0], [x, y, w, h], [drawnWidth, drawnHeight]) => {
  const drawn = { width: drawnWidth, height: drawnHeight };
  expect(partFor({ width, height }, { width: 200, height: 200 })).toEqual({ x, y, width: w, height: h, drawn });
});

it.each([
  ["https://a.test/page", '<img alt="" src="https://a.test/pics/b.png">', "https://a.test/pics/b.png", "b.png"],
  ["https://a.test/", "<a>a</a>", "https://a.test/", "file"],
  ["some words", "<img src=x>", undefined, undefined],
])("what is dragged from another page as %s", (text, markup, address, name) => {
  expect(droppedAddress(text, markup)).toBe(address);
  if (address) expect(fileNameOf(address)).toBe(name);
});

/** A dropped folder as browsers give it: its entries come in pieces, and the last piece is empty. */
function folder(name: string, ...pieces: object[][]) {
  const createReader = () => {
    const left = [...pieces, []];
    return { readEntries: (take: (entries: object[]) => void) => take(left.shift() ?? []) };
  };
  return { name, isDirectory: true, createReader };
}

const file = (name: string) => ({ name, file: (take: (file: File) => void) => take(new File([], name)) });
const item = (entry: object) => ({
  kind: "file",
  webkitGetAsEntry: () => entry,
  getAsFile: () => new File([], "alone"),
});

it("a dropped folder gives all its files, whatever the limit for single ones", async () => {
  const tree = folder("top", [file("a.txt"), file(".hidden")], [folder("d", [file("b.txt")])]);
  const dropped = { items: [item(tree), item({}), item({})] } as unknown as DataTransfer;
  const found: string[] = [];
  for await (const each of droppedFiles(dropped, 1)) found.push((each as { fullPath?: string }).fullPath ?? each.name);
  expect(found).toEqual(["top/a.txt", "top/d/b.txt", "alone"]);
});
