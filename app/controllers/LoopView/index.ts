import { LoopViewBase } from "./LoopViewBase";
import { withFolders } from "./withFolders";
import { withMembership } from "./withMembership";
import { withPictures } from "./withPictures";
import { withTabs } from "./withTabs";
import { withTasks } from "./withTasks";

/** The room beside its list: what it is, who is in it, what happens there, and how one joins. */
export class LoopView extends withTasks(withTabs(withPictures(withFolders(withMembership(LoopViewBase))))) {}

declare global {
  interface Zelto {
    loopView: LoopView;
  }
}
