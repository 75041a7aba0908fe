/*
 * The chat screen behind the browser check, which runs once, at import.
 */
import ChatView from "./ChatView";
import { withCompatibleBrowserCheck } from "./withCompatibleBrowserCheck";

export default withCompatibleBrowserCheck(ChatView);
