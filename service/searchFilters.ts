/**
 * Which posts a search finds. Its address comes from two search forms, from links and from searches that were saved
 * long ago, and each writes values in its own way: they are read as leniently as possible. Unknown parameters restrict
 * nothing.
 */
import { sharedMoment } from "../app/_helpers/storedDay.ts";
import type { Field } from "../app/types/forms.ts";
import { answerOf, concerns, hasCompleted, isOfType } from "./answers.ts";
import { eventSpan } from "./eventSpan.ts";
import type { Organisation } from "./organisation.ts";
import type { AtomRecord, CommentRecord, MemberOrGroup, MemberRecord, PostRecord } from "./records.ts";
import { hasLevel, maySee } from "./rights.ts";
import { holdWords, plainText, wordsOf } from "./searchText.ts";

export interface Search {
  organisation: Organisation;
  asking: MemberRecord;
  /** The query of the address, decoded. */
  parameters: Record<string, string>;
}

type Test = (post: PostRecord) => boolean;

const day = 86_400;

/** A choice as readable text. Older posts and saved searches have it encoded, some with backslashes. */
function readable(choice: unknown): string {
  const text = String(choice ?? "").replaceAll("\\", "");
  try {
    return decodeURIComponent(text).trim();
  } catch {
    return text.trim();
  }
}

/** "a||b", " a || b " and ",a,b" are all lists. */
const listIn = (value: string): string[] =>
  value
    .split(/\|\||,/)
    .map(readable)
    .filter(Boolean);

/**
 * Reads Unix seconds, a day in either order, or a date with a time. A day without a time means its beginning, or its
 * end for the end of a range.
 */
function momentIn(text: string, isEnd: boolean): number {
  if (/^-?[\d.]+$/.test(text)) return Number(text);
  const [, month, date, year] = /^(\d\d?)\/(\d\d?)\/(\d{4})$/.exec(text) ?? [];
  const isDay = year !== undefined || /^[\d-]+$/.test(text);
  const time = year === undefined ? Date.parse(text) : Date.UTC(Number(year), Number(month) - 1, Number(date));
  return time / 1000 + (isDay && isEnd ? day - 1 : 0);
}

/** Reads a range of numbers or times, such as "[5 TO *]". */
function rangeIn(value: string): ((number: unknown) => boolean) | undefined {
  const [, from = "", to = ""] = /^\[(.+) TO (.+)\]$/.exec(value) ?? [];
  if (!from) return undefined;
  const least = from === "*" ? Number.NEGATIVE_INFINITY : momentIn(from, false);
  const most = to === "*" ? Number.POSITIVE_INFINITY : momentIn(to, true);
  // A bound that cannot be read restricts nothing.
  return (number) => number !== undefined && number !== "" && !(Number(number) < least) && !(Number(number) > most);
}

const oneOf =
  (of: (post: PostRecord) => unknown) =>
  (value: string): Test => {
    const wanted = listIn(value);
    return (post) => wanted.length === 0 || wanted.includes(String(of(post)));
  };

const hasAtom =
  (module_type: AtomRecord["module_type"]) =>
  (_value: string, { organisation }: Search): Test => {
    const posts = new Set<number>();
    for (const atom of organisation.atoms.values()) if (atom.module_type === module_type) posts.add(atom.post_id);
    return (post) => posts.has(post.post_id);
  };

/** Finds posts of a type; for "incomplete" only those that the member who searches has not done. */
const isOpen =
  (type: "training" | "policy") =>
  (value: string, { organisation, asking }: Search): Test =>
  (post) =>
    isOfType(organisation, post, type) && (value !== "incomplete" || !hasCompleted(organisation, asking, post));

/** The tests for parameters that are not names of fields. */
const demands: Record<string, (value: string, search: Search) => Test> = {
  form_id_i: oneOf((post) => post.form_id),
  loop_id: oneOf((post) => post.loop_id),
  adv_loops: oneOf((post) => post.loop_id),
  folder_id_i: oneOf((post) => post.folder_id),
  adv_members: (value, { organisation }) => {
    const wanted = listIn(value);
    return ({ user_id }) =>
      wanted.includes(String(user_id)) || wanted.includes(organisation.members.get(user_id)?.email ?? "");
  },
  adv_start: (value) => (post) => !(post.created < momentIn(value, false)),
  adv_end: (value) => (post) => !(post.created > momentIn(value, true)),
  adv_has_image: hasAtom("images"),
  adv_has_video: hasAtom("videos"),
  adv_has_file: hasAtom("files"),
  adv_training: isOpen("training"),
  adv_policy: isOpen("policy"),
  adv_list_filter: (value, { organisation, asking }) => {
    if (value === "pp") return (post) => organisation.rooms.get(post.loop_id)?.visibility === "private_posts";
    return (post) => value !== "home" || asking.home_feed.has(post.loop_id);
  },
};

/** All members who match one of the names: an id, an alias or a full name. */
const membersNamed = ({ organisation }: Search, names: string[]): MemberRecord[] =>
  [...organisation.members.values()].filter(({ user_id, alias, display_user_name }) =>
    names.some((name) => [String(user_id), alias, display_user_name].some((own) => own === name)),
  );

