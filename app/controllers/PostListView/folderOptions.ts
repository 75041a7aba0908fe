/*
 * Builds the markup of a room's folder select from a table of option families. Options for the
 * room itself come first, then its viewable folders, each as one plain option or as a group of
 * typed ones. The data attributes written here are read back by the controls above the list to
 * decide which list to open, so both sides must keep the same names.
 */
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { decodeEntities } from "app/_helpers/y/format";

/** An option that lists only some posts of a room or folder, such as its upcoming events. */
type Choice = [value: string, filter: string | undefined, phrase: string];

interface Family {
  /** The form types of the family begin with this text. */
  prefix: string;
  /** The kind of list that the options open. */
  kind: "events" | "tickets" | "tasks" | "targeted";
  room: Choice[];
  /** The options for each folder of the family. Without them the folder is offered like any other. */
  folder?: Choice[];
}

/**
 * The first family whose prefix fits a folder's form type wins, so a prefix that begins with
 * another one has to stand before it. The values must not be numeric: getNewListParams tells
 * special lists from folders by that.
 */
const families: Family[] = [
  {
    prefix: "event",
    kind: "events",
    room: [
      ["upcomingEvents", "upcoming", "upcoming_events"],
      ["upcomingAttending", "upcoming_attending", "upcoming_attending"],
    ],
    folder: [
      ["allEvents", "all", "all_events"],
      ["upcomingEvents", "upcoming", "upcoming"],
      ["upcomingOpen", "upcoming_open", "upcoming_open"],
      ["upcomingAttending", "upcoming_attending", "upcoming_attending"],
    ],
  },
  {
    prefix: "help_desk",
    kind: "tickets",
    room: [
      ["allOpen", "all_open", "all_open"],
      ["allClosed", "all_closed", "all_closed"],
    ],
    folder: [
      ["allTickets", "all", "all_tickets"],
      ["openTickets", "Open", "all_open"],
      ["closedTickets", "Closed", "all_closed"],
    ],
  },
  {
    prefix: "task",
    kind: "tasks",
    room: [
      ["allTasksMine", "all_tasks_mine", "all_tasks"],
      ["openTasksMine", "open_tasks_mine", "open_tasks"],
    ],
  },
  {
    prefix: "targeted",
    kind: "targeted",
    room: [["targeted", "all_targeted_posts", "targeted_posts"]],
    folder: [["targeted", undefined, "targeted_posts"]],
  },
];

const classes = { events: "eventType", tickets: "ticketType", tasks: "taskType", targeted: "targetedType" };

const decode = decodeEntities();

function typedOption(kind: Family["kind"], [value, filter, phrase]: Choice, id: number, type: string, name?: string) {
  const text = name === undefined ? t(phrase) : `${t(phrase)} - ${name}`;
  // Without a filter the attribute is left out, and getNewListParams sends an empty filter.
  const more = filter !== undefined && html` data-filter="${filter}"`;
  return html`<option value="${value}" class="${classes[kind]}" data-id="${id}" data-type="${type}" data-formtype="${kind}"${more}>${text}</option>`;
}

const group = (label: string, options: Markup[]) => html`<optgroup label="${label}">${options}</optgroup>`;

function roomOptions({ kind, room }: Family, id: number): Markup {
  // The type and id end up in the request: "upcomingEvents" of room 12 gives the folder 12 and
  // type=loops&filter=upcoming.
  const type = kind === "tasks" ? "tasks" : "loops";
  const options = room.map((choice) => typedOption(kind, choice, id, type));
  return kind === "tasks" ? group(t("home_my_tasks"), options) : html`${options}`;
}

function folderOption(id: number, name: string, text: string): Markup {
  // The value is the bare id and there is no data-formtype, so choosing it lists the folder's own
  // posts.
  return html`<option value="${id}" data-loopfolder="true" title="${name}">${text}</option>`;
}

/** The options of the folder select for a room, except the first one, "all folders". */
export function folderOptions(roomId: number): Markup {
  const ofRoom = families
    .filter(({ prefix }) => ZELTO.loopView.isTypeLikeEnable(roomId, prefix))
    .map((family) => roomOptions(family, roomId));
  const ofFolders = ZELTO.folders.foldersViewableInLoop(roomId).map((folder) => {
    const { folder_id = 0, form_id = 0 } = folder.attributes;
    const name = decode(folder.get("name"));
    // A folder whose form is not known gets an empty type, fits no prefix and becomes a plain
    // option. So does a task folder, as its family has no folder options.
    const type = ZELTO.forms.get(form_id)?.get("form_type_name") ?? "";
    const family = families.find(({ prefix }) => type.startsWith(prefix));
    if (!family?.folder) return folderOption(folder_id, name, name);
    const options = family.folder.map((choice) => typedOption(family.kind, choice, folder_id, "folders", name));
    if (family.kind === "targeted") options.push(folderOption(folder_id, name, t("all_posts")));
    return group(name, options);
  });
  return html`${ofRoom}${ofFolders}`;
}
