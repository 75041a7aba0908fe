/*
 * Opens the usage screen by placing an empty page element and then loading the code that fills it.
 */
import { screenBody } from "app/_classes/screenBody";
import { html } from "app/_helpers/html";
import { whileHere } from "app/_helpers/visit";

const body = screenBody(() => import("./AnalyticsScreen"), "administrators");

/** The screen with the usage of the app. */
export class EngagementAnalytics {
  start(): void {
    ZELTO.wideScreenView.localView(html`<div id="analyticsPage"></div>`);
    ZELTO.appRouter.setTitle("Engagement Analytics");
    const page = document.getElementById("analyticsPage");
    const here = whileHere();
    // The member may have left before the code arrives; then no screen is built and no figures are
    // requested.
    if (page) body.into(page, ({ AnalyticsScreen }) => here.aborted || new AnalyticsScreen(page));
  }
}

declare global {
  interface Zelto {
    engagementAnalytics: EngagementAnalytics;
  }
}
