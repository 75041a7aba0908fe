import { Jodit } from "jodit/esm/jodit.js";
import { colour } from "./colour";
import "app/_css/post-edit/text-tools.css";

/** Tools of every editor in which members write at length. */
export const textControls = {
  colour,
  fontsize: { list: Jodit.atom(["15", "18", "24"]) },
  // One kind of each list is enough.
  ol: { list: null },
  ul: { list: null },
};
