/** Takes out the line breaks between the tags of a text, which an editor would show. A blank between two words stays. */
export const joinTags = (markup: string): string => markup.replace(/>\s*\n\s*</g, "><");
