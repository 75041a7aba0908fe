/**
 * Takes out the line breaks and the indentation between tags, which would show as gaps in an editor. A blank between
 * two words of different style stays, and so does everything in a block of code.
 */
export const joinTags = (markup: string): string =>
  markup.replace(/<pre[\s>].*?(?=<\/pre>)|>[ \t\r]*\n\s*(?=<)/gis, (part) => (part.startsWith("<") ? part : ">"));
