import { setUpBlacklist } from "app/_actions/inboundHelpDeskBlacklistActions";
import { useLayoutEffect } from "react";

/** The place that member management will give it. */
export default function BlacklistBench() {
  useLayoutEffect(() => setUpBlacklist(), []);
  return <div id="uMContent" style={{ position: "fixed", inset: 0, overflowY: "auto" }} />;
}
