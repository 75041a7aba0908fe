/*
 * Lists the versions of a post for the client. versionsOf brings the earlier versions and the
 * present state into one shape, and presentHistory lays the fields of each version over the
 * presented current post. A field that is not replaced there shows the present state, even in an
 * old version.
 */
import type { Atom, PostVersionRecord } from "../../app/types/posts.ts";
import type { Organisation } from "../organisation.ts";
import type { MemberRecord, PostRecord, PostVersion } from "../records.ts";
import { atomsOf, presentAtom } from "./atoms.ts";
import { presentContent, presentPost } from "./posts.ts";

/** All versions of a post. Its present state is the latest one. */
function versionsOf(organisation: Organisation, post: PostRecord): PostVersion[] {
  const { earlier_versions, edited, created, edited_by: saved_by } = post;
  const atoms = atomsOf(organisation, post.post_id).map(({ atom_id }) => atom_id);
  // Derived from the post's own id: post 12 with two earlier versions gets 12 * 100 + 2 + 1 =
  // 1203.
  const history_id = post.post_id * 100 + earlier_versions.length + 1;
  return [...earlier_versions, { ...post, history_id, saved_at: edited || created, saved_by, atoms }];
}

/** All versions, the oldest first. The content of attachments is sent as text. */
export function presentHistory(
  organisation: Organisation,
  reader: MemberRecord,
  post: PostRecord,
): PostVersionRecord[] {
  const present = presentPost(organisation, reader, post);
  return versionsOf(organisation, post).map((version) => {
    // If nobody is recorded as having saved the version, it is ascribed to the author of the post.
    const user_id = version.saved_by ?? post.user_id;
    // An id whose attachment no longer exists becomes an empty array, which flatMap drops.
    const attached = version.atoms.flatMap((id) => organisation.atoms.get(id) ?? []);
    // Attachments of fields are sent with the fields' values.
    const atoms = attached.filter(({ field_id }) => !field_id).map(presentAtom);
    return {
      ...present,
      history_id: version.history_id,
      status: "history",
      user_id,
      display_user_name: organisation.members.get(user_id)?.display_user_name ?? "",
      title: version.title,
      content: presentContent(organisation, reader, post, version),
      atoms: atoms.map((atom: Atom) => ({ ...atom, content: JSON.stringify(atom.content) })),
      unix_created_timestamp: version.saved_at,
      unix_edited_timestamp: 0,
      created_timestamp: String(version.saved_at),
      edited_timestamp: null,
    };
  });
}
