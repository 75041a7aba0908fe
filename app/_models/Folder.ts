import { Model } from "app/_helpers/DataLayerOverride";
import type { Folder as FolderRecord } from "app/types/rooms";

/** A folder of a room: all its posts are made with one form. */
export class Folder extends Model<Partial<FolderRecord>> {
  static {
    Folder.prototype.idAttribute = "folder_id";
  }

  override urlRoot = () => `/loops/${this.get("loop_id")}/folders`;
}
