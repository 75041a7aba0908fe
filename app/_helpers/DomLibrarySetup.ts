import { getAuthHeaders } from "app/_helpers/y/session";
import jQuery from "jquery";

declare global {
  interface Window {
    $: typeof jQuery;
    jQuery: typeof jQuery;
  }
}

// Templates and plug-in code use the library as a global of the page.
window.$ = jQuery;
window.jQuery = jQuery;

jQuery.ajaxSetup({
  headers: getAuthHeaders(),
  // The keys of now, not those of the page's start.
  beforeSend(request) {
    for (const [name, value] of Object.entries(getAuthHeaders())) request.setRequestHeader(name, value);
  },
});
