/** Loose on purpose: the service has the last word about where it can write to. */
const emailPattern = /\S+@\S+\.\S+/;
const phonePattern = /^\+?\(?\d{3}\)?[-\s.]?\d{3}[-\s.]?\d{4,6}$/;

export const isPhone = (text: string): boolean => phonePattern.test(text);

export const isAddress = (text: string): boolean => emailPattern.test(text) || isPhone(text);

/** The parts of a list, as mail programs write them: "Ann Lee <ann@x.test>; bob@x.test". */
export const piecesOf = (text: string): string[] => text.replace(/[<>]/g, "").split(/[,;\s]/);
