import { Markup } from "app/_helpers/html";
import { unescapePreCodeBlocks } from "app/_helpers/y/richText";
import type { Post as PostModel } from "app/_models/Post";
import type { Field } from "app/types/forms";
import type { FieldEntry, Post } from "app/types/posts";

/** Types of fields that are shown even if the post has no value for them. */
const valueless: Record<string, unknown> = { label: "1", viewer_input: "no_value" };

/** A field that cannot be drawn is left out, so that the rest of the post still shows. */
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
  // A template of the page has already shown the field.
  const isShown = entry?.used && post.status !== "archived";
  if (!Viewer || value === undefined || isShown) return "";
  const { post_id, loop_id, user_id } = post;
  const viewer = new Viewer({ model, settings, value, postId: post_id, loopId: loop_id, userId: user_id });
  return unescapePreCodeBlocks(viewer.getHTML());
}

/** The texts of a post, which are all that can be shown if no room of the member uses its form. */
const textsOf = ({ content }: Post) =>
  Object.values(content.form).flatMap((entry) =>
    typeof entry?.value === "string" ? [{ name: entry.name, type: "textarea" } as Field] : [],
  );

/** Draws the fields of a post, in the order of its form. Their views ask the model whether the post takes answers. */
export function drawFields(
  post: Post,
  model = ZELTO.posts.get(post.post_id),
  fields = ZELTO.forms.get(post.form_id)?.get("fields") ?? textsOf(post),
): Markup {
  return new Markup(`<div class="postFields">${fields.map((field) => drawField(field, post, model)).join("")}</div>`);
}
