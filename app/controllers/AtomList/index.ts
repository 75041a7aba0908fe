import { List, type ListOptions } from "app/_classes/DropList/List";
import type { UploadFile } from "app/_classes/DropView/settings";
import { t } from "app/_helpers/translator";
import { errorMsg, modalMsg } from "app/_helpers/y/feedback";
import { getMainDomain } from "app/_helpers/y/session";
import type { Flag } from "app/types/flags";
import type { Atom as AtomRecord } from "app/types/posts";
import { delay } from "es-toolkit";
import { isEmpty } from "underscore";
import { Atom } from "./Atom";
import "app/_css/post-edit/atoms.css";

interface AtomListOptions extends ListOptions {
  /** The name of the list's upload settings in `ZELTO.DropView`. */
  settingsName: string;
  dropZone?: string;
  /** The end of an upload's address, which names the post or comment that the files belong to. */
  atomUrlExtra: () => string;
  /** Resolves when the service has that post or comment. Files are not sent before. */
  needHome: () => Promise<unknown>;
}

/** Which of the phone's pickers to open, and for which kind of media. */
type PhoneRequest = Pick<UploadFile, "nativeFunction" | "mediaType">;

const notAdded = "There was an error adding an attachment";

/** In milliseconds. */
const untilNextTry = 10_000;
const patience = 100;

/**
 * The attachments of a post or comment while they are edited, with the files that are being uploaded. "dirty" tells of
 * every change, "unsent" that files have to wait because the post or comment could not be saved.
 */
export class AtomList extends List<Atom> {
  static {
    AtomList.prototype.model = Atom;
    AtomList.prototype.comparator = "sort_index";
  }

  readonly fileSettingsName: string;
  /** The end of an upload's address. Empty until the service has the post or comment. */
  home = "";
  private readonly needHome: () => Promise<void>;
  /** Identifies the current wait for `needHome`. A wait that began before the list was flushed has no effect. */
  private waiting?: object | undefined;
  private nextTry?: ReturnType<typeof setTimeout>;

  constructor(
    records: AtomRecord[],
    { settingsName, dropZone = "", atomUrlExtra, needHome, ...options }: AtomListOptions,
  ) {
    super([], options);
    this.fileSettingsName = settingsName;
    this.needHome = async () => {
      await needHome();
      this.home = atomUrlExtra();
    };
    const addressOf = (kind: string) => () => `${getMainDomain()}/${kind}?visible=1${this.home}`;
    const { DropView } = ZELTO;
    DropView.addSettings(settingsName, {
      dropZone,
      browseMimes: "*",
      url: addressOf("atoms"),
      paramName: "atom",
      subSettings: {
        images: { browseMimes: "image/*" },
        files: { paramName: "file", url: addressOf("files") },
        videos: { browseMimes: "video/mp4,video/x-m4v,video/*" },
      },
    });
    this.listenTo(DropView, `${settingsName}:added`, this.addFile);
    this.listenTo(DropView, `${settingsName}:incomplete`, () => errorMsg(notAdded));
    // The framework also triggers "sort", with other arguments, whenever it sorts the collection itself.
    this.on("sort", (moved: unknown) => moved instanceof Atom && this.keepOrder(moved));
    this.on("arrived", this.keepPlace);
    this.show(records);
  }

  /** Adds stored attachments. Files that the service could not read have no content, and are left out. */
  show(records: AtomRecord[]): void {
    this.add(records.filter(({ content }) => !isEmpty(content)) as never);
  }

  /** 1 while the service still has an attachment that was removed here. */
  get deleteWait(): Flag {
    return this.some(({ isLeaving }) => isLeaving) ? 1 : 0;
  }

  /** Whether the list has an attachment, or a file that is being uploaded. */
  get isFilled(): boolean {
    return this.some(({ isLeaving, file }) => !isLeaving && file?.status !== "error");
  }

  /** Makes all removals final: they cannot be undone any more. */
  private settleRemovals(): void {
    for (const atom of this.models) atom.settleRemoval?.();
  }

  /** True when no file waits or is being uploaded. */
  private get isSent(): boolean {
    return ZELTO.DropView.queueFileCount(this.fileSettingsName) === 0;
  }

  /** Whether the service has the attachments as they are shown here. Files that still wait are sent. */
  isSettled(): boolean {
    this.settleRemovals();
    if (!this.isSent) void this.sendFiles();
    return this.isSent && this.deleteWait === 0 && !this.some(({ unsaved }) => unsaved > 0);
  }

