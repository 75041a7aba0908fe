import { Model } from "app/_helpers/DataLayerOverride";

interface Suggestion {
  id: number;
  keep: boolean;
  visible: boolean | number;
  /** 1: a member. 2: a hashtag. */
  type: false | 1 | 2;
  /** The text in which the typed word is searched. */
  searchText: string;
  user_id: number;
  name: string;
  alias: string;
  avatar: string;
  email: string;
}

/** A suggestion for a typed word. */
export class AutoCompleteItem extends Model<Partial<Suggestion>> {
  override defaults(): Partial<Suggestion> {
    return { keep: false, visible: false, type: false, searchText: "" };
  }
}
