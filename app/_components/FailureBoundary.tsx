import { Component, type ReactNode } from "react";
import { Unreachable } from "./lazyScreen";

/** What fails while it is drawn takes nothing else along, and says what helps. */
export default class FailureBoundary extends Component<{ children: ReactNode }, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  /** Another room in the same chat is another chance. */
  override componentDidUpdate({ children }: { children: ReactNode }): void {
    if (this.state.hasFailed && children !== this.props.children) this.setState({ hasFailed: false });
  }

  override render(): ReactNode {
    return this.state.hasFailed ? <Unreachable /> : this.props.children;
  }
}
