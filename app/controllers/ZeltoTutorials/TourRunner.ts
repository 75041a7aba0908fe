import { focusTitle } from "app/_classes/keyboardPath";
import { Spotlight } from "app/_classes/Spotlight";
import type { Hole } from "app/_classes/Spotlight/placeBeside";
import type { Handlers } from "app/_classes/View";
import { registerTemplates, render } from "app/_helpers/render";
import { takeFocus } from "app/_helpers/takeFocus";
import { t } from "app/_helpers/translator";
import { flags, MOBILE } from "app/_helpers/y/platform";
import zeltoTutorialsTemplate from "app/_templates/client-main/tutorials/zeltoTutorialsTemplate.html?raw";
import { debounce } from "es-toolkit";
import jQuery from "jquery";
import { defaults } from "underscore";
import { foldMenu } from "./foldMenu";
import { TourBase, type TutorialStep } from "./TourBase";
import "app/_css/client-main/tutorials.css";

registerTemplates({ zeltoTutorialsTemplate });

const nothing = () => {};

const newStep = () =>
  ({
    focus: "",
    init: nothing,
    cleanup: nothing,
    clear: nothing,
    title: "",
    body: "",
    button: t("continue"),
    hideButton: 0,
    lock: 1,
    skip: 0,
    special: 0,
    specialTask: nothing,
    options: {},
  }) satisfies TutorialStep;

/** Taps on these elements have their own effect. */
const controls = "button, a, input, .fieldEditInput, #zTutAltBttns";

/**
 * Whether there is only one pane. The tour's box is then placed below the header, and not beside the explained element.
 */
const hasOnePane = () => flags.isNative || flags.device === MOBILE;

/** Shows the steps one after the other. The page is covered except for the element that the step explains. */
export class TourRunner extends TourBase {
  override handlers(): Handlers {
    return {
      ...super.handlers(),
      "tap #zTutContinue": this.complete,
      "tap #zTutSpecialSkip": this.complete,
      "tap .zTutOverlay, #zTutFadeBlock, #zTutInfo": this.focusGo,
      "tap #zTutX": this.skipTutorials,
      "tap #zTutSave": this.save,
      "keydown #zTutInfo input": (event) => {
        if (event.key === "Enter") this.complete(event);
      },
      "tap #tutorialUploadButton": () => this.currentTutorial?.uploadImage?.(),
      "tap #tutorialProfileMobileCapture": () => this.currentTutorial?.mobileCapture?.(),
      "tap #tutorialProfileMobileGallery": () => this.currentTutorial?.mobileGallery?.(),
    };
  }

  protected override begin(): void {
    this.$el.append(render("zeltoTutorialsTemplate"));
    this.spotlight = new Spotlight({
      top: this.$("#zTutTop"),
      left: this.$("#zTutLeft"),
      right: this.$("#zTutRight"),
      bottom: this.$("#zTutBottom"),
      box: this.$("#zTutInfo"),
    });
    this.delegateEvents();
    const follow = () => void (this.uncovered && this.adjustBox(this.uncovered));
    // The position is calculated after the panes have moved to their new places.
    jQuery(window).on("resize", debounce(follow, 400));
  }

  override start(): void {
    if (!this.mayStart()) return;
    const step = defaults(this.tutorials.shift(), newStep());
    this.currentTutorial = step;
    this.active = 1;
    step.init();
    if (step.skip) this.goOn();
    else this.display(step);
  }

  /** Ends the step, and starts the next one if there is any. */
  private goOn(): void {
    this.fadeOut();
    if (this.tutorials.length === 0) this.closeArea();
    this.start();
  }

  // Showing

  display(step: TutorialStep): void {
    const target = this.$(step.focus ?? "");
    this.showing = setTimeout(() => this.focusOnEl(target, step), step.options?.do?.lock ? 300 : 0);
  }