/** The test for the value of a field; undefined if no form has a field of this name. */
function fieldTest(name: string, value: string, search: Search): Test | undefined {
  const { organisation, asking } = search;
  const fields = new Map<number, Field>();
  for (const form of organisation.forms.values()) {
    const field = form.fields.find((each) => each.name === name);
    if (field) fields.set(form.form_id, field);
  }
  if (fields.size === 0) return undefined;

  const wanted = listIn(value);
  if (wanted.length === 0) return () => true;
  const isWanted = (choice: unknown) => wanted.includes(readable(choice)) || readable(choice) === readable(value);
  const isInRange = rangeIn(value);
  const people = membersNamed(search, wanted);
  return (post) => {
    const field = fields.get(post.form_id);
    if (!field) return false;
    const stored = post.values[name];
    switch (field.type) {
      case "mention":
        return people.some((member) => concerns(member, stored as MemberOrGroup[] | undefined));
      case "viewer_input":
        return isWanted(answerOf(asking, post));
      case "event_datetime":
        return post.values.event_datetime ? (isInRange?.(eventSpan(post.values.event_datetime).start) ?? false) : false;
      case "dataset_select":
        return ((stored as string[] | undefined) ?? []).some(isWanted);
      case "checkbox":
        // The value is a list of ticked choices, or that of a single checkbox, which is 0 until somebody ticks it.
        return String(stored ?? 0)
          .split(",")
          .some(isWanted);
      case "dropdown":
      case "radio":
        return isWanted(stored);
      case "date":
        return isInRange?.(stored && sharedMoment(Number(stored))) ?? false;
      default:
        return isInRange ? isInRange(stored) : holdWords([plainText(String(stored ?? ""))], wordsOf(value));
    }
  };
}

/** Whether a post is a member's page. Searches find those only when they look for members. */
const isProfile = ({ loop_id }: PostRecord) => loop_id === 0;

/**
 * The posts that the member can find. Rooms of others are only searched for administrators of the whole app, and only
 * if they ask for it.
 */
function reachOf({ organisation, asking, parameters }: Search): Test {
  const isEverywhere = parameters.adv_search_all_loops === "1" && hasLevel(asking, "super");
  const isWithDisabled = parameters.adv_search_disabled === "1" && hasLevel(asking, "team");
  const profileForms = listIn(parameters.form_id_i ?? "").filter(
    (id) => organisation.forms.get(Number(id))?.form_type_name === "profile",
  );
  return (post) => {
    if (isProfile(post)) {
      const isActive = organisation.members.get(post.user_id)?.status === "active";
      return profileForms.length > 0 && (isActive || isWithDisabled);
    }
    const room = organisation.rooms.get(post.loop_id);
    const isNear = room?.visibility === "public" || room?.members.has(asking.user_id) === true;
    return (isNear || isEverywhere) && maySee(organisation, asking, post);
  };
}

function statusTest({ status, adv_include_archived }: Record<string, string>): Test {
  if (status === "archived") return (post) => post.status === "archived";
  return (post) => post.status === "visible" || (adv_include_archived === "1" && post.status === "archived");
}

function grouped<Item extends { post_id: number }>(items: Iterable<Item>): Map<number, Item[]> {
  const groups = new Map<number, Item[]>();
  for (const item of items) {
    const group = groups.get(item.post_id);
    if (group) group.push(item);
    else groups.set(item.post_id, [item]);
  }
  return groups;
}

/** The texts of posts that are searched for words: the title and the tags, then whole passages. */
export function searchableTexts({ organisation, parameters }: Search): (post: PostRecord) => string[] {
  if (parameters.adv_in_attach === "1") {
    const atoms = grouped(organisation.atoms.values());
    return (post) => (atoms.get(post.post_id) ?? []).map((atom) => atom.text);
  }
  const comments =
    parameters.adv_exclude_comments === "1"
      ? new Map<number, CommentRecord[]>()
      : grouped(organisation.comments.values());
  return (post) => {
    const author = isProfile(post) ? organisation.members.get(post.user_id) : undefined;
    const visible = (comments.get(post.post_id) ?? []).filter((comment) => comment.status === "visible");
    const names = author ? [author.display_user_name, author.alias, author.email] : [plainText(post.title)];
    return [
      [...names, ...post.tags.map((tag) => `#${tag}`)].join(" "),
      ...Object.values(post.values).map((value) => (typeof value === "string" ? plainText(readable(value)) : "")),
      ...visible.map((comment) => plainText(comment.body)),
    ];
  };
}

/** All posts that a search finds: the latest first, or first those with the words in their title. */
export function findPosts(search: Search): PostRecord[] {
  const { organisation, parameters } = search;
  const tests = [statusTest(parameters), reachOf(search)];
  for (const [name, value] of Object.entries(parameters)) {
    if (value === "" || name.startsWith("txt_")) continue;
    const demand = Object.hasOwn(demands, name) ? demands[name] : undefined;
    const test = demand?.(value, search) ?? fieldTest(name, value, search);
    if (test) tests.push(test);
  }
  const words = wordsOf(parameters.q ?? "");
  const textsOf = searchableTexts(search);
  if (words.length > 0) tests.push((post) => holdWords(textsOf(post), words));
  const found = [...organisation.posts.values()].filter((post) => tests.every((test) => test(post)));
  found.sort((one, other) => other.last_comment - one.last_comment);
  if (parameters.adv_sort_relevance !== "1" || words.length === 0) return found;
  const isNamedSo = (post: PostRecord) => Number(holdWords([post.title], words));
  return found.sort((one, other) => isNamedSo(other) - isNamedSo(one));
}
