import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";

/**
 * Whether a picker of this place has a typed name for which nobody was picked. Ask before you save, or that person
 * would be left out unseen. The member is told, and the picker offers again whom it finds.
 */
export function tellOpenName(place: ParentNode | null): boolean {
  const field = place?.querySelector<HTMLInputElement>("input[data-open-name]");
  const name = field?.dataset.openName;
  if (!field || !name) return false;
  errorMsg(t("nobody_chosen", { name }));
  field.focus();
  field.select();
  // The name is typed again, because setting the same text would be no change.
  document.execCommand("delete");
  document.execCommand("insertText", false, name);
  return true;
}
