import { hooks } from "app/_classes/Hooks";

/** The pane of a chat that the member has left is in the page a moment longer, but nobody sees it. */
export const isChatOpen = () => hooks.lastRoute === "chatPage";
