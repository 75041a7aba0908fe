/*
 * Answers searches from the query parameters and keeps the members' saved searches. The search
 * route picks the kind of result: titles when autosearch is set, otherwise rooms, members or
 * posts, according to the type of the form in form_id_i. The organisation, the asking member and
 * the parameters travel together as one Search object, which findPosts and the helpers here read.
 * A post search adds passages, either from the posts' texts or from their attachments. The other
 * routes create, change and delete records in the organisation's savedSearches map, and the search
 * route reads that map to name the saved search that matches the query.
 */
import type { FileHighlight, ListAnswer } from "../../app/types/lists.ts";
import { hasCompleted, isOfType } from "../answers.ts";
import { allow, memberOf, numberOf, pageOf, type Request, routes } from "../http.ts";
import { nextId, postsOf } from "../organisation.ts";
import type { PostRecord, RoomRecord, SavedSearchRecord } from "../records.ts";
import { maySee } from "../rights.ts";
import { findPosts, type Search, searchableTexts } from "../searchFilters.ts";
import { holdWords, passageIn, plainText, wordsOf } from "../searchText.ts";
import { answerMembers, answerRooms } from "./directories.ts";
import { answerPosts } from "./postLists.ts";

/** Rooms are found by their names, and by whether the member has open lessons in them. */
function findRooms({ organisation, asking, parameters }: Search): RoomRecord[] {
  const words = wordsOf(parameters.q ?? "");
  // The route calls this for the types loop and realtime, so false here means ordinary rooms.
  const wantsChats = organisation.forms.get(Number(parameters.form_id_i))?.form_type_name === "realtime";
  const { adv_training } = parameters;
  const teaches = (room: RoomRecord) => {
    const lessons = postsOf(organisation, room).filter((post) => isOfType(organisation, post, "training"));
    // With adv_training set to "incomplete", a room needs at least one training post that the
    // member has not completed. With another non-empty value, one training post of either state is
    // enough.
    const isOpen = (post: PostRecord) => adv_training !== "incomplete" || !hasCompleted(organisation, asking, post);
    return room.members.has(asking.user_id) && lessons.some(isOpen);
  };
  // Comparing the two booleans gives either chats or ordinary rooms, but no mixture of both. The
  // look through a room's posts comes last, so it is spared for rooms that fail an earlier
  // condition.
  return [...organisation.rooms.values()].filter(
    (room) =>
      room.visibility !== "private_posts" &&
      (room.visibility === "realtime") === wantsChats &&
      holdWords([room.name], words) &&
      maySee(organisation, asking, room) &&
      (!adv_training || teaches(room)),
  );
}

/** The passages with the words, in the attachments of the posts on this page. */
function fileHighlights({ organisation }: Search, words: string[], posts: { post_id: number }[]) {
  const highlights: Record<string, Record<string, FileHighlight>> = {};
  for (const { atom_id, post_id, text } of organisation.atoms.values()) {
    // Attachments of posts that are not on this page are skipped before their text is searched.
    const passage = posts.some((post) => post.post_id === post_id) && passageIn(text, words);
    // Spreading the entry so far keeps the passages of the post's earlier attachments: atoms 7 and
    // 8 of post 3 end up as { 3: { 7: …, 8: … } }. For the first attachment the entry is still
    // undefined, and spreading that adds nothing.
    if (passage) highlights[post_id] = { ...highlights[post_id], [atom_id]: { post_id, atom_id, blurbs: [passage] } };
  }
  return highlights;
}

/**
 * search_total counts all the posts found, while passages are made just for the rows that
 * answerPosts returns.
 */
function answerSearch(c: Request, search: Search): ListAnswer {
  const { organisation, parameters } = search;
  const found = findPosts(search);
  const answer = answerPosts(c, found);
  const words = wordsOf(parameters.q ?? "");
  const { posts = [] } = answer;
  if (parameters.adv_in_attach === "1") {
    return { ...answer, search_total: found.length, file_highlights: fileHighlights(search, words, posts) };
  }
  const textsOf = searchableTexts(search);
  // A post that is no longer in the map, or adv_no_highlight set to "1", gives an empty list, so
  // search_highlight is present on each row either way.
  const passagesOf = (post_id: number) => {
    const post = organisation.posts.get(post_id);
    // The first text is left out, because the row shows it anyway.
    const [, ...texts] = post && parameters.adv_no_highlight !== "1" ? textsOf(post) : [];
    // Texts without a passage drop out before the limit is applied. If the fourth and fifth text
    // are the ones that match, both are shown.
    return texts.flatMap((text) => passageIn(text, words) ?? []).slice(0, 3);
  };
  return {
    ...answer,
    posts: posts.map((post) => ({ ...post, search_highlight: passagesOf(post.post_id) })),
    search_total: found.length,
  };
}

