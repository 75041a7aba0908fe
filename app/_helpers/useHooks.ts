/*
 * Passes `useInterval` on, both by name and inside a default object.
 */
import { useInterval } from "./hooks/useInterval";

export { useInterval };
export default { useInterval };
