import { ownText } from "app/_helpers/ownTexts";
import { t } from "app/_helpers/translator";
import { reload } from "app/_helpers/y/session";
import type { ReactNode } from "react";

interface Props {
  /** Asks again. If left out, a part of the app itself is missing, and the button loads the page anew. */
  retry?: (() => void) | undefined;
  /** Says why it would be in vain to ask again. Then there is no button. */
  refusal?: string | undefined;
  /** Says what happened. If left out, the usual words are shown. */
  children?: ReactNode;
}

/** Shown in place of what could not be fetched. Classic screens have `loadFailed`. */
export default function LoadFailed({ retry, refusal, children }: Props) {
  // The app may lack a part before the first phrases have arrived.
  const text = refusal ?? children ?? (retry ? t("encountered_error") : ownText("part_not_loaded"));
  return (
    <div className="loadFailed" role="alert">
      <p>{text}</p>
      {refusal === undefined && (
        <button type="button" onClick={retry ?? reload}>
          {ownText("reload")}
        </button>
      )}
    </div>
  );
}
