import { unmountComponent } from "app/_helpers/y/page";
import jQuery from "jquery";

/** An empty place under the head of the room, which the room removes when another tab opens. */
export function openRoomTab(): HTMLElement | undefined {
  unmountComponent("#loop-training-mount-node");
  jQuery("#component-learning").remove();
  return jQuery<HTMLElement>('<div id="component-learning"></div>').insertAfter("#infoPageHeader")[0];
}
