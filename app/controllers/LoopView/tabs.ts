/** The facts that decide which tabs a room has. */
export interface TabRights {
  /** The post types of the room's folders. */
  types: string[];
  containsTraining: boolean;
  isAdministrator: boolean;
  seesAnalytics: boolean;
}

export interface Tab {
  name: string;
  /** The key of the label's phrase. */
  label: string;
  /** The tab's name in addresses. */
  parameter: string;
}

type Entry = [name: string, label: string, isShown: (rights: TabRights) => boolean, parameter?: string];

const holds = ({ types }: TabRights, prefix: string) => types.some((type) => type.startsWith(prefix));

const all: Entry[] = [
  ["details", "details", () => true],
  ["tasks", "tasks", ({ types }) => types.includes("task")],
  ["training", "training", (rights) => rights.isAdministrator && rights.containsTraining],
  ["helpDesk", "help_desk", (rights) => rights.isAdministrator && holds(rights, "help_desk"), "ticketing"],
  ["events", "calendar", (rights) => holds(rights, "event")],
  ["policy", "policy", (rights) => rights.isAdministrator && holds(rights, "policy")],
  ["analytics", "analytics", (rights) => rights.seesAnalytics],
];

export const tabsOf = (rights: TabRights): Tab[] =>
  all
    .filter(([, , isShown]) => isShown(rights))
    .map(([name, label, , parameter = name]) => ({ name, label, parameter }));

/** Whether narrow windows put all tabs but the first into a menu. Members of a room without tasks have no such menu. */
export const hasMoreTab = ({ isAdministrator, types }: TabRights): boolean => isAdministrator || types.includes("task");
