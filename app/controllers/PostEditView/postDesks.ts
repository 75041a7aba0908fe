import type { Desk, Kind } from "app/_classes/Manuscript/Desk";
import { Desks } from "app/_classes/Manuscript/Desks";
import type { Saving, Seen, Sheet } from "app/_classes/Manuscript/Manuscript";
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { looselyEqual } from "app/_helpers/looselyEqual";
import { patientRequest } from "app/_helpers/patientRequest";
import { isRefusal, ServiceError } from "app/_helpers/ServiceError";
import { Post } from "app/_models/Post";
import type { PostContent, Post as PostRecord } from "app/types/posts";
import { isEqual, pick, pickBy, union } from "es-toolkit";
import { forgetEdition, rememberEdition } from "./editions";
import { type Prints, printsOf, valuesOf, withOthersValues } from "./othersValues";
import { alwaysSent, changesSince, type PostSaveBody, type ProfileNames, type SaveStatus } from "./PostSaveBody";
import { wordsOf, wordsOfRecord } from "./words";

/** A post as it stands in the editor. */
export interface PostWords {
  address: "/posts" | "/private_posts";
  body: PostSaveBody;
  /** The names of the member, if the post is a member's page, and the member's id. */
  names?: ProfileNames;
  member?: number | undefined;
  /** The room and folder that the author has chosen, or 0. Drafts are saved in some folder all the same. */
  place?: { curLoopId: number; curFolderId: number };
  /** The same as the service would store it, for authors who open the post again before it is saved. */
  typed: { title: string; content: PostContent };
  /** Whether nothing was changed since the post was begun. */
  isUntouched: boolean;
}

export type PostDesk = Desk<PostWords>;

/** What an author finds who opens a post with these words. */
export const foundIn = ({ body, names }: PostWords): Prints => printsOf({ ...body, ...names }, body.form_id);

const statusOf = ({ isPublic }: Saving<PostWords>, sheet: Sheet<PostWords>): SaveStatus => {
  if (isPublic) return "visible";
  return sheet.isPublic ? "edit_draft" : "draft";
};

async function create({ address, body }: PostWords, status: SaveStatus): Promise<number> {
  const { mentions, ...values } = body;
  const record = { ...new Post().attributes, content: [], ...values, ...(mentions && { mentions }), status };
  return (await patientRequest<{ post_id: number }>("POST", address, record)).post_id;
}

/** The values that published posts had when they were read last. Publishing reads them right before it sends. */
const present = new WeakMap<Sheet<PostWords>, Record<string, unknown>>();

/** What members set on a post's page and in lists of tasks. All other values change only when somebody publishes. */
function isSetAlone(name: string, form: number | string = 0): boolean {
  const field = ZELTO.forms
    .get(form)
    ?.get("fields")
    ?.find((each) => each.name === name);
  return ["loop_id", "folder_id"].includes(name) || ["dropdown", "date", "mention"].includes(field?.type ?? "");
}

/**
 * Keeps what others read by now. If the service shows the author's edit in place of the post, a value that was already
 * saved here with a change is the author's own. As long as nobody has published the post, so is all that only publishing
 * changes: the edit may have been left at another device, and nobody is to read it before it is finished.
 */
function keepPresent(sheet: Sheet<PostWords>, record: Partial<PostRecord>): void {
  const { found, changed = [] } = sheet;
  present.delete(sheet);
  if (!found || record.status === "draft") return;
  const { title, content, draft, form_id } = record;
  const values = valuesOf(record);
  const isApart = draft?.content && !isEqual([title, content], [draft.title, draft.content]);
  const isSameEdition = draft?.content && editionOf({ ...record }) === sheet.edition;
  const isOthers = (name: string) => !changed.includes(name) && (!isSameEdition || isSetAlone(name, form_id));
  present.set(sheet, isApart ? values : pickBy(values, (_, name) => isOthers(name)));
}

/** Remembers which values the author has changed, also those that they change back later. */
function noteChanges(sheet: Sheet<PostWords>, words: PostWords): void {
  const { found = {}, changed = [] } = sheet;
  const news = Object.entries(foundIn(words)).filter(([name, print]) => print !== found[name]);
  sheet.changed = union(
    changed,
    news.map(([name]) => name),
  );
}

