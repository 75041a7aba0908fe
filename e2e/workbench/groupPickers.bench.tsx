/*
 * Draws pickers for members, groups, a form and a permission, and lists below them what each one
 * reports. All reports go through tell into one list, in the order in which they come, as JSON.
 * Only the form picker is given its value back; the others get just a handler.
 */
import Permission from "app/_components/FormElements/Permission";
import GroupSelect from "app/_components/Pickers/Async/GroupSelect";
import UserGroupSelect from "app/_components/Pickers/Async/UserGroupSelect";
import StaticAutoComplete from "app/_components/Pickers/Static/AutoComplete";
import { ThemeProvider } from "app/theme/ThemeProvider";
import { useState } from "react";

/**
 * The position is both key and value: "Event" becomes { label: "Event", key: 1, value: 1 }.
 * "Discussion" has 0, so a test for a chosen value must not take 0 for nothing.
 */
const forms = ["Discussion", "Event", "Task"].map((label, key) => ({ label, key, value: key }));

/** Pickers of members and groups, and what they have told their owner. */
export default function GroupPickersBench() {
  const [told, setTold] = useState<string[]>([]);
  const [form, setForm] = useState<(typeof forms)[0] | null>(null);
  // Takes the list as it is at that moment, so that reports in quick succession do not overwrite
  // each other.
  const tell = (what: unknown) => setTold((before) => [...before, JSON.stringify(what)]);
  // Shortens entries to their ids, or to the name where there is no id. An entry with neither
  // appears as null in the JSON.
  const tellIds = (entries: { _id?: string; name?: string }[]) => tell(entries.map(({ _id, name }) => _id ?? name));
  return (
    <ThemeProvider>
      <div style={{ display: "grid", gap: 24, maxWidth: 480, padding: 16 }}>
        <section aria-label="members and groups">
          <UserGroupSelect multiple onChange={tellIds} />
        </section>
        <section aria-label="groups">
          <GroupSelect multiple onChange={tellIds} />
        </section>
        <section aria-label="form">
          <StaticAutoComplete
            label="Form"
            placeholder="Kind of post"
            options={forms}
            value={form ?? undefined}
            onChange={(chosen) => {
              // The picker is steered by this state, so the choice has to be stored as well as
              // told. No choice is null here, and is handed to the picker as undefined.
              setForm(chosen as typeof form);
              tell(chosen);
            }}
          />
        </section>
        <section aria-label="permission">
          <Permission title="Manage account permissions" onChange={tell} />
        </section>
        <ol aria-label="told" style={{ overflowWrap: "anywhere" }}>
          {told.map((text, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: entries are only added
            <li key={index}>{text}</li>
          ))}
        </ol>
      </div>
    </ThemeProvider>
  );
}
