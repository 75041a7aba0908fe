import { unmountComponent } from "app/_helpers/y/page";
import jQuery from "jquery";

/** Creates an empty element below the room's header. The room removes it when another tab opens. */
export function openRoomTab(): HTMLElement | undefined {
  unmountComponent("#loop-training-mount-node");
  jQuery("#component-learning").remove();
  return jQuery<HTMLElement>('<div id="component-learning"></div>').insertAfter("#infoPageHeader")[0];
}
