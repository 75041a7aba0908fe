/*
 * Gives files to the field of a workbench page, by its input and by dropping, and compares what
 * the field shows with what it tells its form. The told entries pile up in one list through the
 * whole test, so the order of the steps decides what the last check expects.
 */
import type { Page } from "@playwright/test";
import { expect, test } from "./harness.ts";

const dot = "data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==";

/** Drops files on the field, one lot right after the other. */
const drop = (page: Page, ...lots: string[][]) =>
  page.locator(".dropzone").evaluate(
    async (zone, { lots, dot }) => {
      const picture = await (await fetch(dot)).blob();
      // Nothing is awaited between the lots, so the second drop arrives before the page can finish
      // reading the first.
      for (const names of lots) {
        const dataTransfer = new DataTransfer();
        for (const name of names) {
          dataTransfer.items.add(new File([picture], name, { type: name.endsWith(".gif") ? "image/gif" : "" }));
        }
        zone.dispatchEvent(new DragEvent("drop", { dataTransfer, bubbles: true, cancelable: true }));
      }
    },
    { lots, dot },
  );

test("a field for files shows a picture, or how many files there are, and tells its form", async ({
  page,
  workbench,
}) => {
  await workbench("files");
  const zone = page.locator(".dropzone");
  const told = page.getByRole("list", { name: "told" }).getByRole("listitem");
  await expect(zone).toHaveText("Drag files here");

  await page
    .getByLabel("Add attachment")
    .setInputFiles({ name: "a.pdf", mimeType: "application/pdf", buffer: Buffer.from("x") });
  await expect(zone).toHaveText("1 file");
  await expect(page.getByText("Add attachment")).toHaveCount(0);
  await drop(page, ["a.gif"]);
  await expect(zone.getByRole("img")).toHaveAttribute("src", dot);
  await drop(page, ["a.gif", "b.txt", "c.txt"]);
  await expect(zone).toHaveText("3 files");
  // The single file is still being read when the others come.
  await drop(page, ["late.gif"], ["b.txt", "c.txt"]);
  await expect(zone).toHaveText("2 files");
  // Gives the reading of late.gif time to end: if its result were still told, it would stand as an
  // extra entry in the list below.
  await page.waitForTimeout(200);
  await expect(told).toHaveText([
    "0",
    "1 application a.pdf",
    "1 application a.pdf data:applicati",
    "1 image a.gif",
    "1 image a.gif data:image/gif",
    "3 multi a.gif,b.txt,c.txt",
    "2 multi b.txt,c.txt",
  ]);
});
