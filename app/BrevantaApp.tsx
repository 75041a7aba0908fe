import { mount } from "app/_helpers/mount";
import rootReducer from "app/_reducers/reducers";
import type { AppStore } from "app/_reducers/store";
import { setPageColors } from "app/theme/pageColors";
import { Provider } from "react-redux";
import { applyMiddleware, compose, legacy_createStore as createStore } from "redux";
import { thunk } from "redux-thunk";
import { VexComponent } from "./VexComponent";

declare global {
  interface Window {
    __REDUX_DEVTOOLS_EXTENSION_COMPOSE__?: typeof compose;
  }
}

function createAppStore(): AppStore {
  const enhance = window.__REDUX_DEVTOOLS_EXTENSION_COMPOSE__ ?? compose;
  return createStore(rootReducer, undefined, enhance(applyMiddleware(thunk))) as unknown as AppStore;
}

/** The global application object. The subsystems add their members to its one instance. */
export class BrevantaApp {
  init(): void {
    const store = createAppStore();
    ZELTO.store = store;
    setPageColors();
    store.subscribe(() => setPageColors(store.getState().appSettings.app_settings));
    const element = document.getElementById("app");
    if (!element) throw new Error("The page has no element with the id app");
    mount(
      element,
      <Provider store={store}>
        <VexComponent store={store} />
      </Provider>,
    );
  }
}
