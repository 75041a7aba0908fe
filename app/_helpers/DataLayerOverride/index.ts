/**
 * Extends the framework with what all models and collections of the classic screens share, and with the way in which
 * the address changes. Import models and collections from here, so that the extensions are there before any of them is
 * made.
 */

import { markHandled } from "app/_helpers/DomLibrarySetup/requests";
import { isOwnPage } from "app/_helpers/storedPages";
import { getAuthHeaders } from "app/_helpers/y/session";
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

function ajax(options: JQuery.AjaxSettings): JQuery.jqXHR {
  const { type = "GET" } = options;
  const error: JQuery.Ajax.ErrorCallback<JQuery.AjaxSettings> = function (request, ...reasons) {
    if (!isOwnPage(request.responseText)) {
      (options.error as typeof error | undefined)?.call(this, request, ...reasons);
      return;
    }
    markHandled(request);
    const askAgain = () => jQuery.ajax(options);
    fetch(String(this.url), { cache: "reload", headers: getAuthHeaders() }).then(askAgain, askAgain);
  };
  return jQuery.ajax(type === "GET" ? { ...options, error } : options);
}

Object.assign(Backbone, { $: jQuery, ajax });

// Plug-in code makes its own models and views with it.
window.Backbone = Backbone;
