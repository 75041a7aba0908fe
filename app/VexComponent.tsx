import { fetchAppSettings, fetchInitialAppSettings } from "app/_actions/appSettingsActions";
import AutoSuggestList from "app/_components/AutoSuggest/AutoSuggestList";
import { lazyScreen } from "app/_components/lazyScreen";
import ModalConductor from "app/_components/Modals/ModalConductor";
import { safeAddress } from "app/_helpers/addresses";
import { mount } from "app/_helpers/mount";
import { createTranslator } from "app/_helpers/translator";
import y from "app/_helpers/y";
import type { AppStore } from "app/_reducers/store";
import type { ScreenProps } from "app/types/screens";
import { Component, type ReactNode } from "react";
import { Provider } from "react-redux";

const LazyAppLoader = lazyScreen<ScreenProps>(() => import("app/AppLoader/AppLoader"));
const LazyLoginView = lazyScreen<ScreenProps>(() => import("app/LoginView/index"));

interface Props {
  store: AppStore;
}

interface State {
  isLoggedIn: boolean;
  languageLoaded: boolean;
}

/**
 * The root: fetches the app's settings, then shows the sign-in view or the signed-in shell. A class, because its
 * constructor is where the page's start happens, once and in order.
 */
export class VexComponent extends Component<Props, State> {
  _isMounted = false;
  /** A link for a new password leads to its form, also where somebody is still signed in. */
  private readonly replacesSession = y.isLoggedIn() && Boolean(y.findGetParameter("pw_token"));

  constructor(props: Props) {
    super(props);
    const { store } = props;
    this.state = { isLoggedIn: y.isLoggedIn() && !this.replacesSession, languageLoaded: false };
    this._setupLanguageListener(store);
    store.dispatch(fetchInitialAppSettings());
    // The screen's code is fetched together with the settings. A failure shows when the screen is drawn.
    const Screen = this.state.isLoggedIn ? LazyAppLoader : LazyLoginView;
    Screen.fetchAhead().catch(() => {});
    this.mountModals();
    this.mountAutoSuggest();
    // The browser's first one takes a tenth of a second on a phone: better now, while files arrive, than in the first row.
    if (this.state.isLoggedIn) new Intl.RelativeTimeFormat();
  }

  override componentDidMount(): void {
    this._isMounted = true;
    this.handBack();
    // The signed-in client is fetched while the sign-in form is being filled in.
    if (!this.state.isLoggedIn) {
      document.addEventListener("input", () => LazyAppLoader.fetchAhead().catch(() => {}), { once: true });
    }
  }

  override componentWillUnmount(): void {
    this._isMounted = false;
  }

  /** Other sites may send members here to sign in, and want them back. */
  private handBack(): void {
    const withKeys = y.getCookie("tmp-oauth2-redirect");
    if (withKeys && y.isLoggedIn()) {
      y.clearCookies(["tmp-oauth2-redirect"]);
      const keys = `&shared_key=${y.getCookie("shared_key")}&session_key=${y.getCookie("session_key")}`;
      this.leaveTo(withKeys + keys);
    }
    const withoutKeys = y.getCookie("tmp-oauth2-redirect-wo-keys");
    if (withoutKeys) {
      y.clearCookies(["tmp-oauth2-redirect-wo-keys"]);
      this.leaveTo(withoutKeys);
    }
  }

  private leaveTo(address: string): void {
    const safe = safeAddress(address);
    if (safe) location.assign(safe);
  }

  mountModals(): void {
    this.mountBeside("modals", <ModalConductor />);
  }

  mountAutoSuggest(): void {
    this.mountBeside("autosuggest", <AutoSuggestList />);
  }

  private mountBeside(id: string, node: ReactNode): void {
    const element = y.id(id);
    if (element) mount(element, <Provider store={this.props.store}>{node}</Provider>);
  }

  /** Acts once, when the first fetch of the settings has ended, failed or not: an empty phrase map is enough. */
  _setupLanguageListener(store: AppStore): void {
    const unsubscribe = store.subscribe(() => {
      const { appSettings } = store.getState();
      if (appSettings.loading || !appSettings.language_map) return;
      unsubscribe();
      const { app_settings, language_map, user_language_code, available_languages, user_combined_code } = appSettings;
      ZELTO.___ = createTranslator(language_map, user_language_code);
      if (!document.title && app_settings.app_name) document.title = app_settings.app_name;
      if (available_languages) ZELTO.availableLanguages = available_languages;
      if (user_combined_code) ZELTO.userLanguageCombined = user_combined_code;
      const { mobile_info, app_icon_url = "", app_name_under_icon = "" } = app_settings;
      if (mobile_info && !y.isNative && (y.systemType === y.IOS || y.systemType === y.ANDROID)) {
        y.handleNeedingDownloadOverlay(app_icon_url, app_name_under_icon, mobile_info, store);
      }
      if (this._isMounted) this.setState({ languageLoaded: true });
      else this.state = { ...this.state, languageLoaded: true };
    });
  }

  /** The sign-in view calls this when somebody has signed in. The shell replaces it at the next change of the store. */
  updateState = (loggedIn?: boolean): void => {
    if (!loggedIn) return;
    const { store } = this.props;
    // The page may know the records of the member who was signed in before.
    if (this.replacesSession) {
      y.reload();
      return;
    }
    store.dispatch(fetchAppSettings());
    const unsubscribe = store.subscribe(() => {
      unsubscribe();
      this.setState({ isLoggedIn: loggedIn });
    });
  };

  override render(): ReactNode {
    if (!ZELTO.___) return null;
    const Screen = this.state.isLoggedIn ? LazyAppLoader : LazyLoginView;
    return <Screen loginParent={this.updateState} />;
  }
}
