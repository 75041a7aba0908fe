import { renewForm } from "app/_actions/newForms";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { DropdownValues, offeredAs } from "app/_helpers/DropdownValues";
import { html, type Markup } from "app/_helpers/html";
import { joinTags } from "app/_helpers/joinTags";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { render } from "app/_helpers/render";
import { t } from "app/_helpers/translator";
import { isOutsideMember } from "app/_helpers/userSettingsUtils";
import { decodeEntities } from "app/_helpers/y/format";
import { imageSize } from "app/_helpers/y/people";
import { flags } from "app/_helpers/y/platform";
import type { Folder } from "app/_models/Folder";
import type { Form } from "app/_models/Form";
import type { Loop } from "app/_models/Loop";
import { type Choice, selectBox, selectBoxOf, selectName } from "app/adapters/selectBox";
import { FieldEdit } from "app/controllers/FieldEdit";
import type { FieldEditBase } from "app/controllers/FieldEdit/FieldEditBase";
import type { Field } from "app/types/forms";
import jQuery from "jquery";
import { isEqual } from "underscore";
import type { Id, PostEditViewBase } from "./PostEditViewBase";
import { visibilityNote } from "./visibilityNote";
import { isWritten } from "./words";

const decoded = decodeEntities();

/** An option of a picker. The entry reads the icon from a "data-" attribute of the option. */
interface PickerOption {
  id: Id | "";
  text: string;
  icon?: string;
}

const blankFolder: PickerOption = { id: "", text: "" };

const typeListTemplate = ({ text, icon = "" }: Choice): Markup => html`<span class="dropItem">
  <span class="${String(icon).replace("_", "")}TypeIcon typeDropIcon"></span>${selectName(text)}
</span>`;

const loopListTemplate = ({ text, icon }: Choice): Markup => {
  if (!text) return blankEntry;
  const picture = icon
    ? html`<img class="loopDropIcon" src="${imageSize(String(icon), 26, 26, true)}" alt="">`
    : html`<span class="loopDropIcon"></span>`;
  return html`<span class="dropItem">${picture}${selectName(text)}</span>`;
};

/** The entry that takes a choice back. */
const blankEntry = html`<span class="onlyHeard">–</span>&nbsp;`;

const folderListTemplate = ({ text }: Choice): Markup => (text ? selectName(text) : blankEntry);

const isOffered = ({ values }: Field, choice: unknown) =>
  offeredAs(DropdownValues.decode(choice), DropdownValues.read(values)) !== undefined;

