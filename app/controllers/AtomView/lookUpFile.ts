import jQuery from "jquery";

/** Milliseconds. Not for longer: addresses of files expire. */
const keptFor = 5000;

const asked = new Map<string, JQuery.jqXHR>();

/**
 * Asks where a file is to be had. A post that is opened again is drawn twice, first by what the page knows of it: the
 * answer to the first drawing serves both.
 */
export function lookUpFile(path: string, data: Record<string, string> = {}) {
  const question = `${path} ${JSON.stringify(data)}`;
  const known = asked.get(question);
  // Never at once, also where the answer is there: the drawing that asks is not in the page yet.
  if (known) return known.then((answer) => answer);
  const request = jQuery.ajax({ url: path, data });
  const forget = () => asked.delete(question);
  asked.set(question, request);
  request.fail(forget);
  setTimeout(forget, keptFor);
  return request.then((answer) => answer);
}
