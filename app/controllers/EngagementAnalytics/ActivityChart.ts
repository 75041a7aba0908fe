import "uplot/dist/uPlot.min.css";
import { html } from "app/_helpers/html";
import UPlot from "uplot";
import type { DailySeries } from "./figures";

const height = 300;

/** The steps of the axis. They are whole numbers, because the chart counts members. */
const countSteps = Array.from({ length: 8 }, (_, zeros) => [1, 2, 5].map((step) => step * 10 ** zeros)).flat();

/** The axis ends at a round number. */
function topOf(high: number): number {
  const step = 10 ** Math.floor(Math.log10(Math.max(1, high))) / 2;
  return Math.max(1, Math.ceil(high / step) * step);
}

const axisDay = UPlot.fmtDate("{D}. {MMM}");
const labelDay = UPlot.fmtDate("{WWW} {DD} {MMM}");
const dateOf = (seconds: number) => new Date(seconds * 1000);

/** The label at the pointer: the count and its day. */
function hoverLabel(): UPlot.Plugin {
  const label = document.createElement("div");
  label.className = "analyticsHover";
  return {
    hooks: {
      init: ({ over }) => over.append(label),
      setCursor({ cursor, data, over }) {
        const { idx, left = 0 } = cursor;
        const [day, count] = [data[0][idx ?? -1], data[1]?.[idx ?? -1]];
        label.hidden = day === undefined || left < 0;
        if (day === undefined) return;
        label.innerHTML = String(html`<b>${count}</b><br>${labelDay(dateOf(day))}`);
        // The label is on the side of the pointer that has more room.
        label.style.translate = left > over.clientWidth / 2 ? "calc(-100% - 12px)" : "12px";
        label.style.left = `${left}px`;
      },
    },
  };
}

/** A line chart of a figure for each day. */
export class ActivityChart {
  private readonly chart: UPlot;
  private readonly sizes: ResizeObserver;

  constructor(place: HTMLElement) {
    const grid = { stroke: "#eceef1", width: 1 };
    // The chart is drawn on a canvas, which cannot use the page's custom properties.
    const { color, fontFamily } = getComputedStyle(place);
    const axis = { stroke: "#5d646b", font: `12px ${fontFamily}`, ticks: { show: false } };
    place.replaceChildren();
    this.chart = new UPlot(
      {
        width: place.clientWidth,
        height,
        legend: { show: false },
        cursor: { y: false, drag: { x: false, y: false } },
        scales: { y: { range: (_chart, _low, high) => [0, topOf(high)] } },
        axes: [
          {
            ...axis,
            grid: { show: false },
            gap: 12,
            size: 36,
            // The steps are whole days, because there are no values between them.
            incrs: [1, 2, 4, 7, 14].map((days) => days * 24 * 60 * 60),
            values: (_chart, days) => days.map((day) => axisDay(dateOf(day))),
          },
          {
            ...axis,
            grid,
            label: "Total",
            labelFont: axis.font,
            labelSize: 20,
            incrs: countSteps,
          },
        ],
        series: [{}, { stroke: color, width: 2, points: { show: false } }],
        plugins: [hoverLabel()],
      },
      [[], []],
      place,
    );
    this.sizes = new ResizeObserver(() => {
      if (place.clientWidth > 0) this.chart.setSize({ width: place.clientWidth, height });
    });
    this.sizes.observe(place);
  }

  remove(): void {
    this.sizes.disconnect();
    this.chart.destroy();
  }

  show({ days, counts }: DailySeries): void {
    this.chart.setData([days, counts]);
  }
}
