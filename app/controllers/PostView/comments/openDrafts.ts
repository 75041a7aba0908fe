import { keptWords } from "app/_helpers/keptWords";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { ServiceError } from "app/_helpers/ServiceError";
import { saveInTime } from "app/_helpers/unsaved";
import { confirmMsg, errorMsg } from "app/_helpers/y/feedback";
import { getFromTempStore, reload } from "app/_helpers/y/session";
import type { Post } from "app/_models/Post";
import type { Comment as CommentRecord, Post as PostRecord } from "app/types/posts";
import { CommentDraft, isStranded, type KeptComment } from "./CommentDraft";

type Id = number | string;

/**
 * The comments that are being written in this window, by the post or comment that they are for. After their author has
 * left the post they stay until the service has them, for authors who come back earlier.
 */
const drafts = new Map<string, CommentDraft>();
const left = new Set<CommentDraft>();
/** The ids of drafts that were published or deleted here. */
const done = new Set<number>();

const retryAfter = 5000;

const words = keptWords<KeptComment>("unsent_comments", isStranded);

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
    errorMsg("Sorry, there was a problem saving your comment");
  }
}

function begin(key: string, record: Partial<CommentRecord>): CommentDraft {
  const showPublished = () => {
    const { postView } = ZELTO;
    if (looselyEqual(postView?.model?.get("post_id"), record.post_id)) postView?.refresh();
  };
  words.takeLeft(key);
  return new CommentDraft(record, tellSaveFailure, {
    kept: words.all()[key],
    keep: (kept) => words.keep(key, kept),
    hearPublished: showPublished,
  });
}

function take(key: string, record: () => Partial<CommentRecord>): CommentDraft {
  const draft = drafts.get(key) ?? begin(key, record());
  drafts.set(key, draft);
  left.delete(draft);
  return draft;
}

/** The post's comments. A late answer may still have drafts that were published or deleted here: they are left out. */
const openComments = ({ comments = [] }: Partial<PostRecord>) =>
  comments.filter(({ status, comment_id }) => status !== "draft" || !done.has(comment_id));

/** The member's new comment on a post. Only the complete post tells whether there is a stored draft of it. */
export function newCommentOn(post: Post, isComplete: boolean): CommentDraft {
  const { post_id } = post.attributes;
  const draft = take(`post ${post_id}`, () => {
    const { user_id, first_name = "", last_name = "", user_avatar_src } = ZELTO.store.getState().userSettings;
    return { post_id, status: "draft", user_id, display_user_name: `${first_name} ${last_name}`, user_avatar_src };
  });
  if (isComplete) {
    draft.join(openComments(post.attributes));
    bringEdits(post.attributes);
  }
  return draft;
}

/** Saves edits that an earlier page could not save. They wait on the service for their author. */
function bringEdits({ comments = [] }: Partial<PostRecord>): void {
  for (const comment of comments) {
    const key = keyOfEdit(comment);
    words.takeLeft(key);
    if (comment.status === "visible" && !drafts.has(key) && key in words.all()) editOf(comment);
  }
}

const keyOfEdit = ({ comment_id }: CommentRecord) => `comment ${comment_id}`;

/** The edit of a published comment; it goes on where its author stopped. */
export function editOf(comment: CommentRecord): CommentDraft {
  const { body = "" } = comment.draft?.content ?? comment.content ?? {};
  return take(keyOfEdit(comment), () => ({ ...comment, body }));
}

function forget(draft: CommentDraft): void {
  draft.end();
  left.delete(draft);
  for (const [key, each] of drafts) if (each === draft) drafts.delete(key);
}

/** Call it when a draft has been published or deleted. */
export function endDraft(draft: CommentDraft): void {
  if (draft.id !== undefined) done.add(draft.id);
  draft.letGo();
  forget(draft);
}

async function letGo(draft: CommentDraft): Promise<void> {
  left.add(draft);
  while (left.has(draft)) {
    await draft.save().catch(() => {});
    if (draft.isRefused) return;
    if (draft.isSaved && left.has(draft)) {
      forget(draft);
      return;
    }
    await new Promise((resolve) => setTimeout(resolve, retryAfter));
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

saveInTime((isLastChance) => Promise.allSettled([...drafts.values()].map((draft) => draft.save(isLastChance))));
