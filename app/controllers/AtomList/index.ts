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
  /** Where its files go; see `ZELTO.DropView`. */
  settingsName: string;
  dropZone?: string;
  /** Ends the addresses of uploads: what the files belong to. */
  atomUrlExtra: () => string;
  /** Ready when that is on the service. Files wait for it. */
  needHome: () => Promise<unknown>;
}

/** What the phone is asked for. */
type PhoneRequest = Pick<UploadFile, "nativeFunction" | "mediaType">;

const notAdded = "There was an error adding an attachment";

/** Milliseconds. */
const untilNextTry = 10_000;
const patience = 100;

/**
 * Attachments as they are edited, with the files that are on their way. "dirty" tells of every change, "unsent" that files
 * have to wait because what they belong to could not be saved.
 */
export class AtomList extends List<Atom> {
  static {
    AtomList.prototype.model = Atom;
    AtomList.prototype.comparator = "sort_index";
  }

  readonly fileSettingsName: string;
  /** What the files belong to, as the end of an address; known once it is on the service. */
  home = "";
  private readonly needHome: () => Promise<void>;
  /** Another one after each flush: what was waited for is gone. */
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
    // The framework says the same of its own sorting.
    this.on("sort", (moved: unknown) => moved instanceof Atom && this.keepOrder(moved));
    this.on("arrived", this.keepPlace);
    this.show(records);
  }

  /** Takes stored attachments. What the service could not read has no content. */
  show(records: AtomRecord[]): void {
    this.add(records.filter(({ content }) => !isEmpty(content)) as never);
  }

  /** 1: something was removed, and the service still has it. */
  get deleteWait(): Flag {
    return this.some(({ isLeaving }) => isLeaving) ? 1 : 0;
  }

  /** Whether there is something in it, or on its way. */
  get isFilled(): boolean {
    return this.some(({ isLeaving, file }) => !isLeaving && file?.status !== "error");
  }

  /** Nobody can bring back any more what was removed. */
  private settleRemovals(): void {
    for (const atom of this.models) atom.settleRemoval?.();
  }

  /** No file waits or is on its way. */
  private get isSent(): boolean {
    return ZELTO.DropView.queueFileCount(this.fileSettingsName) === 0;
  }

  /** Whether the service has all of it as it stands here. What is still missing is sent. */
  isSettled(): boolean {
    this.settleRemovals();
    if (!this.isSent) void this.sendFiles();
    return this.isSent && this.deleteWait === 0 && !this.some(({ unsaved }) => unsaved > 0);
  }

  /** Resolves when it is settled. Rejects when what it belongs to could not be saved. */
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
    // What comes next has another address: all that waits goes out now, or never.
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

  /** Files wait until what they belong to is on the service. */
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
    // Whoever publishes meanwhile does not wait for it.
    this.nextTry = setTimeout(() => this.isSent || void this.sendFiles(), untilNextTry);
    this.trigger("unsent");
  }

  /** Opens the phone's camera or library. What is taken there is uploaded at once. */
  async askPhone(variant: string, request: PhoneRequest): Promise<void> {
    const sayWait = setTimeout(() => modalMsg(t("please_wait")), patience);
    try {
      await this.needHome();
    } catch {
      // It has been said that it could not be saved.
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

  /** The page has the new order: only the place of what was moved is sent. */
  private keepOrder(moved: Atom): void {
    const shown = this.$el.children(".dropListItem").toArray();
    const order = shown.flatMap(({ dataset }) => this.get(dataset.cid ?? "") ?? []);
    if (order.every((atom, index) => atom === this.at(index))) return;
    for (const [sort_index, atom] of order.entries()) atom.set({ sort_index });
    this.sort({ silent: true });
    this.sendPlace(moved);
  }

  /** The service puts each file behind those that it has: one that came later than those below it has to go before them. */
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
