import { Component, type ReactNode } from "react";
import LoadFailed from "./Lists/LoadFailed";

/** A screen that cannot be drawn leaves the others alone, and is replaced by an offer to load the page anew. */
export default class FailureBoundary extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  /** New content, such as another room in the same chat, is tried again. */
  override componentDidUpdate({ children }: { children: ReactNode }): void {
    if (this.state.hasFailed && children !== this.props.children) this.setState({ hasFailed: false });
  }

  override render(): ReactNode {
    return this.state.hasFailed ? <LoadFailed /> : this.props.children;
  }
}
