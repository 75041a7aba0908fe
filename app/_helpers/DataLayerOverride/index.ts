/**
 * Extends the framework with what all models and collections of the classic screens share, and with the way in which
 * the address changes. Import models and collections from here, so that the extensions are there before any of them is
 * made.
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
