import { readWords } from "app/_classes/Manuscript/Manuscript";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { patience } from "app/_helpers/patience";
import { requestOrThrow } from "app/_helpers/request";
import { Comment } from "app/_models/Comment";
import { isBlank } from "app/adapters/richTextEditor";
import type { AtomList } from "app/controllers/AtomList";
import type { Comment as CommentRecord } from "app/types/posts";
import { type CommentDesk, type CommentWords, commentDesks } from "./commentDesks";

type Changes = Partial<Pick<CommentRecord, "body" | "parent_comment_id" | "loop_mention">>;

export interface Hearing {
  /** Called when saving fails while the author writes, and not again before a save has succeeded. */
  tell(failure: unknown): void;
  /** Called when the comment turns out to be published, although nobody told its author. */
  hearPublished(): void;
}

/** A comment without a text may have no `content` at all. */
const bodyOf = ({ content }: Partial<CommentRecord>) => content?.body ?? "";

/** The second text after the first one. */
const joined = (...texts: string[]) => texts.filter((text) => !isBlank(text)).join(" ");

/**
 * A comment that is being written: a new one, or the edit of a published one. It is saved while its author writes,
 * wherever they go meanwhile, and others see it when it is published. What becomes of the text is decided by its desk.
 */
export class CommentDraft {
  readonly comment: Comment;
  /** Whether the text was written at another time. The author is told, as they may wonder where it comes from. */
  isRestored = false;
  /** The comment's attachments, once the reply box has shown them. */
  atomList?: AtomList;

  /** Whether this is the edit of a published comment, so that others can read an earlier text. */
  private readonly isEdit: boolean;
  private readonly hearing: Hearing;
  private isPublishing = false;
  private desk: CommentDesk;
  /** The record to which the attachments belong. */
  private home?: number | undefined;

  constructor(record: Partial<CommentRecord>, hearing: Hearing, waiting?: CommentDesk) {
    this.comment = new Comment({ loop_mention: 0, ...record });
    this.isEdit = record.status === "visible";
    this.hearing = hearing;
    this.desk = this.begin(record.comment_id);
    // The post may have a draft of the member, so no other one is created before it has arrived.
    if (!this.isEdit) this.desk.hold();
    if (waiting) this.goOnWith(waiting);
  }

  private begin(id?: number): CommentDesk {
    const { words } = this;
    const known = id === undefined ? {} : { id, isPublic: this.isEdit, savings: [readWords(words)] };
    return this.follow(commentDesks.begin(words, known));
  }

  private follow(desk: CommentDesk): CommentDesk {
    this.home = desk.id;
    desk.listener = {
      sending: ({ isNew }) => isNew && this.home !== undefined && this.leaveAtoms(),
      saved: () => {
        this.home = desk.id;
      },
      failed: (failure, isFirst) => isFirst && !this.isPublishing && this.hearing.tell(failure),
      rested: () => {
        if (!desk.sheet.isFoundPublished || this.isPublishing) return;
        if (this.isEdit) {
          // Its author goes on with the words that others read by now.
          desk.sheet.isFoundPublished = false;
          desk.open();
        } else {
          // The box is free for the next comment, whatever becomes of this one.
          desk.listener = {};
          this.comment.set({ body: "" });
          this.isRestored = false;
          this.desk = this.begin();
        }
        this.hearing.hearPublished();
      },
    };
    return desk;
  }

  /** The text has become another comment. The attachments stay with the former one. */
  private leaveAtoms(): void {
    this.home = undefined;
    this.comment.set({ atoms: [], atom_drafts: [] });
    this.atomList?.flushList();
    this.atomList?.redraw();
  }

  /** Takes over words that an earlier page has left. What was typed meanwhile comes after them. */
  goOnWith(desk: CommentDesk): void {
    // The stored text of an edit is not typed.
    const body = this.desk.manuscript.hasNews ? this.body : "";
    const { body: left, parent_comment_id, loop_mention } = desk.sheet.words;
    void this.desk.discard();
    this.desk = this.follow(desk);
    this.comment.set({ parent_comment_id, loop_mention, body: joined(left, body) });
    this.isRestored = true;
    desk.open();
    if (this.body !== left) desk.type(this.words);
  }

