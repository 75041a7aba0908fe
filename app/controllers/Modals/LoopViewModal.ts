import { registerTemplates, render } from "app/_helpers/render";
import { tellFailure } from "app/_helpers/tellFailure";
import { whileHere } from "app/_helpers/visit";
import loopModalTemplate from "app/_templates/post-view/loop/loopModalTemplate.html?raw";
import { welcomeRulesOf } from "app/controllers/roomRules";
import { ModalView } from "./ModalView";
import "app/_css/loop-view/loop-modal-msg.css";

registerTemplates({ loopModalTemplate });

type Id = number | string;

/** Whether the member has been greeted in the room. Rooms that were opened long ago have the older of the two marks. */
const isWelcomed = (roomId: Id) =>
  [`loops.l${roomId}`, `loops.${roomId}`].some((path) => Number.parseInt(String(ZELTO.settings.get(path)), 10) > 0);

/** Greets members who open a room for the first time, and tells them what they may do there. */
export class LoopViewModal extends ModalView {
  private roomId: Id = 0;

  override handlers() {
    return {
      ...super.handlers(),
      "tap #loopModalButton": this.answer,
      "tap #loopModalClose": this.close,
    };
  }

  start(roomId: Id): void {
    const room = ZELTO.loops.get(roomId)?.attributes;
    if (!room || isWelcomed(roomId)) return;
    this.roomId = roomId;
    const { isAdminOfRoom, isMemberOfRoom } = ZELTO.userSettingsUtils;
    const mayJoin = room.visibility === "public" && !isMemberOfRoom(roomId);
    this.open(render("loopModalTemplate", { ...room, mayJoin, rules: welcomeRulesOf(room, isAdminOfRoom(roomId)) }));
    ZELTO.settings.set(`loops.l${roomId}`, 1).save();
    ZELTO.hooks.trigger("loopViewModal", "started");
  }

  private answer({ currentTarget }: JQuery.TriggeredEvent): void {
    if (currentTarget.dataset.action === "close") this.close();
    else this.joinLoop(currentTarget);
  }

  /** Joins the room. The dialog stays open if that fails. */
  private joinLoop(button: HTMLButtonElement): void {
    const { roomId } = this;
    const here = whileHere();
    button.disabled = true;
    ZELTO.loops
      .join(roomId)
      .done(() => {
        if (here.aborted) return;
        this.close();
        ZELTO.loopView.refreshLoopView(roomId);
      })
      .fail((request) => {
        button.disabled = false;
        tellFailure(request);
      });
  }
}

declare global {
  interface Zelto {
    loopModal: LoopViewModal;
  }
}
