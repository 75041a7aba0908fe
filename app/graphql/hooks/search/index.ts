export { useLazySearch } from "./useLazySearch";
