import { html } from "app/_helpers/html";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { t } from "app/_helpers/translator";
import { personRow } from "app/controllers/PostView/people/peopleBox";
import type { PeopleRow } from "app/controllers/PostView/people/peopleTabs";

export interface WhoViewedReply {
  views: { u: number | string; n: string }[];
  /** The first member in the list who read the text before its last edit. */
  after_user?: number | string;
  /** The number of all readers. `views` may have only the first of them. */
  total: number;
}

/** The service sends at most this number of names. The whole list can be sent by e-mail. */
const mostNames = 99;

const csvButton = (name: string) => html`
  <button type="button" class="peopleBoxAction ${name}"><i class="fa fa-cloud-download" aria-hidden="true"></i> csv</button>`;

/** The rows of the readers, without the member. If there are no others, there are no rows. */
export function viewerRows({ views, after_user, total }: WhoViewedReply, own: unknown, csvName: string): PeopleRow[] {
  if (views.every(({ u }) => looselyEqual(u, own))) return [];
  return views.map(({ u, n }, index) => ({
    key: u,
    markup: html`${
      looselyEqual(u, after_user) && html`<p id="pWEdit" class="peopleBoxMark">${t("who_views_before_edit")}</p>`
    }${!looselyEqual(u, own) && personRow(u, n)}${total > mostNames && index === mostNames - 1 && csvButton(csvName)}`,
  }));
}
