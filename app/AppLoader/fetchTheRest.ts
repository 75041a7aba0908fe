import { fetchBodiesAhead } from "app/_classes/screenBody";
import { userSettingsUtils } from "app/_helpers/userSettingsUtils";
import { languageData } from "app/adapters/languageData";
import { delay } from "es-toolkit";
import { LazyChat } from "./lazyScreens";

/** A character that the frame's small icon fonts do not have, so that the whole ones are fetched for it. */
const allIcons = "\uf2b9";

/**
 * What members need to write, to pick and to answer questions. A window may stay open for days, and by then a new release
 * has removed the files that it did not fetch. Screens that are only read are not listed: they say in their place that the
 * page has to be loaded again, and no words are lost. A new editor or picker belongs here.
 */
const tools: (() => Promise<unknown>)[] = [
  () => import("app/adapters/selectBox/kit"),
  () => import("app/adapters/richTextEditor/kit"),
  () => import("app/controllers/VexEditorController/settings"),
  () => import("app/adapters/datePicker/kit"),
  languageData,
  () => import("app/_components/Modals/Components/GenericModal"),
  () => import("app/_components/Modals/Components/ConfirmModal"),
  () => import("app/_components/Modals/Components/AttachmentModal"),
  () => import("app/_components/Modals/Components/MembersListModal"),
  () => import("app/ChatView/Structure/ChatFooter/Editor/settings"),
  () => import("app/_components/ChatRoomCreator"),
  () => import("app/_components/TaskDashboard"),
  () => import("app/_components/TaskDashboard/Components/AssignedToModalBody"),
  () => import("app/_components/RoomCreator"),
  () => import("app/_components/AutoSuggest/SuggestList"),
  () => import("app/_components/Pages/SupportTicketing"),
  () => import("app/_classes/keyboardPath/ways"),
];

/** Milliseconds. A member who has just come may open the next screen, which is not to wait for the tools. */
const pause = 5000;

/** Fetches what comes after the first list and the post page, in the order in which members open it. */
export async function fetchTheRest(): Promise<void> {
  for (const weight of [900, 400]) document.fonts.load(`${weight} 1em "Font Awesome 7 Free"`, allIcons).catch(() => {});
  await fetchBodiesAhead("soon");
  await LazyChat.fetchAhead().catch(() => {});
  await fetchBodiesAhead("later");
  if (userSettingsUtils.isTeamAdmin()) await fetchBodiesAhead("administrators");
  // The chat and plug-ins draw members' texts as elements.
  await import("app/_helpers/y/richText/linkParserElements")
    .then((texts) => Object.assign(ZELTO.y, texts))
    .catch(() => {});
  await delay(pause);
  for (const fetchTool of tools) await fetchTool().catch(() => {});
}
