/*
 * Fetches the versions of a post and shows them in a dialog. The drawing code is loaded on demand,
 * so both the first drawing and the taps go through `body.into`. The versions are kept in `posts`,
 * from which each tap handler passes them on together with the tapped button.
 */
import { screenBody } from "app/_classes/screenBody";
import { requestOrThrow } from "app/_helpers/request";
import { tellFailure } from "app/_helpers/tellFailure";
import { whileHere } from "app/_helpers/visit";
import type { PostVersionRecord } from "app/types/posts";
import { ModalView } from "../ModalView";

const body = screenBody(() => import("./body"));

/** All versions of a post, with their readers, and for a policy also with those who accepted it. */
export class HistoryModal extends ModalView {
  /** The versions, the oldest first. */
  posts: PostVersionRecord[] = [];

  override handlers() {
    return {
      ...super.handlers(),
      "tap #historyModalClose": this.close,
      "tap .historyItemToggle": ({ currentTarget }: JQuery.TriggeredEvent) =>
        body.into(this.body, ({ toggleVersion }) => toggleVersion(currentTarget, this.posts)),
      "tap .historyWhoViewed": ({ currentTarget }: JQuery.TriggeredEvent) =>
        body.into(this.body, ({ openVersionViewers }) => openVersionViewers(currentTarget, this.posts)),
      "tap .historyAccepted": ({ currentTarget }: JQuery.TriggeredEvent) =>
        body.into(this.body, ({ openAcceptances }) => openAcceptances(currentTarget, this.posts)),
      ...this.closingAtVeil("#historyModalContainer"),
    };
  }

  async getHistory(postId: number): Promise<void> {
    // Ties the request to the present page.
    const signal = whileHere();
    try {
      const { history } = await requestOrThrow<{ history: PostVersionRecord[] }>(`/posts/${postId}/history.json`, {
        signal,
      });
      // Reached only after a successful reply, so a failed request opens no dialog.
      this.start(history);
    } catch (failure) {
      tellFailure(failure);
    }
  }

  start(history: PostVersionRecord[]): void {
    // The buttons refer to versions by their index, so `posts` must be the same list, in the same
    // order, as the one drawn below.
    this.posts = history;
    this.open("", "600px", true);
    body.into(this.body, ({ historyModal }) => {
      this.body.innerHTML = String(historyModal(history));
    });
  }

  override close(): void {
    body.giveUp();
    super.close();
  }
}

declare global {
  interface Zelto {
    postHistory: HistoryModal;
  }
}
