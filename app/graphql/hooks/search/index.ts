export { useCachedLazySearch } from "./useCachedLazySearch";
export { useLazySearch } from "./useLazySearch";
