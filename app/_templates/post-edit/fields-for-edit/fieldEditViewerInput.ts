import { html, type Markup } from "app/_helpers/html";
import type { FieldOptions } from "app/types/forms";
import type { ViewerInputValue } from "app/types/posts";
import type { FieldDrawing } from "./fieldLabel";

/** The settings for readers' answers. Each is shown only if the form leaves it to the author. */
export const fieldEditViewerInput = (
  { inputId }: FieldDrawing,
  { max_responses, max_response_label, require_approval, require_approval_label }: FieldOptions,
  settled: ViewerInputValue,
): Markup => html`
  ${
    max_responses === "creator_defined" &&
    html`<label class="fieldEditLabel" for="${inputId}">${max_response_label}</label>
      <input type="number" min="0" id="${inputId}" class="fieldEditViewerInput fieldEditInputInt maxResponses" value="${settled.max_responses}">`
  }
  ${
    require_approval &&
    html`<label class="fieldEditLabel fieldEditTick">
      <input type="checkbox" class="fieldEditViewerInput fieldEditCheckbox requireApproval" ${Number(settled.require_approval ?? 1) && html`checked`}>
      ${require_approval_label}
    </label>`
  }`;
