/*
 * Turns a stored chat message into the form for the client: ids of messages and attachments become
 * text, and missing measures of an attachment become null.
 */
import type { ChatMessage } from "../../app/types/chat.ts";
import { pageAddress } from "../data/chatMessages.ts";
import type { Organisation } from "../organisation.ts";
import type { MessageRecord } from "../records.ts";
import { avatarSrcOf, shownNameOf } from "./people.ts";

/** `origin`: the address of the page that sent the request, to which links in the demo messages lead. */
export function presentMessage(organisation: Organisation, message: MessageRecord, origin: string): ChatMessage {
  // Undefined if the author is no longer among the members. It is passed on to the two helpers as
  // it is, and the message still carries the author's user_id.
  const author = organisation.members.get(message.user_id);
  return {
    id: String(message.message_id),
    content: message.content.replaceAll(pageAddress, origin),
    timestamp: message.sent_at,
    uuid: message.uuid,
    atoms: message.atoms.map((atom) => ({
      id: String(atom.atom_id),
      type: atom.type,
      url: `${origin}/cdn/${atom.url}`,
      name: atom.name,
      width: atom.width ?? null,
      height: atom.height ?? null,
      fileSize: atom.size ?? null,
      fileExtension: atom.extension ?? null,
    })),
    user: {
      id: message.user_id,
      displayName: shownNameOf(author),
      avatarSrc: avatarSrcOf(author),
    },
  };
}
