import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import "app/_css/admin/invite.css";
import { View } from "app/_classes/View";
import { history } from "app/_helpers/DataLayerOverride";
import { html } from "app/_helpers/html";
import { registerTemplates, render } from "app/_helpers/render";
import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { whileHere } from "app/_helpers/visit";
import { confirmMsg, errorMsg, newModalMsg } from "app/_helpers/y/feedback";
import inviteMembersTemplate from "app/_templates/client-main/inviteMembersTemplate.html?raw";
import inviteNameTemplate from "app/_templates/client-main/inviteNameTemplate.html?raw";
import inviteRowTemplate from "app/_templates/client-main/inviteRowTemplate.html?raw";
import type { Group } from "app/types/people";
import { uniqBy } from "es-toolkit";
import { AddressRow, type Outcome } from "./AddressRow";
import { isAddress, isPhone, piecesOf } from "./addresses";
import { type KnownMember, LookUps } from "./LookUps";
import { TargetChoice } from "./TargetChoice";
import { offeredGroups, offeredRooms } from "./targets";

registerTemplates({ inviteMembersTemplate, inviteRowTemplate, inviteNameTemplate });

const startRows = 5;

/** Keys that end an address and lead to the next row. */
const endKeys = ["Enter", ",", ";", " "];

/** The same for all spellings of an address. */
const keyOf = (address: string) => address.toLowerCase();

/** The service's answers about e-mail addresses since the page was loaded, by `keyOf`. */
const knownOutcomes = new Map<string, Outcome>();

interface Options {
  /** Whether the screen is in a tab of member management, which has a header. */
  isInTab: boolean;
  /** Whether the screen covers another one, which opens again in the end. */
  isCovering: boolean;
  groups: Group[];
}

/**
 * The screen to invite people: their addresses, the rooms or groups to add them to, and the button that sends the
 * invitations.
 */
export class InviteScreen extends View {
  private readonly options: Options;
  private rows: AddressRow[] = [];
  private readonly targets: TargetChoice;
  private isSending = false;
  private readonly here = whileHere();
  private readonly lookUps = new LookUps({
    rows: () => (this.isOpen ? this.rows : []),
    answered: (address, member) => this.answer(address, member),
  });

  constructor(el: HTMLElement, options: Options) {
    super({ el });
    this.options = options;
    const { isInTab, groups } = options;
    this.$el.html(render("inviteMembersTemplate", { isInTab, rooms: offeredRooms(), groups: offeredGroups(groups) }));
    for (let row = 0; row < startRows; row += 1) this.addRow();
    this.targets = new TargetChoice(el);
    this.listenTo(this.targets, "switch", this.lockOwners);
    setTimeout(() => el.isConnected && this.rows[0]?.input.focus(), 300);
    ZELTO.hooks.trigger("invitePage", "loaded");
  }

  override handlers() {
    const check = ({ target }: JQuery.TriggeredEvent) => this.check(this.rowOf(target));
    return {
      ...super.handlers(),
      "blur .inviteEmailAdd": check,
      "input .inviteEmailAdd": check,
      "tap .inviteEmailAdd": check,
      "paste .inviteEmailAdd": this.pasteLines,
      "keydown .inviteEmailAdd": this.moveOn,
      "tap .inviteExplain": ({ currentTarget }: JQuery.TriggeredEvent) => errorMsg(t(currentTarget.dataset.text)),
      "tap #inviteSending": this.send,
    };
  }

  /** False if the member has left, or has opened a new screen in place of this one. */
  private get isOpen(): boolean {
    return this.el.isConnected && !this.here.aborted;
  }

  // The addresses

  private rowOf(input: Element): AddressRow {
    return this.rows.find((row) => row.input === input) as AddressRow;
  }

  private addRow(): AddressRow {
    const row = new AddressRow();
    this.rows.push(row);
    this.$("#inviteRows").append(row.$el);
    return row;
  }

  private check(row: AddressRow): void {
    const pieces = piecesOf(row.address);
    if (pieces.length > 1 && pieces.some(isAddress)) this.spread(row, pieces.filter(isAddress));
    else this.judge(row);
    this.ensureRowAfter(row);
    this.lookUps.run();
    this.showState();
  }

  private ensureRowAfter(row: AddressRow): void {
    if (row !== this.rows.at(-1)) return;
    this.addRow();
    ZELTO.hooks.trigger("inviteMembers", "appendingInput");
    if (ZELTO.tutorials.active) ZELTO.tutorials.adjustBox(this.$("#invitePlugBox"));
  }

  /** Spreads a pasted list over this row and the empty ones below it, and moves the focus to the next empty row. */
  private spread(first: AddressRow, addresses: string[]): void {
    const nextEmpty = () => this.rows.slice(this.rows.indexOf(first) + 1).find((row) => !row.address) ?? this.addRow();
    for (const [index, address] of addresses.entries()) {
      const row = index === 0 ? first : nextEmpty();
      row.address = address;
      this.judge(row);
    }
    nextEmpty().input.focus();
  }

  /** Joins pasted lines by blanks, because a field would join them to one word. */
  private pasteLines(event: JQuery.TriggeredEvent): void {
    const text = (event.originalEvent as ClipboardEvent).clipboardData?.getData("text/plain") ?? "";
    if (!/\S\s*[\n\t]\s*\S/.test(text)) return;
    event.preventDefault();
    const row = this.rowOf(event.target);
    row.address = `${row.address} ${text.replace(/\s+/g, " ")}`;
    this.check(row);
  }

  private moveOn(event: JQuery.TriggeredEvent): void {
    const { key, isComposing } = event.originalEvent as KeyboardEvent;
    if (isComposing || !endKeys.includes(key)) return;
    event.preventDefault();
    this.rows[this.rows.indexOf(this.rowOf(event.target)) + 1]?.input.focus();
  }

