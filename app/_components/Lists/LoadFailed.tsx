import { t } from "app/_helpers/translator";
import type { ReactNode } from "react";
import "app/_css/client-main/states.css";

interface Props {
  retry: () => void;
  /** What happened; the usual words when left out. */
  children?: ReactNode;
}

/** In the place of what could not be fetched. */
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
