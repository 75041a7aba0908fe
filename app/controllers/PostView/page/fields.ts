import { Markup } from "app/_helpers/html";
import { unescapePreCodeBlocks } from "app/_helpers/y/richText";
import type { Post as PostModel } from "app/_models/Post";
import type { Field } from "app/types/forms";
import type { FieldEntry, Post } from "app/types/posts";

/** These ask or tell something also where the post has no value for them. */
const valueless: Record<string, unknown> = { label: "1", viewer_input: "no_value" };

/** One that cannot be drawn is left out: the post is there all the same. */
function drawField(settings: Field, post: Post, model?: PostModel): string {
  try {
    return view(settings, post, model);
  } catch (failure) {
    console.warn("A field was left out", settings.name, failure);
    return "";
  }
}

function view(settings: Field, post: Post, model?: PostModel): string {
  const Viewer = ZELTO.FieldView[settings.type];
  const entry: (FieldEntry & { used?: boolean }) | undefined = post.content.form[settings.name];
  const value = entry ? entry.value : valueless[settings.type];
  // A template of the page has shown it already.
  const isShown = entry?.used && post.status !== "archived";
  if (!Viewer || value === undefined || isShown) return "";
  const { post_id, loop_id, user_id } = post;
  const viewer = new Viewer({ model, settings, value, postId: post_id, loopId: loop_id, userId: user_id });
  return unescapePreCodeBlocks(viewer.getHTML());
}

/** Of a form that the member's rooms do not use only the texts can be shown. */
const textsOf = ({ content }: Post) =>
  Object.values(content.form).flatMap((entry) =>
    typeof entry?.value === "string" ? [{ name: entry.name, type: "textarea" } as Field] : [],
  );

/** The values of a post, in the order of its form. Their viewers ask the model whether the post takes answers. */
export function drawFields(
  post: Post,
  model = ZELTO.posts.get(post.post_id),
  fields = ZELTO.forms.get(post.form_id)?.get("fields") ?? textsOf(post),
): Markup {
  return new Markup(`<div class="postFields">${fields.map((field) => drawField(field, post, model)).join("")}</div>`);
}
