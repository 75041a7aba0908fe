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

/** The values of a comment that a save sends. */
interface CommentSaveBody {
  parent_comment_id?: number;
  /** "edit_draft": others go on reading the published text. */
  status: "draft" | "edit_draft" | "visible";
  body: string;
  loop_mention: 0 | 1;
}

interface LostCreation {
  body: CommentSaveBody;
  /** The ids of the comments that were there before. */
  known: unknown[];
}

/** A comment that waits in this window until the service has it. */
export interface KeptComment extends Pick<CommentRecord, "body" | "parent_comment_id" | "loop_mention"> {
  id?: number | undefined;
  sent: string[];
  lost?: LostCreation | undefined;
  /** Whether the last request to save the comment failed. */
  hasFailed?: boolean;
}

/**
 * Whether the words have to outlive a closed window: saving them has failed, or they were changed while the comment was
 * being created, when a closing window cannot send an update.
 */
export const isStranded = ({ body = "", lost, hasFailed = false }: KeptComment): boolean =>
  hasFailed || (lost !== undefined && !isAmong([lost.body.body], body));

interface Keeping {
  kept?: KeptComment | undefined;
  /** Called with the words that the service does not have yet, and without any once it has them all. */
  keep?: (words?: KeptComment) => void;
  /** Called when a comment turns out to be published, although its author was told that this failed. */
  hearPublished?: () => void;
}

const saveEvery = 5000;
const retryAfter = 3000;
const publishAttempts = 10;

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

const textOf = (body: string) => stripTags(body).trim();
/** A comment without a text may have no `content` at all. */
const bodyOf = ({ content }: Partial<CommentRecord>) => content?.body ?? "";
const isAmong = (texts: string[], body: string) => texts.some((text) => textOf(text) === textOf(body));

/**
 * A comment that is being written: a new one, or the edit of a published one. It is saved while its author writes,
 * wherever they go meanwhile, and others see it when it is published.
 */
export class CommentDraft {
  readonly comment: Comment;
  /** Whether the text was written at another time. The author is told, as they may wonder where it comes from. */
  isRestored = false;
  /** The comment's attachments, once the reply box has shown them. */
  atomList?: AtomList;

  /** Whether this is the edit of a published comment, so that others can read an earlier text. */
  private isEdit: boolean;
  private readonly tell: (failure: unknown) => void;
  private isPublishing = false;
  /** True until the post has arrived. It may already have a draft of the member, so no other one is created before. */
  private isHeld: boolean;
  private hasFailed = false;
  /** Whether the last request has failed. `hasFailed` is only set once the author was told. */
  private isUnheard = false;
  /** The creation of the comment, while it has no answer. The service may have the comment or not. */
  private lost?: LostCreation | undefined;
  /** Texts that the service may have of the comment: the last one that it accepted, and those that had no answer. */
  private sent: string[] = [];
  /** The texts that were sent to be published. */
  private readonly published: string[] = [];
  private readonly keep: (words?: KeptComment) => void;
  private readonly hearPublished: () => void;

  private readonly saver = new DraftSaver<CommentSaveBody>({
    collect: () => this.collect(),
    send: (body, id) => this.send(body, id),
    isEmpty: ({ body }) => isBlank(body),
    firstAfter: saveEvery,
    thenEvery: saveEvery,
  });

  /** `tell` is called when saving fails while the author writes, and not again before a save has succeeded. */
  constructor(
    record: Partial<CommentRecord>,
    tell: (failure: unknown) => void,
    { kept, keep = () => {}, hearPublished = () => {} }: Keeping = {},
  ) {
    this.comment = new Comment({ loop_mention: 0, ...record });
    this.isEdit = record.status === "visible";
    this.isHeld = !this.isEdit;
    this.tell = tell;
    this.keep = keep;
    this.hearPublished = hearPublished;
    this.saver.reset(record.comment_id);
    if (kept) this.takeUp(kept);
    else if (record.body) this.sent = [record.body];
  }

