import { registerTemplates } from "app/_helpers/render";
import commentViewTemplate from "app/_templates/post-view/post/commentViewTemplate.html?raw";
import defaultLowerPostTemplate from "app/_templates/post-view/post/defaultLowerPostTemplate.html?raw";
import defaultUpperPostTemplate from "app/_templates/post-view/post/defaultUpperPostTemplate.html?raw";
import likesTemplate from "app/_templates/post-view/post/likesTemplate.html?raw";
import replyBoxTemplate from "app/_templates/post-view/post/replyBoxTemplate.html?raw";

/**
 * The templates for the parts of the post page. A kind of post can have its own version of each part, and so can an
 * organisation.
 */
registerTemplates({
  commentViewTemplate,
  defaultLowerPostTemplate,
  /** The part between title and fields. It is empty, except for kinds of posts that have a template for it. */
  defaultPostTemplate: "",
  defaultUpperPostTemplate,
  likesTemplate,
  replyBoxTemplate,
});
