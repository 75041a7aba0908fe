/*
 * Flattens a stored chat message: the author's person fields are spread first, followed by the
 * message's own ids, time and body, with an attachment taking the place of the text.
 */
import type { Organisation } from "../organisation.ts";
import type { MessageRecord } from "../records.ts";
import { presentPerson } from "./people.ts";

const moduleTypes = { image: "images", video: "videos", file: "files" };

export function presentAttachment({ message_id, atoms: [atom] }: MessageRecord) {
  // Without an atom the caller falls back to `content`; atoms after the first are ignored.
  if (!atom) return undefined;
  const { atom_id, type, url, name } = atom;
  return { atom_id, post_id: message_id, module_type: moduleTypes[type], url, name };
}

/** A message in the form from before GraphQL: a text, or one attachment. */
export function presentOlderMessage({ members }: Organisation, message: MessageRecord) {
  const author = members.get(message.user_id);
  const { message_id, content, sent_at, uuid } = message;
  const atom_content = presentAttachment(message);
  return {
    ...(author && presentPerson(author)),
    post_id: message_id,
    message_content: atom_content ? { atom_content } : content,
    unix_created_timestamp: sent_at,
    uuid,
  };
}
