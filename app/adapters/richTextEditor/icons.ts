/*
 * Registers the icons of the editor's toolbar while the module loads, so importing it is enough.
 * Jodit's own set goes in first, then the Font Awesome ones, which replace those of the same name.
 */
import bold from "@fortawesome/fontawesome-free/svgs/solid/bold.svg?raw";
import source from "@fortawesome/fontawesome-free/svgs/solid/code.svg?raw";
import more from "@fortawesome/fontawesome-free/svgs/solid/ellipsis-vertical.svg?raw";
import italic from "@fortawesome/fontawesome-free/svgs/solid/italic.svg?raw";
import link from "@fortawesome/fontawesome-free/svgs/solid/link.svg?raw";
import ol from "@fortawesome/fontawesome-free/svgs/solid/list-ol.svg?raw";
import ul from "@fortawesome/fontawesome-free/svgs/solid/list-ul.svg?raw";
import brush from "@fortawesome/fontawesome-free/svgs/solid/palette.svg?raw";
import undo from "@fortawesome/fontawesome-free/svgs/solid/rotate-left.svg?raw";
import redo from "@fortawesome/fontawesome-free/svgs/solid/rotate-right.svg?raw";
import fontsize from "@fortawesome/fontawesome-free/svgs/solid/text-height.svg?raw";
import underline from "@fortawesome/fontawesome-free/svgs/solid/underline.svg?raw";
import { Icon } from "jodit/esm/core/ui/icon.js";
import * as icons from "jodit/esm/styles/icons/index.js";

// Names of exports cannot contain a hyphen, so a name like "align_left" is registered as
// "align-left".
for (const [name, svg] of Object.entries(icons)) Icon.set(name.replace("_", "-"), svg as string);

/** The tools have the same icons as the rest of the app. */
const own = { bold, italic, underline, fontsize, ol, ul, brush, link, undo, redo, source, more };
// Must run after the loop above, or the kit's icons would win. The keys are the names by which
// tools ask for an icon, such as "brush" in the colour tool.
for (const [name, svg] of Object.entries(own)) Icon.set(name, svg);
