import type { Spotlight } from "app/_classes/Spotlight";
import type { Hole } from "app/_classes/Spotlight/placeBeside";
import { View } from "app/_classes/View";
import type { Markup } from "app/_helpers/html";
import type { Flag } from "app/types/flags";

/**
 * A step of a tour, which explains an element of the page. Missing properties get their defaults when the step starts.
 */
export interface TutorialStep {
  /**
   * The selector of the element that stays uncovered. If it is missing or matches nothing, the whole page is covered.
   */
  focus?: string;
  /** Called before the step is shown. It may still change the other properties. */
  init?(): void;
  /** Called when the member goes on to the next step, or ends the tour. */
  cleanup?(): void;
  /** Called when the member ends the tour. */
  clear?(): void;
  /** Markup, like `body`. */
  title?: string | Markup;
  body?: string | Markup;
  /** The control for the next step: the text of the button, or an element that replaces it, with its content. */
  button?: string | { container: Element | JQuery; innerEl: string | Markup };
  hideButton?: Flag;
  /** 0: the uncovered element can be used. */
  lock?: Flag;
  /** 1: the step is skipped. */
  skip?: Flag;
  /** 1: `specialTask` is called when the step is shown, and the tour cannot be closed during the step. */
  special?: Flag;
  specialTask?(): void;
  /** `do` is called when the step is shown. If it has the property `lock`, the step first waits for an animation. */
  options?: { do?: ((this: TourBase) => void) & { lock?: unknown } };
  /** Returns false if the typed values could not be saved. */
  // biome-ignore lint/suspicious/noConfusingVoidType: most have nothing to say
  saveProfile?(): boolean | void;
  uploadImage?(): void;
  mobileCapture?(): void;
  mobileGallery?(): void;
}

/** The state of a tour. The other methods are added to the same object when the first tour starts. */
export class TourBase extends View {
  /** The steps that are still to come. */
  tutorials: TutorialStep[] = [];
  /** The step that was started last. */
  currentTutorial?: TutorialStep;
  /** 1 from the start of the first step until the member ends the tour. */
  active: Flag = 0;

  /** Set when the first step is shown. */
  protected spotlight?: Spotlight;
  /** The timer until the step is shown. */
  protected showing?: ReturnType<typeof setTimeout>;
  /** The element that is uncovered. */
  protected uncovered?: JQuery | undefined;
  protected giveFocusBack?: (() => void) | undefined;

  constructor() {
    super({ el: document.body });
  }

  /** Adds a step. If the number of all steps is given, the tour starts when the last one has been added. */
  register(step: TutorialStep, total?: number): void {
    this.tutorials.push(step);
    if (total && this.tutorials.length === total) this.start();
  }

  /** There are English tours only. */
  protected mayStart(): boolean {
    return ZELTO.___.locale() === "en" && this.tutorials.length > 0;
  }

  /** Called when all methods have been added. */
  protected begin(): void {}

  /** Shows the next step. */
  start(): void {}
  closeArea(): void {}
  adjustBox(_target: JQuery): Hole | undefined {
    return undefined;
  }
}
