import { Spotlight } from "app/_classes/Spotlight";
import type { Hole } from "app/_classes/Spotlight/placeBeside";
import { TrailDots } from "app/_classes/Spotlight/TrailDots";
import { markHandled } from "app/_helpers/DomLibrarySetup/requests";
import { registerTemplates, render } from "app/_helpers/render";
import { tween } from "app/_helpers/tween";
import { flags, MOBILE } from "app/_helpers/y/platform";
import VexTutorialsTemplate from "app/_templates/client-main/VexTutorialsTemplate.html?raw";
import jQuery from "jquery";
import "app/_css/client-main/vex-tutorials.css";

registerTemplates({ VexTutorialsTemplate });

type Flag = boolean | number;

export interface TutorialDisplay {
  /** Markup, like `body`. */
  title: string;
  body: string;
  /** The selector of the element that stays uncovered. */
  focus?: string;
  /** Whether the whole page is covered. */
  full?: Flag;
  closeButton?: Flag;
  /** Scrolls the post's page to the element, and highlights it. */
  scrollToEl?: Flag;
  /** Called before anything is shown. */
  ex?: (tutorial: VexTutorialHelper) => void;
  /** Whether the box is placed beside the element. */
  adjustMsg?: Flag;
  hideMsg?: Flag;
}

interface Options {
  loopId?: number | string;
  /** The data that the service has saved for the plug-in. */
  data?: { excluded?: unknown }[];
  /** The plug-in's id. */
  pId: number | string;
}

const middle = { top: "30%", left: "35%" };

/**
 * A plug-in's tour. Its steps are functions that get this object, and call it to show something. Several tours can be
 * in the page, each with its own elements.
 */
export class VexTutorialHelper {
  tutorials: ((tutorial: VexTutorialHelper) => void)[] = [];
  readonly loopId: Options["loopId"];
  readonly saved_data: Options["data"];
  readonly pId: Options["pId"];
  readonly trailBttns: TrailDots;
  private readonly $tour: JQuery;
  private readonly spotlight: Spotlight;

  constructor({ loopId, data, pId }: Options) {
    this.loopId = loopId;
    this.saved_data = data;
    this.pId = pId;
    this.$tour = jQuery("<div>").html(render("VexTutorialsTemplate")).appendTo(document.body);
    this.spotlight = new Spotlight({
      top: this.$("#vTutTop"),
      left: this.$("#vTutLeft"),
      right: this.$("#vTutRight"),
      bottom: this.$("#vTutBottom"),
      box: this.$("#vexTutorialsContainer"),
    });
    this.trailBttns = new TrailDots(this.$(".vTutTrail"));
    this.$tour.on("tap", "#vTutButton, #vTutClose", () => this.endTutorial());
  }

  private $(selector: string): JQuery {
    return this.$tour.find(selector);
  }

  /** Starts the tour, but not on phones, and not for members who have seen it. */
  start(): void {
    if (flags.device === MOBILE || flags.isNative || this.saved_data?.[0]?.excluded) return;
    this.continueTutorials(0);
  }

  continueTutorials(index: number): void {
    this.tutorials[index]?.(this);
  }

  changeDisplay(display: TutorialDisplay): void {
    const { title, body, focus, full, closeButton, scrollToEl, ex } = display;
    const target = jQuery(focus ?? "");
    ex?.(this);
    const name = this.$("#vTutTitle").html(title).text();
    // A reference to the title would be ambiguous, because several tours have elements with the same ids.
    this.$("#vexTutorialsContainer").attr("aria-label", name);
    this.$("#vTutBody").html(body);
    this.$("#vTutButton")
      .text("Finish Tutorial")
      .css("display", closeButton ? "block" : "none");
    this.transitionFade(scrollToEl);
    if (scrollToEl && !full) this.scrollToEl(target);
    else if (full || target.length === 0) this.showAlone();
    else this.showFocusAndBack(display);
  }

  private showAlone(): void {
    this.spotlight.darken(200);
    this.spotlight.showBox({ ...middle, maxWidth: "100%", maxHeight: "100%" }, 200);
  }

  showFocusAndBack({ focus, adjustMsg, hideMsg }: TutorialDisplay): void {
    const place = this.spotlight.boxBeside(this.getAdjustments(jQuery(focus ?? "")));
    this.spotlight.panels.fadeIn(100);
    if (!hideMsg) this.spotlight.showBox(adjustMsg ? place : { ...place, ...middle }, 300);
  }

  getAdjustments(target: JQuery): Hole {
    return this.spotlight.frame(target);
  }

  /** Enlarges the uncovered area downwards by the height of the element. */
  overrideFocus(element: JQuery | Element | string): void {
    this.spotlight.extend(jQuery(element as Element).outerHeight() ?? 0);
  }

  scrollToEl(target: JQuery): void {
    const place = target.offset();
    if (!place) return;
    const inView = () => ZELTO.hooks.trigger("scrolled", "toEl");
    const { viewType = "" } = ZELTO.postView ?? {};
    const [pane] = jQuery(`#${viewType} .scrollablePadB`);
    if (pane && place.top > innerHeight) {
      const start = jQuery(`#${viewType}Content`).offset()?.top ?? 0;
      tween(pane, 1, { scrollTop: place.top - start - 150 }, { ease: "inOutQuad" });
      setTimeout(inView, 1500);
    } else {
      inView();
    }
    target.glowOut(10, "#ffffd7");
  }

  /** Hides the panels around the last element before the next one is shown. */
  transitionFade(scrolling?: Flag): void {
    if (!scrolling) this.spotlight.panels.hide();
  }

  closeArea(): void {
    this.$("#vexTutorialsContainer").fadeOut(100);
  }

  endTutorial(): void {
    this.closeArea();
    this.spotlight.panels.fadeOut(200);
    this.save(1, { excluded: 1 });
    ZELTO.hooks.trigger("vexTutorials", "closed");
  }

  /** Saves data for the plug-in's next start. A failure is ignored. */
  save(exclude = 0, saved_data: object = {}): void {
    const url = `/save_data/0/plugins/${this.pId}`;
    jQuery.ajax({ url, method: "PUT", data: { exclude, saved_data }, error: markHandled });
  }

  checkExcluded(): void {}
}

declare global {
  interface Zelto {
    VexTutorialHelper: typeof VexTutorialHelper;
  }
}
