import { lazyScreen } from "app/_components/lazyScreen";
import { mountLazyScreen, type StoreProps } from "app/_components/mountLazyScreen";
import "app/_css/client-main/unbuilt.css";

const Nothing = lazyScreen<StoreProps>(() => import("app/_components/UnbuiltScreen"));

/** Says in the place of a screen that there is none. */
export const showNothing = (paneId: string) => mountLazyScreen(paneId, Nothing);
