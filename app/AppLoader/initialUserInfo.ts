import type { Form } from "app/types/forms";
import type { Person } from "app/types/people";
import type { Folder, Loop } from "app/types/rooms";

/** Several records come as a list or by their ids. */
type Several<Item> = Item[] | Record<string, Item>;

/** What the service tells of the member before the first screen. Fields are missing where there is nothing to tell. */
export interface InitialUserInfo {
  /** JSON text, like `user_menu_settings`. */
  client_settings?: string;
  user_menu_settings?: string;
  global_menu_settings?: unknown;
  loops?: Several<Loop>;
  folders?: Several<Folder>;
  forms?: Several<Form>;
  /** The people whom the member may act as. */
  managers?: Several<Person>;
  direct_report_user_ids?: number[];
  plugins?: { inject_code: string; init_code: string };
  is_external_user?: boolean;
}
