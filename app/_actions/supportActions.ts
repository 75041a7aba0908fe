/*
 * Loads the categories a support request can be filed under and sends the finished request, both
 * over the same path: a plain call reads, a POST writes. The categories go through `setCategories`
 * into the store, while sending dispatches nothing and reports by a message and its boolean
 * result. A failed request rejects neither thunk: loading swallows the failure and leaves the
 * stored categories as they were, sending turns it into a text for the member.
 */
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { requestOrThrow } from "app/_helpers/request";
import { failureText, statusOf } from "app/_helpers/ServiceError";
import { errorMsg } from "app/_helpers/y/feedback";
import type { Thunk } from "app/_reducers/store";
import {
  SET_SUPPORT_CATEGORIES,
  type SupportRequestAction,
  type SupportRequestState,
} from "app/_reducers/supportRequestReducer";

type Categories = SupportRequestState["supportTypes"];

export interface SupportRequestValues {
  subject: string;
  description: string;
  category: string;
  is_urgent: boolean;
  files: File[];
}

const path = "/support_request.json";

/** The only category, for apps whose makers have not named any. */
const initialSupportTypes: Categories = [{ label: "Issue", value: 1, key: 1 }];

export const setCategories = (categories: Categories): SupportRequestAction => ({
  type: SET_SUPPORT_CATEGORIES,
  categories,
});

/** Loads the categories of support requests. Without an answer the form offers no choice. */
export const getCategories = (): Thunk<Promise<void>> => async (dispatch) => {
  try {
    const answer = await requestOrThrow<{ categories?: unknown } | undefined>(path);
    const named = recordsIn<{ id: number; label: string }>(answer?.categories);
    const categories = named.map(({ id, label }) => ({ value: id, label, key: id }));
    // The fallback depends on the raw answer, not on the mapped rows: an answer without
    // `categories` gives the single "Issue", but an empty array is truthy and so does not bring it
    // back.
    dispatch(setCategories(answer?.categories ? categories : initialSupportTypes));
  } catch {}
};

function toForm({ files, ...texts }: SupportRequestValues): FormData {
  const form = new FormData();
  // FormData holds only strings and blobs, so `is_urgent` is sent as "true" or "false". The files
  // were split off above, because `String` would reduce them to useless text.
  for (const [name, value] of Object.entries(texts)) form.append(name, String(value));
  for (const file of files) form.append("files[]", file);
  return form;
}

const thanks =
  "Thank you for contacting us. Our team is happy to help - you should receive a response from our team at your preferred email within 1 business day.";
const refused =
  "We have experienced an issue while attempting to submit your support request. Please try again shortly.";

/** Writes to the makers of the app and tells the member whether that worked. Resolves with true if it did. */
export const sendSupportRequest =
  (values: SupportRequestValues): Thunk<Promise<boolean>> =>
  async () => {
    try {
      await requestOrThrow(path, { method: "POST", body: toForm(values) });
      errorMsg(thanks);
      return true;
    } catch (failure) {
      // A failure with a status gets the fixed text; one without it is described by `failureText`.
      errorMsg(statusOf(failure) ? refused : failureText(failure));
      return false;
    }
  };
