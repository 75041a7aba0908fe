import { render } from "app/_helpers/render";
import jQuery from "jquery";
import { isAddress, withoutBrackets } from "./addresses";

/** "free": can be invited. "taken": belongs to a member. */
export type Outcome = "free" | "taken" | "invalid";

/** A line of the list: an address, what became of it, and who it is. */
export class AddressRow {
  readonly $el = jQuery(render("inviteRowTemplate"));
  readonly input = this.$el.find<HTMLInputElement>(".inviteEmailAdd")[0] as HTMLInputElement;
  private outcome?: Outcome | undefined;
  /** The text that the outcome is about. */
  private judged?: string;

  get address(): string {
    return withoutBrackets(this.input.value).trim();
  }

  set address(text: string) {
    this.input.value = text;
  }

  /** The outcome of another text says nothing about this one. */
  get isJudged(): boolean {
    return this.outcome !== undefined && this.judged === this.address;
  }

  /** For the service's answer. */
  get isWaiting(): boolean {
    return !this.isJudged && isAddress(this.address);
  }

  get isFree(): boolean {
    return this.isJudged && this.outcome === "free";
  }

  /** Without an outcome the service has still to say. What was typed about a person waits with the row. */
  judge(outcome?: Outcome): void {
    this.outcome = outcome;
    this.judged = this.address;
    this.$el.attr("data-outcome", outcome ?? "unknown");
    this.input.setAttribute("aria-invalid", String(outcome === "taken" || outcome === "invalid"));
    if (outcome === "free" && !this.form.length) this.$el.append(render("inviteNameTemplate"));
    if (!this.address) this.form.remove();
  }

  private get form(): JQuery {
    return this.$el.find(".inviteNameForm");
  }

  private read(field: string): string {
    return String(this.form.find(`.${field}`).val() ?? "").trim();
  }

  get names(): { first: string; last: string } {
    return { first: this.read("inviteFirstName"), last: this.read("inviteLastName") };
  }

  isTicked(choice: "inviteOwner" | "inviteTeamAdmin"): boolean {
    return this.form.find(`.${choice}`).prop("checked") === true;
  }
}
