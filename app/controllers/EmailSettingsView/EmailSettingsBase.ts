import { View } from "app/_classes/View";
import { Latest } from "app/_helpers/Latest";
import type { EmailSettings } from "app/types/people";

export type Id = number | string;
export type Settings = Partial<EmailSettings>;

/**
 * The state of the box with a member's addresses. Its methods are added from `EmailAddresses` when it is first drawn.
 */
export class EmailSettingsBase extends View {
  /** The member whose addresses are shown. */
  user_id: Id = 0;
  firstLoad = true;

  protected readonly loading = new Latest();
  /** The last settings from the service, which are shown again if it refuses a change. */
  protected saved: Settings = {};
  protected changes = 0;

  /** With a member's id the box is loaded anew; without one it is drawn from the present record. */
  override render(_userId?: Id, _force?: boolean): this {
    return this;
  }

  async refreshEmailSettings(_userId: Id): Promise<void> {}

  updateEmailField(): void {}
}
