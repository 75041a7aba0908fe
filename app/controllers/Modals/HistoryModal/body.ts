/*
 * Draws earlier versions of a post and opens the lists of people that belong to them. Each
 * exported function that takes a button reads the version's index in `history` from its
 * `data-key`, and does nothing if no version has that index. The whole history is passed along,
 * because the period of a version also depends on its neighbours.
 */
import { t } from "app/_helpers/translator";
import "app/_css/post-view/post-view-history.css";
import { html, type Markup } from "app/_helpers/html";
import { readJson } from "app/_helpers/readJson";
import { requestOrThrow } from "app/_helpers/request";
import { stripTags } from "app/_helpers/y/format";
import { richText } from "app/_helpers/y/richText";
import { Post } from "app/_models/Post";
import { attachments, withoutFiles } from "app/controllers/PostView/page/attachments";
import { drawFields } from "app/controllers/PostView/page/fields";
import { personRow } from "app/controllers/PostView/people/peopleBox";
import { openPeopleTabs } from "app/controllers/PostView/people/peopleTabs";
import { openViewers } from "app/controllers/WhoViewed/openViewers";
import type { Atom, Post as PostRecord, PostVersionRecord } from "app/types/posts";
import jQuery from "jquery";
import { acceptancePeriod, viewsPeriod } from "./periods";

export { historyModal } from "app/_templates/post-view/historyModal";

/** The title, field values and attachments of an earlier version. */
function drawVersion(version: PostVersionRecord): Markup {
  // The content of each atom arrives as JSON text and is parsed here. Missing atoms become an
  // empty list, missing content an empty object.
  const atoms = (version.atoms ?? []).map((atom) => ({
    ...atom,
    content: readJson<Atom["content"]>(atom.content ?? "{}"),
  }));
  // The contact button is not part of the post's text.
  const isSaid = ({ type }: { type: string }) => type !== "contact";
  // Stays undefined if the version's form is not known.
  const said = ZELTO.forms.get(version.form_id)?.get("fields")?.filter(isSaid);
  // Guarantees a `form` object, even for a version without content.
  const content = { ...version.content, form: version.content?.form ?? {} };
  const record = { ...version, atoms, content } as unknown as PostRecord;
  return html`<h3 class="historyTitle">${stripTags(richText(version.title))}</h3>
    ${drawFields(record, new Post(record), said)}
    <div class="historyAtoms">${attachments(atoms, withoutFiles)}</div>`;
}

/** Opens or closes a version. It is drawn when it is first opened. */
export function toggleVersion(button: HTMLElement, history: PostVersionRecord[]): void {
  const content = jQuery(button).closest(".historyModalItem").find(".historyItemContent");
  const version = history[Number(button.dataset.key)];
  if (!version) return;
  // Drawn contents stay in the page, so opening the version again only slides them down. Blanks
  // left by the template count as empty.
  if (!content.html().trim()) content.html(String(drawVersion(version)));
  // The attribute still holds the state before the tap: "true" leads to closing, anything else to
  // opening.
  const isOpen = button.getAttribute("aria-expanded") !== "true";
  button.setAttribute("aria-expanded", String(isOpen));
  // Finishes a running slide at once and drops queued ones, so that quick taps do not pile up.
  content.stop(true, true)[isOpen ? "slideDown" : "slideUp"](200);
}

export function openVersionViewers(button: HTMLElement, history: PostVersionRecord[]): void {
  const index = Number(button.dataset.key);
  const version = history[index];
  if (!version) return;
  const { post_id: postId, loop_id: loopId } = version;
  openViewers(button, { postId, loopId, ...viewsPeriod(history, index) }, "History");
}

/**
 * Each of the two lists has its own names for the people and their number, hence the optional
 * fields.
 */
interface AcceptancesReply {
  accepted?: { u: number; n: string }[];
  accepted_count?: number;
  not_accepted?: { u: number; n: string }[];
  total?: number;
}

/** Lists who accepted a policy while the version was in force, and who did not. */
export function openAcceptances(button: HTMLElement, history: PostVersionRecord[]): void {
  const index = Number(button.dataset.key);
  const version = history[index];
  if (!version) return;
  const { post_id, loop_id, form_id } = version;
  const fields = ZELTO.forms.get(form_id)?.get("fields") ?? [];
  const field = fields.find(({ name }) => name === "viewer_input");
  // For versions created at 100, 200 and 300, index 1 gives `start=200&end=300`, and index 2 gives
  // `start=300` without an end.
  const query = new URLSearchParams({ ...acceptancePeriod(history, index), loop_id: String(loop_id) });
  const ask = async (list: string, signal: AbortSignal) => {
    const path = `/${list}/${post_id}/viewer_input/${field?.field_id}.json?${query}`;
    const { accepted, accepted_count, not_accepted, total } = await requestOrThrow<AcceptancesReply>(path, { signal });
    const rows = (accepted ?? not_accepted ?? []).map(({ u, n }) => ({ key: u, markup: personRow(u, n) }));
    // A count of 0 from the service is kept, because `??` passes over only null and undefined. The
    // number of rows is the last resort.
    return { total: accepted_count ?? total ?? rows.length, rows };
  };
  openPeopleTabs(
    button,
    "accepted",
    [
      { id: "aViewers", text: t("accepted"), load: (signal) => ask("get_accepted", signal) },
      { id: "aUnread", text: t("unaccepted"), load: (signal) => ask("get_unaccepted", signal) },
    ],
    "History",
  );
}
