import { DraftSaver } from "app/_classes/DraftSaver";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { patientRequest } from "app/_helpers/patientRequest";
import { requestOrThrow } from "app/_helpers/request";
import { isRefusal, ServiceError, statusOf } from "app/_helpers/ServiceError";
import { stripTags } from "app/_helpers/y/format";
import { Comment } from "app/_models/Comment";
import { isBlank } from "app/adapters/richTextEditor";
import type { AtomList } from "app/controllers/AtomList";
import type { Comment as CommentRecord, Post } from "app/types/posts";

/** What a save changes. */
interface CommentSaveBody {
  parent_comment_id?: number;
  /** "edit_draft": others go on reading the published text. */
  status: "draft" | "edit_draft" | "visible";
  body: string;
  loop_mention: 0 | 1;
}

interface LostCreation {
  body: CommentSaveBody;
  /** The comments that were there before it. */
  known: unknown[];
}

const saveEvery = 5000;
const retryAfter = 3000;
const publishAttempts = 10;

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

const textOf = (body: string) => stripTags(body).trim();

/**
 * A comment that is being written: a new one, or the edit of a published one. It is saved while its author writes, wherever
 * he goes meanwhile, and others see it when he publishes it.
 */
export class CommentDraft {
  readonly comment: Comment;
  /** Its text was written at another time: the author may wonder where it comes from. */
  isRestored = false;
  /** What is attached to it, once the reply box has shown it. */
  atomList?: AtomList;

  private readonly isEdit: boolean;
  private readonly tell: (failure: unknown) => void;
  private isPublishing = false;
  /** Who waits for the post may have a draft there already: nothing is created before that is known. */
  private isHeld: boolean;
  private hasFailed = false;
  /** Nobody knows whether the service has it. */
  private lost?: LostCreation;

  private readonly saver = new DraftSaver<CommentSaveBody>({
    collect: () => this.collect(),
    send: (body, id) => this.send(body, id),
    isEmpty: ({ body }) => isBlank(body),
    firstAfter: saveEvery,
    thenEvery: saveEvery,
  });

  /** `tell` hears of saves that fail while the author writes, once until they succeed again. */
  constructor(record: Partial<CommentRecord>, tell: (failure: unknown) => void) {
    this.comment = new Comment({ loop_mention: 0, ...record });
    this.isEdit = record.status === "visible";
    this.isHeld = !this.isEdit;
    this.tell = tell;
    this.saver.reset(record.comment_id);
  }

  get id(): number | undefined {
    return this.saver.id;
  }

  get body(): string {
    return this.comment.get("body") ?? "";
  }

  get parent(): number {
    return Number(this.comment.get("parent_comment_id") ?? 0);
  }

  get isBlank(): boolean {
    return isBlank(this.body) && !this.atomList?.isFilled;
  }

  /** The service has it as it stands. */
  get isSaved(): boolean {
    return this.atomList?.isSettled() !== false && !this.saver.isChanged && !this.saver.isSaving && !this.hasFailed;
  }

  /** The service will not take it as it stands. */
  get isRefused(): boolean {
    return this.hasFailed && !this.saver.isChanged;
  }

  /** The author has changed something. */
  write(changes: Partial<Pick<CommentRecord, "body" | "parent_comment_id" | "loop_mention">>): void {
    const isNews = Object.entries(changes).some(
      ([name, value]) => !looselyEqual(this.comment.get(name as "body"), value),
    );
    this.comment.set(changes);
    if (isNews && !this.isHeld) this.saver.change();
  }

  /** The post is there, and with it the draft that its author may have left. What he typed meanwhile comes behind it. */
  join(stored?: CommentRecord): void {
    const typed = this.isHeld && !this.isBlank;
    this.isHeld = false;
    if (stored && this.id === undefined) {
      const isEarlier = this.body.includes(stored.content.body);
      const body = isEarlier ? this.body : [stored.content.body, this.body].filter(Boolean).join(" ");
      const { parent_comment_id, loop_mention, atoms, atom_drafts } = stored;
      this.comment.set({ body, parent_comment_id, loop_mention, atoms, atom_drafts });
      this.isRestored = !isBlank(stored.content.body) || atom_drafts.length > 0;
      this.saver.reset(stored.comment_id);
    }
    if (typed) this.saver.change();
  }

  /** Saves what has changed, now. */
  save(): Promise<void> {
    this.isHeld = false;
    return this.saver.save();
  }

