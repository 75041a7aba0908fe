import { Collection } from "app/_helpers/DataLayerOverride";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { markHandled } from "app/_helpers/DomLibrarySetup/requests";
import { Latest } from "app/_helpers/Latest";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { tellFailure } from "app/_helpers/tellFailure";
import { whileHere } from "app/_helpers/visit";
import { errorMsg } from "app/_helpers/y/feedback";
import { Loop } from "app/_models/Loop";
import jQuery from "jquery";

type Id = number | string;

const mayPostIn = ({ attributes }: Loop) =>
  (!attributes.only_admin_can_create_posts || attributes.is_admin) &&
  attributes.is_member &&
  /^(public|private)$/.test(attributes.visibility ?? "");

const isPostable = (formId: Id) => ZELTO.forms.formsAllowedToCreatePost().some((form) => looselyEqual(form.id, formId));

/** The rooms that the member can see. */
export class Loops extends Collection<Loop> {
  static {
    Loops.prototype.model = Loop;
    Loops.prototype.resource = "loops";
  }

  /** The open room's administrators by user id. */
  admins: Record<string, 1> = {};
  /** The id of the room that was opened last. */
  curLoopId: Id = 0;
  /** A room that has just been fetched, so that it can be opened without asking the service again. */
  fresh?: Loop | undefined;
  private readonly latest = new Latest();

  /**
   * Opens a room, 0 for none. It is fetched anew each time, and only the last room that was asked for opens. `second`
   * is passed on to the room view.
   */
  loadLoop(roomId: Id, second?: unknown, silent = false): void {
    const signal = this.latest.next();
    const { fresh } = this;
    this.fresh = undefined;
    if (!silent) this.trigger("switched", roomId);
    if (!Number(roomId)) return;
    this.admins = {};
    const room = this.get(roomId) ?? this.add({ id: roomId, loop_id: roomId });
    const here = whileHere();
    const success = () => {
      const { title } = document;
      // A member who has gone to another list meanwhile stays there.
      const isWanted = !here.aborted || looselyEqual(ZELTO.appRouter.currentLoop, roomId);
      if (isWanted) this.open(room, second, silent);
      else ZELTO.tweens.doneInfoLoading();
      // A post or a member that was opened beside the list keeps its title in the window.
      if (here.aborted) document.title = title;
    };
    if (room === fresh) {
      // Waits a moment, so that the caller can still register for the room's drawing.
      queueMicrotask(() => {
        if (!signal.aborted) success();
      });
    } else {
      room.fetch({ signal, success, error: () => ZELTO.tweens.doneInfoLoading() });
    }
    if (!silent) for (const open of this.where({ selected: true })) open.set("selected", false);
    this.curLoopId = roomId;
  }

  private open(room: Loop, second: unknown, silent: boolean): void {
    for (const { user_id } of recordsIn(room.get("admins"))) this.admins[String(user_id)] = 1;
    ZELTO.folders.takeAllOf(room);
    ZELTO.loopView?.loadLoop(room, second, silent);
    // The room view draws at this change.
    if (!silent) room.set("selected", true);
  }

  /** Asks for a room's folders, which others may have changed since the room was opened. Else the known ones stay. */
  renewFolders(room: Loop): void {
    room.fetch({
      success: () => ZELTO.folders.takeAllOf(room),
      error: (_room, request) => markHandled(request),
    });
  }

  isAdminOfCurrentLoop(userId: Id): boolean {
    return looselyEqual(ZELTO.appRouter.currentLoop, this.curLoopId) && userId in this.admins;
  }

  loopsCanPostIn(): Loop[] {
    const withFolders = new Set(ZELTO.folders.pluck("loop_id"));
    return this.filter((room) => Boolean(mayPostIn(room)) && withFolders.has(room.id));
  }

  /** The rooms in which the member can post with a form; undefined when nobody may post with it. */
  loopsCanPostTypeIn(formId: Id): Loop[] | undefined {
    if (!isPostable(formId)) return undefined;
    return this.loopsWithFormId(formId).filter(mayPostIn);
  }

  loopsIsAdminOfFromForm(formId: Id): Loop[] {
    return isPostable(formId) ? this.loopsWithFormId(formId).filter((room) => room.get("is_admin")) : [];
  }

  loopsWithFormId(formId: Id): Loop[] {
    const folders = ZELTO.folders.where({ form_id: Number.parseInt(String(formId), 10) });
    const rooms = new Set(folders.map((folder) => folder.get("loop_id")));
    return this.filter((room) => rooms.has(room.id as number));
  }

  makeOwner(userId: Id, roomId = this.curLoopId): JQuery.jqXHR {
    return this.demoteOwner(userId, roomId, 1);
  }

  demoteOwner(userId: Id, roomId = this.curLoopId, admin: 0 | 1 = 0): JQuery.jqXHR {
    return jQuery.ajax({ url: `/loops/${roomId}/members/${userId}`, method: "PUT", data: { admin } });
  }

  /**
   * Removes a member from a room. Resolves only if that was done: the service may also refuse with status 200 and a
   * text, which is then shown.
   */
  removeFromLoop(userId: Id, roomId = this.curLoopId): JQuery.Promise<unknown> {
    return jQuery
      .ajax({ url: `/loops/${roomId}/members/${userId}`, method: "DELETE", error: tellFailure })
      .then((answer?: { error?: string }) => {
        if (!answer?.error) return answer;
        errorMsg(answer.error);
        return jQuery.Deferred().reject(answer);
      });
  }

  /** Lets the signed-in member join a public room. Resolves when their rooms have been fetched anew. */
  join(roomId: Id): JQuery.Promise<unknown> {
    const { user_id } = ZELTO.store.getState().userSettings;
    return jQuery
      .ajax({ url: `/loops/${roomId}/members/${user_id}`, method: "POST" })
      .then(() => this.fetch() as JQuery.jqXHR);
  }

  hasMultipleFormTypes(roomId: Id): boolean {
    return new Set(ZELTO.folders.foldersInLoopOfType(roomId).map((folder) => folder.get("form_id"))).size > 1;
  }
}

declare global {
  interface Zelto {
    loops: Loops;
  }
}
