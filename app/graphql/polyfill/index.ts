export { useLazyQuery } from "./useLazyQuery";
