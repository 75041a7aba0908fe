/** What decides about the tabs of a room. */
export interface TabRights {
  /** The types of post that its folders hold. */
  types: string[];
  containsTraining: boolean;
  isAdministrator: boolean;
  seesAnalytics: boolean;
}

export interface Tab {
  name: string;
  /** The phrase of its label. */
  label: string;
  /** As addresses know it. */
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

/** In a narrow window all tabs but the first stand behind one of their own, for those who have more than a look around here. */
export const hasMoreTab = ({ isAdministrator, types }: TabRights): boolean => isAdministrator || types.includes("task");
