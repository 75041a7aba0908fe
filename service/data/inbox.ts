/*
 * Builds the saved searches and the notifications of the inbox. The lists hold updates as pairs of
 * an age and the parts that differ from the usual; createNotifications joins them, adds generated
 * ones and fills in the rest. It looks things up in the posts and comments it is given, so these
 * must be complete before the call: a generated update whose post is not found comes from ann, and
 * a message found in no comment leaves comment_id at 0.
 */
import type { CommentRecord, NotificationRecord, PostRecord, SavedSearchRecord } from "../records.ts";
import { pick, range } from "./range.ts";
import { day, hour, minute } from "./writer.ts";

const tina = 3;
const peter = 5;
const john = 7;
const ann = 12;
const markupName = 16;
const kim = 40;

/**
 * The params are the end of a query string and begin with "&". The third search depends on the
 * Ticket form: on its id 7 and its field names ticket_status and urgency.
 */
export const createSavedSearches = (): SavedSearchRecord[] => [
  { search_id: 1, user_id: peter, name: "Team Lunch", params: "&q=team%20lunch", subscribed: 1 },
  // This search was saved before searches were encoded.
  { search_id: 2, user_id: peter, name: "Hundred", params: "&q=100%", subscribed: 0 },
  {
    search_id: 3,
    user_id: peter,
    name: "Open printer tickets",
    params: "&q=printer&urgency=||&ticket_status=Open&form_id_i=7",
    subscribed: 0,
  },
];

/**
 * Type and sender must be given; the rest may be left out.
 */
type Update = Partial<NotificationRecord> & Pick<NotificationRecord, "type" | "from_user_id">;

/**
 * Of the 22 entries of recent, 20 carry this mark; the saved search and the welcome post do not.
 * These are the 20 rows counted at createNotifications.
 */
const direct = { priority: "priority" } as const;
const unseen = { ...direct, viewed: 0 } as const;

/** Recent updates with their age, newest first. All updates of a post become one row of the inbox. */
const recent: [age: number, Update][] = [
  [
    45 * minute,
    {
      ...unseen,
      post_id: 345,
      type: "replied_to_post",
      from_user_id: john,
      message: "I have checked the freight: it fits.",
    },
  ],
  [
    hour,
    { ...unseen, post_id: 349, type: "mentioned", from_user_id: kim, message: "@peter, do you know the old mill?" },
  ],
  [
    2 * hour,
    {
      ...unseen,
      post_id: 346,
      type: "like",
      from_user_id: ann,
      message: "Two of mine are missing: the dairy and the ferry.",
    },
  ],
  [
    3 * hour,
    { ...unseen, post_id: 612, type: "following_user", from_user_id: john, message: "Five minutes, and I am nervous." },
  ],
  [
    4 * hour,
    {
      ...unseen,
      post_id: 12001,
      type: "mentioned",
      from_user_id: ann,
      message: "Does anybody have the drawings of the small one?",
    },
  ],
  [
    5 * hour,
    { ...unseen, post_id: 1001, type: "loop_mention", from_user_id: john, message: "Please use the south gate." },
  ],
  [
    9 * hour,
    { ...direct, post_id: 390, type: "targeted", from_user_id: tina, message: "Number 118, next to the stairs." },
  ],
  [20 * hour, { ...direct, post_id: 405, type: "task_assigned", from_user_id: ann, message: "Due today." }],
  [
    22 * hour,
    {
      post_id: 0,
      content_url: "/search?q=a&b=1",
      content_title: false,
      type: "subscribed_search",
      from_user_id: kim,
      hashtag: "Team Lunch",
      message: "A new post fits your search.",
    },
  ],
  [25 * hour, { ...direct, post_id: 123, type: "like", from_user_id: ann }],
  [27 * hour, { ...direct, post_id: 351, type: "like", from_user_id: markupName }],
  [
    30 * hour,
    {
      ...direct,
      post_id: 22001,
      type: "replied_to_post",
      from_user_id: tina,
      message:
        "We have talked to both team leaders. From April on you may swap between teams if both plans are open on that day.",
    },
  ],
  [2 * day, { ...direct, post_id: 536, type: "ticket_closed", from_user_id: 8 }],
  [
    2.5 * day,
    { ...direct, post_id: 509, type: "ticket_comment_response", from_user_id: 22, message: "I am on my way." },
  ],
  [
    3 * day,
    {
      ...direct,
      post_id: 0,
      content_url: "/loops/37/posts",
      content_title: "Fair 5",
      type: "loop_add",
      from_user_id: 1,
    },
  ],
  [3.2 * day, { ...direct, post_id: 1003, content_title: "false", type: "following_post", from_user_id: ann }],
  [
    3.4 * day,
    { ...direct, post_id: 611, type: "replied_to_post", from_user_id: ann, message: "One seat for me, please." },
  ],
  [3.6 * day, { ...direct, post_id: 610, type: "mentioned", from_user_id: ann, message: "Do you join in, @peter?" }],
  [3.8 * day, { ...direct, post_id: 391, type: "targeted", from_user_id: tina }],
  [4 * day, { ...direct, post_id: 444, type: "task_assigned", from_user_id: john }],
  [
    4.2 * day,
    { ...direct, post_id: 28001, type: "mentioned", from_user_id: kim, message: "@peter always takes the soup." },
  ],
  [4.4 * day, { post_id: 77, type: "", from_user_id: ann }],
];