  focusOnEl(target: JQuery, step: TutorialStep): void {
    this.fillBox(step);
    this.$("#zTutFadeBlock").show();
    const unlock = () => void (step.lock === 0 && this.$("#zTutFadeBlock").hide());
    if (target.length > 0) {
      this.adjustBox(target, unlock);
      if (step.special) step.specialTask?.();
      step.options?.do?.call(this);
    } else {
      this.uncovered = undefined;
      this.spotlight?.darken(50, unlock);
      const left = hasOnePane() ? "" : "40%";
      this.spotlight?.showBox({ top: "30%", left, maxWidth: "100%", maxHeight: "70%" }, 50);
      this.$("#zTutX").show();
    }
    this.takeKeyboard();
    ZELTO.hooks.trigger("tutorialPages", "started");
  }

  private fillBox({ title = "", body = "", button = "", hideButton }: TutorialStep): void {
    this.$("#zTutTitle").html(String(title));
    this.$("#zTutBody").html(String(body));
    const onward = this.$("#zTutContinue").toggle(!hideButton);
    if (typeof button === "string") onward.addClass("button").text(button);
    else
      onward
        .removeClass("button")
        .empty()
        .append(jQuery(button.container as Element).html(String(button.innerEl)));
  }

  /** Whether the cross is shown. The last step and steps with a task can be left only by their buttons. */
  private get mayClose(): boolean {
    const { special, button } = this.currentTutorial ?? {};
    return !special && button !== t("finish_tutorial");
  }

  /** Uncovers another element, with the same text beside it. */
  override adjustBox(target: JQuery, shown = () => {}): Hole | undefined {
    const { spotlight } = this;
    if (!spotlight) return undefined;
    this.uncovered = target;
    const hole = spotlight.frame(target);
    const place = spotlight.boxBeside(hole);
    spotlight.panels.stop(true, true).fadeIn(100).promise().done(shown);
    this.$("#zTutX").toggle(this.mayClose);
    spotlight.showBox(hasOnePane() ? { ...place, top: 50, left: "", maxWidth: "100%" } : place, 100);
    return hole;
  }

  getAdjustments(target: JQuery): Hole | undefined {
    return this.spotlight?.frame(target);
  }

  /** Keeps the focus in the box. Escape ends the tour, or only the step if the tour cannot be closed. */
  private takeKeyboard(): void {
    const [box] = this.$("#zTutInfo");
    if (!box) return;
    this.giveFocusBack = takeFocus(box, () => (this.mayClose ? this.skipTutorials() : this.leave()));
  }

  // Leaving

  complete(event: JQuery.TriggeredEvent): void {
    event.stopPropagation();
    // Skipping continues the tour even if the typed values could not be saved.
    if (event.currentTarget.id === "zTutSpecialSkip") this.leave();
    else if (this.save() !== false) this.goOn();
  }

  private leave(): void {
    this.save();
    this.goOn();
  }

  save() {
    return this.currentTutorial?.saveProfile?.();
  }

  /** Ends the tour. The remaining steps are not shown. */
  skipTutorials(): void {
    this.fadeOut();
    this.closeArea();
    this.active = 0;
    this.currentTutorial?.clear?.();
    ZELTO.tutorialPages.clear();
    foldMenu();
  }

  fadeOut(): void {
    this.currentTutorial?.cleanup?.();
    this.$("#zTutFadeBlock, #zTutX, #zTutSpecialSkip").hide();
  }

  override closeArea(): void {
    clearTimeout(this.showing);
    this.uncovered = undefined;
    this.$("#zTutInfo").fadeOut();
    this.spotlight?.panels.fadeOut(130);
    this.giveFocusBack?.();
    this.giveFocusBack = undefined;
    // A tour that opened by itself has no earlier focus to go back to, so the focus moves to the title.
    if (document.activeElement?.closest("#zTutInfo")) focusTitle();
  }

  /** A tap beside the buttons highlights the one that continues the tour. */
  focusGo({ target }: JQuery.TriggeredEvent): void {
    if (target.closest(controls)) return;
    const glow = (size: string) => `0 0 ${size} var(--theme-color-a)`;
    this.$("#zTutContinue")[0]?.animate(
      [
        { boxShadow: glow("0 0") },
        { boxShadow: glow("20px 10px"), transform: "translateX(5px)" },
        { boxShadow: glow("0 0") },
      ],
      600,
    );
  }
}
