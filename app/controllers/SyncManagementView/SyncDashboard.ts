import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import "app/_css/admin/directory-sync.css";
import { View } from "app/_classes/View";
import { Latest } from "app/_helpers/Latest";
import { loadFailed } from "app/_helpers/loadFailed";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { mergeValues } from "app/_helpers/othersChanges";
import { closePopup, togglePopup } from "app/_helpers/popup";
import { readFirst } from "app/_helpers/readFirst";
import { requestOrThrow } from "app/_helpers/request";
import { failureText, ServiceError } from "app/_helpers/ServiceError";
import { showBusy } from "app/_helpers/showBusy";
import { errorMsg } from "app/_helpers/y/feedback";
import { type ListName, syncForm, syncLists } from "app/_templates/admin/syncDashboard";
import type { SelectBox } from "app/adapters/selectBox";
import { chooseOne } from "app/adapters/selectBox/chooseOne";
import type {
  AuthServer,
  DirectorySyncReply,
  DirectorySyncSettings,
  SyncSetting,
  UserAttributeMapping,
} from "app/types/directorySync";
import { mapValues, pick } from "es-toolkit";
import { AttributeMappings } from "./AttributeMappings";
import { drawFields, formOf, readList } from "./forms";
import { sendSetting, settingsPath } from "./sendSetting";

/** The reason why the service or the directory refused the settings, or undefined if they were accepted. */
async function refusalOf(saving: Promise<DirectorySyncReply | undefined>): Promise<string | undefined> {
  try {
    const { invalid_ldap, ldap_message } = (await saving) ?? {};
    return invalid_ldap === undefined ? undefined : ldap_message || t("encountered_error");
  } catch (failure) {
    const { ldap_message } = ((failure instanceof ServiceError && failure.body) || {}) as DirectorySyncReply;
    return ldap_message || failureText(failure);
  }
}

/**
 * The organisation's directory: the lists of its servers and syncs, or the form of one of them. It is used until its
 * element is removed from the page; later answers have no visible effect.
 */
export class SyncDashboard extends View {
  private servers: AuthServer[] = [];
  private syncs: SyncSetting[] = [];
  private readonly asking = new Latest();
  private loading = Promise.resolve();

  /** The kind of entry that the open form edits. */
  private list: ListName = "auth";
  /** The id of the edited entry. Without one, the form creates a new entry. */
  private editedId?: number;
  /** The values with which the form of that entry was opened. */
  private opened: Record<string, string | number> = {};
  private serverBox?: SelectBox;
  /** The attributes of the sync whose form is open. */
  private attributeMappings?: AttributeMappings | undefined;
  /** The last server that was created. Its sync is offered as the next step. */
  private newServerId?: number;

