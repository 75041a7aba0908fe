import { engagement } from "../data/engagement.ts";
import { allow, memberOf, routes } from "../http.ts";
import { hasLevel } from "../rights.ts";

const timeFrames = { week: 7, month: 30 };

/** The figures are compiled when somebody asks for them, which takes a while. */
export const engagementMetrics = routes((app) => {
  app.get("/appmetrics", (c) => {
    allow(hasLevel(memberOf(c), "team"));
    const { organisation, clock, metrics } = c.get("service");
    const q = c.req.query("q") === "month" ? "month" : "week";
    if (metrics.isPending(q)) return c.json({ p: true, q });
    return c.json(engagement(organisation, clock.now(), timeFrames[q]));
  });
});
