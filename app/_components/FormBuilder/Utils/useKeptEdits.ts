import { keptWords } from "app/_helpers/keptWords";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import type { FormDraft } from "app/types/forms";
import { useEffect, useRef, useState } from "react";
import { type FormEdits, type FormStatus, startEdits } from "./formEdits";

const words = keptWords<FormEdits>("form_edits");

/**
 * The changes of a form. The window keeps them until they are saved or given up: the member may go elsewhere, and the
 * app starts anew after other forms are saved.
 */
export function useKeptEdits(form: FormDraft, status: FormStatus) {
  const key = `${status} ${form.form_id ?? form.form_type_name}`;
  const [kept] = useState(() => words.all()[key]);
  const [edits, setEdits] = useState(() => ({ ...startEdits(form, status), ...kept }));
  const latest = useRef(edits);
  useEffect(() => {
    if (kept) errorMsg(t("changes_restored"));
  }, [kept]);

  return {
    edits,
    /** Stored at once: the change may come from a dialog that closes because the member leaves. */
    change(step: (before: FormEdits) => FormEdits) {
      latest.current = step(latest.current);
      words.keep(key, latest.current);
      setEdits(latest.current);
    },
    letGo() {
      words.keep(key);
    },
  };
}
