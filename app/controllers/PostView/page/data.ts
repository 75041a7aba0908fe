import type { Markup } from "app/_helpers/html";
import type { Post } from "app/types/posts";

/** A like control: of the post, or of a comment. */
export interface Like {
  id: number | string;
  type: "posts" | "comments";
  liked_by_me: unknown;
  likes_total: unknown;
}

/** What the drawing asks the screen for. Templates of organisations get it as `funcs`. */
export interface PageFunctions {
  getField(name: string): unknown;
  getLikes(): Markup;
  likesTemplate(like: Like): Markup;
}

export interface PageData {
  post: Post;
  /** Which host shows it. */
  viewType: string;
  /** False while there is only what a list knows. */
  isComplete: boolean;
  funcs: PageFunctions;
}