  /** Its id on the service. Files can be attached to no other. */
  needId(): Promise<number> {
    return this.saver.needId();
  }

  /** Rejects when the service refuses it, or cannot be reached for half a minute. Then the author still has it all. */
  async publish(): Promise<void> {
    // Nobody shall read it without its files.
    await this.atomList?.settle();
    if (this.isBlank) throw new Error("The files that were all of it have not arrived");
    this.isPublishing = true;
    try {
      await this.publishPatiently();
    } finally {
      this.isPublishing = false;
    }
    this.saver.reset(this.id);
  }

  private async publishPatiently(): Promise<void> {
    for (let attempt = 1; ; attempt++) {
      try {
        // What failed is still to be sent, unless another save has brought it meanwhile.
        await this.saver.save(attempt === 1);
        return;
      } catch (failure) {
        // Only what exists can be sent again without a second thought.
        if (this.id === undefined || isRefusal(failure) || attempt === publishAttempts) throw failure;
        await wait(retryAfter);
      }
    }
  }

  /** Takes a new comment back from the service. */
  async remove(): Promise<void> {
    const id = await this.saver.discard();
    this.saver.reset(id);
    if (id !== undefined) await requestOrThrow(`${this.comments}/${id}`, { method: "DELETE" });
  }

  /** Nothing of it waits to be saved any more. Another host of the post may still go on with it. */
  end(): void {
    this.saver.reset(this.id);
    this.atomList?.cleanup();
  }

  private get comments(): string {
    return `/posts/${this.comment.get("post_id")}/comments`;
  }

  private collect(): CommentSaveBody {
    const unpublished = this.isEdit ? "edit_draft" : "draft";
    return {
      parent_comment_id: this.parent,
      status: this.isPublishing ? "visible" : unpublished,
      body: this.body,
      loop_mention: this.comment.get("loop_mention") ? 1 : 0,
    };
  }

  private async send(body: CommentSaveBody, id: number | undefined): Promise<number | undefined> {
    try {
      const saved = id === undefined ? await this.create(body) : await this.update(body, id);
      this.hasFailed = false;
      return saved;
    } catch (failure) {
      if (this.isPublishing) throw failure;
      if (!this.hasFailed) this.tell(failure);
      this.hasFailed = true;
      // What is refused for good waits for the next change.
      if (!isRefusal(failure)) throw failure;
      return undefined;
    }
  }

  private async update(body: CommentSaveBody, id: number): Promise<number> {
    try {
      await patientRequest("PATCH", `${this.comments}/${id}`, { ...body, comment_id: id });
    } catch (failure) {
      // Its author has deleted the draft in another window: what he writes here becomes a new one.
      if (statusOf(failure) === 405 && !this.isEdit) this.saver.reset();
      throw failure;
    }
    return id;
  }

  private async create(body: CommentSaveBody): Promise<number> {
    const found = await this.findLost();
    if (found) {
      const isAsWritten = found.status === body.status && textOf(found.content.body) === textOf(body.body);
      return isAsWritten ? found.comment_id : this.update(body, found.comment_id);
    }
    const known = this.knownComments();
    try {
      const answer = await patientRequest<Partial<CommentRecord>>("POST", this.comments, {
        ...this.comment.toJSON(),
        ...body,
      });
      // It said yes, but not under which number.
      if (!answer?.comment_id) throw new ServiceError("", 200);
      return answer.comment_id;
    } catch (failure) {
      if (isRefusal(failure)) throw failure;
      this.lost = { body, known };
      const created = statusOf(failure) === 200 ? await this.findLost() : undefined;
      if (!created) throw failure;
      return created.comment_id;
    }
  }

  private knownComments(): unknown[] {
    const comments = ZELTO.posts.get(this.comment.get("post_id") ?? 0)?.get("comments") ?? [];
    return comments.map(({ comment_id }) => comment_id);
  }

  /** A creation without an answer may have succeeded all the same: then there must not be a second one. */
  private async findLost(): Promise<CommentRecord | undefined> {
    const { lost } = this;
    if (!lost) return undefined;
    const { posts } = await requestOrThrow<{ posts: Post[] }>(`/posts/${this.comment.get("post_id")}`);
    this.lost = undefined;
    return posts[0]?.comments?.find(
      ({ comment_id, user_id, status, content }) =>
        !lost.known.includes(comment_id) &&
        looselyEqual(user_id, this.comment.get("user_id")) &&
        status === lost.body.status &&
        textOf(content.body) === textOf(lost.body.body),
    );
  }
}
