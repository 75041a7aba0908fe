import { mount } from "app/_helpers/mount";
import type { AppStore } from "app/_reducers/store";
import type { ComponentType, Key, ReactNode } from "react";
import { Provider } from "react-redux";
import FailureBoundary from "./FailureBoundary";
import { lazyScreen } from "./lazyScreen";

/** What every component screen of the frame gets. */
export interface StoreProps {
  store: AppStore;
}

const Themed = lazyScreen<{ children: ReactNode }>(async () => ({
  default: (await import("app/theme/ThemeProvider")).ThemeProvider,
}));

type Screen<Props> = ComponentType<Props & StoreProps> & { fetchAhead?: () => Promise<void> };

let mounts = 0;

/**
 * The one root of the component screens: store, theme, and a word where drawing fails. The screen takes the place of the
 * one that was there, also where it is the same: opened again it starts anew. Only a screen with a `key` of its own goes
 * on living, with other props.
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
  // Its code travels beside the theme's. A failure shows when the screen is drawn.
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
