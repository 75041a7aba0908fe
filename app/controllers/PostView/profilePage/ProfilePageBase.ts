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

/** Handles what is done on a member's page. Each drawing of the page has a new object. */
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

  // Overridden by the mixins

  /** Called when the page has just been drawn. */
  protected begin(): void {}

  /** Called before the page is drawn anew or replaced by another one. */
  leave(): void {
    this.stopListening();
    this.undelegateEvents();
  }

  /** Shows what the service has now. In a dialog the address stays, because it belongs to the screen below. */
  protected reload(): void {
    if (this.isInDialog) this.host.refresh();
    else ZELTO.appRouter.navigate(`/members/${this.userId}/profiles`, { trigger: true });
  }

  /**
   * Sends a change, and disables its button until the answer arrives. `done` is called when the service has accepted
   * it, and gets whether the page is still shown. A refusal is told.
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
