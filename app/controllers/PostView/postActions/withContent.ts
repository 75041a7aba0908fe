/*
 * Handles two controls drawn inside a post's content: a dropdown that saves one field at once, and
 * a button that opens a plugin page for the post. A chosen value goes to the service first and
 * only then into the post's model, the post list and the open page, so a refusal leaves all three
 * as they were. Both controls say what they stand for in the data attributes of the tapped
 * element.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { openAddress } from "app/_helpers/addresses";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { modalMsg } from "app/_helpers/y/feedback";
import { getPreferredPluginServer } from "app/_helpers/y/platform";
import { getSharedKey } from "app/_helpers/y/session";
import type { PostActionsBase } from "./PostActionsBase";

const presentationTabs: Record<string, string> = { Preview: "", Send: "tab=Send&", "View Stats": "tab=Stats&" };

/** Controls inside the content of a post. */
export const withContent = <Base extends Mixable<PostActionsBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .dropdownInlineEdit": this.setOptionTo,
        "tap #previewPresentation": this.goToPresentation,
      };
    }

    /** Saves a choice that is made on the page, without the editor. */
    private async setOptionTo({ currentTarget }: JQuery.TriggeredEvent): Promise<void> {
      const { fieldname = "", value = "" } = currentTarget.dataset;
      // Held before the request, because this.post follows the host and may be another post when
      // the answer comes.
      const { post } = this;
      modalMsg("Saving...");
      try {
        const body = new URLSearchParams({ status: post.get("status") ?? "visible", [fieldname]: value });
        await requestOrThrow(`/posts/${post.id}`, { method: "PUT", body });
        const content = post.get("content");
        // Copies the field's entry with the new value; its other properties, and the other fields,
        // are carried over.
        const entry = { ...content?.form[fieldname], name: fieldname, value };
        if (content) post.set({ content: { ...content, form: { ...content.form, [fieldname]: entry } } });
        ZELTO.postListView.redrawRow(post);
        if (this.post === post) this.host.refresh();
      } catch (failure) {
        tellFailure(failure);
      }
      modalMsg();
    }

    private goToPresentation({ currentTarget }: JQuery.TriggeredEvent): void {
      const tab = presentationTabs[currentTarget.dataset.action];
      // An action without an entry in the table opens nothing.
      if (tab === undefined) return;
      const page = `${getPreferredPluginServer()}/plugincore/index.php/plugins/zel_drive/pd_test_control`;
      openAddress(`${page}?${tab}${getSharedKey()}&post_id=${this.post.id}`);
    }
  };
