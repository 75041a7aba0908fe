import { t } from "app/_helpers/translator";
import type { ReactNode } from "react";

/** Shown when a list has no rows. It says what the list is for, or that nothing was found. */
export default function EmptyLine({ children }: { children?: ReactNode }) {
  return <p className="emptyLine">{children ?? t("no_list_content")}</p>;
}
