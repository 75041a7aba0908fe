import { useAppTheme } from "app/theme/useAppTheme";
import { useMedia } from "./useMedia";

/** The layout of component screens, which changes at 640 px; the classic frame around them changes at 800. */
export function useMobileDesktopMedia() {
  const { mediaBreakpoints } = useAppTheme();
  const type = useMedia<"mobile" | "desktop">([mediaBreakpoints.mobile], ["mobile"], "desktop");
  return { type, isMobile: type === "mobile", isDesktop: type === "desktop" };
}