  private judge(row: AddressRow): void {
    const { address } = row;
    this.lookUps.retry(address);
    if (row.isJudged) return;
    this.settle(row, isAddress(address) ? knownOutcomes.get(keyOf(address)) : "invalid");
  }

  private settle(row: AddressRow, outcome?: Outcome): void {
    row.judge(outcome);
    if (outcome === "taken") errorMsg(t("email_already_exists", { email: row.address }));
    if (outcome === "free") this.welcome();
    this.lockOwners();
  }

  private welcome(): void {
    const { hooks, tutorials } = ZELTO;
    hooks.trigger("inviteMembers", "inviteValid");
    if (!tutorials.active || tutorials.tutorials.length <= 1) return;
    tutorials.closeArea();
    setTimeout(() => tutorials.start(), 400);
  }

  private answer(address: string, member?: KnownMember): void {
    if (!this.isOpen) return;
    const rows = this.rows.filter((row) => row.isWaiting && row.address === address);
    if (member?.status === "disabled" && ZELTO.userSettingsUtils.isAppAdmin()) {
      for (const row of rows) {
        this.settle(row, "taken");
        row.address = "";
        row.judge("invalid");
      }
      if (rows.length > 0) this.confirmReativation(address, member.user_id);
    } else {
      const outcome = member ? "taken" : "free";
      if (!isPhone(address)) knownOutcomes.set(keyOf(address), outcome);
      for (const row of rows) this.settle(row, outcome);
    }
    this.showState();
  }

  confirmReativation(address: string, userId: number): void {
    const reactivate = async () => {
      try {
        await requestOrThrow(`/members/${userId}`, { method: "PUT", body: JSON.stringify({ status: "active" }) });
        errorMsg(html`${address}<br><br>${t("user_reactivated")}`);
      } catch (failure) {
        tellFailure(failure);
      }
    };
    const question = html`${address}<br><br>${t("reactivate_user_confirmation")}`;
    confirmMsg(`${t("reactivate_user")}?`, question, t("reactivate"), reactivate, t("dismiss"));
  }

  /** Groups have no owners, so the owner boxes are locked for them. */
  private lockOwners(): void {
    const isLocked = this.targets.mode === "groups";
    const owners = this.$(".inviteOwner").prop("disabled", isLocked);
    if (isLocked) owners.prop("checked", false);
  }

  /** The rooms and groups are shown once there is somebody to invite. */
  private showState(): void {
    const isReady = this.rows.some((row) => row.isFree);
    this.$el.attr("data-state", isReady ? "ready" : "waiting");
    this.$("#inviteTargets").prop("inert", !isReady);
    this.$("#inviteSend").toggleClass("button", isReady);
  }

  // Sending

  /** A message about what is still missing or wrong, or undefined if the invitations can be sent. */
  private findObstacle(): string | undefined {
    const free = this.rows.filter((row) => row.isFree);
    if (this.rows.some((row) => row.isWaiting)) return failureText(this.lookUps.failure);
    if (free.length === 0) return t("invite_err_send_one");
    const isNameless = ({ address, names }: AddressRow) => isPhone(address) && !(names.first + names.last);
    if (free.some(isNameless)) return t("invite_error_phone_without_name");
    return this.targets.chosen.length === 0 ? t("invite_err_select_one") : undefined;
  }

  private async send(): Promise<void> {
    if (this.isSending) return;
    this.isSending = true;
    const button = this.$("#inviteSend").attr("aria-busy", "true");
    try {
      // The last address may still be waiting for its answer, or its look-up may have failed.
      for (const row of this.rows) this.lookUps.retry(row.address);
      await this.lookUps.run();
      if (!this.isOpen) return;
      const obstacle = this.findObstacle();
      if (obstacle) {
        errorMsg(obstacle);
        return;
      }
      ZELTO.hooks.trigger("inviteMembers", "inviteSent");
      const invitations = this.invitations();
      await requestOrThrow("/send_invites.json", { method: "POST", body: JSON.stringify(invitations) });
      // The invited addresses now belong to members, so they must be looked up again the next time.
      const invited = new Set(invitations.emails.map(keyOf));
      for (const key of invited) knownOutcomes.delete(key);
      for (const row of this.rows) if (invited.has(keyOf(row.address))) row.judge();
      this.showState();
      this.finish();
    } catch (failure) {
      tellFailure(failure);
    } finally {
      this.isSending = false;
      button.removeAttr("aria-busy");
    }
  }

  private invitations() {
    const { mode, chosen } = this.targets;
    const free = this.rows.filter((row) => row.isFree);
    // An address may be in the list twice.
    const rows = uniqBy(free, ({ address }) => keyOf(address));
    return {
      loops: mode === "loops" ? chosen : [],
      emails: rows.map(({ address }) => address),
      first_names: rows.map(({ names }) => names.first),
      last_names: rows.map(({ names }) => names.last),
      groups: mode === "groups" ? chosen : [],
      owners: rows.map((row) => Number(row.isTicked("inviteOwner"))),
      team_admins: rows.map((row) => Number(row.isTicked("inviteTeamAdmin"))),
    };
  }

  /**
   * Closes the screen and thanks the member. A covered screen opens only after the message was closed, because it may
   * take the focus.
   */
  private async finish(): Promise<void> {
    const { isInTab, isCovering } = this.options;
    const { appRouter, tutorials, wideScreenView } = ZELTO;
    if (!isInTab && !isCovering && this.isOpen) wideScreenView.closeView();
    if (tutorials.active) tutorials.start();
    else await newModalMsg(t("invite_four"), t("invite_cont_four"));
    if (isCovering && this.isOpen) appRouter.navigate(`/${history.fragment}`, { trigger: true });
  }
}
