/*
 * Draws a dropdown field as chips if this reader may change the choice on the page, and as a plain
 * dropdown value otherwise.
 */
import { looselyEqual } from "app/_helpers/looselyEqual";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import { fieldViewChips, fieldViewDropDown } from "app/_templates/post-view/fields/fieldViewChoice";
import { FieldViewBase } from "./FieldViewBase";

export class FieldViewDropdown extends FieldViewBase {
  override readonly name = "fieldViewDropDown";
  protected override readonly template = (field: FieldShown) =>
    this.isSetHere ? fieldViewChips(field) : fieldViewDropDown(field);

  /** Some choices can be changed on the post page, by the author and the administrators. */
  private get isSetHere(): boolean {
    const { userId, loopId, model } = this.options;
    // Without a model the status is empty, so the post counts as current.
    const isPast = ["history", "archived"].includes(model?.get("status") ?? "");
    // Old and archived posts are ruled out before the reader's rights matter, so even their author
    // gets the plain value.
    if (isPast || !looselyEqual(this.fieldOptions.allowInlineEditingBlocks, 1)) return false;
    const isAuthor = looselyEqual(userId, ZELTO.store.getState().userSettings.user_id);
    return isAuthor || userSettingsUtils.isAdminOfRoom(loopId);
  }
}
