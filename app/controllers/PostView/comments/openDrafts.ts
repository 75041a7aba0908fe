import { looselyEqual } from "app/_helpers/looselyEqual";
import { lackOfRight, ServiceError } from "app/_helpers/ServiceError";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import { getFromTempStore, reload } from "app/_helpers/y/session";
import type { Post } from "app/_models/Post";
import type { Comment as CommentRecord, Post as PostRecord } from "app/types/posts";
import { CommentDraft } from "./CommentDraft";
import { type CommentDesk, commentDesks } from "./commentDesks";

type Id = number | string;

/**
 * The comments that are being written in this window, by the post or comment that they are for. After their author has
 * left the post they stay until the service has them, for authors who come back earlier.
 */
const drafts = new Map<string, CommentDraft>();
const left = new Set<CommentDraft>();
/** The ids of drafts that were published or deleted here. */
const done = new Set<number>();
/** Comments that earlier pages have left, until somebody opens their post. */
const waiting = new Map<string, CommentDesk>();

const lookEvery = 5000;

/** Milliseconds. A post that was asked for earlier than that has arrived, with the comments that it has on the service. */
const staysFor = 30_000;

const keyOfNew = (postId: Id = 0) => `post ${postId}`;
const keyOfEdit = (commentId: Id) => `comment ${commentId}`;

/** Reads the post again if it is open. */
function readAgain(postId: Id = 0): void {
  const { postView } = ZELTO;
  if (looselyEqual(postView?.model?.get("post_id"), postId)) postView?.refresh();
}

/** Goes on with comments that pages have left which were closed, loaded anew, or whose session has ended. */
async function bringBack(): Promise<void> {
  for (const desk of await commentDesks.takeOver()) {
    const { id = 0, isPublic, words } = desk.sheet;
    const key = isPublic ? keyOfEdit(id) : keyOfNew(words.post_id);
    const draft = drafts.get(key);
    if (draft && !waiting.has(key)) {
      draft.goOnWith(desk);
    } else {
      if (!waiting.has(key)) waiting.set(key, desk);
      const rested = () => {
        // The page may have read the post before its comment was saved.
        readAgain(words.post_id);
        setTimeout(() => waiting.get(key) === desk && waiting.delete(key), staysFor);
      };
      desk.listener = { rested };
      desk.close();
    }
  }
}

/**
 * Resolves when it is known what earlier pages have left. Before that no stored draft is taken over, because what they
 * left may belong to it. Undefined from then on.
 */
export let back: Promise<void> | undefined = bringBack().finally(() => {
  back = undefined;
});

function reloadPage(): void {
  const shellHome = getFromTempStore("brevantaNativeHome");
  if (shellHome) location.assign(String(shellHome));
  else reload();
}

/** Tells the author that a comment could not be saved. The text stays where it is. */
export function tellSaveFailure(failure: unknown): void {
  if (failure instanceof ServiceError && failure.status === 506) {
    confirmMsg("Notice", "This comment has already been saved.", "Reload", reloadPage, "", reloadPage);
  } else {
    errorMsg(lackOfRight(failure) ?? "Sorry, there was a problem saving your comment");
  }
}

function take(key: string, record: () => Partial<CommentRecord>): CommentDraft {
  const draft = drafts.get(key) ?? begin(record(), waiting.get(key));
  waiting.delete(key);
  drafts.set(key, draft);
  left.delete(draft);
  draft.open();
  return draft;
}

function begin(record: Partial<CommentRecord>, desk?: CommentDesk): CommentDraft {
  const hearPublished = () => readAgain(record.post_id);
  return new CommentDraft(record, { tell: tellSaveFailure, hearPublished }, desk);
}

/** The post's comments. A late answer may still have drafts that were published or deleted here: they are left out. */
const openComments = ({ comments = [] }: Partial<PostRecord>) =>
  comments.filter(({ status, comment_id }) => status !== "draft" || !done.has(comment_id));

/** The member's new comment on a post. Only the complete post tells whether there is a stored draft of it. */
export function newCommentOn(post: Post, isComplete: boolean): CommentDraft {
  const { post_id } = post.attributes;
  const draft = take(keyOfNew(post_id), () => {
    const { user_id, first_name = "", last_name = "", user_avatar_src } = ZELTO.store.getState().userSettings;
    return { post_id, status: "draft", user_id, display_user_name: `${first_name} ${last_name}`, user_avatar_src };
  });
  if (isComplete && !back) draft.join(openComments(post.attributes));
  return draft;
}

/** The edit of a published comment; it goes on where its author stopped. */
export function editOf(comment: CommentRecord): CommentDraft {
  const { body = "" } = comment.draft?.content ?? comment.content ?? {};
  return take(keyOfEdit(comment.comment_id), () => ({ ...comment, body }));
}

function forget(draft: CommentDraft): void {
  draft.end();
  left.delete(draft);
  for (const [key, each] of drafts) if (each === draft) drafts.delete(key);
}

/** Call it when a draft has been published or deleted. */
export function endDraft(draft: CommentDraft): void {
  if (draft.id !== undefined) done.add(draft.id);
  forget(draft);
}

/** Call it when a comment was read again: an edit that the service has goes on with the words that it has by now. */
export function renewEditOf(comment: Id): void {
  const draft = drafts.get(keyOfEdit(Number(comment)));
  if (draft?.isSaved) forget(draft);
}

async function letGo(draft: CommentDraft): Promise<void> {
  left.add(draft);
  draft.close();
  while (left.has(draft) && !draft.isRefused) {
    if (draft.isSaved) {
      forget(draft);
      return;
    }
    await new Promise((resolve) => setTimeout(resolve, lookEvery));
  }
}

const draftsOf = (postId: Id) =>
  [...drafts.values()].filter((draft) => looselyEqual(draft.comment.get("post_id"), postId));

/** Call it when the member leaves a post. Its drafts are saved in the background. */
export const leaveDraftsOf = (postId: Id) => draftsOf(postId).forEach(letGo);

/** Call it when the member opens a post. Drafts that are not saved yet stay, as the post may still have older texts. */
export function returnToDraftsOf(postId: Id): void {
  for (const draft of draftsOf(postId)) left.delete(draft);
}
