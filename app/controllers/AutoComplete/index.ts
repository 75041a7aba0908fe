import { firstScreen } from "app/_helpers/firstScreen";
import type { Completion } from "./Completion";

/** Suggestions for plain inputs of the class "autoComplete". What makes them comes once the first screen stands. */
export class AutoCompleteController {
  private completion?: Completion;

  constructor() {
    firstScreen
      .then(() => import("./Completion"))
      .then(
        ({ Completion }) => {
          this.completion = new Completion();
        },
        // Whoever types goes without suggestions.
        () => {},
      );
  }

  /** An input is attended to. */
  get active(): boolean {
    return this.completion?.active === true;
  }

  /** Called with every key while no input is attended to. */
  newFocus(event: JQuery.TriggeredEvent): void {
    this.completion?.newFocus(event);
  }

  /** Writes "@kim" or "#plan" in place of the word at the caret, and closes the list. False: there is no such word. */
  finishAutoComplete(choice: string): boolean {
    return this.completion?.finishAutoComplete(choice) === true;
  }
}

declare global {
  interface Zelto {
    autoComplete: AutoCompleteController;
  }
}