/** The form of the post and its fields, and the room and folder in which it is published. */
export const withForm = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .showByForm": this.toggleByForm,
        "change #postTypeId": this.loadEditorFormSelected,
        "change #postEditToLoops": this.takeRoom,
        "change #postEditToFolder": this.checkFormFolderSelected,
      };
    }

    override begin(): void {
      super.begin();
      this.listenTo(ZELTO.folders, "update", this.followFolders);
    }

    // The form

    override getFormId(): Id | undefined {
      if (this.isProfile() || this.isPM || this.editing) return this.model.get("form_id");
      const folder = ZELTO.folders.get(this.curFolderId);
      return this.chosenIn("#postTypeId") || folder?.get("form_id") || ZELTO.forms.getDiscussionId();
    }

    /** Draws the post with a form, and with `includeLists` also the choice of room and folder. What was typed stays. */
    override loadEditorForm(formId: Id, includeLists: unknown = 0): void {
      const form = ZELTO.forms.get(formId);
      const isOtherForm = !looselyEqual(this.model.get("form_id"), formId);
      this.model.set("form_id", Number(formId));
      const fields = form?.get("fields") ?? [];
      const value = this.valuesFor(fields, isOtherForm);
      for (const editor of this.fields) if (!editor.hasFiles) editor.cleanup();
      this.fields = this.createFields(fields, value);
      this.settings.atoms = form?.get("options")?.atoms === "disable" ? 0 : 1;
      this.render(includeLists);
      this.applyOptions(form);
      if (includeLists) this.generateLoopsList(formId);
      this.handleNotifyAll();
      void this.followForm(formId);
    }

    private applyOptions(form?: Form): void {
      const { mentions, hashtags, title_label } = form?.get("options") ?? {};
      this.$(".postEditMentionsField").toggle(mentions !== "disable");
      this.$(".postEditHashtagsField").toggle(hashtags !== "disable");
      if (title_label) this.$("#editTitleLbl").text(title_label);
    }

    /**
     * Others may have changed the form since the page was loaded: its new and changed fields are drawn as soon as they
     * are known. What was typed stays, and so does the editor in which the member is writing.
     */
    private async followForm(formId: Id): Promise<void> {
      if (!Number(formId)) return;
      const drawn = this.fields;
      const fieldsNow = () => ZELTO.forms.get(formId)?.get("fields") ?? [];
      const former = fieldsNow();
      await renewForm(formId).catch(() => {});
      // The member has closed the post, or given it another form.
      if (this.fields !== drawn) return;
      this.applyOptions(ZELTO.forms.get(formId));
      const fields = fieldsNow();
      const news = fields.filter((field) => !former.some((old) => isEqual(old, field)));
      const order = fields.map(({ field_id }) => field_id);
      const idOf = ({ options }: FieldEditBase) => options.settings.field_id;
      const isLost = (editor: FieldEditBase) => !order.includes(idOf(editor));
      if (news.length === 0 && !drawn.some(isLost)) return;
      const value = this.valuesFor(fields);
      const kept = drawn.filter((editor) => (isLost(editor) ? this.dropEditor(editor) : this.keepEditor(editor, news)));
      const known = kept.map(idOf);
      const added = this.createFields(
        news.filter(({ field_id }) => !known.includes(field_id)),
        value,
      );
      this.fields = [...kept, ...added].sort((one, other) => order.indexOf(idOf(one)) - order.indexOf(idOf(other)));
      this.placeFields();
      ZELTO.vexEditor.startEditors(ZELTO.vexEditor.target);
    }

    /**
     * Removes the editor of a changed field, and returns false. If it is in use, it stays and only learns whether a
     * value is required.
     */
    private keepEditor(editor: FieldEditBase, news: Field[]): boolean {
      const { settings } = editor.options;
      const field = news.find(({ field_id }) => field_id === settings.field_id);
      if (!field || !isWritten(field, this.model.get("form_type_name"))) return true;
      if (editor.hasFiles || editor.el.contains(document.activeElement)) {
        settings.required = field.required;
        return true;
      }
      return this.dropEditor(editor);
    }

    private dropEditor(editor: FieldEditBase): false {
      const hadFocus = editor.el.contains(document.activeElement);
      this.fileFields.delete(editor.options.settings.field_id);
      editor.cleanup();
      editor.remove();
      // The keyboard stays in the tray.
      if (hadFocus) this.$("#postEditTrayBox").trigger("focus");
      return false;
    }

    private createFields(fields: Field[], value: (field: Field) => unknown): FieldEditBase[] {
      return fields.flatMap((field) => {
        const Editor = FieldEdit[field.type];
        if (!Editor || !isWritten(field, this.model.get("form_type_name"))) return [];
        const known = this.fileFields.get(field.field_id);
        if (known) return known;
        const editor = new Editor({ settings: { ...field }, fieldVal: value(field) });
        if (editor.hasFiles) this.fileFields.set(field.field_id, editor);
        return editor;
      });
    }

    /**
     * The values for the fields of a form: what was typed in a field of the same name, else what the post has. The
     * first text area keeps its text even if it has another name in the new form. A choice that the form does not offer
     * gives way to the stored one, which stays, or in another form to that form's own default.
     */
    private valuesFor(fields: Field[], isOtherForm = false): (field: Field) => unknown {
      const shown = this.fields.map((editor) => editor.options.settings);
      for (const editor of this.fields) {
        const { name, type } = editor.options.settings;
        this.typed.set(name, { type, value: editor.typedValue() });
      }
      const [text, newText] = [shown, fields].map((list) => list.find(({ type }) => type === "textarea"));
      const isIn = (list: Field[], field: Field) => list.some(({ name }) => name === field.name);
      const isMoved = text && newText && !isIn(fields, text) && !isIn(shown, newText);
      const stored = this.model.get("content")?.form ?? {};
      return (field) => {
        const typed = this.typed.get(isMoved && field === newText ? text.name : field.name);
        const before = stored[field.name]?.value ?? "";
        let value = typed?.type === field.type ? typed.value : before;
        if (field.type === "dropdown" && value && !isOffered(field, value)) value = isOtherForm ? "" : before;
        return typeof value === "string" ? joinTags(value) : value;
      };
    }

    override render(includeLists?: unknown): this {
      const post = this.model.attributes;
      const place = this.$(includeLists ? "#postEditorMain" : "#postEditFormArea");
      for (const field of place.find<HTMLInputElement>("input, select")) selectBoxOf(field)?.remove();
      place.html(
        render("postEditorTemplate", {
          ...post,
          title: this.title,
          tags: (post.content?.tags ?? []).join(" "),
          member: this.memberNames(),
          settings: this.settings,
          includeLists: Boolean(includeLists),
          isProfile: this.isProfile(),
          isNative: flags.isNative,
        }),
      );
      if (this.editing) this.$("#byFormButton").removeClass("showByForm");
      this.placeFields();
      this.initPostHashtags();
      this.initPostMentions();
      ZELTO.hooks.trigger("postEdit", "render", post.form_id);
      return this;
    }

    /** Draws the fields that are not in the page yet, each after the one before it. */
    private placeFields(): void {
      const [box] = this.$("#editFieldsBox");
      const { isAdminOfRoom } = ZELTO.userSettingsUtils;
      const isAdmin = isAdminOfRoom(this.curLoopId || (this.model.get("loop_id") ?? 0));
      let last: Element | undefined;
      for (const editor of this.fields) {
        if (editor.options.settings.security === "owners_only" && !isAdmin) continue;
        if (!box?.contains(editor.el)) {
          editor.render();
          if (last) last.after(editor.el);
          else box?.prepend(editor.el);
        }
        last = editor.el;
      }
    }

    loadEditorFormSelected(): void {
      this.loadEditorForm(this.getFormId() ?? 0, 1);
      if (this.curPostId && !this.editing) this.markDirty();
    }

    toggleByForm(): void {
      if (!this.editing) this.generateFormTypeList();
      this.$("#postEditFormType").slideToggle();
    }

    generateFormTypeList(): void {
      const privateForm = ZELTO.appSettings?.private_message_form_id;
      const forms = ZELTO.forms.newPostTypes().filter((form) => !looselyEqual(form.id, privateForm));
      const options = forms.map((form) => ({
        id: form.id as Id,
        text: form.get("name") ?? "",
        icon: form.get("form_type_name"),
      }));
      // The form stays chosen, because the rooms and folders that are offered depend on it.
      const chosen = this.chosenIn("#postTypeId");
      this.fillPicker("#postTypeId", [{ id: 0, text: "" }, ...options], chosen, typeListTemplate);
    }

    // The room and the folder

    generateLoopsList(formId: Id): void {
      if (this.isProfile()) return;
      const isFormChosen = this.editing || this.chosenIn("#postTypeId");
      const rooms = (isFormChosen ? ZELTO.loops.loopsCanPostTypeIn(formId) : ZELTO.loops.loopsCanPostIn()) ?? [];
      const options: PickerOption[] = rooms
        .map((room) => ({ id: room.id as Id, text: decoded(room.get("name")), icon: room.get("loop_icon") }))
        .sort((one, other) => (one.text < other.text ? -1 : 1));
      const isListed = options.some(({ id }) => looselyEqual(id, this.curLoopId));
      if (!this.editing && options.length > 1) options.unshift({ id: 0, text: "" });
      // Members who may edit a post may not be allowed to create posts in its room. The post stays there all the same.
      if (this.editing && !isListed) options.unshift(this.ownRoom());
      this.fillPicker("#postEditToLoops", options, this.curLoopId, loopListTemplate);
      this.generateFoldersList(1);
      this.renewFolders();
    }

    private ownRoom(): PickerOption {
      const { loop_id: id = 0, loop_name, loop_icon: icon } = this.model.attributes;
      return { id, text: decoded(loop_name), ...(icon && { icon }) };
    }

    takeRoom(): void {
      this.generateFoldersList();
      this.renewFolders();
      this.handleNotifyAll();
      this.placeChanged();
    }

    private renewFolders(): void {
      const room = ZELTO.loops.get(this.curLoopId);
      if (room) ZELTO.loops.renewFolders(room);
    }

    /** Offers the room's folders anew if others have changed them. */
    private followFolders(): void {
      const [picker] = this.$("#postEditToFolder") as JQuery<HTMLSelectElement>;
      if (!picker || !this.curLoopId) return;
      const offered = [...picker.options]
        .filter(({ value }) => value)
        .map(({ value, textContent }) => [value, textContent]);
      const folders = ZELTO.folders.foldersInLoopOfType(this.curLoopId, this.formOfFolders());
      const present = folders.map((folder) => [String(folder.id), decoded(folder.get("name"))]);
      if (isEqual(offered, present)) return;
      const isChosenLeft = !this.curFolderId || ZELTO.folders.get(this.curFolderId);
      this.generateFoldersList(isChosenLeft);
    }

    /** Saves another room or folder only if something was written, or the post is already saved. */
    private placeChanged(): void {
      if (this.dirty || this.curPostId) this.markDirty();
    }

    /** Offers the room's folders. With `isLoading` the member has not picked the room, and the form stays. */
    generateFoldersList(isLoading?: unknown): void {
      const chosenForm = this.formOfFolders();
      this.curLoopId = this.chosenIn("#postEditToLoops");
      this.handleNotifyAll();
      const room = ZELTO.loops.get(this.curLoopId);
      this.$("#loopVisibilityNote").toggle(Boolean(room));
      // Without a room the list is emptied, else it would still have the folders of the last one.
      this.listFolders(room ? ZELTO.folders.foldersInLoopOfType(this.curLoopId, chosenForm) : []);
      if (!room) return;
      this.sayWhoReads(room);
      if (!chosenForm && !isLoading) this.takeFormOfRoom(this.curLoopId);
    }

    /** The form that the offered folders have. With 0 they can have any form. */
    private formOfFolders(): Id {
      return this.editing ? (this.model.get("form_id") ?? 0) : this.chosenIn("#postTypeId");
    }

    private sayWhoReads({ attributes: room }: Loop): void {
      const isOutside = isOutsideMember(ZELTO.store.getState().userSettings);
      const [key, values] = visibilityNote({ ...room, name: decoded(room.name) }, isOutside);
      this.$("#loopVisibilityNote").text(t(key, values));
    }

    private listFolders(folders: Folder[]): void {
      const options: PickerOption[] = folders.map((folder) => ({
        id: folder.id as Id,
        text: decoded(folder.get("name")),
      }));
      const isChoice = options.length > 1;
      // The label has the button that changes the form, so a chosen form needs it even if there is only one folder.
      this.$("#postEditFolderTo").toggle(isChoice || (!this.editing && Boolean(this.chosenIn("#postTypeId"))));
      const own = this.editing ? (this.model.get("folder_id") ?? 0) : this.curFolderId;
      this.fillPicker("#postEditToFolder", [...(isChoice ? [blankFolder] : []), ...options], own);
      // If the member administers the room without being in it, its folders are not loaded. The post stays in its
      // folder.
      this.curFolderId = this.editing && options.length === 0 ? own : this.chosenIn("#postEditToFolder");
    }

    /** Changes the form if the picked room has no folder for the post's present one. */
    private takeFormOfRoom(room: Id): void {
      const form = this.model.get("form_id");
      const first = ZELTO.folders.firstFormTypeInLoop(room, form);
      if (Number(first) === Number(form)) return;
      this.loadEditorForm(first, 0);
      if (ZELTO.loops.hasMultipleFormTypes(room)) this.chooseFirstFolder(first);
    }

    checkFormFolderSelected(): void {
      this.curFolderId = this.chosenIn("#postEditToFolder");
      if (!this.curFolderId) this.chooseFirstFolder(this.formOfFolders());
      const form = ZELTO.folders.get(this.curFolderId)?.get("form_id");
      if (form && !looselyEqual(form, this.model.get("form_id"))) this.loadEditorForm(form, 0);
      this.placeChanged();
    }

    private chooseFirstFolder(form: Id): void {
      const [picker] = this.$("#postEditToFolder") as JQuery<HTMLSelectElement>;
      const [folder] = ZELTO.folders.foldersInLoopOfType(this.curLoopId, form);
      if (!picker || !folder) return;
      picker.value = String(folder.id);
      selectBoxOf(picker)?.sync();
      this.curFolderId = Number(folder.id);
    }

    // Pickers

    private chosenIn(picker: string): number {
      return Number(this.$(picker).val()) || 0;
    }

    private fillPicker(name: string, options: PickerOption[], chosen: Id, drawOption = folderListTemplate): void {
      const [picker] = this.$(name) as JQuery<HTMLSelectElement>;
      if (!picker) return;
      const entry = ({ id, text, icon }: PickerOption) =>
        html`<option value="${id}" data-icon="${icon}" ${Number(id) === Number(chosen) && html`selected`}>${text}</option>`;
      jQuery(picker).html(String(html`${options.map(entry)}`));
      picker.disabled = options.length < 2;
      selectBox(picker, { drawOption, isReadOnly: picker.disabled });
    }
  };
