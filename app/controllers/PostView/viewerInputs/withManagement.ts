import type { Mixable } from "app/_classes/mixins";
import { screenBody } from "app/_classes/screenBody";
import type { Handlers } from "app/_classes/View";
import type { PostViewBase } from "../PostViewBase";

const dialog = screenBody(() => import("app/controllers/Modals/ManageAttendeesModal"), "administrators");

/** Whoever looks after an event, a lesson or a task works through the answers in a dialog. */
export const withManagement = <Base extends Mixable<PostViewBase>>(base: Base) =>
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
      // Says so where the dialog cannot be fetched.
      modalView.open("");
      dialog.into(modalView.body, ({ ManageAttendeesModal }) => {
        if (modalView.$el.hasClass("opened")) new ManageAttendeesModal().start(kind);
      });
    }
  };
