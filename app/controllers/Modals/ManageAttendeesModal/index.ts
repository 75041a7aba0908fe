import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import "app/_css/post-view/events-manage-attendees.css";
import type { Page } from "app/_components/Lists/Pages";
import { Latest } from "app/_helpers/Latest";
import { requestOrThrow } from "app/_helpers/request";
import { flags } from "app/_helpers/y/platform";
import { manageAttendeesDialog, manageAttendeesRow } from "app/_templates/post-view/admin/manageAttendees";
import { listInPages } from "app/controllers/PostView/people/listInPages";
import type { Flag } from "app/types/flags";
import type { ViewerAnswer } from "app/types/posts";
import { ModalView } from "../ModalView";
import { chosenOf, type Filter, type Kind, kinds, leavesOutDisabled } from "./kinds";

interface Attendee {
  user_id: number;
  /** If the name is a single blank, the alias is shown. */
  display_user_name: string;
  alias: string;
  status: "active" | "disabled";
  response: ViewerAnswer;
  checked_in: Flag;
}

interface AttendeeListReply {
  users_info: Attendee[];
  attendee_counts: Record<string, number>;
}

const pageSize = 30;

/**
 * The members whom a post concerns, by their answers. Those who manage the post can set each answer, and check in the
 * visitors of an event. Each opening has its own instance.
 */
export class ManageAttendeesModal extends ModalView {
  type: keyof typeof kinds = "event";
  /** The id of the chosen filter. */
  curFilter = "mAAll";
  private searched = "";
  private readonly listing = new Latest();
  /** The service's records of the members, by their ids. */
  private readonly attendees = new Map<string, Attendee>();
  /**
   * Members whose answers were changed since the list was loaded. The service may no longer include them in this list.
   */
  private readonly moved = new Set<string>();
  private readonly post = ZELTO.postView?.model.attributes ?? {};
  private underWay = 0;
  private hasChanged = false;

  override handlers() {
    return {
      ...super.handlers(),
      "tap .mAFilter": ({ currentTarget }: JQuery.TriggeredEvent) => this.chooseFilter(currentTarget.id),
      "change .mADropFilter": ({ currentTarget }: JQuery.TriggeredEvent) => this.chooseFilter(currentTarget.value),
      "input #mASearchBarBox input": this.search,
      "change .mAStatus": this.changeStatus,
      "change .mACheck": this.checkIn,
      "tap #mAClose": this.close,
      ...this.closingAtVeil("#manageAttendeesModalContainer"),
    };
  }

  private get kind(): Kind {
    return kinds[this.type];
  }

  start(type: keyof typeof kinds): void {
    this.type = type;
    const { title, filters, hasCheckIn } = this.kind;
    this.open(manageAttendeesDialog(title, filters, hasCheckIn, flags.isNative), "auto");
    this.showList();
  }

  private chooseFilter(id: string): void {
    this.curFilter = id;
    this.$(".mADropFilter").val(id);
    for (const tab of this.$(".mAFilter")) {
      tab.classList.toggle("selected", tab.id === id);
      tab.setAttribute("aria-pressed", String(tab.id === id));
    }
    this.showList();
  }

  private search({ currentTarget }: JQuery.TriggeredEvent): void {
    this.searched = currentTarget.value;
    this.showList();
  }

  /** Loads the list for the present filter and text. An earlier request is ended. */
  private showList(): void {
    const [box] = this.$("#manageAttendeesBodyList");
    const filter = this.kind.filters.find(({ id }) => id === this.curFilter);
    if (!box || !filter) return;
    const leftOut = new Set<number>();
    this.moved.clear();
    const source = {
      load: (offset: number, signal: AbortSignal) => this.load(filter, leftOut, offset, signal),
      keyOf: ({ user_id }: Attendee) => user_id,
      row: (attendee: Attendee) => (leftOut.has(attendee.user_id) ? "" : this.drawRow(attendee)),
      whenEmpty: t("no_results"),
      listId: "mAList",
    };
    listInPages(box, source, this.listing.next());
  }

