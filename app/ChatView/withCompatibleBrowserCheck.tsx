import { lazyScreen } from "app/_components/lazyScreen";
import { isIE, isIE9 } from "app/_helpers/y/platform";
import type { ComponentType } from "react";

const Warning = lazyScreen<object>(() => import("app/_components/UnsupportedBrowserWarning"));

/** The screen itself, or why the browser cannot run it. */
export const withCompatibleBrowserCheck = <Props extends object>(Screen: ComponentType<Props>): ComponentType<Props> =>
  isIE || isIE9 ? Warning : Screen;
