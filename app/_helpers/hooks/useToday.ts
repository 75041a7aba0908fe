import { followDay, today } from "app/_helpers/today";
import { useSyncExternalStore } from "react";

/** The present day. The component is drawn anew when it has ended. */
export const useToday = (): string => useSyncExternalStore(followDay, today);
