import { Collection } from "app/_helpers/DataLayerOverride";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { isOutsideMember, userSettingsUtils } from "app/_helpers/userSettingsUtils";
import type { Folder } from "app/_models/Folder";
import { Form } from "app/_models/Form";

type Id = number | string;

/** The kinds of posts. */
export class Forms extends Collection<Form> {
  static {
    Forms.prototype.model = Form;
    Forms.prototype.resource = "forms";
  }

  /** The forms with which the member can post in some room. */
  newPostTypes(): Form[] {
    return this.filter((form) => (ZELTO.loops.loopsCanPostTypeIn(form.id)?.length ?? 0) > 0);
  }

  /** The last form of a type, 0 when there is none. */
  formIdOfType(type: string): Id {
    return this.formTypeExists(type).at(-1)?.id ?? 0;
  }

  /** All forms of a type, as a search address names them: an organisation may copy its forms. */
  formIdsOfType(type: string): string {
    return this.formTypeExists(type)
      .map(({ id }) => id)
      .join(",");
  }

  formTypeLikeExists(prefix: string): Form[] | false {
    const forms = this.filter((form) => form.get("form_type_name")?.startsWith(prefix) === true);
    return forms.length > 0 && forms;
  }

  formTypeExists(type: string): Form[] {
    return this.where({ form_type_name: type });
  }

  formsAllowedToCreatePost(): Form[] {
    return this.where({ postable: 1 });
  }

  formsAllowedToCreateFolders(): Form[] {
    return this.permittedTo(userSettingsUtils.isAppAdmin());
  }

  formsAllowedToCreate(): Form[] {
    return this.permittedTo(userSettingsUtils.isSuperAdmin());
  }

  private permittedTo(isAdministrator: boolean): Form[] {
    const isOutside = isOutsideMember(ZELTO.store.getState().userSettings);
    const permissions = ["external", !isOutside && "internal", isAdministrator && "super_admin"];
    return this.filter((form) => permissions.includes(form.get("folder_creation_permissions") ?? ""));
  }

  formsAllowedToView(): Form[] {
    return this.models;
  }

  formsAllowedToSearch(): Form[] {
    const { profile_form_id, loop_form_id, realtime_form_id } = ZELTO.appSettings ?? {};
    const isUsed = (form: Form) => ZELTO.folders.foldersWithFormId(form.id).length > 0;
    return this.filter((form) => {
      const is = (id: number | undefined) => looselyEqual(form.id, id);
      return is(profile_form_id) || is(loop_form_id) || (!is(realtime_form_id) && isUsed(form));
    });
  }

  showTrainingLeftNav(): boolean {
    return ZELTO.loops.some((room) => Boolean(room.get("contains_training")));
  }

  showTrainingDashboardLeftNav(): boolean {
    return ZELTO.loops.some((room) => Boolean(room.get("contains_training") && room.get("is_admin")));
  }

  firstLoopFolderForForm(formId: Id): Folder | undefined {
    const [room] = ZELTO.loops.loopsCanPostTypeIn(formId) ?? [];
    return room && ZELTO.folders.findWhere({ form_id: formId, loop_id: room.id });
  }

  /** The form for discussions in rooms. Private messages have a form of the same type, which does not count here. */
  getDiscussionId(): Id | undefined {
    const { private_message_form_id } = ZELTO.appSettings ?? {};
    const isPost = ({ id }: Form) => !looselyEqual(id, private_message_form_id);
    return (this.formTypeExists("discussion").findLast(isPost) ?? this.formsAllowedToCreate()[0])?.id;
  }
}

declare global {
  interface Zelto {
    forms: Forms;
  }
}
