/**
 * Shows parts of the client by themselves, without their screens: "#controls" draws the default export of controls.bench.tsx. The
 * application itself runs beside it, so that the store, the phrases and the session are the real ones.
 */
import "app/index";
import { mount } from "app/_helpers/mount";
import type { ComponentType } from "react";
import { Provider } from "react-redux";

// The application goes to an address of its own when it starts.
const chosen = location.hash.slice(1);
const benches = import.meta.glob<{ default: ComponentType }>("./*.bench.tsx");

async function show(): Promise<void> {
  const load = benches[`./${chosen}.bench.tsx`];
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
  if (!window.ZELTO?.___ || (ZELTO.y.isLoggedIn() && !ZELTO.y.isRun)) return;
  clearInterval(started);
  show();
}, 20);
