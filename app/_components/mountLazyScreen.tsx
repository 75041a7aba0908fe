import { mount } from "app/_helpers/mount";
import type { AppStore } from "app/_reducers/store";
import type { ComponentType } from "react";
import { Provider } from "react-redux";

/** What every component screen of the frame gets. */
export interface StoreProps {
  store: AppStore;
}

let mounts = 0;

/**
 * Draws a component screen into an element of the frame, in place of the one that was there, also where it is the same:
 * a screen that is opened again starts anew.
 */
export function mountLazyScreen<Props extends object>(
  elementId: string,
  Screen: ComponentType<Props & StoreProps>,
  props = {} as Props,
): void {
  const element = document.getElementById(elementId);
  const { store } = ZELTO;
  mounts += 1;
  if (!element) return;
  mount(
    element,
    <Provider store={store}>
      <Screen key={mounts} {...props} store={store} />
    </Provider>,
  );
}
