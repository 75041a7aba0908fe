import jQuery from "jquery";

/** Milliseconds for which an answer is kept. Not longer, because addresses of files expire. */
const keptFor = 5000;

const asked = new Map<string, JQuery.jqXHR>();

/**
 * Asks for the address of a file. A post that is opened again is drawn twice, first from what the page already has: one
 * request serves both drawings.
 */
export function lookUpFile(path: string, data: Record<string, string> = {}) {
  const question = `${path} ${JSON.stringify(data)}`;
  const known = asked.get(question);
  // `then` never answers at once, even if the answer is known: the drawing that asks is not in the page yet.
  if (known) return known.then((answer) => answer);
  const request = jQuery.ajax({ url: path, data });
  const forget = () => asked.delete(question);
  asked.set(question, request);
  request.fail(forget);
  setTimeout(forget, keptFor);
  return request.then((answer) => answer);
}
