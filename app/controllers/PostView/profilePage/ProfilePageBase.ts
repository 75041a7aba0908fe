import { View } from "app/_classes/View";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { whileHere } from "app/_helpers/visit";
import type { Profile } from "app/_models/Profile";
import { type Viewer, viewerOf } from "./viewer";

/** The post view around the page. */
export interface Host {
  readonly viewType: string;
  readonly model: unknown;
  refresh(): void;
}

/** A change that the service is asked for. */
export interface Change {
  path: string;
  method: string;
  fields?: Record<string, string>;
}

/** What members do on somebody's page, for as long as this drawing of it stands. */
export class ProfilePageBase extends View {
  readonly profile: Profile;
  readonly viewer: Viewer;
  private readonly host: Host;

  constructor(place: HTMLElement, profile: Profile, host: Host) {
    super({ el: place });
    this.profile = profile;
    this.host = host;
    this.viewer = viewerOf({ user_id: this.userId });
  }

  get userId(): number {
    return Number(this.profile.id);
  }

  get isInDialog(): boolean {
    return this.host.viewType !== "postView";
  }

  // What subjects of the page do

  /** It has just been drawn. */
  protected begin(): void {}

  /** The page is drawn anew, or another one comes. */
  leave(): void {
    this.stopListening();
    this.undelegateEvents();
  }

  /** Shows what the service has now. A dialog leaves the screen below it where it is. */
  protected reload(): void {
    if (this.isInDialog) this.host.refresh();
    else ZELTO.appRouter.navigate(`/members/${this.userId}/profiles`, { trigger: true });
  }

  /**
   * Asks for what a button stands for; it is deaf until the answer came. `done` runs when the service has done it, with
   * whether the member is still here. A refusal is told.
   */
  protected async change(
    button: HTMLElement | undefined,
    { path, method, fields }: Change,
    done: (isHere: boolean) => void,
    refused: (failure: unknown) => void = tellFailure,
  ): Promise<void> {
    const here = whileHere();
    button?.setAttribute("disabled", "");
    try {
      await requestOrThrow(path, { method, ...(fields && { body: new URLSearchParams(fields) }) });
      done(!here.aborted && this.host.model === this.profile);
    } catch (failure) {
      refused(failure);
    }
    button?.removeAttribute("disabled");
  }
}