  /** Takes over words that were stored before the page started anew. */
  private takeUp({ id, sent, lost, hasFailed: _, ...words }: KeptComment): void {
    const stored = this.isEdit ? this.body : undefined;
    Object.assign(this, { sent, lost, isRestored: true });
    this.comment.set(words);
    if (stored === undefined) this.saver.reset(id);
    else this.follow(stored);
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

  /** Whether the service has the comment in its present state. */
  get isSaved(): boolean {
    return this.atomList?.isSettled() !== false && !this.saver.isChanged && !this.saver.isSaving && !this.hasFailed;
  }

  /** Whether the service has refused the comment in its present state. */
  get isRefused(): boolean {
    return this.hasFailed && !this.saver.isChanged;
  }

  /** Call it when the author has changed something. */
  write(changes: Partial<Pick<CommentRecord, "body" | "parent_comment_id" | "loop_mention">>): void {
    const isNews = Object.entries(changes).some(
      ([name, value]) => !looselyEqual(this.comment.get(name as "body"), value),
    );
    this.comment.set(changes);
    if (!isNews) return;
    if (!this.isHeld) this.saver.change();
    this.keepWords();
  }

  private keepWords(): void {
    const { id, body, parent: parent_comment_id, sent, lost } = this;
    const loop_mention = this.comment.get("loop_mention") ?? 0;
    const isNothing = id === undefined && !lost && isBlank(body);
    this.keep(
      isNothing ? undefined : { id, body, parent_comment_id, loop_mention, sent, lost, hasFailed: this.isUnheard },
    );
  }

  /**
   * Call it when the post has arrived. If its comments include a draft that the author has left, the last one is taken
   * over, and what was typed meanwhile comes after its text.
   */
  join(comments: CommentRecord[] = []): void {
    const isFirst = this.isHeld;
    this.isHeld = false;
    if (this.isPublishing || (this.id !== undefined && !isFirst)) return;
    const own = comments.find((comment) =>
      this.id === undefined ? this.isLost(comment) : comment.comment_id === this.id,
    );
    if (own?.status !== "draft" && (own || this.id !== undefined)) {
      // The draft was published or deleted, in another window or before the page started anew.
      if (own?.status === "visible" && isAmong([this.body], bodyOf(own))) this.comment.set({ body: "" });
      this.beginAnew();
      this.keepWords();
      this.isHeld = true;
      this.join(comments);
      return;
    }
    // A comment that is already being created does not take over another draft.
    const stored = own ?? (this.lost ? undefined : comments.findLast(({ status }) => status === "draft"));
    if (stored) this.adopt(stored);
    else if (isFirst && !this.isBlank) this.saver.change();
  }

  private adopt(stored: CommentRecord): void {
    const { parent_comment_id, loop_mention, atoms = [], atom_drafts = [] } = stored;
    const isOwn = this.id !== undefined || this.lost !== undefined;
    this.comment.set({ atoms, atom_drafts, ...(!isOwn && { parent_comment_id, loop_mention }) });
    this.isRestored ||= !isBlank(bodyOf(stored)) || atom_drafts.length > 0;
    if (this.lost) this.sent.push(this.lost.body.body);
    this.lost = undefined;
    this.saver.reset(stored.comment_id);
    this.follow(bodyOf(stored));
  }

  /** Compares the text with the one that the service has. If it does not continue that one, it is added after it. */
  private follow(stored: string): void {
    const isContinued = isAmong([...this.sent, this.body], stored);
    const body = isContinued ? this.body : [stored, this.body].filter((text) => !isBlank(text)).join(" ");
    this.comment.set({ body });
    this.sent = [stored];
    if (body === stored) {
      this.keep();
    } else {
      this.saver.change();
      this.keepWords();
    }
  }

  /** Makes this a new comment, which the service does not have yet. */
  private beginAnew(): void {
    this.sent = [];
    this.lost = undefined;
    this.saver.reset();
  }

  /** Saves what has changed, now; with `isLastChance` even while an older save is under way. */
  async save(isLastChance = false): Promise<void> {
    if (this.isHeld) {
      // Words from an earlier page wait for the post, because the comment may have been changed elsewhere.
      if (this.id !== undefined || this.lost) return;
      this.isHeld = false;
      if (!this.isBlank) this.saver.change();
    }
    await (isLastChance ? this.saver.saveAtOnce() : this.saver.save());
  }

  /** The comment's id, which files need. Creates the comment on the service if it is not there yet. */
  needId(): Promise<number> {
    return this.saver.needId();
  }

  /** Rejects when the service refuses it, or cannot be reached for half a minute. The author keeps the text. */
  async publish(): Promise<void> {
    // Nobody must read the comment without its files.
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
        // Further attempts only send what still waits, because another save may have succeeded meanwhile.
        await this.saver.save(attempt === 1);
        return;
      } catch (failure) {
        // Only an update is safe to repeat. Repeating a creation could make a second comment.
        if (this.id === undefined || isRefusal(failure) || attempt === publishAttempts) throw failure;
        await wait(retryAfter);
      }
    }
  }

  /** Removes the stored words, once the comment was published or deleted. */
  letGo(): void {
    this.keep();
  }

  /** Deletes the draft of a new comment from the service. */
  async remove(): Promise<void> {
    const id = await this.saver.discard();
    this.saver.reset(id);
    if (id !== undefined) await requestOrThrow(`${this.comments}/${id}`, { method: "DELETE" });
  }

  /** Ends all saving of this draft. Another host of the post may still go on with it. */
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
    if (body.status === "visible") this.published.push(body.body);
    try {
      const saved = id === undefined ? await this.create(body) : await this.update(body, id);
      this.hasFailed = false;
      this.isUnheard = false;
      this.sent = saved === undefined ? [] : [body.body];
      if (this.saver.isChanged) this.keepWords();
      else this.keep();
      return saved;
    } catch (failure) {
      this.isUnheard = true;
      this.keepWords();
      if (this.isPublishing) throw failure;
      if (!this.hasFailed) this.tell(failure);
      this.hasFailed = true;
      // A text that is refused for good is not sent again before the next change.
      if (!isRefusal(failure)) throw failure;
      return undefined;
    }
  }

  private async patch(body: CommentSaveBody, id: number): Promise<number> {
    this.sent.push(body.body);
    this.keepWords();
    await patientRequest("PATCH", `${this.comments}/${id}`, { ...body, comment_id: id });
    return id;
  }

  /**
   * The author may have published or deleted the draft in another window. Then the text here becomes another comment,
   * because the service would replace the published text.
   */
  private async update(body: CommentSaveBody, id: number): Promise<number | undefined> {
    if (body.status === "visible" && (await this.isDoneWith(id))) return this.createAnother(body);
    try {
      return await this.patch(body, id);
    } catch (failure) {
      const mayBeDone = [405, 506].includes(statusOf(failure));
      if (mayBeDone && (await this.isDoneWith(id).catch(() => false))) return this.createAnother(body);
      throw failure;
    }
  }

  private async isDoneWith(id: number): Promise<boolean> {
    if (this.isEdit) return false;
    const own = (await this.readComments()).find(({ comment_id }) => comment_id === id);
    const isOpen = own?.status === "draft";
    // A comment that was published here is still this one, even if the answer was lost.
    return !isOpen && !(own?.status === "visible" && isAmong([this.body, ...this.published], bodyOf(own)));
  }

  /** Starts without attachments, because they belong to the former comment. */
  private createAnother(body: CommentSaveBody): Promise<number | undefined> {
    this.comment.set({ atoms: [], atom_drafts: [] });
    this.atomList?.flushList();
    this.atomList?.redraw();
    return this.create(body);
  }

  private async create(body: CommentSaveBody): Promise<number | undefined> {
    const found = await this.findLost();
    if (found) return this.goOnWith(found, body);
    this.lost = { body, known: this.knownComments() };
    this.keepWords();
    try {
      const answer = await patientRequest<Partial<CommentRecord>>("POST", this.comments, {
        ...this.comment.toJSON(),
        ...body,
      });
      // The service has accepted the comment, but has not told its id.
      if (!answer?.comment_id) throw new ServiceError("", 200);
      this.lost = undefined;
      return answer.comment_id;
    } catch (failure) {
      const isRefused = isRefusal(failure);
      const created = isRefused ? undefined : await this.lookForLost().catch(() => undefined);
      // If it was not found, the service may still be creating it, so the next save looks again.
      if (isRefused || created) this.lost = undefined;
      if (!created) throw failure;
      return created.comment_id;
    }
  }

  private async goOnWith(found: CommentRecord, body: CommentSaveBody): Promise<number | undefined> {
    const { comment_id, status } = found;
    const isAsWritten = isAmong([body.body], bodyOf(found));
    if (isAsWritten && status === body.status) return comment_id;
    if (status !== "visible" || body.status === "visible") return this.patch(body, comment_id);
    // The comment is published, although its author was told that this failed.
    if (!isAsWritten) {
      this.isEdit = true;
      return this.patch({ ...body, status: "edit_draft" }, comment_id);
    }
    this.comment.set({ body: "" });
    this.beginAnew();
    this.hearPublished();
    return undefined;
  }

  private knownComments(): unknown[] {
    const comments = ZELTO.posts.get(this.comment.get("post_id") ?? 0)?.get("comments") ?? [];
    return comments.map(({ comment_id }) => comment_id);
  }

  private async readComments(): Promise<CommentRecord[]> {
    const { posts } = await requestOrThrow<{ posts: Post[] }>(`/posts/${this.comment.get("post_id")}`);
    const comments = posts[0]?.comments;
    if (!comments) throw new ServiceError("", 200);
    return comments;
  }

  /** A creation without an answer may have succeeded. Then there must not be a second comment. */
  private async findLost(): Promise<CommentRecord | undefined> {
    if (!this.lost) return undefined;
    const found = await this.lookForLost();
    this.lost = undefined;
    return found;
  }

  private async lookForLost(): Promise<CommentRecord | undefined> {
    return (await this.readComments()).find((comment) => this.isLost(comment));
  }

  private isLost(comment: CommentRecord): boolean {
    const { comment_id, user_id, status } = comment;
    const { lost } = this;
    return (
      lost !== undefined &&
      !lost.known.includes(comment_id) &&
      looselyEqual(user_id, this.comment.get("user_id")) &&
      status === lost.body.status &&
      isAmong([lost.body.body], bodyOf(comment))
    );
  }
}
