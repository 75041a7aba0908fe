import type { Model } from "app/_helpers/DataLayerOverride";

/** Fetches a record once more, for `readFirst`. */
export const readAgain = (record: Model): Promise<void> =>
  new Promise((done, fail) => record.fetch({ success: () => done(), error: fail }));
