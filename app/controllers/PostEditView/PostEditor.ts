/*
 * Assembles the editor by nesting mixins around `PostEditViewBase`. `withForm` is applied first
 * and `withReturn` last, so where two mixins define the same method the outer one wins, and its
 * `super` calls lead inwards. Changing the order can therefore change which code runs.
 */
import { registerTemplates } from "app/_helpers/render";
import postEditorTemplate from "app/_templates/post-edit/postEditorTemplate.html?raw";
import { PostEditViewBase } from "./PostEditViewBase";
import { withAttachments } from "./withAttachments";
import { withAudience } from "./withAudience";
import { withForm } from "./withForm";
import { withPluginCalls } from "./withPluginCalls";
import { withProfile } from "./withProfile";
import { withPublishing } from "./withPublishing";
import { withReturn } from "./withReturn";
import { withSaving } from "./withSaving";
import { withTray } from "./withTray";
import "app/_css/post-edit/fields.css";
import "app/_css/post-edit/post-editor.css";

// Runs when the module is loaded, so the template is registered before an editor can be created
// from the class below.
registerTemplates({ postEditorTemplate });

/** The complete post editor. It has one post at a time, in the tray on the right. */
export class PostEditor extends withReturn(
  withTray(
    withPluginCalls(withPublishing(withSaving(withAttachments(withAudience(withProfile(withForm(PostEditViewBase))))))),
  ),
) {}
