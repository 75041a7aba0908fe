import { PostList } from "app/_collections/PostList";
import { registerTemplates, render } from "app/_helpers/render";
import { searchValue } from "app/_helpers/searchValue";
import homeFeedListItemTemplate from "app/_templates/post-list/homeFeedListItemTemplate.html?raw";
import type { HomeHighlights } from "app/types/lists";
import "app/_css/post-list/highlights.css";

registerTemplates({ homeFeedListItemTemplate });

/** A kind of work that waits for the member. */
interface HighlightCard {
  name: string;
  /** The icon's class. */
  icon: string;
  /** The screen where the work can be done. */
  url: string;
  itemClassName: string;
  /** The key of the phrase above the card's lines. */
  header: string;
  /** A line for each: the key of its phrase, and the number before it. */
  itemTotals: [phrase: string, total: number | undefined][];
}

const openStatuses = ["Open", "Assigned", "In Progress", "Waiting for Response"];

function cardsFor({ training, help_desk_statuses, ...counts }: Partial<HomeHighlights>): HighlightCard[] {
  const { user_id } = ZELTO.store.getState().userSettings;
  const statuses = Array.isArray(help_desk_statuses) ? help_desk_statuses : openStatuses;
  return [
    {
      name: "training",
      icon: "graduation-cap",
      url: `/search?q=&adv_training=incomplete&form_id_i=${ZELTO.appSettings?.loop_form_id}`,
      itemClassName: "training-to-complete-item",
      header: "training_to_complete",
      itemTotals: [
        ["highlights_recommended", training?.recommended],
        ["highlights_required", training?.required],
      ],
    },
    {
      name: "policies",
      icon: "institution",
      url: `/search?q=&form_id_i=${ZELTO.forms.formIdsOfType("policy")}&adv_sort_relevance=1&adv_search_all_loops=1&adv_policy=incomplete`,
      itemClassName: "policies-to-accept-item",
      header: "policies_to_accept",
      itemTotals: [["highlights_unaccepted", counts.policies]],
    },
    {
      name: "tickets",
      icon: "ticket",
      url: `/search?q=&urgency=&assigned_to=${user_id}&form_id_i=${ZELTO.forms.formIdsOfType("help_desk")}&adv_sort_relevance=1&ticket_status=${statuses.map(searchValue).join("||")}`,
      itemClassName: "tickets-to-complete-item",
      header: "open_tickets",
      itemTotals: [["highlights_open", counts.tickets]],
    },
    {
      name: "tasks",
      icon: "tasks",
      url: "/tasks",
      itemClassName: "tasks-to-complete-item",
      header: "tasks_to_complete",
      itemTotals: [["highlights_incomplete", counts.tasks]],
    },
    {
      name: "overdue_tasks",
      icon: "exclamation-circle",
      url: "/tasks",
      itemClassName: "overdue-tasks-item",
      header: "overdue_tasks",
      itemTotals: [["highlights_overdue", counts.overdue_tasks]],
    },
    {
      name: "unread_mentions",
      icon: "at",
      url: "/notifications/?type=priority&unread_posts=1",
      itemClassName: "unread-mentions-item",
      header: "unread_mentions",
      itemTotals: [["highlights_unread", counts.unread_mentions]],
    },
    {
      name: "attending_events",
      icon: "calendar",
      url: "/calendar",
      itemClassName: "attending-events-item",
      header: "upcoming_events",
      itemTotals: [["highlights_upcoming", counts.attending_events]],
    },
  ];
}

/** The cards above the posts of the home feed. They show the work that waits for the member, and lead to it. */
export class HomeFeedHighlights {
  private hfh: Partial<HomeHighlights> = {};

  setHighlights(hfh: Partial<HomeHighlights>): void {
    this.hfh = hfh;
  }

  /** Draws a card for each kind of work that is not empty. */
  generateHighlightsHtml(): HTMLElement {
    for (const former of document.querySelectorAll(".training-to-complete-item")) former.remove();
    const cards = document.createElement("div");
    cards.innerHTML = cardsFor(this.hfh)
      .map((card) => ({ ...card, itemTotals: card.itemTotals.filter(([, total = 0]) => total > 0) }))
      .filter(({ itemTotals }) => itemTotals.length > 0)
      .map((card) => render("homeFeedListItemTemplate", card))
      .join("");
    return cards;
  }
}

PostList.Highlights = HomeFeedHighlights;
