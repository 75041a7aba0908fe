import { t } from "app/_helpers/translator";
import type { ReactNode } from "react";
import "app/_css/client-main/states.css";

interface Props {
  retry: () => void;
  /** Says what happened. If left out, the usual words are shown. */
  children?: ReactNode;
}

/** Shown in place of content that could not be fetched. */
export default function LoadFailed({ retry, children }: Props) {
  return (
    <div className="loadFailed" role="alert">
      <p>{children ?? t("encountered_error")}</p>
      <button type="button" onClick={retry}>
        {t("reload")}
      </button>
    </div>
  );
}
