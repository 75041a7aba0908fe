import { lazyScreen } from "app/_components/lazyScreen";

/** One room's conversation. */
export default lazyScreen<{ roomId: number }>(() => import("app/_components/UnbuiltScreen"));
