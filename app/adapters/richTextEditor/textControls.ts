import { Jodit } from "jodit/esm/jodit.js";
import { colour } from "./colour";
import "app/_css/post-edit/text-tools.css";

/** Settings of tools for all editors in which members write longer texts. */
export const textControls = {
  colour,
  fontsize: { list: Jodit.atom(["15", "18", "24"]) },
  // The tools for lists offer no choice of styles.
  ol: { list: null },
  ul: { list: null },
};
