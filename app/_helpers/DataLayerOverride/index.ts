/**
 * What all models and collections of the classic screens have in common, and how the address changes, put over the
 * framework once. Import them from here, so that it is there before any of them is made.
 */
import Backbone from "backbone";
import jQuery from "jquery";
import "./collections";
import "./history";
import "./models";

export { Collection, history, Model, Router } from "backbone";

declare global {
  interface Window {
    Backbone: typeof Backbone;
  }
}

Object.assign(Backbone, { $: jQuery });

// Plug-in code makes its own models and views with it.
window.Backbone = Backbone;