/** Earlier updates of posts in the list above. */
const earlier: [age: number, Update][] = [
  [2 * day, { ...unseen, post_id: 345, type: "mentioned", from_user_id: ann, message: "can you check the freight?" }],
  [2 * day + hour, { ...unseen, post_id: 345, type: "subscribed_folder", from_user_id: ann }],
  [26 * hour, { ...direct, post_id: 346, type: "following_user", from_user_id: ann }],
];

/** Updates in the inboxes of several other members. */
const newsForOthers = [1, 2, 3, 6, 8, ann].flatMap((user_id): [number, Update][] => [
  [
    5 * hour,
    {
      ...unseen,
      user_id,
      post_id: 1001,
      type: "loop_mention",
      from_user_id: john,
      message: "Please use the south gate.",
    },
  ],
  [29 * hour, { user_id, post_id: 1002, type: "subscribed_loop", from_user_id: ann }],
  [4 * day, { ...direct, user_id, post_id: 77, type: "following_post", from_user_id: kim }],
]);

/** Peter's inbox: 65 rows, 20 of them about himself. */
export function createNotifications(
  t0: number,
  posts: Map<number, PostRecord>,
  comments: CommentRecord[],
): NotificationRecord[] {
  // Takes the first comment on the same post whose body contains the message word for word, so
  // editing a comment's text breaks the link unless the message is changed too. Without a message
  // there is no search.
  const quoted = ({ post_id, message }: Update) =>
    message ? comments.find((comment) => comment.post_id === post_id && comment.body.includes(message)) : undefined;
  // These 43 updates and the 22 of recent make the 65 rows; those in earlier belong to posts
  // already listed and add none. Adding the index to the start id gives each a different post, so
  // no two fall into one row. The first is five days old, older than everything in recent, and the
  // others follow in steps of nine hours.
  const everyday = range(0, 42).map((index): [number, Update] => {
    const post_id = pick([13001, 30001, 12010], index) + index;
    const type = pick(["subscribed_loop", "subscribed_folder", "following_user"] as const, index);
    return [5 * day + index * 9 * hour, { post_id, type, from_user_id: posts.get(post_id)?.user_id ?? ann }];
  });
  // The update is spread last, so its own values win over the defaults; this is how newsForOthers
  // reaches other members, while entries without a user_id go to peter. The ids count the joined
  // list, not time: 1 to 22 are recent, 66 is the first of earlier, and an entry added in front
  // moves those behind it. Rounding keeps created a whole number for ages such as 3.2 days.
  return [...recent, ...everyday, ...earlier, ...newsForOthers].map(([age, update], index) => ({
    notification_id: index + 1,
    user_id: peter,
    post_id: 0,
    comment_id: quoted(update)?.comment_id ?? 0,
    content_url: "",
    priority: "",
    hashtag: "",
    viewed: 1,
    created: Math.round(t0 - age),
    message: "",
    ...update,
  }));
}
