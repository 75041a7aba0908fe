import { partMissing } from "app/_helpers/partMissing";

/** When the code of a screen is fetched, by how soon and by whom the screen is opened. */
type Turn = "first" | "soon" | "later" | "administrators";

const bodies: Record<Turn, (() => Promise<unknown>)[]> = { first: [], soon: [], later: [], administrators: [] };

/**
 * The part of a big classic screen that is loaded later: templates, style, libraries and all code that draws. The
 * member of `ZELTO` itself stays small; it holds the state that others read, handles taps, and opens and closes the
 * screen:
 *
 *     const body = screenBody(() => import("./body"));
 *
 *     open(): void {
 *       body.into(this.tray, ({ draw }) => draw(this));
 *     }
 */
export interface ScreenBody<Module> {
  /**
   * Runs `draw` with the module: at once if it is loaded, else a moment later. Only the last call counts, unless it was
   * given up. If the module cannot be loaded, `place` says so.
   */
  into(place: Element, draw: (body: Module) => void): void;
  /** Call it when the screen is closed before it was drawn. */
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
        () => mine === turn && partMissing(place),
      );
    },
    giveUp() {
      turn += 1;
    },
  };
}

/** Fetches the bodies one after the other, once the first list is drawn, so that the screens open without waiting. */
export async function fetchBodiesAhead(when: Turn): Promise<void> {
  for (const fetchBody of bodies[when]) await fetchBody().catch(() => {});
}
