import { Collection } from "app/_helpers/DataLayerOverride";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { tellFailure } from "app/_helpers/tellFailure";
import { Folder } from "app/_models/Folder";
import type { Form } from "app/_models/Form";
import type { Loop } from "app/_models/Loop";
import type { Flag } from "app/types/flags";
import jQuery from "jquery";

type Id = number | string;

/** Folder ids below 1 mean the whole room. */
const isFolder = (folderId: Id) => Number(folderId) >= 1;

/** The folders of all rooms that the member can see. */
export class Folders extends Collection<Folder> {
  static {
    Folders.prototype.model = Folder;
    Folders.prototype.resource = "folders";
  }

  /** The form with which a room was opened first. The room keeps it as long as none of its folders is deleted. */
  fftCache: Record<string, Id> = {};

  /** Changes of subscriptions are sent one after another, because a late request would undo a later choice. */
  private readonly changes = jQuery({});

  foldersInLoopOfType(roomId: Id, formId?: Id): Folder[] {
    return this.filterWhere({ loop_id: roomId, ...(formId && { form_id: formId }) });
  }

  foldersWithFormId(forms: Id | (Id | Form)[]): Folder[] {
    const ids = [forms].flat().map((form) => (typeof form === "object" ? form.id : form));
    return this.filter((folder) => ids.some((id) => looselyEqual(folder.get("form_id"), id)));
  }

  foldersViewableInLoop(roomId: Id): Folder[] {
    return this.where({ loop_id: roomId });
  }

  /** Takes all folders of a room from its record. Others may have renamed some of them, and deleted those it lacks. */
  takeAllOf(room: Loop): void {
    const records = recordsIn<{ folder_id?: Id }>(room.get("folders"));
    if (records.length === 0) return;
    this.add(records, { merge: true });
    const isLeft = (folder: Folder) => records.some(({ folder_id = 0 }) => looselyEqual(folder_id, folder.id));
    const deleted = this.foldersInLoopOfType(room.id as Id).filter((folder) => !isLeft(folder));
    if (deleted.length === 0) return;
    // The room may have no folder for its first form any more.
    for (const key of Object.keys(this.fftCache)) if (key.startsWith(`f${room.id}-`)) delete this.fftCache[key];
    this.remove(deleted);
  }

  /** The form whose folder a room opens first: the given one, else discussions, else that of its first folder. */
  firstFormTypeInLoop(roomId: Id, formId?: Id): Id {
    const key = `f${roomId}-${formId}`;
    const known = this.fftCache[key];
    if (known !== undefined) return known;
    if (!roomId) return 0;
    const folders = this.foldersViewableInLoop(roomId);
    const uses = (form: Id) => folders.some((folder) => looselyEqual(folder.get("form_id"), form));
    const discussion = ZELTO.forms.formIdOfType("discussion");
    const first = [formId || discussion, discussion].find(uses) ?? folders[0]?.get("form_id") ?? 0;
    this.fftCache[key] = first;
    return first;
  }

  isSubscribedToCurrent(): Flag {
    return this.isSubscribed(ZELTO.appRouter.currentFolder, ZELTO.appRouter.currentLoop);
  }

  isSubscribed(folderId: Id, roomId: Id): Flag {
    const mark = isFolder(folderId)
      ? this.get(folderId)?.get("subscribed_to_folder")
      : ZELTO.loops.get(roomId)?.get("subscribed_to_loop");
    return mark ?? 0;
  }

  /** Remembers the member's subscriptions of a room and its folders. The returned function restores them. */
  private subscriptionsOf(roomId: Id): () => void {
    const room = ZELTO.loops.get(roomId);
    const roomMark = room?.get("subscribed_to_loop");
    const marks = this.foldersInLoopOfType(roomId).map(
      (folder) => [folder, folder.get("subscribed_to_folder")] as const,
    );
    return () => {
      room?.set("subscribed_to_loop", roomMark);
      jQuery(`.loop.subLoop${roomId}`).toggleClass("subscribed", Boolean(roomMark));
      for (const [folder, mark] of marks) {
        folder.set("subscribed_to_folder", mark);
        jQuery(`.subFolder${folder.id}`).toggleClass("subscribed", Boolean(mark));
      }
    };
  }

  /**
   * Subscribes to a folder, or ends that. Folder 0 is the whole room. A room is subscribed as long as all its folders
   * are.
   */
  subscribeToFolder(folderId: Id, roomId: Id, on: Flag | boolean, takeBack = this.subscriptionsOf(roomId)): void {
    const subscribed: Flag = on ? 1 : 0;
    const what = isFolder(folderId) ? `folders/${folderId}` : `loops/${roomId}`;
    const error = (request: JQuery.jqXHR) => {
      takeBack();
      tellFailure(request);
    };
    const method = on ? "PUT" : "DELETE";
    this.changes.queue((next) => void jQuery.ajax({ url: `/${what}/subscribed`, method, error, complete: next }));

    const folders = roomId ? this.foldersInLoopOfType(roomId) : [];
    if (!isFolder(folderId)) {
      ZELTO.loops.get(roomId)?.set("subscribed_to_loop", subscribed);
      for (const folder of folders) folder.set("subscribed_to_folder", subscribed);
      jQuery(`.subLoop${roomId}`).toggleClass("subscribed", Boolean(on));
      return;
    }
    this.get(folderId)?.set("subscribed_to_folder", subscribed);
    if (!on) {
      jQuery(`.subFolder${folderId}`).removeClass("subscribed");
      if (!roomId) return;
      jQuery(`.loop.subLoop${roomId}`).removeClass("subscribed");
      ZELTO.loops.get(roomId)?.set("subscribed_to_loop", 0);
    } else if (folders.length > 0 && folders.every((folder) => folder.get("subscribed_to_folder"))) {
      this.subscribeToFolder(0, roomId, on, takeBack);
    } else {
      jQuery(`.subFolder${folderId}`).addClass("subscribed");
    }
  }
}

declare global {
  interface Zelto {
    folders: Folders;
  }
}