/** The name of a member whose page is edited. A name that the service refuses does not keep the text back. */
async function saveNames(member: number, names: Partial<ProfileNames>): Promise<void> {
  const filled = Object.fromEntries(Object.entries(names).filter(([, name]) => name));
  if (Object.keys(filled).length === 0) return;
  try {
    await ZELTO.profiles.saveSettings(member, filled);
  } catch (request) {
    const failure = new ServiceError("", (request as JQuery.jqXHR).status);
    if (!isRefusal(failure)) throw failure;
    return;
  }
  const { store } = ZELTO;
  // The editor shows these names when it is opened again.
  if (looselyEqual(member, store.getState().userSettings.user_id)) {
    store.dispatch({ type: "USER_SETTINGS__UPDATE", userSettings: filled });
  }
}

/**
 * Publishing sends the whole post, and so does an update of which nobody knows what the service has. What its author has
 * not touched is published as others have made it meanwhile.
 */
async function send(saving: Saving<PostWords>, sheet: Sheet<PostWords>, known?: PostWords): Promise<number> {
  const { words } = saving;
  const { address, body, names, member = 0 } = words;
  const status = statusOf(saving, sheet);
  const { id } = sheet;
  noteChanges(sheet, words);
  const { changed = [] } = sheet;
  if (names && !isEqual(names, known?.names)) await saveNames(member, pick(names, changed as (keyof ProfileNames)[]));
  if (id === undefined) return create(words, status);
  const others = saving.isPublic && sheet.found && present.get(sheet);
  const whole = others ? withOthersValues(body, sheet.found ?? {}, others) : body;
  // An edit would hold on to values that its author has left as they were, whatever others make of the post.
  const unsure = status === "edit_draft" ? pick(body, [...alwaysSent, ...changed]) : whole;
  const changes = saving.isPublic || !known ? unsure : changesSince(body, known.body);
  // If the answer is lost, the author's own post is known by its words.
  if (others) sheet.published.push(wordsOf(whole));
  if (changes) await patientRequest("PATCH", `${address}/${id}`, { ...changes, status });
  if (status === "edit_draft") rememberEdition(id, sheet.edition, sheet.found);
  if (status === "visible") {
    forgetEdition(id);
    Object.assign(sheet, { found: foundIn(words), changed: [] });
  }
  return id;
}

/** When the text that others read was published last, or undefined if the post is a draft. */
export const editionOf = ({ status, unix_edited_timestamp }: Record<string, unknown>): number | undefined =>
  status === "draft" ? undefined : Number(unix_edited_timestamp ?? 0);

interface Answer {
  t?: number;
  posts?: unknown;
}

function seen({ t = 0, posts }: Answer): Seen[] {
  const now = Date.now();
  return recordsIn(posts).map((record) => {
    const text = wordsOfRecord({ ...record, ...(record.draft as object | null) });
    const isPublic = record.status !== "draft";
    return {
      ...{ id: Number(record.post_id), text, isPublic, edition: editionOf(record) },
      // While an edit waits, its author gets its text in place of the published one.
      publicText: isPublic && record.status !== "edit_draft" ? text : undefined,
      // The service counts whole seconds, by its own clock.
      created: now + (Number(record.unix_created_timestamp) - t + 1) * 1000,
    };
  });
}

/** The author's newest posts: drafts, and what others can read. No room is asked: it may have another order. */
async function readOwn(author: number): Promise<Seen[]> {
  const published = new URLSearchParams({
    q: "",
    adv_members: String(author),
    most_recent: "1",
    adv_no_highlight: "1",
  });
  const lists = ["/posts?&status=draft", `/search?${published}`];
  const answers = await Promise.all(lists.map((path) => patientRequest<Answer>("GET", path)));
  return answers.flatMap(seen);
}

async function read(sheet: Sheet<PostWords>): Promise<Seen[]> {
  const { id, author } = sheet;
  if (id === undefined) return readOwn(author);
  try {
    const answer = await patientRequest<Answer>("GET", `/posts/${id}`);
    const [record] = recordsIn<PostRecord>(answer.posts);
    if (record && sheet.isToBePublic) keepPresent(sheet, record);
    return seen(answer);
  } catch (failure) {
    // The post was deleted.
    if (isRefusal(failure)) return [];
    throw failure;
  }
}

const kind: Kind<PostWords> = {
  textOf: ({ body }) => wordsOf(body),
  isSame: (one, other) =>
    one.address === other.address && !changesSince(other.body, one.body) && isEqual(one.names, other.names),
  isEmpty: ({ isUntouched }) => isUntouched,
  goesOnAsEdit: true,
  firstAfter: 6000,
  thenEvery: 10_000,
  send,
  read,
};

/** The posts that are written in this page. */
export const postDesks = new Desks("posts", kind);
