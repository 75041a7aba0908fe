import { useMedia } from "app/_helpers/hooks/useMedia";
import { flags, MOBILE } from "app/_helpers/y/platform";

/** Whether the narrow layout is used. Phones always have it. */
export const useResponsiveWidth = (): boolean =>
  useMedia(["(width < 1040px)"], [true], false) || flags.device === MOBILE;
