import { html } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { AtomContent } from "app/types/posts";

/** Marks an attachment that readers must open and finish. */
export const requiredMark = ({ required }: AtomContent, className: string) =>
  Boolean(required) && html`<span class="${className}" title="${t("required")}">*</span>`;
