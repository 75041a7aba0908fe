/*
 * Lets a member join, leave or delete the room, or switch its posts in the home feed. Joining,
 * leaving and deleting lead to `refreshLoopView`, which navigates at once and renews the menu and
 * lists after a delay. Joining and leaving wait for the service before that, and skip it if the
 * member has gone elsewhere, while deleting does not wait. The home feed choice stays on the page
 * and goes through `saveChoice`.
 */
import { fetchMenuUpdates } from "app/_actions/menuActions";
import { fetchUserSettings } from "app/_actions/userSettingsActions";
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { phrase } from "app/_helpers/phrase";
import { saveChoice } from "app/_helpers/saveChoice";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import { decodeEntities } from "app/_helpers/y/format";
import jQuery from "jquery";
import type { LoopViewBase } from "./LoopViewBase";

/**
 * The id falls back to 0 while the settings hold none.
 */
const ownId = () => ZELTO.store.getState().userSettings.user_id ?? 0;

/** Milliseconds that the service needs until the menu and the lists show a change. */
const settlingTime = 800;

/** Joining, leaving and deleting the room, and the choice whether its posts appear in the home feed. */
export const withMembership = <Base extends Mixable<LoopViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap #joinLoopLink, #joinLoopBttn": this.joinLoop,
        "tap #leaveLoopLink": this.leaveLoop,
        "tap #deleteLoop": this.deleteLoop,
        "tap #removeFromHomefeed": this.loopHomeFeedToggle,
      };
    }

    joinLoop(): void {
      // Both buttons are blocked until the answer arrives, so a second tap cannot send a second
      // request. `always` frees them after success and failure alike.
      const buttons = this.$("#joinLoopLink, #joinLoopBttn").prop("disabled", true);
      // The id is read now, because `this.model` may be another room when the answer arrives.
      const { id } = this.model;
      const here = whileHere();
      ZELTO.loops
        .join(id)
        .done(() => setTimeout(() => here.aborted || this.refreshLoopView(id), 20))
        .fail(tellFailure)
        .always(() => buttons.prop("disabled", false));
    }

    leaveLoop(): void {
      const question = phrase("loop_leave_details", { name: this.roomName() });
      confirmMsg(t("loop_leave"), question, t("loop_leave"), () => this.yesLeaveLoop());
    }

    /** Leaves the room. If the member opens another screen before the answer arrives, that screen stays. */
    private yesLeaveLoop(): void {
      const here = whileHere();
      ZELTO.loops.removeFromLoop(ownId(), this.model.id).done(() => {
        // The confirmation appears wherever the member is by now; only the navigation depends on
        // `here`.
        errorMsg(t("loop_leave_confirm"));
        if (!here.aborted) this.refreshLoopView();
      });
    }

    deleteLoop(): void {
      const room = this.model;
      const question = phrase("loop_delete_body", { name: this.roomName() });
      confirmMsg(t("loop_delete_title"), question, t("loop_delete"), () => {
        // The room has already left the list when a refusal arrives, so the list is fetched again
        // to bring it back.
        const error = (_room: unknown, request: JQuery.jqXHR) => {
          tellFailure(request);
          ZELTO.loops.fetch();
        };
        // The deletion must start before `refreshLoopView`, which clears the model through
        // `forgetRoom`.
        room.destroy({ error });
        this.refreshLoopView();
      });
    }

    private roomName(): string {
      return decodeEntities()(this.model.get("name"));
    }

    /**
     * Opens the room after the member has joined it. Without an id, it shows the list of rooms after the member has
     * left one.
     */
    refreshLoopView(roomId?: number | string): void {
      // An id of 0 counts as no id and leads to the list.
      if (roomId) {
        ZELTO.appRouter.navigate(`/loops/${roomId}/posts`, { trigger: true });
      } else {
        // The room is forgotten before navigating, so that the screen for the list already finds
        // `curLoopId` at 0.
        this.forgetRoom();
        ZELTO.appRouter.navigate("/loops", { trigger: true });
      }
      ZELTO.store.dispatch(fetchUserSettings());
      if (ZELTO.postEditView.trayOpened) ZELTO.postEditView.closeEditor();
      // This is not tied to the current screen: it also runs if the member has moved on in the
      // meantime.
      setTimeout(() => {
        ZELTO.store.dispatch(fetchMenuUpdates());
        ZELTO.appView.navView.render();
        ZELTO.postList.refreshList();
      }, settlingTime);
    }

    private forgetRoom(): void {
      const { loops } = ZELTO;
      if (this.model) {
        loops.remove(this.model);
        this.model.clear();
      }
      loops.curLoopId = 0;
      loops.loadLoop(0);
    }

    loopHomeFeedToggle({ currentTarget }: JQuery.TriggeredEvent): void {
      // The room is held here, so that a late call of `show` or `save` still concerns the room
      // whose button was tapped.
      const room = this.model;
      const show = (isShown: boolean) => {
        room.set({ in_home_feed: isShown ? 1 : 0 });
        jQuery(currentTarget).toggleClass("inHome", isShown);
      };
      const save = (isShown: boolean) =>
        jQuery.ajax({
          url: `/members/${ownId()}/loops/${room.id}`,
          method: "PUT",
          data: { in_home_feed: isShown ? 1 : 0 },
        });
      // With `in_home_feed` at 1, `saved` is true and the new value false, so `save` sends 0 and
      // `show(false)` removes the class `inHome`. A missing value counts as not shown.
      const saved = Boolean(room.get("in_home_feed"));
      // The name contains the room's id, which keeps the choices for different rooms apart.
      saveChoice({ name: `home feed ${room.id}`, saved, value: !saved, save, show });
    }
  };
