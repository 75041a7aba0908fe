import type { ListPlace } from "app/_collections/PostList/address";
import { looselyEqual } from "app/_helpers/looselyEqual";

/** What the member has chosen and typed above the list. */
export interface ListChoice {
  /** A folder's id, 0 for all folders, or the name of a special list such as "upcomingEvents". */
  optionValue: string;
  optionType?: string | undefined;
  optionId?: string | undefined;
  filterValue?: string | undefined;
  /** The kind of the special list, such as "events". */
  formType?: string | undefined;
  quickSearchInputValue: string;
}

type NewList = [kind: ListPlace["loopId"], folder: ListPlace["folderId"], query: string];

/** The list that shows what was chosen. `shown` is the kind of the present list. */
export function getNewListParams(choice: ListChoice, room: number | string, shown: ListPlace["loopId"]): NewList {
  const { optionValue, optionType, optionId, filterValue = "", formType, quickSearchInputValue } = choice;
  const words = quickSearchInputValue;
  const query = `q=${encodeURIComponent(words)}`;
  if (shown === "archived") return ["archived", room, query];
  if (looselyEqual(room, 0)) return ["searchResults", false, `${query}&adv_list_filter=home`];
  if (room === "privatePosts") return ["searchResults", false, `${query}&adv_list_filter=pp`];
  if (formType && Number.isNaN(Number(optionValue))) {
    return [formType, optionId ?? room, `${query}&type=${optionType}&filter=${filterValue}`];
  }
  if (Number(optionValue) === 0) {
    return words ? ["searchResults", false, `${query}&loop_id=${room}`] : [room, false, query];
  }
  return words ? ["searchResults", false, `${query}&folder_id_i=${optionValue}`] : [false, optionValue, query];
}
