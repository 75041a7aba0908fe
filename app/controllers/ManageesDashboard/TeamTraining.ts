/*
 * Shows the training figures of a member's reports in the wide pane, and loads the courses or
 * lessons of a row on demand. The filter buttons and Enter in the search field lead to
 * `fetchInfo`, which shows a loader and replaces it with the answer. The detail buttons share
 * `showDetails` and differ in path, target element and template. The search text and the chosen
 * filter are kept in `filters` and read anew for each of these requests.
 */
import { View } from "app/_classes/View";
import { html, type Markup } from "app/_helpers/html";
import { loadFailed } from "app/_helpers/loadFailed";
import { requestOrThrow } from "app/_helpers/request";
import { whileHere } from "app/_helpers/visit";
import { manageesCourseDetails, manageesTraining } from "app/_templates/client-main/terrune/manageesTraining";
import { lessonDetails } from "app/_templates/client-main/training-overall/trainingParts";
import { listFilters } from "app/controllers/TrainingOverallView/listFilters";
import type { TrainingSummary } from "app/types/classicTraining";
import type { Completeness } from "app/types/training";
import jQuery from "jquery";

const filters = listFilters("managees");

const spinner = html`<i class="fa fa-spinner fa-spin" role="img" aria-label="Loading..."></i>`;

interface Details {
  path: string;
  /** The class of the element for the details in the tapped row. */
  holder: string;
  /**
   * The parameter is `never` so that templates with different argument types fit this one field.
   */
  draw: (training: never) => Markup;
}

/** The screen in the wide pane. There is only one instance, because it listens to taps on the whole page. */
export class TeamTraining extends View {
  constructor() {
    super({ el: document.body });
  }

  override handlers() {
    return {
      ...super.handlers(),
      "tap .show-courses-btn": this.showCourses,
      "tap .show-lessons-btn": this.showLessons,
      "tap #managees-filter-all": this.allFilter,
      "tap #managees-filter-incomplete": this.incompleteFilter,
      "keydown #managees-search-filter-input": this.search,
    };
  }

  /**
   * The query is encoded into the address: "a b" with "incomplete" gives
   * `?q=a%20b&completeness_filter=incomplete`. Failures are handled here, so callers do not await
   * the result.
   */
  async fetchInfo(query: string, filter: Completeness): Promise<void> {
    const { tweens, wideScreenView } = ZELTO;
    tweens.onList();
    wideScreenView.localView(html`<div class="managees-loading">${spinner}</div>`);
    // This loader identifies the request: whether it is still in the page decides if the answer
    // may be drawn.
    const [waiting] = this.$(".managees-loading");
    const signal = whileHere();
    const path = `/training/1/direct_reports.json?q=${encodeURIComponent(query)}&completeness_filter=${filter}`;
    try {
      const answer = await requestOrThrow<{ training?: TrainingSummary }>(path, { signal });
      // The loader is gone if a newer request or another screen has replaced it.
      if (waiting?.isConnected) this.draw(answer?.training ?? { total_learners_in_list: 0 });
    } catch {
      // A loader that was taken out of its parent has no place for a message, so an outdated
      // request fails silently. Otherwise the retry repeats the same query and filter.
      const place = waiting?.parentElement;
      if (place && !signal.aborted) loadFailed(place, () => this.fetchInfo(query, filter));
    }
  }

  draw(summary: TrainingSummary): void {
    ZELTO.wideScreenView.localView(manageesTraining(summary));
  }

  allFilter(): void {
    // The choice is recorded first, because a later search asks `filters.isAll()` which filter to
    // send.
    filters.choose("all");
    this.fetchInfo(filters.text(), "all");
  }

  incompleteFilter(): void {
    filters.choose("incomplete");
    this.fetchInfo(filters.text(), "incomplete");
  }

  search({ originalEvent }: JQuery.TriggeredEvent): void {
    const { key, isComposing } = originalEvent as KeyboardEvent;
    // While an input method is composing, Enter only confirms the characters and must not start a
    // search.
    if (key === "Enter" && !isComposing) this.fetchInfo(filters.text(), filters.isAll() ? "all" : "incomplete");
  }

  showCourses({ currentTarget }: JQuery.TriggeredEvent): void {
    const path = `/courses/${currentTarget.dataset.userId}/direct_reports.json`;
    this.showDetails(currentTarget, { path, holder: "course-details-display", draw: manageesCourseDetails });
  }

  showLessons({ currentTarget }: JQuery.TriggeredEvent): void {
    const { userId, loopId } = currentTarget.dataset;
    const path = `/lessons/${userId}/direct_reports.json?loop_id=${loopId}`;
    this.showDetails(currentTarget, { path, holder: "lesson-details-display", draw: lessonDetails });
  }

  /**
   * Fills the details of one row. A further tap fetches them again and replaces what is there.
   */
  private async showDetails(button: HTMLElement, details: Details): Promise<void> {
    // Only direct children of the nearest list item count, so a holder in a list nested deeper is
    // not taken by mistake.
    const [holder] = jQuery(button).closest("li").children(`.${details.holder}`);
    if (!holder) return;
    const label = button.dataset.label ?? button.textContent;
    // The label is kept for a second tap, when the button already shows the spinner.
    button.dataset.label = label;
    jQuery(button).html(String(spinner));
    try {
      const { training } = await requestOrThrow<{ training: never }>(details.path);
      jQuery(holder).html(String(details.draw(training)));
    } catch {
      // This also covers an answer that the template cannot draw. The retry runs the whole method
      // again with the same button.
      loadFailed(holder, () => this.showDetails(button, details));
    }
    // Reached after success and failure alike, since the error was caught above; it replaces the
    // spinner with the label.
    button.textContent = label;
  }
}
