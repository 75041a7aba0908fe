import type { Mixable } from "app/_classes/mixins";
import { screenBody } from "app/_classes/screenBody";
import type { Handlers } from "app/_classes/View";
import type { PostActionsBase } from "../postActions/PostActionsBase";

const dialog = screenBody(() => import("app/controllers/Modals/ManageAttendeesModal"), "administrators");

/** Opens the dialog in which the answers to an event, a lesson or a task are managed. */
export const withManagement = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #event-admin-manage": () => this.manage("event"),
        "tap #training-admin-manage": () => this.manage("training"),
        "tap #task-admin-manage": () => this.manage("task"),
      };
    }

    private manage(kind: "event" | "training" | "task"): void {
      const { modalView } = ZELTO;
      // The dialog opens empty, so that it can say if its code could not be loaded.
      modalView.open("");
      dialog.into(modalView.body, ({ ManageAttendeesModal }) => {
        if (modalView.$el.hasClass("opened")) new ManageAttendeesModal().start(kind);
      });
    }
  };
