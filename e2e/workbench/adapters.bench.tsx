/*
 * A page for trying the adapters that turn plain fields into select boxes, a calendar and a text
 * editor, next to the React components for similar fields. Classic draws bare inputs and hands
 * them to the adapters in an effect, whose cleanup removes what was made. It appears twice on the
 * page and once more in a dialog, so several sets with the same field names are alive together.
 * What a field reports is written into an output, where it can be read.
 */
import DateInput from "app/_components/FormElements/DateInput";
import Input from "app/_components/FormElements/Input";
import NewButton from "app/_components/FormElements/NewButton";
import Select from "app/_components/FormElements/Select";
import Modal from "app/_components/Modals/NewModal";
import { lookUp } from "app/_components/Pickers/Async/shared/utils";
import { html } from "app/_helpers/html";
import { userAvatar } from "app/_helpers/y/people";
import { datePicker } from "app/adapters/datePicker";
import { richTextEditor, richTextEditorOf } from "app/adapters/richTextEditor";
import { type FoundChoices, type SelectBoxOptions, selectBox, selectName } from "app/adapters/selectBox";
import { ThemeProvider } from "app/theme/ThemeProvider";
import type { MemberHit } from "app/types/lookup";
import { useLayoutEffect, useRef, useState } from "react";

/**
 * Answers with a single page: any later page is empty without asking the service.
 */
async function findMembers(text: string, page: number): Promise<FoundChoices> {
  if (page > 1) return { choices: [], isFull: false };
  // The lookup wants a signal, but this controller is never aborted, so a search that was begun
  // runs to its end.
  const hits = await lookUp<MemberHit>({ type: 1, text, loopId: 0, signal: new AbortController().signal });
  // Choices have texts as ids, so the number is converted. The whole hit travels along because
  // drawOption needs it for the picture.
  const choices = hits.map((hit) => ({ id: String(hit.user_id), text: hit.display_user_name, hit }));
  return { choices, isFull: false };
}

const people: SelectBoxOptions = {
  placeholder: "Who is it for?",
  lookUp: findMembers,
  create: (text) => (/^\S+@\S+\.\S+$/.test(text) ? { id: text, text } : undefined),
  // Typed choices and the one chosen at the start carry no hit, so they are drawn without a
  // picture.
  drawOption: ({ text, hit }) => html`${hit ? userAvatar({ ...hit }, 25, 25) : ""}${selectName(text)}`,
  chosen: [{ id: "5", text: "Peter, Plain" }],
};

/**
 * Contains a class, an inline style and a table, so that the editor starts with more than plain
 * paragraphs.
 */
const stored =
  '<p class="intro" style="color: darkred">Stored <b>text</b></p><table><tbody><tr><td>x</td></tr></tbody></table>';

const code = "<htmlcode><style>p { color: red }</style><p>Code</p>";

/** Makes the select boxes, calendars and editors by hand, as classic screens do. */
function Classic({ name }: { name: string }) {
  const box = useRef<HTMLDivElement>(null);
  const [isThere, setIsThere] = useState(true);
  const [said, say] = useState("nothing");
  // Runs when isThere changes, and not after each report: the renders that say and the other
  // outputs cause leave the made fields in place. The inputs are in the document by then, as a
  // layout effect follows the drawing.
  useLayoutEffect(() => {
    // After "Remove" this is false, so nothing new is made. The cleanup of the run before has
    // already taken the old fields away.
    const form = isThere && box.current;
    if (!form) return;
    // Searches only inside this box, because the other sets on the page use the same names. The
    // cast leaves out null, so each name asked for here has to exist in the markup below.
    const field = <Tag extends HTMLElement>(part: string) => form.querySelector<Tag>(`[name="${part}"]`) as Tag;
    const made = [
      selectBox(field<HTMLInputElement>("people"), {
        ...people,
        // Shows the ids of all chosen entries, separated by commas: 5 and 7 become "5,7".
        onChange: (all) => say(all.map(({ id }) => id).join()),
      }),
      selectBox(field<HTMLSelectElement>("kind"), { isSearchable: false }),
      selectBox(field<HTMLSelectElement>("days")),
      datePicker(field<HTMLInputElement>("day"), { format: "YYYY/MM/DD", isClearable: true }),
      richTextEditor(field<HTMLTextAreaElement>("text"), { placeholder: "What happened?", onChange: say }),
    ];
    // Removes everything that this run has made, both on "Remove" and when the component goes
    // away, as with the closing of a dialog.
    return () => {
      for (const each of made) each.remove();
    };
  }, [isThere]);
  // Returns a click handler for the given markup. The editor is looked up by its textarea at the
  // time of the click, so a press after "Remove" finds none and does nothing.
  const load = (markup: string) => () => {
    const area = box.current?.querySelector<HTMLTextAreaElement>("[name=text]");
    if (area) richTextEditorOf(area)?.setHtml(markup);
  };
  return (
    <section aria-label={name} style={{ width: 440, maxWidth: "100%", minWidth: 0 }}>
      <div ref={box}>
        <input name="people" aria-label="People" />
        <br />
        <select name="kind" aria-label="Kind">
          <option value="1">Discussion</option>
          <option value="2">Event</option>
        </select>

        <br />
        <select name="days" aria-label="Days" multiple defaultValue={["1", "3"]}>
          <option value="1">Monday</option>
          <option value="2">Tuesday</option>
          <option value="3">Wednesday</option>
        </select>
        <br />
        <input name="day" aria-label="Day" defaultValue="2026/03/04" />
        <br />
        <textarea name="text" aria-label="Text" defaultValue={stored} />
      </div>
      <button type="button" onClick={() => setIsThere(!isThere)}>
        {isThere ? "Remove" : "Make again"}
      </button>
      <button type="button" onClick={load(code)}>
        Load code
      </button>
      <button type="button" onClick={load("Another\ntext")}>
        Load text
      </button>
      <output>{said}</output>
    </section>
  );
}

/**
 * Places the fields in three settings: side by side, as components in a row with a button, and
 * inside a dialog. The third Classic is a child of the dialog, and the date chosen in DateInput is
 * shown in the output below it.
 */
export default function AdaptersBench() {
  const [day, setDay] = useState("");
  const [isOpen, setIsOpen] = useState(false);
  return (
    <ThemeProvider>
      <main style={{ display: "flex", flexWrap: "wrap", gap: 24, padding: 16 }}>
        <Classic name="One" />
        <Classic name="Two" />
        <section aria-label="Components" style={{ width: 440, maxWidth: "100%" }}>
          <DateInput title="From" name="from" picker={{ format: "MM/DD/YYYY", isClearable: true }} onChange={setDay} />
          <output>{day}</output>
          <div style={{ display: "flex", gap: 8, alignItems: "end" }}>
            <Input title="Words" name="words" placeholder="Words" wrapperCSS={{ margin: 0 }} />
            <Select aria-label="Which" options={[{ key: 1, value: 1, label: "All" }]} value={1} style={{ margin: 0 }} />
            <NewButton text="Search" />
          </div>
          <button type="button" onClick={() => setIsOpen(true)}>
            Open a dialog
          </button>
          <Modal open={isOpen} handleClose={() => setIsOpen(false)} title="Dialog">
            <Classic name="Three" />
          </Modal>
        </section>
      </main>
    </ThemeProvider>
  );
}
