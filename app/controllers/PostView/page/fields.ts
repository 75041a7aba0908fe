import { Markup } from "app/_helpers/html";
import { unescapePreCodeBlocks } from "app/_helpers/y/richText";
import type { Field } from "app/types/forms";
import type { FieldEntry, Post } from "app/types/posts";

/** These ask or tell something also where the post has no value for them. */
const valueless: Record<string, unknown> = { label: "1", viewer_input: "no_value" };

/** One that cannot be drawn is left out: the post is there all the same. */
function drawField(settings: Field, post: Post): string {
  try {
    return view(settings, post);
  } catch (failure) {
    console.warn("A field was left out", settings.name, failure);
    return "";
  }
}

function view(settings: Field, post: Post): string {
  const Viewer = ZELTO.FieldView[settings.type];
  const entry: (FieldEntry & { used?: boolean }) | undefined = post.content.form[settings.name];
  const value = entry ? entry.value : valueless[settings.type];
  // A template of the page has shown it already.
  const isShown = entry?.used && post.status !== "archived";
  if (!Viewer || value === undefined || isShown) return "";
  const { post_id, loop_id, user_id } = post;
  const model = ZELTO.posts.get(post_id);
  const viewer = new Viewer({ model, settings, value, postId: post_id, loopId: loop_id, userId: user_id });
  return unescapePreCodeBlocks(viewer.getHTML());
}

/** Of a form that the member's rooms do not use only the texts can be shown. */
const textsOf = ({ content }: Post) =>
  Object.values(content.form).flatMap((entry) =>
    typeof entry?.value === "string" ? [{ name: entry.name, type: "textarea" } as Field] : [],
  );

/** The values of a post, in the order of its form. */
export function drawFields(post: Post): Markup {
  const fields = ZELTO.forms.get(post.form_id)?.get("fields") ?? textsOf(post);
  return new Markup(`<div id="postFormBox">${fields.map((field) => drawField(field, post)).join("")}</div>`);
}
