const localPart = /(?:[^<>()[\]\\.,;:\s@"]+(?:\.[^<>()[\]\\.,;:\s@"]+)*|".+")/;
const domain = /(?:\[\d{1,3}(?:\.\d{1,3}){3}\]|(?:[a-z\d-]+\.)+[a-z]{2,})/;
const address = new RegExp(`^${localPart.source}@${domain.source}$`, "i");

/** Whether a text is an e-mail address to which a report can be sent. */
export const verifyEmail = (text: string): boolean => address.test(text);
