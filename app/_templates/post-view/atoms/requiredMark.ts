import { html } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { AtomContent } from "app/types/posts";

/** Readers must see it to its end. */
export const requiredMark = ({ required }: AtomContent, className: string) =>
  Boolean(required) && html`<span class="${className}" title="${t("required")}">*</span>`;
