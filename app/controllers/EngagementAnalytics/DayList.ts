/*
 * Shows a daily figure as table rows, all of which are in the page at once; turning a page only
 * hides and reveals them. Each call of show replaces the rows and the dots, sets the number of
 * pages and returns to the first page.
 */
import { html } from "app/_helpers/html";
import { writtenTime } from "app/_helpers/writtenTime";
import jQuery from "jquery";
import type { DailySeries } from "./figures";

const rowsPerPage = 7;

/** A figure for each day as a table, for screens without room for the chart. A month is split into pages. */
export class DayList {
  private readonly $el: JQuery;
  private page = 0;
  private pages = 1;

  constructor(el: HTMLElement) {
    this.$el = jQuery(el);
    this.$el.find(".analyticsPrevious").on("tap", () => this.turnTo(this.page - 1));
    this.$el.find(".analyticsNext").on("tap", () => this.turnTo(this.page + 1));
  }

  show({ days, counts }: DailySeries, isPaged: boolean): void {
    const rows = days.map((day, index) => html`<tr><td>${writtenTime(day, "day")}</td><td>${counts[index]}</td></tr>`);
    // 30 days make 5 pages, the last with 2 rows. An empty month still has one page.
    this.pages = isPaged ? Math.max(1, Math.ceil(rows.length / rowsPerPage)) : 1;
    this.$el.find("tbody").html(String(html`${rows}`));
    this.$el.find(".analyticsDots").html(String(html`${Array.from({ length: this.pages }, () => html`<i></i>`)}`));
    this.$el.find(".analyticsPager").prop("hidden", !isPaged);
    this.turnTo(0);
  }

  private turnTo(page: number): void {
    this.page = page;
    const isPaged = this.pages > 1;
    for (const [index, row] of this.$el.find("tbody tr").toArray().entries()) {
      // Pages count from 0, so rows 7 to 13 belong to page 1.
      row.hidden = isPaged && Math.floor(index / rowsPerPage) !== page;
    }
    for (const [index, dot] of this.$el.find(".analyticsDots i").toArray().entries()) {
      dot.classList.toggle("active", index === page);
    }
    this.$el.find(".analyticsPrevious").prop("disabled", page === 0);
    // With a single page both buttons are disabled, since it is the first and the last.
    this.$el.find(".analyticsNext").prop("disabled", page === this.pages - 1);
  }
}
