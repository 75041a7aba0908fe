import Loader from "app/_components/elements/Loader";
import { type ComponentType, useEffect, useState } from "react";
import LoadFailed from "./Lists/LoadFailed";

type Load<Props> = () => Promise<{ default: ComponentType<Props> }>;

/**
 * A screen whose code is fetched when it is first needed. One that was fetched ahead is drawn at once: the framework's
 * own lazy components always draw their placeholder first.
 */
export function lazyScreen<Props extends object>(load: Load<Props>) {
  let Screen: ComponentType<Props> | undefined;

  async function fetchAhead(): Promise<void> {
    Screen ??= (await load()).default;
  }

  // biome-ignore lint/correctness/noComponentHookFactories: called once for each screen, when a module loads
  function LazyScreen(props: Props) {
    const [state, setState] = useState<"loading" | "loaded" | "failed">(Screen ? "loaded" : "loading");
    // biome-ignore lint/correctness/useExhaustiveDependencies: a screen that is drawn anew after a failure tries again
    useEffect(() => {
      fetchAhead().then(
        () => setState("loaded"),
        () => setState("failed"),
      );
    }, [props]);
    if (state === "failed") return <LoadFailed />;
    return Screen ? <Screen {...props} /> : <Loader loading size="3x" />;
  }

  return Object.assign(LazyScreen, { fetchAhead });
}
