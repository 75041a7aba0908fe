/*
 * Builds post, comment and attachment records in memory and keeps them in three lists. A post has
 * to exist first, since comments and atoms take its id from the record that post() returned. Ids
 * of comments and atoms come from the length of their lists, so these lists may only grow. Caller
 * values are spread last over the defaults and can replace them, except for the loop and form of a
 * post, which its folder decides.
 */
import type { AtomContent } from "../../app/types/posts.ts";
import type { AtomRecord, CommentRecord, FolderRecord, PostRecord } from "../records.ts";

/**
 * Lengths in seconds, the unit of t0 and of the created times.
 */
export const minute = 60;
export const hour = 3600;
export const day = 86_400;

/** The day of a time, as a form stores it. */
export const dayOf = (time: number): number => time - (time % day);

export const paragraph = (text: string) => `<p>${text}</p>`;

/**
 * Leaves out loop_id and form_id, because post() reads both from the folder.
 */
interface PostDraft extends Partial<Omit<PostRecord, "loop_id" | "form_id">> {
  post_id: number;
  folder_id: number;
  user_id: number;
  title: string;
}

/** Collects posts with their comments and attachments, and fills in what most of them have in common. */
export class Writer {
  readonly posts: PostRecord[] = [];
  readonly comments: CommentRecord[] = [];
  readonly atoms: AtomRecord[] = [];
  readonly t0: number;
  private readonly folders: Map<number, FolderRecord>;

  constructor(t0: number, folders: Map<number, FolderRecord>) {
    this.t0 = t0;
    this.folders = folders;
  }

  post(draft: PostDraft): PostRecord {
    const folder = this.folders.get(draft.folder_id);
    // Thrown before anything is stored, so a wrong folder_id leaves no half-made post behind.
    if (!folder) throw new Error(`Post ${draft.post_id} needs folder ${draft.folder_id}`);
    // A draft without a time counts as one day old.
    const post = newPost({ created: this.t0 - day, ...draft, loop_id: folder.loop_id, form_id: folder.form_id });
    this.posts.push(post);
    return post;
  }

  /** A visible comment moves the post up in the lists. */
  comment(post: PostRecord, user_id: number, text: string, created: number, more: Partial<CommentRecord> = {}) {
    const comment: CommentRecord = {
      comment_id: this.comments.length + 1,
      post_id: post.post_id,
      parent_comment_id: 0,
      user_id,
      status: "visible",
      body: paragraph(text),
      draft: null,
      loop_mention: 0,
      liked_by: new Set(),
      created,
      edited: 0,
      ...more,
    };
    this.comments.push(comment);
    // The maximum lets comments be written in any order: one from time 900 leaves a last_comment
    // of 1000 alone.
    if (comment.status === "visible") post.last_comment = Math.max(post.last_comment, created);
    return comment;
  }

  atom(
    post: PostRecord,
    module_type: AtomRecord["module_type"],
    content: AtomContent,
    more: Partial<AtomRecord> = {},
  ): AtomRecord {
    // The sort_index is the number of atoms that the post has so far, so its first gets 0. It has
    // to be counted before the push below.
    const atom: AtomRecord = {
      atom_id: this.atoms.length + 1,
      module_type,
      post_id: post.post_id,
      comment_id: 0,
      field_id: 0,
      note: "",
      cover: 0,
      sort_index: this.atoms.filter((other) => other.post_id === post.post_id).length,
      thumbnail_url: content.image_url ?? "",
      content,
      watched: new Map(),
      completed_by: new Set(),
      text: "",
      ...more,
    };
    this.atoms.push(atom);
    return atom;
  }

  picture(post: PostRecord, name: string, more: Partial<AtomRecord> = {}): AtomRecord {
    const image_url = `pics/posts/${post.post_id}-${name}.jpg`;
    return this.atom(post, "images", { image_url, image_name: `${name}.jpg`, width: 960, height: 600 }, more);
  }

  file(post: PostRecord, name: string, size: string, more: Partial<AtomRecord> = {}): AtomRecord {
    // "plan.pdf" gives "pdf". A name without a dot gives the whole name, since lastIndexOf returns
    // -1 and the slice starts at 0.
    const extension = name.slice(name.lastIndexOf(".") + 1);
    const preview = extension === "pdf" ? { viewable_pdf: `files/${post.post_id}/${name}` } : {};
    return this.atom(post, "files", { file_name: name, file_size: size, file_extension: extension, ...preview }, more);
  }
}

/**
 * Creates new sets, maps and arrays on each call, so posts never share these defaults. Until
 * somebody comments, last_comment equals the time of creation.
 */
export const newPost = (
  draft: Partial<PostRecord> &
    Pick<PostRecord, "post_id" | "loop_id" | "folder_id" | "form_id" | "user_id" | "title" | "created">,
): PostRecord => ({
  values: {},
  tags: [],
  mentions: [],
  loop_mention: 0,
  status: "visible",
  outside: [],
  edits: new Map(),
  earlier_versions: [],
  edited: 0,
  last_comment: draft.created,
  unread_by: new Set(),
  viewed_at: new Map(),
  liked_by: new Set(),
  bookmarked_by: new Set(),
  subscribers: new Set(),
  answers: new Map(),
  featured_post: 0,
  prohibit_comments: 0,
  wiki: 0,
  ...draft,
});
