/*
 * Keeps its state in the page's own markup: the pressed button gives the mode, and the checkboxes
 * in that mode's list give the choice. Taps and changes end in showCount, which reads both again
 * to set the button label and the count.
 */
import { View } from "app/_classes/View";
import { t } from "app/_helpers/translator";

type Mode = "loops" | "groups";

/** The choice of rooms or groups. It triggers "switch" when the member changes from one kind to the other. */
export class TargetChoice extends View {
  constructor(page: HTMLElement) {
    super({ el: page });
    this.showCount();
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #inviteSwitch button": ({ currentTarget }: JQuery.TriggeredEvent) => this.show(currentTarget.dataset.mode),
      "tap .inviteSelectAll": this.toggleAll,
      "change .inviteChoices": this.showCount,
    };
  }

  get mode(): Mode {
    return this.$("#inviteSwitch [data-mode=groups]").attr("aria-pressed") === "true" ? "groups" : "loops";
  }

  private get boxes(): HTMLInputElement[] {
    return this.$(`.inviteChoices[data-mode=${this.mode}] input`).toArray() as HTMLInputElement[];
  }

  /** The ids of the chosen rooms or groups. */
  get chosen(): string[] {
    return this.boxes.filter(({ checked }) => checked).map(({ value }) => value);
  }

  private show(mode: Mode): void {
    for (const button of this.$("#inviteSwitch button")) {
      button.setAttribute("aria-pressed", String(button.dataset.mode === mode));
    }
    for (const list of this.$(".inviteChoices")) list.hidden = list.dataset.mode !== mode;
    // Must follow the marking of the buttons, because mode reads aria-pressed back.
    this.showCount();
    this.trigger("switch");
  }

  private get isAllChosen(): boolean {
    // On an empty list every() is true, so the length check keeps the label at "select_all" there.
    return this.boxes.length > 0 && this.boxes.every(({ checked }) => checked);
  }

  private toggleAll(): void {
    // Read once before the loop, which changes what the getter sees. With two of three boxes
    // checked, all three become checked; with three, none.
    const isAll = this.isAllChosen;
    for (const box of this.boxes) box.checked = !isAll;
    // Setting checked from code fires no change event.
    this.showCount();
  }

  private showCount(): void {
    const label = t(this.isAllChosen ? "select_none" : "select_all");
    this.$(`.inviteChoices[data-mode=${this.mode}] .inviteSelectAll`).text(label);
    this.$("#inviteCount").text(
      t(this.mode === "groups" ? "smart_count_groups" : "smart_count_rooms", this.chosen.length),
    );
  }
}
