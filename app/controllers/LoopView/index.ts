import { LoopViewBase } from "./LoopViewBase";
import { withFolders } from "./withFolders";
import { withMembership } from "./withMembership";
import { withPictures } from "./withPictures";
import { withTabs } from "./withTabs";
import { withTasks } from "./withTasks";

/** A room's page beside its list: description, members and contents, and the controls to join and leave. */
export class LoopView extends withTasks(withTabs(withPictures(withFolders(withMembership(LoopViewBase))))) {}

declare global {
  interface Zelto {
    loopView: LoopView;
  }
}
