/**
 * Whether a text is the page of this client. Pages and answers share their addresses, so a browser may give a page that
 * it has stored in place of an answer. The service is then asked once more, past what is stored.
 */
export const isOwnPage = (text = ""): boolean => text.includes('<div id="app">');