  private get words(): CommentWords {
    const { post_id = 0, user_id, display_user_name, user_avatar_src } = this.comment.attributes;
    const author = { user_id, display_user_name, user_avatar_src } as CommentWords["author"];
    const loop_mention = this.comment.get("loop_mention") ? 1 : 0;
    return { post_id, author, body: this.body, parent_comment_id: this.parent, loop_mention };
  }

  get id(): number | undefined {
    return this.desk.id;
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
    return this.atomList?.isSettled() !== false && this.desk.manuscript.isDone;
  }

  /** Whether the service refuses the comment in its present state. */
  get isRefused(): boolean {
    return this.desk.sheet.isRefused;
  }

  /** Call it when the author has changed something. */
  write(changes: Changes): void {
    const isNews = Object.entries(changes).some(
      ([name, value]) => !looselyEqual(this.comment.get(name as "body"), value),
    );
    this.comment.set(changes);
    if (isNews) this.desk.type(this.words);
  }

  /**
   * Call it when the post has arrived. If its comments include a draft that the author has left, the last one is taken
   * over, and what was typed meanwhile comes after its text.
   */
  join(comments: CommentRecord[] = []): void {
    const { desk } = this;
    const drafts = comments.filter(({ status }) => status === "draft");
    const own = drafts.find(({ comment_id }) => comment_id === desk.id);
    const isNew = desk.id === undefined && desk.sheet.savings.length === 0 && !this.isPublishing;
    const isFree = ({ comment_id }: CommentRecord) => !commentDesks.find(({ id }) => id === comment_id);
    const stored = isNew ? drafts.findLast(isFree) : undefined;
    if (own && !this.atomList) this.takeAtoms(own);
    if (stored) this.adopt(stored);
    this.desk.goOn();
  }

  private takeAtoms({ atoms = [], atom_drafts = [] }: CommentRecord): void {
    this.comment.set({ atoms, atom_drafts });
    this.isRestored ||= atom_drafts.length > 0;
  }

  private adopt(stored: CommentRecord): void {
    const { parent_comment_id, loop_mention, comment_id } = stored;
    const typed = this.body;
    void this.desk.discard();
    this.takeAtoms(stored);
    this.comment.set({ parent_comment_id, loop_mention, body: bodyOf(stored) });
    this.isRestored ||= !isBlank(this.body);
    this.desk = this.begin(comment_id);
    if (!isBlank(typed)) this.write({ body: joined(this.body, typed) });
  }

  /** The author has left the post. */
  close(): void {
    this.desk.goOn();
    this.desk.close();
  }

  open(): void {
    this.desk.open();
  }

  /** The comment's id, which files need. Creates the comment on the service if it is not there yet. */
  needId(): Promise<number> {
    return this.desk.needId();
  }

  /** Rejects when the service refuses it, or cannot be reached. The author keeps the text. */
  async publish(): Promise<void> {
    // Nobody must read the comment without its files.
    await this.atomList?.settle();
    if (this.isBlank) throw new Error("The files that were all of it have not arrived");
    this.isPublishing = true;
    try {
      // An update is repeated for a while before its author is told.
      await this.desk.publish({ patience: this.id === undefined ? 0 : patience });
    } finally {
      this.isPublishing = false;
    }
  }

  /** Deletes the draft of a new comment from the service. */
  async remove(): Promise<void> {
    const id = await this.desk.discard();
    try {
      if (id === undefined) return;
      await requestOrThrow(`/posts/${this.comment.get("post_id")}/comments/${id}`, { method: "DELETE" });
    } catch (failure) {
      this.desk.takeBack();
      throw failure;
    }
  }

  /** The reply box has done with this draft. Its desk may still have to make sure that the service has it. */
  end(): void {
    this.desk.listener = {};
    this.desk.close();
    this.atomList?.cleanup();
  }
}
