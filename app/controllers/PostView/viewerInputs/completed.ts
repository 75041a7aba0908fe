import { html } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import { confirmMsg, newModalMsg } from "app/_helpers/y/feedback";
import { imageSize } from "app/_helpers/y/people";
import type { Post } from "app/_models/Post";
import { settings } from "app/settings";
import type { Unlocked } from "./sendAnswer";

/** Congratulates the member, who has finished all lessons of the post's room. */
export function tellRoomCompleted({ attributes: { loop_icon, loop_name } }: Post): void {
  newModalMsg(
    html`<span class="greatJob">${t("great_job")}</span>`,
    html`<img class="greatJobRoom" src="${imageSize(loop_icon, 50, 50, true)}" width="50" height="50" alt="">`,
    t("training_completed", { room_name: loop_name }),
  );
}

/** Offers the posts that an answer has unlocked. Their rows in the list are updated. */
export function showUnlockedPosts(entries: (Unlocked | undefined)[]): void {
  const unlocked = entries.filter((entry) => entry !== undefined);
  if (unlocked.length === 0) return;
  for (const { post_id } of unlocked) {
    const post = ZELTO.posts.get(post_id);
    post?.fetch({ success: () => ZELTO.postListView.redrawRow(post) });
  }
  ZELTO.prereqListModal.loadList(unlocked, "unlocked");
}

/** Shows a picture after an answer, which only one organisation's app does. */
export function showAnswerPicture(choice: string): void {
  if (ZELTO.appSettings?.zelp_id !== settings.answerPicturesApp) return;
  const [name, label] = choice === "Not Attending" ? ["not-attending", "Whatever"] : ["attending", "Awesome"];
  const address = `${settings.contentHost}/utils/images/answers/${name}.gif`;
  confirmMsg("", html`<img class="answerPicture" src="${address}" alt="${choice}">`, label);
}
