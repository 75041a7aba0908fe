export type TabKey = "assignedToMe" | "myTeamsTasks" | "myTeamsTasksMembers" | "assignedByMe";

/** The tabs in their order on the screen. */
export const dashboardTabs: { key: TabKey; phrase: string; icon: string; description: string }[] = [
  {
    key: "assignedToMe",
    phrase: "assigned_to_me",
    icon: "user",
    description: "This tab displays tasks that are assigned to you",
  },
  {
    key: "myTeamsTasks",
    phrase: "my_teams_tasks",
    icon: "list-check",
    description:
      "This tab displays a list of tasks assigned to members who report to you or are members of task rooms you own",
  },
  {
    key: "myTeamsTasksMembers",
    phrase: "my_teams_tasks_members",
    icon: "users",
    description:
      "This tab displays a list of members who report to you or are members of task rooms you own - and their corresponding task statuses",
  },
  {
    key: "assignedByMe",
    phrase: "assigned_by_me",
    icon: "paper-plane",
    description: "This tab displays tasks you created",
  },
];
