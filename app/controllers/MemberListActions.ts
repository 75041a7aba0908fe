import { fetchUserSettings } from "app/_actions/userSettingsActions";
import { Latest } from "app/_helpers/Latest";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { saveChoice } from "app/_helpers/saveChoice";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { errorMsg } from "app/_helpers/y/feedback";
import { getFromTempStore, reload } from "app/_helpers/y/session";
import jQuery from "jquery";

type Tap = JQuery.TriggeredEvent;

const fadeTime = 150;

/** The actions of administrators in a room's member list. The rows name these methods; see `runRowAction`. */
export class MemberListActions {
  /** The row whose tray is open, or was open last. */
  $e = jQuery();
  userId = "";
  private readonly latest = new Latest();

  private get $tray(): JQuery {
    return this.$e.find(".memberEditTray");
  }

  /** Opens the tray of a row, and closes any other one. */
  editMembership({ currentTarget }: Tap): void {
    this.cancel();
    this.$e = jQuery(currentTarget);
    this.userId = this.$e.find(".postListInner").attr("data-user-id") ?? "";
    this.$tray.find(".removeMemberLink").removeClass("selected");
    this.$tray.find(".memberSave").hide();
    this.$tray.stop(true, true).css("display", "grid");
  }

  cancel(): void {
    this.$tray.fadeOut(fadeTime);
  }

  nothing(): void {}

  makeOwner(): void {
    this.setOwner(true);
  }

  demoteOwner(): void {
    this.setOwner(false);
  }

  private async setOwner(value: boolean): Promise<void> {
    const { $e: row, userId } = this;
    const { loops } = ZELTO;
    const { curLoopId } = loops;
    // This room's owners are kept, because another room may be open when a refusal arrives.
    const { admins } = loops;
    const saved = userId in admins;
    const show = (isOn: boolean) => {
      if (isOn) admins[userId] = 1;
      else delete admins[userId];
      row.find(".yesOwner, .ownerMember").toggleClass("selected", isOn);
      row.find(".noOwner").toggleClass("selected", !isOn);
    };
    const save = (isOn: boolean) => (isOn ? loops.makeOwner(userId, curLoopId) : loops.demoteOwner(userId, curLoopId));
    this.cancel();
    if (!(await saveChoice({ name: `owner ${curLoopId} ${userId}`, saved, value, save, show }))) return;
    this.fetchOwners();
    if (!value && isSelf(userId)) showAsMember(curLoopId);
  }

  /** Fetches the open room: its page, beside the list, names the owners. */
  private fetchOwners(): void {
    const { loops } = ZELTO;
    loops.get(loops.curLoopId)?.fetch({ signal: this.latest.next() });
  }

  /** Asks for a second tap, on another button, to remove the member. */
  removeFromLoop(): void {
    const remove = this.$tray.find(".removeMemberLink");
    const isAsked = !remove.hasClass("selected");
    remove.toggleClass("selected", isAsked);
    const save = this.$tray.find(".memberSave").stop(true, true);
    if (!isAsked) {
      save.fadeOut(fadeTime);
      return;
    }
    errorMsg(t("confirm_remove_member"));
    save.fadeIn(fadeTime);
  }

  /** Removes the member. The row disappears only after the service has agreed. */
  saveRemoveFromLoop(): void {
    const { $e: row, userId } = this;
    const save = this.$tray.find(".memberSave").prop("disabled", true);
    ZELTO.loops
      .removeFromLoop(userId)
      .done(() => {
        row.fadeTo(fadeTime, 0).slideUp(fadeTime);
        if (isSelf(userId)) leavePage();
        else this.fetchOwners();
      })
      .always(() => save.prop("disabled", false));
  }
}

const isSelf = (userId: string) => looselyEqual(userId, ZELTO.store.getState().userSettings.user_id);

/** Members who are no longer owners see the room as other members do. */
async function showAsMember(roomId: number | string): Promise<void> {
  const here = whileHere();
  await ZELTO.store.dispatch(fetchUserSettings());
  if (!here.aborted && !ZELTO.userSettingsUtils.isAdminOfRoom(roomId)) ZELTO.loopView.refreshLoopView(roomId);
}

/** Members who have removed themselves must not see the room any more. */
function leavePage(): void {
  ZELTO.appRouter.navigate("/");
  const home = getFromTempStore("brevantaNativeHome");
  if (home) location.assign(String(home));
  else reload();
}

declare global {
  interface Zelto {
    memberListActions: MemberListActions;
  }
}
