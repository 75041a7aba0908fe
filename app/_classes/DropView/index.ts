import type { Handlers } from "app/_classes/View";
import { flags, isInShell } from "app/_helpers/y/platform";
import { isSameSession } from "app/_helpers/y/session";
import { droppedAddress, droppedFiles, fileNameOf } from "./dropped";
import { PhoneUploads } from "./PhoneUploads";
import { drawPreview, loadPicture } from "./preview";
import type { UploadFile, UploadSettings } from "./settings";

/** The size in bytes above which pictures get no preview. */
const largestPreview = 5 * 2 ** 20;

const textFields = "input, textarea";
const richText = "[contenteditable=true]";

type Drag = JQuery.TriggeredEvent;

const dataOf = ({ originalEvent }: Drag) => (originalEvent as DragEvent | undefined)?.dataTransfer;

/** All uploads of classic screens: files that are chosen, dropped, pasted or taken with the phone's camera. */
export class DropView extends PhoneUploads {
  /** True while somebody is choosing members: texts that are pasted then are no attachments. */
  disabled = false;

  private input?: HTMLInputElement;
  private dragSource?: Element | undefined;

  constructor() {
    super({ el: "#postEditorMain" });
    window.addEventListener("beforeunload", (event) => {
      // The service takes nothing in an ended session, and a desktop shell would stay open without a question.
      if (this.isBusy() && isSameSession() && !isInShell()) event.preventDefault();
    });
  }

  override handlers(): Handlers {
    return {
      ...super.handlers(),
      dragstart: ({ target }) => {
        this.dragSource = target;
      },
      dragenter: this.allowDrop,
      dragover: this.allowDrop,
      drop: (event) => void this.drop(event),
    };
  }

  // Choosing

  openFileBrowser(name: string, variant?: string): void {
    const { browseMimes = "", maxFiles, maxDrop } = this.getSettings(name, variant);
    const input = document.createElement("input");
    Object.assign(input, { type: "file", accept: browseMimes, hidden: true });
    input.multiple = !flags.isNative && maxFiles !== 1 && maxDrop !== 1;
    input.addEventListener("change", () => {
      for (const file of input.files ?? []) this.addFile(file, name, variant);
    });
    this.input?.remove();
    this.input = input;
    document.body.append(input);
    input.click();
  }

  // Dropping and pasting

  /** Texts can be dropped into any field. A file that the browser handles itself would open in place of the app. */
  private allowDrop(event: Drag): void {
    const isFile = dataOf(event)?.types.includes("Files");
    if (isFile || !event.target.closest(`${textFields}, ${richText}`)) event.preventDefault();
  }

  private async drop(event: Drag): Promise<void> {
    const { dragSource } = this;
    this.dragSource = undefined;
    const data = dataOf(event);
    const target: Element = event.target;
    const text = data?.getData("text") ?? "";
    if (!data || (text && this.isForText(target, text))) return;
    event.preventDefault();
    const zone = target.closest<HTMLElement>(".dropZone");
    if (!zone || (text && target.closest(textFields))) return;
    const { dropZoneSettingsName: name = "", dropZoneSubSettingsName: variant } = zone.dataset;
    const settings = this.getSettings(name, variant);
    if (!settings.active) return;
    if (!text) await this.addDropped(data, settings, name, variant);
    // A picture that is dragged within its own list is no new one.
    else if (!dragSource?.closest(settings.dropZone)) {
      const address = droppedAddress(text, data.getData("text/html"));
      if (address) this.addAddress({ url: address, name: fileNameOf(address) }, name, variant, settings.paramName);
    }
  }

  /** Whether the browser or the rich-text editor handles a dropped text, as when a text is moved within a field. */
  private isForText(target: Element, text: string): boolean {
    if (target.closest(richText)) return true;
    return target.closest(textFields) !== null && !text.startsWith("http");
  }

  private async addDropped(
    data: DataTransfer,
    { maxDrop }: UploadSettings,
    name: string,
    variant?: string,
  ): Promise<void> {
    const limit = maxDrop ? maxDrop - this.queueFileCount(name, ["uploading"]) : Number.POSITIVE_INFINITY;
    for await (const file of droppedFiles(data, limit)) this.addFile(file, name, variant);
  }

  /** Adds a file that is given by its address. The service fetches it itself. */
  private addAddress(
    { url, ...file }: { url: string; name?: string; type?: string },
    name: string,
    variant?: string,
    field?: string,
  ): void {
    const params = { url, ...(field && { [field]: url }) };
    this.addFile({ name: "file", type: "image/url", ...file, size: 0, params }, name, variant);
  }

  /** Adds a file for other code: a pasted picture, a file, or an address. */
  manualDrop(
    item: File | string | { url: string; name?: string; type?: string },
    name: string,
    variant?: string,
  ): void {
    if (this.disabled || !this.getSettings(name, variant).active) return;
    if (item instanceof File) this.addFile(item, name, variant);
    else this.addAddress(typeof item === "string" ? { url: item } : item, name, variant);
  }

  // Previews

  /** Puts a small picture of the file into its row. */
  async createThumbnail(file: UploadFile): Promise<void> {
    const { thumbsOn, thumbWidth, thumbHeight } = this.getSettings(file.settingsName, file.subSetting);
    if (flags.isNative || !thumbsOn || !file.type.includes("image") || file.size > largestPreview) return;
    const source = file instanceof Blob ? file : `/views?imgurl=${encodeURIComponent(String(file.params?.url))}`;
    try {
      const picture = await loadPicture(source);
      Object.assign(file, { width: picture.naturalWidth, height: picture.naturalHeight });
      const preview = drawPreview(picture, { width: thumbWidth, height: thumbHeight });
      document.getElementById(`img${file.uploadId}`)?.replaceChildren(preview);
    } catch {
      // The browser cannot draw this picture: the row shows the kind of the file instead.
    }
  }
}

declare global {
  interface Zelto {
    DropView: DropView;
  }
}
