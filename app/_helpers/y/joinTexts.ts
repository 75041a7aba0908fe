/*
 * Adds the exports of `richText` and `people` to the shared utility object as soon as it is
 * imported, with three drawing functions wrapped to return text.
 */
import y from "./index";
import * as people from "./people";
import * as richText from "./richText";
import { followLinks } from "./richText/followLinks";

/** Plug-ins and organisations' templates put markup together as text. */
const asText =
  <Values extends unknown[]>(draw: (...values: Values) => unknown) =>
  (...values: Values) =>
    String(draw(...values));

const { userAvatar, postThumb, notificationListBlurbs } = people;
const texts = {
  userAvatar: asText(userAvatar),
  postThumb: asText(postThumb),
  notificationListBlurbs: asText(notificationListBlurbs),
};

// `texts` must come last, so that its versions replace those of the same name from `people`.
Object.assign(y, richText, people, texts);
ZELTO.richText = richText.richText;
followLinks();
