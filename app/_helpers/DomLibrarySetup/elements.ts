import { stopTweens, tween } from "app/_helpers/tween";
import jQuery from "jquery";
import { type HighlightOptions, highlight, patternOf } from "./highlight";
import { startRelativeTime } from "./relativeTime";

declare global {
  interface JQuery<TElement = HTMLElement> {
    /** Shows a text for a while, such as "Saving…" on a button; without a text the former content comes back. */
    tempText(text?: string): this;
    /** Whether the first element is wholly inside the window, from top to bottom. */
    isVis(): boolean;
    /**
     * Two blocks of an element in turn: the one of the class "crossFade" appears with the markup, the other one
     * disappears.
     */
    fastCrossFade(seconds: number, markup: string, selector?: string): this;
    /** Lights the background up and lets it fade. */
    glowOut(seconds: number, colour: string): this;
    /** Lights the border up and lets it fade. */
    glow(seconds: number, colour: string): this;
    /** Wraps every match of the words in an element of its own. */
    highlight(words: string | string[], options?: Partial<HighlightOptions>): this;
    /** Selects characters of a text field; with both places equal it puts the caret there. */
    selectRange(start: number, end: number): this;
    /** The computed style as a record; of the properties named, or of all for another argument, as style text. */
    getStyleObject(): Record<string, string>;
    getStyleObject(properties: string[] | true): string;
    /** Shows Unix seconds in `datetime` as the time since then. */
    relativeTime(): this;
  }

  interface JQueryStatic {
    highlight: typeof highlight;
  }
}

jQuery.highlight = highlight;

const hyphenated = (property: string) => property.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
const inCapitals = (property: string) => property.replace(/-+([a-z])/g, (_, letter: string) => letter.toUpperCase());

interface Ground {
  inline: string;
  shown: string;
}

const isTransparent = (colour: string) => /^rgba\(.*, 0\)$/.test(colour);
/** The same colour, invisible. "transparent" is black: a fade to it would darken the colour on the way. */
const fadedOut = (colour: string) => colour.replace(/^rgb\((.*)\)$/, "rgba($1, 0)");

jQuery.fn.extend({
  tempText(this: JQuery, text?: string) {
    return this.each((_, element) => {
      const $element = jQuery(element);
      const former: string | undefined = $element.data("tempText");
      if (text) {
        // While another text is shown, the former content is stored already. Storing that text would bring it back for
        // good.
        if (former === undefined) $element.data("tempText", $element.html());
        $element.text(text);
      } else if (former !== undefined) {
        $element.html(former).removeData("tempText");
      }
    });
  },

  isVis(this: JQuery) {
    const { top, bottom } = this.get(0)?.getBoundingClientRect() ?? { top: -1, bottom: 0 };
    return top >= 0 && bottom <= innerHeight;
  },

  fastCrossFade(this: JQuery, seconds: number, markup: string, selector = "div") {
    const blocks = this.find(selector).toArray();
    const receiver = blocks.find((block) => block.classList.contains("crossFade"));
    const other = blocks.findLast((block) => block !== receiver);
    if (!receiver || !other) return this;
    for (const block of blocks) stopTweens(block);
    other.classList.remove("crossFade");
    tween(other, seconds, { opacity: 0 });
    jQuery(receiver).html(markup);
    tween(receiver, seconds, { opacity: [0, 1] });
    return this;
  },

  glowOut(this: JQuery, seconds: number, colour: string) {
    return this.each((_, element) => {
      const $element = jQuery(element);
      // While an earlier glow fades, the element's present colour is not its own.
      const own: Ground = $element.data("glowOut") ?? {
        inline: element.style.backgroundColor,
        shown: $element.css("background-color"),
      };
      $element.data("glowOut", own);
      stopTweens(element, "backgroundColor");
      element.style.backgroundColor = colour;
      const end = isTransparent(own.shown) ? fadedOut($element.css("background-color")) : own.shown;
      const onComplete = () => {
        $element.removeData("glowOut");
        element.style.backgroundColor = own.inline;
      };
      tween(element, seconds, { backgroundColor: end }, { delay: 1200, onComplete });
    });
  },

  glow(this: JQuery, seconds: number, colour: string) {
    return this.each((_, element) => {
      const shown = () => jQuery(element).css("border-top-color");
      const before = shown();
      element.style.borderColor = colour;
      const lit = shown();
      const start = isTransparent(before) ? fadedOut(lit) : before;
      element.style.borderColor = start;
      const fade = () => tween(element, seconds, { borderColor: [lit, fadedOut(lit)] });
      tween(element, 1, { borderColor: [start, lit] }, { onComplete: fade });
    });
  },

  highlight(this: JQuery, words: string | string[], options: Partial<HighlightOptions> = {}) {
    const defaults = { className: "highlight", element: "span", caseSensitive: false, wordsOnly: true };
    const chosen = { ...defaults, ...options };
    const pattern = patternOf([words].flat(), chosen);
    if (!pattern) return this;
    return this.each((_, element) => {
      highlight(element, pattern, chosen.element, chosen.className);
    });
  },

  selectRange(this: JQuery, start: number, end: number) {
    return this.each((_, element) => {
      const isField = element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement;
      if (!isField || element.selectionStart === null) return;
      element.focus();
      element.setSelectionRange(start, end);
    });
  },

  getStyleObject(this: JQuery, properties?: string[] | true) {
    const element = this.get(0);
    if (!element) return properties ? "" : {};
    const style = getComputedStyle(element);
    if (!properties)
      return Object.fromEntries(Array.from(style, (name) => [inCapitals(name), style.getPropertyValue(name)]));
    const names = Array.isArray(properties) ? properties.map(hyphenated) : Array.from(style);
    return names.map((name) => `${name}:${style.getPropertyValue(name)};`).join("");
  },

  relativeTime(this: JQuery) {
    return this.each((_, element) => startRelativeTime(element));
  },
});
