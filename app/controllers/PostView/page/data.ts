import type { Markup } from "app/_helpers/html";
import type { Post } from "app/types/posts";

/** The like control of a post or comment. */
export interface Like {
  id: number | string;
  type: "posts" | "comments";
  liked_by_me: unknown;
  likes_total: unknown;
}

/** What drawing a post needs from the screen. Templates of organisations get it as `funcs`. */
export interface PageFunctions {
  getField(name: string): unknown;
  getLikes(): Markup;
  likesTemplate(like: Like): Markup;
}

export interface PageData {
  post: Post;
  /** The name of the host that shows the post. */
  viewType: string;
  /** False while only what a list has of the post is there. */
  isComplete: boolean;
  funcs: PageFunctions;
}
