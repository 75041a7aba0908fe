import { render } from "app/_helpers/render";
import jQuery from "jquery";
import { isAddress, withoutBrackets } from "./addresses";

/** The result of a look-up. A "free" address can be invited, a "taken" one belongs to a member. */
export type Outcome = "free" | "taken" | "invalid";

/** A row of the list: an address, the result of its look-up, and the person's name and roles. */
export class AddressRow {
  readonly $el = jQuery(render("inviteRowTemplate"));
  readonly input = this.$el.find<HTMLInputElement>(".inviteEmailAdd")[0] as HTMLInputElement;
  private outcome?: Outcome | undefined;
  /** The address that the outcome is about. */
  private judged?: string;

  get address(): string {
    return withoutBrackets(this.input.value).trim();
  }

  set address(text: string) {
    this.input.value = text;
  }

  /** False after the address was changed: its former outcome does not count any more. */
  get isJudged(): boolean {
    return this.outcome !== undefined && this.judged === this.address;
  }

  /** Whether the row waits for the service's answer. */
  get isWaiting(): boolean {
    return !this.isJudged && isAddress(this.address);
  }

  get isFree(): boolean {
    return this.isJudged && this.outcome === "free";
  }

  /**
   * Sets the outcome of the address. Without an outcome, the service has not answered yet. The person's name and roles
   * stay, unless the address is empty. An empty row has no outcome.
   */
  judge(result?: Outcome): void {
    const outcome = this.address ? result : undefined;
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
