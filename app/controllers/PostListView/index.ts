import { PostListViewBase } from "./PostListViewBase";
import { withFilters } from "./withFilters";
import { withRowActions } from "./withRowActions";
import { withSelection } from "./withSelection";
import { withTaskStatus } from "./withTaskStatus";

/** The middle pane: one list at a time, and everything that is done in it. */
export class PostListView extends withTaskStatus(withSelection(withRowActions(withFilters(PostListViewBase)))) {}

declare global {
  interface Zelto {
    postListView: PostListView;
  }
}
