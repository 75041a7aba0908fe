import { loadFailed } from "app/_helpers/loadFailed";
import { t } from "app/_helpers/translator";
import { reload } from "app/_helpers/y/session";

/** Who opens the screen, and when: its code travels in this order. */
type Turn = "first" | "soon" | "later" | "administrators";

const bodies: Record<Turn, (() => Promise<unknown>)[]> = { first: [], soon: [], later: [], administrators: [] };

/**
 * The part of a big classic screen that its member does without: templates, style, libraries and whatever draws. The
 * member itself stays small; it holds the state that others read, its taps, and how it opens and closes:
 *
 *     const body = screenBody(() => import("./body"));
 *
 *     open(): void {
 *       body.into(this.tray, ({ draw }) => draw(this));
 *     }
 */
export interface ScreenBody<Module> {
  /**
   * Runs `draw` with the module: at once where the body is there, else a moment later. Only the last call counts, and none
   * that was given up. A body that cannot be had says so in its place.
   */
  into(place: Element, draw: (body: Module) => void): void;
  /** The member has closed what was still to come. */
  giveUp(): void;
}

export function screenBody<Module>(load: () => Promise<Module>, when: Turn = "later"): ScreenBody<Module> {
  let body: Module | undefined;
  let turn = 0;
  const fetchBody = async () => {
    body ??= await load();
    return body;
  };
  bodies[when].push(fetchBody);
  return {
    into(place, draw) {
      turn += 1;
      const mine = turn;
      if (body !== undefined) {
        draw(body);
        return;
      }
      fetchBody().then(
        (module) => mine === turn && draw(module),
        // The network is gone, or a new release took the old files away: then only a new page helps.
        () => mine === turn && loadFailed(place, reload, t("part_not_loaded")),
      );
    },
    giveUp() {
      turn += 1;
    },
  };
}

/** The bodies travel one after the other, once the first list stands: whoever opens a screen then waits for nothing. */
export async function fetchBodiesAhead(when: Turn): Promise<void> {
  for (const fetchBody of bodies[when]) await fetchBody().catch(() => {});
}
