type Drafts = typeof import("./openDrafts");

let drafts: Drafts | undefined;

/** Called when the code for writing comments has arrived, together with that of the first post page. */
export const bringDrafts = (code: Drafts): void => {
  drafts = code;
};

/** The code for writing comments, or undefined before the first post page. */
export const draftsSoFar = (): Drafts | undefined => drafts;
