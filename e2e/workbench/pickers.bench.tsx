/*
 * Draws a picker for several members, one for a single member, and a button that opens a third in
 * a dialog. The first two write what they report into the list below; the one in the dialog
 * reports to nobody.
 */
import { openGenericModal } from "app/_actions/modalActions";
import UserSelect from "app/_components/Pickers/Async/UserSelect";
import { useAppDispatch } from "app/_reducers/store";
import { ThemeProvider } from "app/theme/ThemeProvider";
import { useState } from "react";

/** A picker of each kind, and what they have told their owner. */
export default function PickersBench() {
  const [told, setTold] = useState<string[]>([]);
  const dispatch = useAppDispatch();
  // Each picker makes its own text first. Members "12" and "18" give "[12,18]" and an empty choice
  // gives "[]", while the single picker gives the bare id, or "nothing" when no member is chosen.
  const tell = (text: string) => setTold((before) => [...before, text]);
  return (
    <ThemeProvider>
      <div style={{ display: "grid", gap: 24, maxWidth: 480, padding: 16 }}>
        <section aria-label="several">
          <UserSelect
            multiple
            suppressionList={[14]}
            onChange={(members) => tell(`[${members.map((member) => member._id)}]`)}
          />
        </section>
        <section aria-label="one">
          <UserSelect loopId={7} onChange={(member) => tell(member?._id ?? "nothing")} />
        </section>
        <button
          type="button"
          onClick={() =>
            dispatch(openGenericModal({ title: "Members", body: <UserSelect multiple onChange={() => {}} /> }))
          }
        >
          Dialog
        </button>
        <ol aria-label="told">
          {told.map((text, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: entries are only added
            <li key={index}>{text}</li>
          ))}
        </ol>
      </div>
    </ThemeProvider>
  );
}
