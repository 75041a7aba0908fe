import { t } from "app/_helpers/translator";
import "app/_css/settings/pane.css";
import "app/_css/settings/subscription.css";
import { registerTemplates, render } from "app/_helpers/render";
import { imageSize } from "app/_helpers/y/people";
import subscribeSettingsTemplate from "app/_templates/settings/subscribeSettingsTemplate.html?raw";
import type { Subscriptions } from "app/types/inbox";

registerTemplates({ subscribeSettingsTemplate });

/** Nobody can subscribe to these kinds of rooms: private messages and chats. */
const withoutSubscription = ["private_posts", "realtime"];

/** Draws the subscriptions. Old records may lack some of the lists. */
export function drawSubscriptions({ saved_searches = [], loops = [], members = [] }: Partial<Subscriptions>): string {
  return render("subscribeSettingsTemplate", {
    searches: saved_searches.map(({ name = "", params = "", ...search }) => {
      const terms = Object.values(ZELTO.searchView.searchQSplit(params));
      return {
        ...search,
        // The name is the text of the link, so a search without a name is named after its words and filters.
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
