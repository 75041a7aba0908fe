import type { View } from "./View";

/**
 * The base that a mixin takes:
 * `const withRows = <Base extends Mixable<ListBase>>(base: Base) => class extends base { … }`.
 */
// biome-ignore lint/suspicious/noExplicitAny: the language asks for just this of a mixin's base
export type Mixable<Screen extends View> = new (...parts: any[]) => Screen;
