/*
 * Adds the buttons that subscribe to a room or folder, and the one that offers a folder's e-mail
 * address. A subscription tap only passes the wanted state to `ZELTO.folders`. The titles follow
 * later, through the change events that `loadLoop` listens to. They are read from the `subscribed`
 * class, so that class must be up to date before `nameSubscriptions` runs.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { openAddress } from "app/_helpers/addresses";
import { html } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { partMissing } from "app/_helpers/partMissing";
import { t } from "app/_helpers/translator";
import { confirmMsg } from "app/_helpers/y/feedback";
import type { Loop } from "app/_models/Loop";
import type { Folder } from "app/types/rooms";
import type { LoopViewBase } from "./LoopViewBase";

async function showTicketAddress(folder: Folder): Promise<void> {
  try {
    // The module is loaded on demand. A failed load ends in `partMissing`, so callers need not
    // await or catch anything.
    const { displayHelpDeskForwardingModal } = await import("app/_actions/inboundHelpDeskBlacklistActions");
    ZELTO.store.dispatch(displayHelpDeskForwardingModal({ folder }));
  } catch {
    partMissing();
  }
}

/** Subscriptions to the room and its folders, and e-mails to them. */
export const withFolders = <Base extends Mixable<LoopViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        // The subscription settings, which share this pane, handle their buttons themselves.
        "tap .subscribeButton:not(.settingsPane *)": this.toggleSubscription,
        "tap .replyToFolder": this.replyToIconTap,
      };
    }

    override loadLoop(room: Loop, folder?: unknown, silent = false): void {
      super.loadLoop(room, folder, silent);
      // A single tap may change many buttons, here or in the bar above, and a refusal by the service changes them back.
      // The titles are set once after all of these changes.
      const nameSoon = () => queueMicrotask(() => this.nameSubscriptions());
      this.listenTo(room, "change:subscribed_to_loop", nameSoon);
      this.listenTo(ZELTO.folders, "change:subscribed_to_folder", nameSoon);
    }

    private nameSubscriptions(): void {
      for (const button of this.$(".subscribeButton"))
        button.title = t(button.classList.contains("subscribed") ? "unsubscribe" : "subscribe");
    }

    private toggleSubscription({ currentTarget }: JQuery.TriggeredEvent): void {
      // Without a `loopId`, the button's own id counts as the room's. A room button with id 12
      // thus calls `subscribeToFolder(0, 12, …)`, where 0 stands in the place of a folder.
      const { id, loopId = id } = currentTarget.dataset;
      const isRoom = currentTarget.classList.contains("loop");
      const isOn = !currentTarget.classList.contains("subscribed");
      ZELTO.folders.subscribeToFolder(isRoom ? 0 : id, loopId, isOn);
    }

    replyToIconTap({ currentTarget }: JQuery.TriggeredEvent): void {
      const { email, id, form } = currentTarget.dataset;
      // Values in a dataset are strings, so a strict comparison with a numeric `folder_id` would
      // find nothing.
      const folder = this.model.get("folders")?.find(({ folder_id }) => looselyEqual(folder_id, id));
      // If the folder is not found, even a help desk button falls through to the plain address
      // below.
      if (form === "help_desk" && folder) {
        showTicketAddress(folder);
        return;
      }
      const label = t("your_email_for_this_folder");
      const text = html`<label class="folderAddress">${label}<textarea readonly rows="2">${email}</textarea></label>`;
      // Encoding keeps characters such as `?` from starting the header part of a mailto link.
      confirmMsg("", text, t("email"), () => openAddress(`mailto:${encodeURIComponent(email)}`, "_system"));
    }
  };