  /** Resolves when the service has all changes. Rejects when the post or comment could not be saved. */
  async settle(): Promise<void> {
    const unsent = new AbortController();
    const giveUp = () => unsent.abort();
    this.once("unsent", giveUp);
    try {
      while (!this.isSettled()) await delay(patience, unsent);
    } finally {
      this.off("unsent", giveUp);
    }
  }

  override redraw(): this {
    this.settleRemovals();
    super.redraw();
    for (const atom of this.models) this.showFile(atom);
    ZELTO.hooks.trigger("atomList", "redraw", this.models);
    return this;
  }

  override flushList(): void {
    this.settleRemovals();
    // The list is about to show another post's attachments, so files that still wait are sent now or never.
    if (this.home) ZELTO.DropView.processQueue(this.fileSettingsName, Number.POSITIVE_INFINITY);
    else if (!this.isSent) errorMsg(notAdded);
    this.home = "";
    this.waiting = undefined;
    clearTimeout(this.nextTry);
    super.flushList();
  }

  override cleanup(): void {
    super.cleanup();
    ZELTO.DropView.cleanup(this.fileSettingsName);
  }

  // Files

  private addFile(file: UploadFile): void {
    const { DropView } = ZELTO;
    const { isFieldItem } = DropView.getSettings(file.settingsName, file.subSetting);
    if (isFieldItem) {
      isFieldItem.addedFile(file);
    } else {
      const { uploadId, name } = file;
      const atom = new Atom({ uploadId, name, sort_index: (this.last()?.get("sort_index") ?? -1) + 1 });
      atom.follow(file);
      this.add(atom);
      atom.render();
      this.showFile(atom);
    }
    this.trigger("dirty");
    void this.sendFiles();
  }

  /** Sends the waiting files as soon as the service has the post or comment that they belong to. */
  private async sendFiles(): Promise<void> {
    if (this.waiting) return;
    clearTimeout(this.nextTry);
    const waiting = {};
    this.waiting = waiting;
    const [result] = await Promise.allSettled([this.home || this.needHome()]);
    if (waiting !== this.waiting) return;
    this.waiting = undefined;
    if (result.status === "fulfilled") {
      ZELTO.DropView.processQueue(this.fileSettingsName);
      return;
    }
    // Publishing does not wait for the next try: "unsent" stops it.
    this.nextTry = setTimeout(() => this.isSent || void this.sendFiles(), untilNextTry);
    this.trigger("unsent");
  }

  /** Opens the phone's camera or library. Files that are chosen there are uploaded at once. */
  async askPhone(variant: string, request: PhoneRequest): Promise<void> {
    const sayWait = setTimeout(() => modalMsg(t("please_wait")), patience);
    try {
      await this.needHome();
    } catch {
      // The member was already told that saving failed.
      return;
    } finally {
      clearTimeout(sayWait);
      modalMsg();
    }
    const { DropView } = ZELTO;
    DropView.nativeRequestFile(DropView.getReferenceNumber(this.fileSettingsName, variant, request));
  }

  private showFile(atom: Atom): void {
    if (!atom.file) return;
    atom.showProgress();
    void ZELTO.DropView.createThumbnail(atom.file);
  }

  // Order

  /** Takes over the new order from the page. Only the place of the attachment that was moved is sent. */
  private keepOrder(moved: Atom): void {
    const shown = this.$el.children(".dropListItem").toArray();
    const order = shown.flatMap(({ dataset }) => this.get(dataset.cid ?? "") ?? []);
    if (order.every((atom, index) => atom === this.at(index))) return;
    for (const [sort_index, atom] of order.entries()) atom.set({ sort_index });
    this.sort({ silent: true });
    this.sendPlace(moved);
  }

  /** The service puts each new file last. If files further down arrived before this one, it has to be moved up. */
  private keepPlace(arrived: Atom): void {
    if (this.neighbours(arrived).next) this.sendPlace(arrived);
  }

  private neighbours(atom: Atom): { next?: Atom | undefined; previous?: Atom | undefined } {
    const place = this.indexOf(atom);
    const isThere = (other: Atom) => !other.isNew() && !other.isLeaving;
    return { next: this.slice(place + 1).find(isThere), previous: this.slice(0, place).findLast(isThere) };
  }

  private sendPlace(atom: Atom): void {
    const { next, previous } = this.neighbours(atom);
    if (atom.isNew()) return;
    if (next) void atom.saveChange({ sort_before: Number(next.id) });
    else if (previous) void atom.saveChange({ sort_after: Number(previous.id) });
  }
}
