import { firstScreen } from "app/_helpers/firstScreen";
import type { Completion } from "./Completion";

/** Suggestions for plain inputs of the class "autoComplete". Their code is loaded after the first screen. */
export class AutoCompleteController {
  private completion?: Completion;

  constructor() {
    firstScreen
      .then(() => import("./Completion"))
      .then(
        ({ Completion }) => {
          this.completion = new Completion();
        },
        // Without the code there are no suggestions, but members can still type.
        () => {},
      );
  }

  /** Whether an input is being served. */
  get active(): boolean {
    return this.completion?.active === true;
  }

  /** Called with every key while no input is being served. */
  newFocus(event: JQuery.TriggeredEvent): void {
    this.completion?.newFocus(event);
  }

  /**
   * Writes "@kim" or "#plan" in place of the word at the caret, and closes the list. Returns false if there is no word
   * to replace.
   */
  finishAutoComplete(choice: string): boolean {
    return this.completion?.finishAutoComplete(choice) === true;
  }
}

declare global {
  interface Zelto {
    autoComplete: AutoCompleteController;
  }
}
