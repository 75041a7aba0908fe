/** Gives a page `slowShare`: the share of frames over 32 ms while `goesOn` says so. It gets their number, and may scroll. */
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

export const percent = (share) => `${(share * 100).toFixed(1)} %`;
