/**
 * Gives a page `slowShare`: the share of frames over 32 ms while `goesOn` says so. It gets the number of frames, and
 * may scroll.
 */
export function installSlowShare() {
  window.slowShare = async (goesOn) => {
    const times = [];
    let last = performance.now();
    while (goesOn(times.length)) {
      await new Promise(requestAnimationFrame);
      times.push(performance.now() - last);
      last = performance.now();
    }
    return times.filter((time) => time > 32).length / times.length;
  };
}

/**
 * The share of frames for which a device four times as slow would work longer than 32 ms, while `scroll` runs: it gives
 * each frame a mark of that name. Counts the main thread's own processor time: waiting for other programs is none.
 */
export async function slowWork(page, scroll) {
  const browser = page.context().browser();
  await browser.startTracing(page, { categories: ["toplevel", "blink.user_timing"] });
  await scroll();
  const { traceEvents } = JSON.parse(await browser.stopTracing());
  const marks = traceEvents.filter(({ name }) => name === "frame");
  const isOnPage = ({ pid, tid }) => pid === marks[0].pid && tid === marks[0].tid;
  const tasks = traceEvents.filter((event) => event.name === "ThreadControllerImpl::RunTask" && isOnPage(event));
  tasks.sort((a, b) => a.ts - b.ts);
  let next = 0;
  const work = marks.map(({ ts }) => {
    let sum = 0;
    for (; tasks[next]?.ts < ts; next++) sum += tasks[next].tdur ?? 0;
    return sum / 1000;
  });
  return work.filter((time) => time * 4 > 32).length / work.length;
}

export const percent = (share) => `${(share * 100).toFixed(1)} %`;
