/**
 * The enumerations of the GraphQL schema: each value is a text equal to its name. No tool writes this file: a new value
 * of the schema is added by hand.
 */
const named = <Name extends string>(...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, name])) as { readonly [Each in Name]: Each };

export const AdminLevel = named("app", "none", "super", "team");
export type AdminLevel = keyof typeof AdminLevel;

/** The kinds of things that a link or a picked item can point to. Pasted items that match nothing are "unknown". */
export const LinkTargetType = named("altPostId", "group", "room", "unknown", "user");
export type LinkTargetType = keyof typeof LinkTargetType;

export const SearchEntityType = named(
  "altPostId",
  "dataSet",
  "group",
  "hashtag",
  "post",
  "profile",
  "room",
  "user",
  "userAndGroup",
  "userAndHashtag",
  "userAndRoom",
);
export type SearchEntityType = keyof typeof SearchEntityType;
