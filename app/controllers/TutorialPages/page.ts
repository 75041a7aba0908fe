import { TrailDots } from "app/_classes/Spotlight/TrailDots";
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { TutorialStep } from "app/controllers/ZeltoTutorials/TourBase";
import jQuery from "jquery";

interface Page extends TutorialStep {
  /** The key of the phrase on the control that ends the tour. */
  close?: string;
  /** The selector of an element without which the step is skipped. */
  needs?: string;
  /** Whether the member has already done what the step asks for. If so, the step is skipped. */
  isDone?(): boolean;
}

/** A step of the tour for new members. */
export const page = ({ close = "tutorial_close", focus = "", needs = focus, isDone, init, cleanup, ...step }: Page) => {
  const complete: TutorialStep = {
    ...step,
    focus,
    init() {
      init?.();
      // This is checked each time that the step begins, because the page may have changed since an earlier tour.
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
