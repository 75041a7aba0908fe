/*
 * Collects the name, framework and extras of a new app and sends them as form data, since a Sketch
 * Upload brings a zip file along. A submit first checks what can be judged here, then sends, and
 * reads a refusal from either a failed request or an answer that reports a faulty file. A refusal
 * keeps the dialog open with its reason; otherwise the apps of the account are loaded again.
 */
import { getPlatformApps } from "app/_actions/platformActions";
import Checkbox from "app/_components/FormElements/Checkbox";
import Input from "app/_components/FormElements/Input";
import Select from "app/_components/FormElements/Select";
import DialogForm from "app/_components/Modals/DialogForm";
import { requestOrThrow } from "app/_helpers/request";
import { failureText, ServiceError } from "app/_helpers/ServiceError";
import { useAppDispatch } from "app/_reducers/store";
import type { PlatformAccount } from "app/types/platform";
import { type ChangeEvent, useState } from "react";
import { refuse } from "../Utils/sendChange";

/**
 * The label is at once the text, the value of the option and the key by which the type to send is
 * found.
 */
const frameworks: Record<string, string> = {
  "PHP Brevanta Plugin Framework": "php",
  "Sketch Upload": "zip_frontend",
};
const frameworkOptions = Object.keys(frameworks).map((text) => ({ key: text, label: text, value: text }));

/**
 * Labels of both groups end up in the same `wishes`, so no label may occur in both.
 */
const databaseFlags = { "Add MySQL Database": "wants_mysql", "Add PostgreSQL Database": "wants_postgresql" };
const roomFlags = {
  "Add Training Room": "wants_training",
  "Add Support Room": "wants_support",
  "Add Realtime Chat Room": "wants_chat",
};

/** The fault of the file, which tells more than that the app could not be made. */
const fileErrorOf = (answer: unknown) => (answer as { file_error?: string } | undefined)?.file_error;

/**
 * Gives the reason why no app was made, or undefined if there is none. It does not throw when
 * `sending` fails, so the caller has just one result to look at.
 */
async function refusalOf(sending: Promise<unknown>): Promise<string | undefined> {
  try {
    // A request that succeeds can still report a fault of the file.
    return fileErrorOf(await sending);
  } catch (failure) {
    // The fault of the file goes first. If it is absent or empty, or the failure is no
    // ServiceError, the general text is used.
    return (failure instanceof ServiceError && fileErrorOf(failure.body)) || failureText(failure);
  }
}

export default function MiniAppForm({ accountId }: { accountId: PlatformAccount["platform_account_id"] }) {
  const dispatch = useAppDispatch();
  const [name, setName] = useState("");
  // Has to be one of the keys of `frameworks`, or the type would be empty.
  const [framework, setFramework] = useState("PHP Brevanta Plugin Framework");
  const [zip, setZip] = useState<File>();
  const [wishes, setWishes] = useState<string[]>([]);
  const type = frameworks[framework] ?? "";
  const needsZip = type === "zip_frontend";

  const create = async () => {
    const body = new FormData();
    body.append("app_name", name);
    body.append("type", type);
    // Every flag is sent, also those not wished for: with only "Add Support Room" ticked,
    // wants_support is "1" and the other four are "0".
    for (const [text, flag] of Object.entries({ ...databaseFlags, ...roomFlags })) {
      body.append(flag, wishes.includes(text) ? "1" : "0");
    }
    if (needsZip && zip) body.append("zip_frontend", zip);
    const refusal = await refusalOf(requestOrThrow(`/apps/${accountId}/platform.json`, { method: "POST", body }));
    if (refusal) return refuse(refusal);
    // Reached only without a refusal. Nothing is returned then, whereas `refuse` returns the false
    // that keeps the dialog open.
    dispatch(getPlatformApps(accountId));
  };
  const submit = async () => {
    if (!name) return refuse("Please enter a name.");
    if (needsZip && !zip) return refuse("A Zip file is required for Sketch Upload.");
    return create();
  };
  // Serves both groups of boxes: a label already in the list is taken out, another one is added.
  const toggle = ({ target: { value } }: ChangeEvent<HTMLInputElement>) =>
    setWishes(wishes.includes(value) ? wishes.filter((each) => each !== value) : [...wishes, value]);
  const changeFramework = ({ target }: ChangeEvent<HTMLSelectElement>) => {
    // Without the reset below, going to PHP and back would let `submit` accept a file that the
    // field no longer shows.
    setFramework(target.value);
    // The field for the file is empty when it is drawn again.
    setZip(undefined);
  };

  return (
    <div style={{ width: 400, maxWidth: "100%" }}>
      <DialogForm onSubmit={submit} submitLabel="Create App">
        <Input title="MiniApp Name" name="app_name" type="text" handleChange={({ target }) => setName(target.value)} />
        <Select
          name="type"
          label="Base Container Framework Type"
          placeholder="More coming soon"
          options={frameworkOptions}
          value={framework}
          onChange={changeFramework}
        />
        {needsZip && (
          <Input
            title="Zip File of static html/css/javascript (must have a top level index.html or only one top level .html file)"
            name="zip_frontend"
            type="file"
            handleChange={({ target }) => setZip(target.files?.[0])}
          />
        )}
        <Checkbox
          title="Database Options"
          name="db_options"
          options={Object.keys(databaseFlags)}
          selectedOptions={wishes}
          handleChange={toggle}
          wrapperCSS={{ marginBottom: 10 }}
        />
        <Checkbox
          title="Room Options"
          name="room_options"
          options={Object.keys(roomFlags)}
          selectedOptions={wishes}
          handleChange={toggle}
        />
      </DialogForm>
    </div>
  );
}
