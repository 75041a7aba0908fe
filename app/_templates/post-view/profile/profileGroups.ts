/*
 * Draws the groups a member belongs to as list items, with a remove button where membership is
 * handled here, and adds a warning for external members. `profileGroups` filters the groups and
 * `chip` draws those that remain.
 */
import { html, type Markup } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { decodeEntities } from "app/_helpers/y/format";
import type { GroupMembership } from "app/types/people";

const isSet = (flag: unknown) => looselyEqual(flag, 1);

function chip(group: GroupMembership): Markup {
  const { group_id, group_name, external_managed, membership_externally_managed } = group;
  const name = decodeEntities()(group_name);
  const title = `${t("remove")}: ${name}`;
  // One of the two flags is enough to leave out the remove button: the group as a whole or just
  // this membership may be managed elsewhere.
  const isManagedOutside = isSet(external_managed) || isSet(membership_externally_managed);
  return html`<li id="groupId${group_id}" class="profileGroup" data-group-id="${group_id}">
    <i class="fa fa-users" aria-hidden="true"></i><span>${name}</span>
    ${!isManagedOutside && html`<button type="button" class="remove-group iconButton" data-group-id="${group_id}" title="${title}" aria-label="${title}"><i class="fa fa-times" aria-hidden="true"></i></button>`}
  </li>`;
}

/** The member's groups. Of those that the system makes, only the one for external members is mentioned. */
export function profileGroups(groups: GroupMembership[] = []): Markup {
  // The array can also hold groups the member is not in, so these go first.
  const own = groups.filter(({ is_member }) => isSet(is_member));
  // This has to look at `own` before the system groups are dropped below. An ordinary group that
  // happens to be called "external" is drawn as a chip and raises no warning.
  const isOutside = own.some(({ system_group, group_name }) => isSet(system_group) && group_name === "external");
  return html`${own.filter(({ system_group }) => !isSet(system_group)).map(chip)}
    ${isOutside && html`<li class="profileGroup profileGroupExternal"><i class="fa fa-exclamation-triangle" aria-hidden="true"></i><span>${t("profile_external_warning")}</span></li>`}`;
}
