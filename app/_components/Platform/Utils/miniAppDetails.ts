import type { GroupHit } from "app/types/lookup";
import type { Group } from "app/types/people";
import type { MiniAppDetails, MiniAppDisplayDetails, MiniAppMetadata } from "app/types/platform";

/** The path under which an app is reached: the part between the first "com/" of its address and the next. */
export function endpointOf(appUrl = ""): string {
  const [, path] = appUrl.split("com/");
  return path ? path.replace(/^(?!\/)/, "/") : "";
}

const toHit = ({ group_id, group_name, system_group }: Group): GroupHit => {
  const id = `groups-${group_id}`;
  const flags = { external_managed: 0, membership_externally_managed: 0 } as const;
  return { _id: id, id, type: "groups", group_id, name: group_name, system_group, ...flags };
};

/** An app's groups in the form that the picker of groups takes. */
export const groupsOf = (groups: MiniAppMetadata["groups"] = []): GroupHit[] => Object.values(groups).map(toHit);

export const displayOf = ({ plugin_details }: MiniAppDetails): Partial<MiniAppDisplayDetails> =>
  plugin_details?.[0]?.custom_config_code ?? {};
