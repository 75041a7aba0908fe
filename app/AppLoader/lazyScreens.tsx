import { lazyScreen } from "app/_components/lazyScreen";
import type { StoreProps } from "app/_components/mountLazyScreen";
import { mount } from "app/_helpers/mount";
import { Component, type ReactNode } from "react";
import { Provider } from "react-redux";

/** Whoever builds a screen puts its own module in this one's place: `() => import("app/_components/TaskDashboard")`. */
const unbuilt = () => import("app/_components/UnbuiltScreen");

export const LazyChat = lazyScreen<{ roomId: number }>(() => import("./Chat"));
export const LazyMyTeamDashboard = lazyScreen<StoreProps>(unbuilt);
export const LazyMyTrainingDashBoard = lazyScreen<StoreProps>(unbuilt);
export const LazyTrainingPermissionsDashboard = lazyScreen<StoreProps>(unbuilt);
export const LazyAdminTrainingDashboard = lazyScreen<StoreProps>(unbuilt);
export const LazyPlatformDashboard = lazyScreen<StoreProps>(unbuilt);
export const LazyRoomCreator = lazyScreen<StoreProps>(unbuilt);
export const LazyFormBuilder = lazyScreen<StoreProps>(unbuilt);
export const LazyCollection = lazyScreen<StoreProps & { collectionKey: string }>(unbuilt);
export const LazySearchTray = lazyScreen<StoreProps & { showTray: boolean }>(unbuilt);
export const LazySearchSplash = lazyScreen<StoreProps>(unbuilt);
export const LazyMenuEditor = lazyScreen<StoreProps>(unbuilt);
export const LazyTaskDashboard = lazyScreen<StoreProps>(unbuilt);

/** Keeps what fails below it to itself: an empty heading is all that remains. */
export class ErrorBoundary extends Component<{ children: ReactNode }, { hasError: boolean }> {
  override state = { hasError: false };

  static getDerivedStateFromError() {
    return { hasError: true };
  }

  override render(): ReactNode {
    // biome-ignore lint/a11y/useHeadingContent: hidden from everybody
    return this.state.hasError ? <h1 hidden /> : this.props.children;
  }
}

/** Another room is another chat. */
export function mountChat(room: string): void {
  const element = document.getElementById("wideScreenViewContent");
  const roomId = Number.parseInt(room, 10);
  if (element) mount(element, <LazyChat key={roomId} roomId={roomId} />);
}

/** The newer search tray, where an app has chosen it. */
export function mountSearchTray(): void {
  const element = document.getElementById("searchTray");
  const { store } = ZELTO;
  if (!element) return;
  mount(
    element,
    <Provider store={store}>
      <ErrorBoundary>
        <LazySearchTray showTray={store.getState().search.showTray} store={store} />
      </ErrorBoundary>
    </Provider>,
  );
}

/** An offer in the header. Nothing shows until it is there, and nothing is lost where it cannot be fetched. */
export async function mountDesktopAppPrompt(): Promise<void> {
  const { default: DesktopAppPrompt } = await import("app/_components/elements/DesktopAppPrompt");
  const element = document.getElementById("displayDesktopAppDownloadPrompt");
  if (element) mount(element, <DesktopAppPrompt />);
}
