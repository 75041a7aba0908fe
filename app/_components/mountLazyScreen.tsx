import { mount } from "app/_helpers/mount";
import type { AppStore } from "app/_reducers/store";
import type { ComponentType, Key, ReactNode } from "react";
import { Provider } from "react-redux";
import FailureBoundary from "./FailureBoundary";
import { lazyScreen } from "./lazyScreen";

/** The props that every component screen of the frame gets. */
export interface StoreProps {
  store: AppStore;
}

const Themed = lazyScreen<{ children: ReactNode }>(async () => ({
  default: (await import("app/theme/ThemeProvider")).ThemeProvider,
}));

type Screen<Props> = ComponentType<Props & StoreProps> & { fetchAhead?: () => Promise<void> };

let mounts = 0;

/**
 * Puts a component screen into an element, with the store, the theme and a message for when drawing fails. The screen
 * replaces the one that was there, and starts anew if it is the same one. Only with the same `key` does a screen stay,
 * and get the new props.
 */
export function mountLazyScreen<Props extends object>(
  elementId: string,
  Screen: Screen<Props>,
  props = {} as Props,
  key: Key = ++mounts,
): void {
  const element = document.getElementById(elementId);
  const { store } = ZELTO;
  if (!element) return;
  // The screen's code is fetched together with the theme's. A failure shows when the screen is drawn.
  Screen.fetchAhead?.().catch(() => {});
  mount(
    element,
    <Provider store={store}>
      <FailureBoundary key={key}>
        <Themed>
          <Screen {...props} store={store} />
        </Themed>
      </FailureBoundary>
    </Provider>,
  );
}
