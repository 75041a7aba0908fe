/** The pattern is loose on purpose: the service decides which addresses are valid. */
const emailPattern = /\S+@\S+\.\S+/;
const phonePattern = /^\+?\(?\d{3}\)?[-\s.]?\d{3}[-\s.]?\d{4,6}$/;

export const isPhone = (text: string): boolean => phonePattern.test(text);

export const isAddress = (text: string): boolean => emailPattern.test(text) || isPhone(text);

/** Mail programs copy an address as "Ann Lee <ann@x.test>", or as "<ann@x.test>" alone. */
export const withoutBrackets = (text: string): string => text.replace(/[<>]/g, "");

export const piecesOf = (text: string): string[] => text.split(/[,;\s]/);