/**
 * A query in the browser's own encoding and without the parameters for paging, so that it can be compared. Saved
 * searches have their query as it was typed.
 */
const unpaged = (query: string) =>
  new URL(`http://local/?${query}`).search.replace(/&?(limit|offset|unread_posts)=\d+/g, "").replace(/^[?&]+/, "");

/** The search that the member has saved under this query; an empty record when there is none. */
function savedSearch(c: Request): ListAnswer["saved_searches"] {
  const { organisation } = c.get("service");
  const { user_id } = memberOf(c);
  // The question mark is cut off because unpaged puts one in front itself. A request with
  // q=pump&limit=20&offset=0 is compared as q=pump. The order of the parameters still counts.
  const asked = unpaged(new URL(c.req.url).search.slice(1));
  // If a member has saved the same query twice, the record that was added first is found, since a
  // Map keeps the order of insertion.
  const saved = [...organisation.savedSearches.values()].find(
    (search) => search.user_id === user_id && unpaged(search.params) === asked,
  );
  return saved ? { search_id: saved.search_id, name: saved.name, subscribed: saved.subscribed } : {};
}

/**
 * The search named in the path, if it belongs to the asking member. An unknown id and somebody
 * else's search are refused alike, because an undefined record has no matching user_id.
 */
const savedSearchOf = (c: Request): SavedSearchRecord => {
  const search = c.get("service").organisation.savedSearches.get(numberOf(c, "search"));
  allow(search?.user_id === memberOf(c).user_id);
  return search;
};

/** Finds posts by a part of their title while somebody types. */
function answerTitles(c: Request, search: Search) {
  const words = wordsOf((search.parameters.q ?? "").replace(/^title:/, ""));
  // findPosts gets no parameters here, so form_id_i and the other filters do not narrow the
  // suggestions. The title alone is compared with the words.
  const found = findPosts({ ...search, parameters: {} }).filter(({ title }) => holdWords([plainText(title)], words));
  const posts = pageOf(c, found).map(({ post_id, title }) => ({
    item_text: plainText(title),
    icon_class: "fa fa-comment-o",
    icon_image: "",
    is_indented: false,
    url: `/posts/${post_id}`,
    post_list_url: false,
  }));
  return { search_total: found.length, posts };
}

export const search = routes((app) => {
  app.get("/search", (c) => {
    const { organisation } = c.get("service");
    const parameters = c.req.query();
    const question = { organisation, asking: memberOf(c), parameters };
    // Suggestions are answered before the form is looked at, and without a saved search.
    if (parameters.autosearch) return c.json(answerTitles(c, question));
    const kind = organisation.forms.get(Number(parameters.form_id_i))?.form_type_name;
    let answer: ListAnswer;
    if (kind === "loop" || kind === "realtime") {
      const rooms = findRooms(question);
      answer = { ...answerRooms(c, rooms), search_total: rooms.length };
    } else if (kind === "profile") {
      // Profiles are found as posts and then replaced by the members in their user_id. A post
      // whose member is not in the map drops out, so search_total is counted after this step.
      const members = findPosts(question).flatMap(({ user_id }) => organisation.members.get(user_id) ?? []);
      answer = { ...answerMembers(c, members), search_total: members.length };
    } else {
      answer = answerSearch(c, question);
    }
    // A missing offset becomes NaN, which is falsy like 0. The first page therefore carries the
    // saved search and later pages do not.
    return c.json(Number(parameters.offset) ? answer : { ...answer, saved_searches: savedSearch(c) });
  });

  app.post("/saved_searches", (c) => {
    const { savedSearches } = c.get("service").organisation;
    const { params = "", name = "", subscribed } = c.get("body");
    const search_id = nextId(savedSearches);
    const { user_id } = memberOf(c);
    // Numbers and texts are both reduced to 1 or 0: "1" gives 1, "0" gives 0, and a missing value
    // becomes NaN and so 0.
    const isSubscribed = Number(subscribed) ? 1 : 0;
    savedSearches.set(search_id, {
      search_id,
      user_id,
      params: String(params),
      name: String(name),
      subscribed: isSubscribed,
    });
    return c.json({ search_id });
  });

  app.put("/saved_searches/:search", (c) => {
    savedSearchOf(c).subscribed = Number(c.get("body").subscribed) ? 1 : 0;
    return c.json({});
  });

  app.delete("/saved_searches/:search", (c) => {
    // The owner is checked while the argument is worked out, so a refusal leaves the map as it
    // was.
    c.get("service").organisation.savedSearches.delete(savedSearchOf(c).search_id);
    return c.json({});
  });
});
