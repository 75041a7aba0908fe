import type { Mixable } from "app/_classes/mixins";
import type { PostViewBase } from "../PostViewBase";
import { registerFrame } from "./frames";

/** Frames for what members pasted into their posts. */
export const withPostFrames = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    iframeRegister(content: string, name?: string): string {
      return registerFrame(content, name);
    }
  };
