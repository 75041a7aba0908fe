import { t } from "app/_helpers/translator";
import "app/_css/settings/pane.css";
import "app/_css/settings/subscription.css";
import { registerTemplates, render } from "app/_helpers/render";
import { imageSize } from "app/_helpers/y/people";
import subscribeSettingsTemplate from "app/_templates/settings/subscribeSettingsTemplate.html?raw";
import type { Subscriptions } from "app/types/inbox";

registerTemplates({ subscribeSettingsTemplate });

/** Both have lists of their own, which nobody subscribes to. */
const withoutSubscription = ["private_posts", "realtime"];

/** Old records lack some of what they should have. */
export function drawSubscriptions({ saved_searches = [], loops = [], members = [] }: Partial<Subscriptions>): string {
  return render("subscribeSettingsTemplate", {
    searches: saved_searches.map(({ name = "", params = "", ...search }) => {
      const terms = Object.values(ZELTO.searchView.searchQSplit(params));
      return {
        ...search,
        // Its link bears the name, so a search without one is called by what it looks for.
        name: name.trim() || terms.map(({ name, nameVal }) => nameVal || name).join(", ") || t("search_results"),
        address: `/search?${params.replace("&q", "q")}`,
        terms,
      };
    }),
    rooms: loops
      .filter(({ visibility }) => !withoutSubscription.includes(visibility))
      .map(({ folders = [], ...room }) => ({
        ...room,
        folders,
        icon: room.loop_icon && imageSize(room.loop_icon, 120, 120, 1),
      })),
    members: members.map((member) => ({
      ...member,
      name: member.display_user_name === " " ? member.alias : member.display_user_name,
    })),
  });
}
