/*
 * Edits an app's name, icon and screen type in a dialog form. The fields start from the details
 * that the caller passes. On saving, the present details are read first and merged with the
 * member's values, then everything is posted as one form. The caller's refresh runs only after the
 * service has taken the changes.
 */
import Input from "app/_components/FormElements/Input";
import Select from "app/_components/FormElements/Select";
import DialogForm from "app/_components/Modals/DialogForm";
import { mergeValues } from "app/_helpers/othersChanges";
import { tellFailure } from "app/_helpers/tellFailure";
import type { MiniApp, MiniAppDisplayDetails, PlatformAccount } from "app/types/platform";
import { useState } from "react";
import { sendChange } from "../Utils/sendChange";
import MiniAppIcon from "./MiniAppIcon";

/**
 * The service's values are the labels in lower case: "Wide" gives "wide", which is also the
 * fallback in shown below.
 */
const screenTypes = ["External", "Wide", "Modal"].map((label) => {
  const value = label.toLowerCase();
  return { label, value, key: value };
});

interface Props {
  appName: string;
  account_id: PlatformAccount["platform_account_id"];
  mini_app_id: MiniApp["platform_app_id"];
  appInfo: Partial<MiniAppDisplayDetails>;
  /** Called once the service has the changes. */
  refresh: () => void;
  /** The details as others have left them by now. */
  readPresent: () => Promise<Props["appInfo"]>;
}

/** How members find an app, and where it opens for them. */
export default function MiniAppInfo({ appName, account_id, mini_app_id, appInfo, refresh, readPresent }: Props) {
  // Fills gaps the same way for the details at the start and for those read on saving. Otherwise a
  // fallback would pass for a change: without a stored title both sides give appName, so they
  // compare as equal.
  const shown = (info: Props["appInfo"]) => ({
    title: info.title || appName,
    iconUrl: info.iconUrl ?? "",
    screenType: info.screenType || "wide",
  });
  const before = shown(appInfo);
  const [title, setTitle] = useState(before.title);
  const [screenType, setScreenType] = useState(before.screenType);
  // Holds a link or a file, never both: each handler below replaces the whole object, so the
  // latest choice drops the earlier one.
  const [icon, setIcon] = useState<{ url: string; file?: File }>({ url: before.iconUrl });

  const save = async () => {
    // Read right before sending, so that changes made by others while the dialog was open can
    // enter the merge.
    const present = await readPresent().catch(tellFailure);
    // Without the present details nothing is sent, since a merge against unknown values could
    // overwrite the work of others.
    if (!present) return false;
    // Three states go in, in this order: the member's values, those the dialog started with, and
    // the present ones. The middle one is needed to tell what the member has changed.
    const values = mergeValues({ title, iconUrl: icon.url, screenType }, before, shown(present));
    const body = new FormData();
    body.append("title", values.title);
    // A chosen file outranks any link, also one that the merge brings in from somebody else's
    // change, so the link is then sent empty.
    body.append("iconUrl", icon.file ? "" : values.iconUrl);
    body.append("screenType", values.screenType);
    // The service expects this part even if there is no file.
    body.append("icon", icon.file ?? "null");
    const path = `/miniapp_information/${account_id}/platform/${mini_app_id}.json`;
    const isSaved = await sendChange(path, { method: "POST", body });
    if (isSaved) refresh();
    return isSaved;
  };

  return (
    <div style={{ width: 430, maxWidth: "100%" }}>
      <DialogForm onSubmit={save} submitLabel="Update">
        <Input
          title="MiniApp Name"
          name="title"
          type="text"
          value={title}
          handleChange={({ target }) => setTitle(target.value)}
        />
        <MiniAppIcon
          defaultIcon={icon.url}
          handleFileChange={(file) => setIcon({ url: "", file })}
          handleUrlChange={(url) => setIcon({ url })}
        />
        <Select
          label="Open MiniApp in: "
          placeholder="Open MiniApp in"
          options={screenTypes}
          value={screenType}
          onChange={({ target }) => setScreenType(target.value)}
        />
      </DialogForm>
    </div>
  );
}
