/** Old web views have custom events but no constructor for them. */
function CustomEventByDocument(type: string, { bubbles = false, cancelable = false, detail = null } = {}) {
  const event = document.createEvent("CustomEvent");
  event.initCustomEvent(type, bubbles, cancelable, detail);
  return event;
}

if (typeof window.CustomEvent !== "function") {
  CustomEventByDocument.prototype = window.Event.prototype;
  window.CustomEvent = CustomEventByDocument as unknown as typeof CustomEvent;
}
