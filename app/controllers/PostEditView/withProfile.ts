import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import type { PostEditViewBase } from "./PostEditViewBase";
import type { ProfileNames } from "./PostSaveBody";
import { splitName } from "./splitName";

/** A member's page is a post too. Its title is his name, which is kept among his settings. */
export const withProfile = <Base extends Mixable<PostEditViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return { ...super.handlers(), "change #profileUserBox input": () => this.markDirty() };
    }

    override memberNames(): ProfileNames {
      const { user_id, first_name = "", last_name = "" } = ZELTO.store.getState().userSettings;
      const { user_id: author, display_user_name } = this.model.attributes;
      return author === user_id ? { first_name, last_name } : splitName(display_user_name);
    }

    override typedNames(): ProfileNames {
      const typed = (which: string) => String(this.$(`#profileEdit${which}Name`).val() ?? "").trim();
      return { first_name: typed("First"), last_name: typed("Last") };
    }
  };
