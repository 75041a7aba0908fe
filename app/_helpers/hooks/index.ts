export { useMobileDesktopMedia } from "./useMobileDesktopMedia";
export { usePrevious } from "./usePrevious";
export { useSending } from "./useSending";
export { useSetUp } from "./useSetUp";