  constructor(el: HTMLElement) {
    super({ el });
    this.load();
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap #authAddNew": () => this.openForm("auth"),
      "tap #syncAddNew": () => this.openForm("sync"),
      "tap .custom-dropdown-button.main": this.toggleTypes,
      "tap .custom-dropdown-item.main": this.chooseType,
      "tap .controlButton": this.control,
      "tap #authSubmit, #syncSubmit": this.submit,
      'keydown [data-container="input"] input': this.submitByEnter,
      "tap .cancelButton": this.goBack,
    };
  }

  /** Loads the lists. `loadSyncWithAuth` waits for this before it opens a form. */
  private load(): Promise<void> {
    this.loading = this.fetchLists(this.asking.next());
    return this.loading;
  }

  private async fetchLists(signal: AbortSignal): Promise<void> {
    try {
      const { auth_settings, sync_settings } = await requestOrThrow<DirectorySyncSettings>(settingsPath, { signal });
      this.servers = auth_settings;
      this.syncs = sync_settings;
      this.$el.html(String(syncLists(auth_settings, sync_settings)));
    } catch (failure) {
      if (!signal.aborted) loadFailed(this.el, () => this.load(), failureText(failure));
    }
  }

  private goBack({ currentTarget }: JQuery.TriggeredEvent): void {
    showBusy(currentTarget);
    this.load();
  }

  /** Opens a form. If the type is known, its fields are drawn at once, and the type cannot be changed. */
  private openForm(list: ListName, type?: string, stored: Record<string, unknown> = {}, id?: number): void {
    this.asking.end();
    this.list = list;
    this.editedId = id;
    this.attributeMappings = undefined;
    this.$el.html(String(syncForm(list, id !== undefined, type)));
    if (type) this.drawForm(type, stored);
  }

  private toggleTypes({ currentTarget }: JQuery.TriggeredEvent): void {
    togglePopup(this.$(".custom-dropdown-list"), currentTarget);
  }

  private chooseType({ currentTarget }: JQuery.TriggeredEvent): void {
    closePopup();
    const type = currentTarget.dataset.value;
    this.$(".custom-dropdown-button.main span").text(type);
    this.drawForm(type, {});
  }

  private drawForm(type: string, stored: Record<string, unknown>): void {
    this.$("#syncFormBody").html(drawFields(formOf(type, this.list), stored));
    const [field] = this.$("#zelto_server_id") as JQuery<HTMLInputElement>;
    if (!field) return;
    const choices = this.servers.map(({ server_id, name, type }) => ({ id: String(server_id), text: name || type }));
    const { zelto_server_id: own } = stored;
    // A sync keeps the id of its server, even if that server has been removed.
    const gone = own ? { id: String(own), text: `Removed server (${own})` } : undefined;
    const chosen = choices.find(({ id }) => looselyEqual(id, own)) ?? gone;
    this.serverBox = chooseOne(field, choices, chosen);
    this.serverBox.setReadOnly(this.editedId !== undefined && chosen !== undefined);
  }

  private control({ currentTarget }: JQuery.TriggeredEvent): void {
    const { action, list, type } = currentTarget.dataset;
    const id = Number(currentTarget.parentElement.dataset.id);
    if (action === "edit") this.editPresent(currentTarget, list, id);
    else this.switchSync(currentTarget, id, action === "start" && type);
  }

  /** Loads the lists anew, unless a form has been opened by now: closing the form loads them, too. */
  private refreshLists(): void {
    if (this.$("#syncForm").length === 0) this.load();
  }

  /** Starts or pauses a sync. Even after a failure, the lists are loaded anew, so that they show its real state. */
  private async switchSync(button: HTMLButtonElement, id: number, startAs: string | false): Promise<void> {
    showBusy(button);
    try {
      if (startAs) await sendSetting("activate_sync", "PUT", { activate: 1, type: startAs }, id);
      else await sendSetting("sync", "DELETE", {}, id);
    } catch (failure) {
      tellFailure(failure);
    }
    this.refreshLists();
  }

  /** All values are saved together, so the form opens with those that others have left by now. */
  private async editPresent(button: HTMLButtonElement, list: ListName, id: number): Promise<void> {
    const signal = this.asking.next();
    await readFirst(this.readSettings(signal), button);
    if (!signal.aborted) this.edit(list, id);
  }

  private async readSettings(signal?: AbortSignal): Promise<void> {
    const present = await requestOrThrow<DirectorySyncSettings>(settingsPath, { signal });
    this.servers = present.auth_settings;
    this.syncs = present.sync_settings;
  }

  /** The values with which the form of a server or a sync starts. */
  private storedValues(list: ListName, id: number): Record<string, unknown> | undefined {
    if (list === "sync") return this.syncOf(id)?.main_settings ?? undefined;
    const server = this.serverOf(id);
    return server && { ...server.settings_hidden, name: server.name };
  }

  private serverOf = (id: number) => this.servers.find((each) => looselyEqual(each.server_id, id));
  private syncOf = (id: number) => this.syncs.find((each) => looselyEqual(each.sync_setting_id, id));

  private edit(list: ListName, id: number): void {
    const record = list === "auth" ? this.serverOf(id) : this.syncOf(id);
    if (!record) return;
    this.openForm(list, record.type.toUpperCase(), this.storedValues(list, id), id);
    this.opened = this.values();
    const sync = list === "sync" && this.syncOf(id);
    if (sync) {
      const section = document.createElement("section");
      section.className = "syncBlock";
      this.$("#syncDashboardBody").append(section);
      this.attributeMappings = new AttributeMappings(section, sync);
    }
  }

  /**
   * Opens the sync's form for the server that was created last. If the lists could not be loaded, the button to try
   * again stays instead.
   */
  async loadSyncWithAuth(): Promise<void> {
    await this.loading;
    const server = this.servers.find(({ server_id }) => looselyEqual(server_id, this.newServerId));
    if (server) this.openForm("sync", "LDAP", { zelto_server_id: server.server_id });
  }

  private submitByEnter({ originalEvent }: JQuery.TriggeredEvent): void {
    const { key, isComposing } = originalEvent as KeyboardEvent;
    if (key === "Enter" && !isComposing) this.$(":is(#authSubmit, #syncSubmit):enabled").trigger("tap");
  }

  private submit({ currentTarget }: JQuery.TriggeredEvent): void {
    if (!this.isFilled()) return;
    const fields = this.values();
    const setBack = showBusy(currentTarget);
    const done = () => {
      setBack();
      currentTarget.textContent = t("confirm");
    };
    if (this.list === "sync") ZELTO.syncModalMsg.loadConfirm(() => this.save(fields).finally(done), done);
    else this.save(fields).finally(done);
  }

  /** Marks the empty fields. Returns whether there are none. */
  private isFilled(): boolean {
    const fields = this.$(".syncComponentContainer > input").get() as HTMLInputElement[];
    const missing = fields.filter((field) => field.value === "");
    for (const field of fields) field.parentElement?.classList.toggle("missing", missing.includes(field));
    missing[0]?.focus();
    return missing.length === 0;
  }

  private values(): Record<string, string | number> {
    const inputs = this.$('[data-container="input"] input').get() as HTMLInputElement[];
    const values: Record<string, string | number> = Object.fromEntries(inputs.map(({ id, value }) => [id, value]));
    if (typeof values.search_domain_base === "string") values.search_domain_base = readList(values.search_domain_base);
    if (this.list === "sync") values.auth_server_id = Number(this.serverBox?.chosen()[0]?.id);
    else if (this.editedId !== undefined) values.server_id = this.editedId;
    return { ...values, type: "ldap" };
  }

  /** What was not changed in the form is sent as others have left it by now. */
  private async saveEdited(list: ListName, fields: Record<string, string | number>) {
    const { editedId = 0, opened } = this;
    await this.readSettings();
    const textOf = (value: unknown) => (Array.isArray(value) ? JSON.stringify(value) : String(value ?? ""));
    const present = mapValues(this.storedValues(list, editedId) ?? {}, textOf);
    const latest = { ...opened, ...pick(present, Object.keys(opened)) };
    // The service may have stored these values even if its answer is lost. Whoever sets one back then means it.
    this.opened = Object.fromEntries(Object.entries(opened).filter(([name, value]) => value === fields[name]));
    return sendSetting(list, "PUT", mergeValues(fields, opened, latest));
  }

  private async save(fields: Record<string, string | number>): Promise<void> {
    const { list } = this;
    const isNew = this.editedId === undefined;
    const [form] = this.$("#syncForm");
    const saving = isNew ? sendSetting(list, "POST", fields) : this.saveEdited(list, fields);
    const refusal = await refusalOf(saving);
    if (refusal !== undefined) {
      // After a refusal, the form stays with the typed values.
      if (list === "auth" || !form?.isConnected) errorMsg(refusal);
      else this.tell(refusal, false, isNew);
      return;
    }
    if (!form?.isConnected) {
      this.refreshLists();
      return;
    }
    // The form may stay open. What is changed in it from now on is a change of these values.
    this.opened = fields;
    const reply = (await saving) ?? {};
    if (list === "auth" && isNew) this.newServerId = reply.server_id;
    this.tell(t(list === "auth" && isNew ? "auth_success_msg" : "sync_success_msg"), true, isNew);
    if (list === "auth") {
      this.load();
    } else if (isNew && reply.sync_settings && reply.sync_setting_id) {
      this.syncs = reply.sync_settings;
      this.edit("sync", reply.sync_setting_id);
    }
  }

  private tell(msgBody: string, hasPassed: boolean, isNew: boolean): void {
    ZELTO.syncModalMsg.loadModal({
      type: this.list === "auth" ? "Auth" : "Sync",
      success: t(hasPassed ? "successful" : "unsuccessful"),
      msgBody,
      passed: hasPassed ? 1 : 0,
      edit: isNew ? 0 : 1,
    });
  }

  async addNewAttribute(mapping: UserAttributeMapping): Promise<void> {
    await this.attributeMappings?.add(mapping);
  }
}
