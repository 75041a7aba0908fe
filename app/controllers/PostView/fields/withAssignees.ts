/*
 * Adds one tap handler that flips a toggle between collapsed and expanded and slides the container
 * right after it.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { assigneesToggle } from "app/_templates/post-view/fields/fieldViewMention";
import jQuery from "jquery";
import type { PostViewBase } from "../PostViewBase";

/** Opens and closes a long list of assigned members and groups. */
export const withAssignees = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return { ...super.handlers(), "tap .taskAssignedToGroupedToggle": this.toggleAssignedToList };
    }

    toggleAssignedToList({ currentTarget }: JQuery.TriggeredEvent): void {
      const toggle = jQuery(currentTarget);
      // This is the state after the tap: a toggle that is collapsed now gives true, so it loses
      // that class, gets "expanded" and has aria-expanded set to "true".
      const isOpen = toggle.hasClass("collapsed");
      toggle.toggleClass("collapsed", !isOpen).toggleClass("expanded", isOpen).attr("aria-expanded", String(isOpen));
      toggle.html(String(assigneesToggle(Number(currentTarget.dataset.count), isOpen)));
      toggle.next(".taskAssignedToSlidingContainer").slideToggle();
    }
  };
