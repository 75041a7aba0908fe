import { List, type ListOptions } from "app/_classes/DropList/List";
import type { UploadFile } from "app/_classes/DropView/settings";
import { getMainDomain } from "app/_helpers/y/session";
import type { Flag } from "app/types/flags";
import type { Atom as AtomRecord } from "app/types/posts";
import { Atom } from "./Atom";
import "app/_css/post-edit/atoms.css";

interface AtomListOptions extends ListOptions {
  /** Where its files go; see `ZELTO.DropView`. */
  settingsName: string;
  dropZone?: string;
  /** Ends the addresses of uploads: what the files belong to. */
  atomUrlExtra: () => string;
}

/** Attachments as they are edited, with the files that are on their way. "dirty" tells of every change. */
export class AtomList extends List<Atom> {
  static {
    AtomList.prototype.model = Atom;
    AtomList.prototype.comparator = "sort_index";
  }

  readonly fileSettingsName: string;

  constructor(records: AtomRecord[], { settingsName, dropZone = "", atomUrlExtra, ...options }: AtomListOptions) {
    super(records, options);
    this.fileSettingsName = settingsName;
    const addressOf = (kind: string) => () => `${getMainDomain()}/${kind}?visible=1${atomUrlExtra()}`;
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
    this.on("sort", (moved?: unknown) => moved instanceof Atom && this.keepOrder(moved));
    this.on("arrived", this.keepPlace);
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
  settleRemovals(): void {
    for (const atom of this.models) atom.settleRemoval?.();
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
    super.flushList();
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
