import { fieldOptions } from "app/_helpers/fieldOptions";
import { fieldEditViewerInput } from "app/_templates/post-edit/fields-for-edit/fieldEditViewerInput";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import type { ViewerInputValue } from "app/types/posts";
import { FieldEditBase } from "./FieldEditBase";

type Settings = Pick<ViewerInputValue, "max_responses" | "require_approval">;

/** How readers answer the post: how many can attend, and whether their answers wait for approval. */
export class FieldEditViewerInput extends FieldEditBase {
  override readonly name = "fieldEditViewerInput";
  protected override readonly template = (field: FieldDrawing) =>
    fieldEditViewerInput(field, fieldOptions(this.settings), this.stored);

  override handlers() {
    return { ...super.handlers(), input: this.markDirty };
  }

  private get stored(): ViewerInputValue {
    return (this.options.fieldVal || {}) as ViewerInputValue;
  }

  /** Readers fill in this field, not the author. */
  override passRequired(): boolean {
    return true;
  }

  override val(): Settings {
    const limit = this.$(".maxResponses").val();
    const approval = this.$(".requireApproval");
    const [whole = ""] = String(limit ?? "").split(".");
    return {
      ...(limit && { max_responses: whole.replace(/\D/g, "") }),
      ...(approval.length > 0 && { require_approval: approval.is(":checked") ? 1 : 0 }),
    };
  }

  /** The stored value holds the author's own answer beside the settings, and must keep it. */
  override typedValue(): ViewerInputValue {
    const { max_responses, require_approval, ...answer } = this.stored;
    return { ...answer, ...this.val() };
  }
}
