import { errorMsg } from "app/_helpers/y/feedback";
import { put, sessionStore } from "app/_helpers/y/storage";
import type { FormDraft } from "app/types/forms";
import { useEffect, useRef, useState } from "react";
import { type FormEdits, type FormStatus, startEdits } from "./formEdits";

type Kept = Record<string, FormEdits>;

/** A window may see several members. */
const place = () => `form_edits_${ZELTO.store.getState().userSettings.user_id}`;
const read = (): Kept => JSON.parse(sessionStore()?.getItem(place()) ?? "{}");
const write = (kept: Kept) => put(sessionStore(), place(), JSON.stringify(kept));

/**
 * What is made of a form. It waits in this window until it is saved or given up: the member may go elsewhere, and the
 * app starts anew after other forms are saved.
 */
export function useKeptEdits(form: FormDraft, status: FormStatus) {
  const key = `${status} ${form.form_id ?? form.form_type_name}`;
  const [kept] = useState(() => read()[key]);
  const [edits, setEdits] = useState(() => kept ?? startEdits(form, status));
  const latest = useRef(edits);
  useEffect(() => {
    if (kept) errorMsg("We restored your unsaved changes.");
  }, [kept]);

  return {
    edits,
    /** Stored at once: the change may come from a dialog that closes because the member leaves. */
    change(step: (before: FormEdits) => FormEdits) {
      latest.current = step(latest.current);
      write({ ...read(), [key]: latest.current });
      setEdits(latest.current);
    },
    letGo() {
      const { [key]: _, ...others } = read();
      write(others);
    },
  };
}
