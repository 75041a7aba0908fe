/*
 * Shows a member's groups and lets them be added or removed. Both handlers give `change` a request
 * and a function that writes the new list into `groups` of the profile. They don't touch the page
 * themselves: the profile's change event leads to `showGroups`, which draws the list and makes the
 * select box anew. So the profile holds the list, and the select box holds only a choice that has
 * not been added yet.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { html } from "app/_helpers/html";
import { lookUpNames } from "app/_helpers/lookUp";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import { profileGroups } from "app/_templates/post-view/profile/profileGroups";
import { type Choice, type SelectBox, selectBox } from "app/adapters/selectBox";
import type { GroupHit } from "app/types/lookup";
import type { GroupMembership } from "app/types/people";
import type { ProfilePageBase } from "./ProfilePageBase";

/** The groups that the member belongs to, which administrators change. */
export const withGroups = <Base extends Mixable<ProfilePageBase>>(base: Base) =>
  class extends base {
    /**
     * Unset until `initGroupPicker` has found its field. Each redraw puts a new box here, so it
     * must be read anew rather than kept in a closure.
     */
    private picker?: SelectBox | undefined;

    override handlers(): Handlers {
      return { ...super.handlers(), "tap #addGroup": this.addGroup, "tap .remove-group": this.removeUserConfirm };
    }

    protected override begin(): void {
      super.begin();
      this.initGroupPicker();
      // When an answer arrives, the page may have been drawn again, or be open in a dialog as well.
      this.listenTo(this.profile, "change:groups", this.showGroups);
    }

    override leave(): void {
      super.leave();
      this.picker?.remove();
    }

    private get groups(): GroupMembership[] {
      return this.profile.get("groups") ?? [];
    }

    /**
     * Compares loosely because choices and data attributes carry ids as text, while a membership
     * added here has a number: "7" must match 7.
     */
    private has(groupId: unknown): boolean {
      return this.groups.some(({ group_id }) => looselyEqual(group_id, groupId));
    }

    /**
     * `chosen` carries a choice over from the former box. A page without the field gets no box,
     * and the other methods cope with that.
     */
    initGroupPicker(chosen: Choice[] = []): void {
      const [field] = this.$("#groupSelect") as JQuery<HTMLInputElement>;
      if (!field) return;
      this.picker = selectBox(field, {
        chosen,
        maxItems: 1,
        placeholder: t("select_a_group"),
        offersAtOnce: true,
        // Groups that the member already has are taken out after the answer arrives, so a page may
        // offer fewer names than were sent, or none. `isFull` is passed on as it came and doesn't
        // reflect this filtering.
        lookUp: async (text, page) => {
          const { hits, isFull } = await lookUpNames<GroupHit>({ type: 9, q: text, page, profile_groups: 1 });
          const others = hits.filter(({ group_id }) => !this.has(group_id));
          return { choices: others.map(({ group_id, name }) => ({ id: String(group_id), text: name })), isFull };
        },
      });
    }

    private addGroup({ currentTarget }: JQuery.TriggeredEvent): void {
      const [chosen] = this.picker?.chosen() ?? [];
      if (!chosen) return;
      const group_id = Number(chosen.id);
      const path = `/members/${this.userId}/groups/${group_id}`;
      // Built from the choice alone, so the new group can be listed without reading the profile
      // again.
      const added: GroupMembership = {
        group_id,
        group_name: chosen.text,
        system_group: 0,
        is_member: 1,
        external_managed: 0,
        membership_externally_managed: 0,
      };
      // Reads the groups when it runs, not at the tap, so changes made in between are kept. It
      // sets a new array, because pushing into the present one would also alter the value that
      // `set` compares with, and no change event would follow.
      const show = () => {
        this.profile.set("groups", [...this.groups, added]);
        errorMsg(t("group_change_updating"));
      };
      this.change(currentTarget, { path, method: "POST" }, show);
    }

    private removeUserConfirm({ currentTarget }: JQuery.TriggeredEvent): void {
      const { groupId } = currentTarget.dataset;
      const path = `/members/${this.userId}/groups/${groupId}`;
      const show = () =>
        this.profile.set(
          "groups",
          this.groups.filter(({ group_id }) => !looselyEqual(group_id, groupId)),
        );
      // Runs only once the member confirms. With `groupId` "7", `show` then keeps every membership
      // but that of group 7.
      const remove = () => this.change(currentTarget, { path, method: "DELETE" }, show);
      confirmMsg(t("remove_user_group_confirm_title"), t("remove_user_group_confirm"), t("yes"), remove, t("no"));
    }

    private showGroups(): void {
      this.$("#groupMembershipList").html(String(html`${profileGroups(this.groups)}`));
      // The select box is made anew, because it remembers the groups that it has offered.
      const chosen = this.picker?.chosen() ?? [];
      // The choice has to be read before this, since it lives in the box that goes away.
      this.picker?.remove();
      // A choice that has just become a membership is dropped, so it can't be added twice. One
      // that was still waiting while another group was removed stays chosen.
      this.initGroupPicker(chosen.filter(({ id }) => !this.has(id)));
    }
  };
