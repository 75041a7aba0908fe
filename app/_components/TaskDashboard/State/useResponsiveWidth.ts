import { useIsPrinting } from "app/_helpers/hooks/useIsPrinting";
import { useMedia } from "app/_helpers/hooks/useMedia";
import { flags, MOBILE } from "app/_helpers/y/platform";

/** Whether the narrow layout is used. Phones and paper always have it. */
export function useResponsiveWidth(): boolean {
  const isNarrow = useMedia(["(width < 1040px)"], [true], false);
  const isPrinting = useIsPrinting();
  return isNarrow || isPrinting || flags.device === MOBILE;
}
