import { t } from "app/_helpers/translator";
import type { ReactNode } from "react";
import "app/_css/client-main/states.css";

/** In the place of a list's rows when there are none: what the list is for, or that nothing fits. */
export default function EmptyLine({ children }: { children?: ReactNode }) {
  return <p className="emptyLine">{children ?? t("no_list_content")}</p>;
}
