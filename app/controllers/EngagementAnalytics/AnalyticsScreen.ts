/*
 * Shows the usage figures of a time frame, with a table and a chart of one activity by day. A
 * chosen time frame goes through load, which waits for the compiled answer and hands it to draw;
 * draw fills in the totals and ranked lists and ends in showActivity, which gives one series to
 * both the table and the chart. The last drawn answer is kept in metrics and shown, so a change of
 * activity needs no request and a failed load can fall back on it. The end of the visit stops the
 * waiting and later removes the boxes and the chart.
 */
import "app/_css/admin/analytics.css";
import { View } from "app/_classes/View";
import { loadFailed } from "app/_helpers/loadFailed";
import { partMissing } from "app/_helpers/partMissing";
import { registerTemplates, render } from "app/_helpers/render";
import { whileHere } from "app/_helpers/visit";
import { newModalMsg } from "app/_helpers/y/feedback";
import { flags } from "app/_helpers/y/platform";
import analyticsTemplate from "app/_templates/client-main/analyticsTemplate.html?raw";
import rankedListsTemplate from "app/_templates/client-main/rankedListsTemplate.html?raw";
import { type SelectBox, selectBox } from "app/adapters/selectBox";
import type { ActivityFigure, EngagementMetrics } from "app/types/engagement";
import type { ActivityChart } from "./ActivityChart";
import { compiledMetrics } from "./compiledMetrics";
import { DayList } from "./DayList";
import { type DailySeries, dailySeries } from "./figures";
import { rankedLists } from "./rankedLists";

registerTemplates({ analyticsTemplate, rankedListsTemplate });

const failed = "Oops! We've encountered an issue. Please try again.";

/** The figures of the entries in the activity box. All other entries show the active members. */
const figures: Record<string, ActivityFigure> = { loggedIn: "logged_in", contentCreators: "content_creators" };

/** The figures of a time frame. They are hidden until the service has compiled them. */
export class AnalyticsScreen extends View {
  private readonly here = whileHere();
  private readonly timeFrame: SelectBox;
  private readonly activity: SelectBox;
  private readonly dayList: DayList;
  private chart?: Promise<ActivityChart> | undefined;
  private metrics?: EngagementMetrics;
  /** The time frame of the shown figures. */
  private shown = "week";

  constructor(el: HTMLElement) {
    super({ el });
    // The template has to be in place first, because the select boxes and the day list look up
    // their elements in it.
    this.$el.toggleClass("inPhoneApp", flags.isNative).html(render("analyticsTemplate"));
    this.timeFrame = selectBox(this.select("timeFrame"), { isSearchable: false });
    this.activity = selectBox(this.select("activity"), { isSearchable: false });
    this.dayList = new DayList(this.$("#analyticsDays")[0] as HTMLElement);
    // The boxes are removed after the screen has faded out.
    this.here.addEventListener("abort", () => setTimeout(() => this.letGo(), 500), { once: true });
    this.load("week");
  }

  private letGo(): void {
    this.timeFrame.remove();
    this.activity.remove();
    // The chart may still be loading, so its removal waits for the promise. A failed load leaves
    // nothing to remove.
    this.chart?.then((chart) => chart.remove()).catch(() => {});
  }

  override handlers() {
    return {
      ...super.handlers(),
      "change #analyticsTimeFrame": () => this.load(this.select("timeFrame").value),
      "change #analyticsActivity": this.showActivity,
      "tap .analyticsPost": ({ currentTarget }: JQuery.TriggeredEvent) =>
        ZELTO.modalPostView.start(Number(currentTarget.dataset.id)),
    };
  }

  private select(name: "timeFrame" | "activity"): HTMLSelectElement {
    return this.$(name === "activity" ? "#analyticsActivity" : "#analyticsTimeFrame")[0] as HTMLSelectElement;
  }

  private setState(state: "loading" | "ready" | "failed"): void {
    this.$el.attr({ "data-state": state, "aria-busy": String(state === "loading") });
  }

  private async load(timeFrame: string): Promise<void> {
    this.setState("loading");
    try {
      const metrics = await compiledMetrics(timeFrame, this.here);
      this.draw(metrics, timeFrame);
      this.setState("ready");
    } catch {
      // Leaving the screen also rejects the wait, and then no message is due.
      if (!this.here.aborted) this.fail(timeFrame);
    }
  }

  /** Earlier figures stay, and the time frame above them is set back. */
  private fail(timeFrame: string): void {
    newModalMsg(failed);
    // If "month" fails while "week" is shown, the box returns to "week". If nothing has been drawn
    // yet, it keeps the requested time frame, which is also the one that the retry below loads.
    this.select("timeFrame").value = this.metrics ? this.shown : timeFrame;
    this.timeFrame.sync();
    this.setState(this.metrics ? "ready" : "failed");
    const [place] = this.$("#analyticsFailure");
    if (!this.metrics && place) loadFailed(place, () => this.load(timeFrame), failed);
  }

  private draw(metrics: EngagementMetrics, timeFrame: string): void {
    // The lists are rendered before any field changes, so that an error here leaves metrics and
    // shown as they were for fail.
    const lists = rankedLists(metrics);
    this.metrics = metrics;
    this.shown = timeFrame;
    for (const figure of this.$("[data-figure]")) {
      figure.textContent = String(metrics[figure.dataset.figure as ActivityFigure] ?? 0);
    }
    this.$("#analyticsLists").html(lists);
    // Setting the value from code fires no change event, so showActivity is called directly below.
    this.select("activity").value = "activeUsers";
    this.activity.sync();
    this.showActivity();
  }

  private showActivity(): void {
    const figure = figures[this.select("activity").value] ?? "active_users";
    const series = dailySeries(this.metrics?.chart_data ?? {}, figure);
    // Only a month is split into pages; other time frames show all their days at once.
    this.dayList.show(series, this.shown === "month");
    this.drawLine(series);
  }

  /** The chart's code is loaded with the first line. */
  private async drawLine(series: DailySeries): Promise<void> {
    const place = this.$("#analyticsGraph")[0] as HTMLElement;
    // The promise is kept, not the chart, so calls that come while the code is loading share one
    // import and one chart.
    this.chart ??= import("./ActivityChart").then(({ ActivityChart }) => new ActivityChart(place));
    try {
      (await this.chart).show(series);
    } catch {
      // A rejected promise would make each later line fail as well. Clearing it lets the next call
      // start anew.
      this.chart = undefined;
      partMissing(place);
    }
  }
}
