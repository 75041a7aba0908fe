import type { Locator } from "@playwright/test";

/** A picture of one pixel. */
export const pixel = Buffer.from(
  "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8DwHwAFBQIAX8jx0gAAAABJRU5ErkJggg==",
  "base64",
);

export const picture = (name: string) => ({ name, mimeType: "image/png", buffer: pixel });

/** Presses a button that asks for a file of the device, and chooses this one. */
export async function chooseFile(button: Locator, file: ReturnType<typeof picture>): Promise<void> {
  const choosing = button.page().waitForEvent("filechooser");
  await button.click();
  await (await choosing).setFiles(file);
}

/** Pastes texts, by their types, and pictures, by their names. Says whether the page around heard of it as well. */
export const paste = (target: Locator, texts: Record<string, string>, ...pictures: string[]) =>
  target.evaluate(
    (element, clipboard) => {
      const clipboardData = new DataTransfer();
      for (const [type, text] of Object.entries(clipboard.texts)) clipboardData.setData(type, text);
      for (const name of clipboard.pictures) clipboardData.items.add(new File(["x"], name, { type: "image/png" }));
      let isHeard = false;
      document.body.addEventListener("paste", () => (isHeard = true), { once: true });
      element.dispatchEvent(new ClipboardEvent("paste", { bubbles: true, cancelable: true, clipboardData }));
      return isHeard;
    },
    { texts, pictures },
  );
