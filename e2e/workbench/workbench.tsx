/**
 * Shows parts of the client that no screen uses yet: "#controls" draws the default export of controls.bench.tsx. The
 * application itself runs beside it, so that the store, the phrases and the session are the real ones.
 */
import "app/index";
import { mount } from "app/_helpers/mount";
import type { ComponentType } from "react";
import { Provider } from "react-redux";

const benches = import.meta.glob<{ default: ComponentType }>("./*.bench.tsx");

async function show(): Promise<void> {
  const load = benches[`./${location.hash.slice(1)}.bench.tsx`];
  const element = document.getElementById("workbench");
  if (!load || !element) throw new Error(`Choose one of ${Object.keys(benches).join(", ")}`);
  const { default: Bench } = await load();
  mount(
    element,
    <Provider store={ZELTO.store}>
      <Bench />
    </Provider>,
  );
}

const started = setInterval(() => {
  if (!window.ZELTO?.___) return;
  clearInterval(started);
  show();
}, 20);
