import { TrailDots } from "app/_classes/Spotlight/TrailDots";
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { TutorialStep } from "app/controllers/ZeltoTutorials/TourBase";
import jQuery from "jquery";

interface Page extends TutorialStep {
  /** Key of what the control says that ends the tour. */
  close?: string;
  /** Selector of what must be there for the step to make sense. */
  needs?: string;
  /** Whether the member has done already what the step asks for. */
  isDone?(): boolean;
}

/** A step of the tour for new members. */
export const page = ({ close = "tutorial_close", focus = "", needs = focus, isDone, init, cleanup, ...step }: Page) => {
  const complete: TutorialStep = {
    ...step,
    focus,
    init() {
      init?.();
      // A tour that is taken again finds another page.
      complete.skip = isDone?.() || (needs && !jQuery(needs).is(":visible")) ? 1 : 0;
      jQuery("#zTutX").text(t(close));
      const { tutorials } = ZELTO.tutorialPages;
      const dots = new TrailDots(jQuery(".zTutTrail"));
      dots.generate(tutorials.length);
      dots.addClass(tutorials.indexOf(complete));
    },
    cleanup() {
      ZELTO.tutorialPages.save();
      cleanup?.();
    },
  };
  return complete;
};

export const narrow = (text: Markup) => html`<div class="tutorialText">${text}</div>`;
