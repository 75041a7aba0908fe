import { View } from "app/_classes/View";
import type { Markup } from "app/_helpers/html";
import type { Post } from "app/_models/Post";
import type { Like } from "../page/data";

/** The post view around the page. */
export interface Host {
  readonly el: HTMLElement;
  readonly model: Post;
  refresh(): void;
  editPost(): void;
  follow(isFollowed: boolean): Promise<boolean> | undefined;
  showPrereqList(): void;
  showRequirement(): void;
  showTaskProgress(): void;
  scrollToComment(id: number | string): void;
  likesTemplate(like: Like): Markup;
}

/** Hears the taps on the pages that its host shows, one after the other. */
export class PostActionsBase extends View {
  protected readonly host: Host;

  constructor(host: Host) {
    super({ el: host.el });
    this.host = host;
  }

  /** The post that is shown now. */
  get post(): Post {
    return this.host.model;
  }
}
