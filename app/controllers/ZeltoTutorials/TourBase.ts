import type { Spotlight } from "app/_classes/Spotlight";
import type { Hole } from "app/_classes/Spotlight/placeBeside";
import { View } from "app/_classes/View";
import type { Markup } from "app/_helpers/html";
import type { Flag } from "app/types/flags";

/** What the tour says about one element of the page. Whatever a step leaves out gets its default when it starts. */
export interface TutorialStep {
  /** Selector of what stays uncovered. Without it, or where nothing matches, the whole page is dark. */
  focus?: string;
  /** Before the step is shown. It may still change everything else here. */
  init?(): void;
  /** The member goes on, or ends the tour. */
  cleanup?(): void;
  /** The member ends the tour. */
  clear?(): void;
  /** Markup. */
  title?: string | Markup;
  body?: string | Markup;
  /** What leads on: its text, or an element that is filled and takes its place. */
  button?: string | { container: Element | JQuery; innerEl: string | Markup };
  hideButton?: Flag;
  /** 0: what is uncovered can be used. */
  lock?: Flag;
  /** 1: the step is over before anybody sees it. */
  skip?: Flag;
  /** 1: `specialTask` runs when the step is shown, and the tour cannot be closed meanwhile. */
  special?: Flag;
  specialTask?(): void;
  /** `do` runs when the step is shown; with the mark `lock` the step waits for something that moves. */
  options?: { do?: ((this: TourBase) => void) & { lock?: unknown } };
  /** False: what was typed could not be saved. */
  // biome-ignore lint/suspicious/noConfusingVoidType: most have nothing to say
  saveProfile?(): boolean | void;
  uploadImage?(): void;
  mobileCapture?(): void;
  mobileGallery?(): void;
}

/** What a tour knows. All of its state stands here: the rest comes later, as methods of the same object. */
export class TourBase extends View {
  /** Steps that wait for their turn. */
  tutorials: TutorialStep[] = [];
  /** The step that was started last. */
  currentTutorial?: TutorialStep;
  /** 1 as soon as a step was started, until the member ends the tour. */
  active: Flag = 0;

  /** There once the first step is shown. */
  protected spotlight?: Spotlight;
  /** Runs until the step is in the page. */
  protected showing?: ReturnType<typeof setTimeout>;
  /** Selector or element that is uncovered now. */
  protected uncovered?: JQuery | undefined;
  protected giveFocusBack?: (() => void) | undefined;

  constructor() {
    super({ el: document.body });
  }

  /** Adds a step. With the number of all steps, the last one starts the tour. */
  register(step: TutorialStep, total?: number): void {
    this.tutorials.push(step);
    if (total && this.tutorials.length === total) this.start();
  }

  /** Tours speak English only. */
  protected mayStart(): boolean {
    return ZELTO.___.locale() === "en" && this.tutorials.length > 0;
  }

  /** All methods are there now. */
  protected begin(): void {}

  /** Shows the next step. */
  start(): void {}
  closeArea(): void {}
  adjustBox(_target: JQuery): Hole | undefined {
    return undefined;
  }
}
