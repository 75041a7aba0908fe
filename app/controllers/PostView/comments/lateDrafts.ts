type Drafts = typeof import("./openDrafts");

let drafts: Drafts | undefined;

/** The code of comments that are being written comes with the first page: nobody writes any before. */
export const bringDrafts = (code: Drafts): void => {
  drafts = code;
};

/** For whoever may be asked before. */
export const draftsSoFar = (): Drafts | undefined => drafts;
