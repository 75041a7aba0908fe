import { View } from "app/_classes/View";
import { Latest } from "app/_helpers/Latest";
import type { EmailSettings } from "app/types/people";

export type Id = number | string;
export type Settings = Partial<EmailSettings>;

/** What the box of a member's addresses knows. All of its state stands here: its methods come when it is drawn first. */
export class EmailSettingsBase extends View {
  /** Whose addresses they are. */
  user_id: Id = 0;
  firstLoad = true;

  protected readonly loading = new Latest();
  /** What the service sent last: a change that it refuses falls back to it. */
  protected saved: Settings = {};
  protected changes = 0;

  /** With a member it begins anew, else it draws what there is. */
  override render(_userId?: Id, _force?: boolean): this {
    return this;
  }

  async refreshEmailSettings(_userId: Id): Promise<void> {}

  updateEmailField(): void {}
}