  private async load(
    { value, label, count, narrowCount }: Filter,
    leftOut: Set<number>,
    offset: number,
    signal: AbortSignal,
  ): Promise<Page<Attendee>> {
    const { loop_id, post_id } = this.post;
    const query = new URLSearchParams({
      limit: String(pageSize),
      // The members after those who left the list have moved up. A member who is loaded twice is drawn once.
      offset: String(Math.max(0, offset - this.moved.size)),
      get_list_counts: "1",
      value_looking_for: value,
      filter: this.searched,
      for_display_name: label,
    });
    const path = `/${this.kind.listPath}/${loop_id}/viewer_input/${post_id}.json`;
    const reply = await requestOrThrow<AttendeeListReply>(`${path}?${query}`, { signal });
    if (offset === 0) {
      const key = (this.$(".mADropFilter").is(":visible") && narrowCount) || count;
      const disabled = leavesOutDisabled(key) ? reply.users_info.filter(({ status }) => status === "disabled") : [];
      for (const { user_id } of disabled) leftOut.add(user_id);
      const smart_count = Number(reply.attendee_counts[key] ?? 0) - disabled.length;
      this.$("#mACount").text(t("smart_members", { smart_count }));
    }
    return { items: reply.users_info, hasMore: reply.users_info.length > 0 };
  }

  private drawRow(attendee: Attendee) {
    const { user_id, display_user_name, alias, status, response, checked_in } = attendee;
    const { choices, hasCheckIn } = this.kind;
    const id = String(user_id);
    this.attendees.set(id, attendee);
    return manageAttendeesRow({
      id,
      name: display_user_name?.trim() ? display_user_name : alias,
      isDisabled: status === "disabled",
      choices,
      chosen: chosenOf(this.kind, response),
      isCheckedIn: hasCheckIn ? Number(checked_in) === 1 : undefined,
    });
  }

  private changeStatus({ currentTarget }: JQuery.TriggeredEvent): void {
    this.manageAttendeesUpdate(currentTarget.dataset.id, currentTarget.value);
  }

  /** Sets an answer, which also cancels the member's check-in. */
  private async manageAttendeesUpdate(id: string, value: string): Promise<void> {
    const body = new URLSearchParams({ value_being_set: value });
    const isSaved = await this.save(id, this.kind.changePath, { response: value, checked_in: 0 }, body);
    if (!isSaved) return;
    this.$(`#mACheck${id}`).prop("checked", false);
    this.$(`#mALock${id}`).prop("hidden", true);
  }

  private checkIn({ currentTarget }: JQuery.TriggeredEvent): void {
    const { id } = currentTarget.dataset;
    this.$(`#mALock${id}`).prop("hidden", !currentTarget.checked);
    if (!currentTarget.checked) {
      this.manageAttendeesUpdate(id, "Attending");
      return;
    }
    this.$(`#mAStatus${id}`).val("Attending");
    this.save(id, "check_in", { response: "Attending", checked_in: 1 });
  }

  /**
   * Saves a change. The row's controls are locked until the service has answered; after a refusal, the row shows the
   * stored values again.
   */
  private async save(id: string, path: string, change: Partial<Attendee>, body?: URLSearchParams): Promise<boolean> {
    const attendee = this.attendees.get(id);
    if (!attendee) return false;
    this.moved.add(id);
    const giveFocusBack = this.holdRow(id);
    this.underWay += 1;
    this.tell("saving");
    let isSaved = false;
    try {
      await requestOrThrow(`/${path}/${id}/viewer_input/${this.post.post_id}.json`, { method: "PUT", body });
      Object.assign(attendee, change);
      this.hasChanged = true;
      isSaved = true;
      this.$(`#mARow${id} :is(input, select)`).prop("disabled", false);
    } catch (failure) {
      this.$(`#mARow${id}`).replaceWith(String(this.drawRow(attendee)));
      tellFailure(failure);
    }
    this.underWay -= 1;
    if (this.underWay === 0) this.tell(isSaved ? "saved" : "");
    giveFocusBack();
    return isSaved;
  }

  /**
   * Disables a row's controls. The dialog takes over the focus, which a disabled control would lose. Returns the
   * function that gives it back.
   */
  private holdRow(id: string): () => void {
    const controls = this.$(`#mARow${id} :is(input, select)`);
    const [focused] = controls.filter(":focus");
    if (focused) this.el.focus({ preventScroll: true });
    controls.prop("disabled", true);
    return () => {
      if (focused && document.activeElement === this.el) this.$(`#${focused.id}`)[0]?.focus({ preventScroll: true });
    };
  }

  private tell(phrase: "saving" | "saved" | ""): void {
    this.$("#mAStatus").text(phrase && t(phrase));
  }

  protected override leave(): void {
    this.hasChanged = false;
    super.leave();
  }

  /** Loads the post's page anew if answers have changed, because it shows their numbers. */
  override close(): void {
    super.close();
    this.listing.end();
    this.undelegateEvents();
    if (this.hasChanged) ZELTO.postView?.refresh();
  }
}
