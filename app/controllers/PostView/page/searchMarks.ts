/*
 * Marks the words of the last search in a post that is already drawn, and adds the passages found
 * in its files below them. Without a last search it changes nothing.
 */
import { html } from "app/_helpers/html";
import { sanitize } from "app/_helpers/sanitize";
import jQuery from "jquery";

interface FileHighlight {
  atom_id: number;
  /** Passages of the file, with what was found in them. */
  blurbs?: string[];
}

function passages(query: string, { blurbs = [] }: FileHighlight) {
  const items = blurbs.map((blurb) => html`<li class="searchAttachBlurb">${sanitize(blurb)}</li>`);
  return html`<div class="searchAttachContainer">
    <div class="searchAttachHeader searchAttachArrowTop"><i class="fa fa-search"></i> "${query}" top results preview</div>
    ${items.length > 0 && html`<ul class="searchAttachUl">${items}</ul>`}
  </div>`;
}

/** Shows in a post what the search that led to it has found. */
export function markSearch(box: HTMLElement, postId: number): void {
  const { lastSearchQ, lastFileHighlights } = ZELTO.appRouter;
  if (!lastSearchQ) return;
  // Only the first # is removed, so "#red #blue" becomes "red #blue".
  const query = lastSearchQ.replace("#", "").trim();
  const page = jQuery(box);
  page.find("#postTitle, .rich").highlight(query, { className: "high" });
  for (const found of Object.values(lastFileHighlights[postId] ?? {}) as FileHighlight[]) {
    // If the post does not show the file, the set is empty and the next line adds nothing.
    const link = page.find(`span[href="/posts/${postId}/atoms/${found.atom_id}"]`).first();
    link.closest(".atomFiles").after(String(passages(query, found)));
  }
}
