export { useMobileDesktopMedia } from "./useMobileDesktopMedia";
export { usePrevious } from "./usePrevious";
