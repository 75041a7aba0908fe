/*
 * Draws the members and groups that a field mentions, and marks those that concern the reader.
 */
import type { FieldShown } from "app/_templates/post-view/fields/fieldFrame";
import { fieldViewMention } from "app/_templates/post-view/fields/fieldViewMention";
import { concernsMember } from "app/controllers/postListItemView/RowDetails";
import type { MentionEntry } from "app/types/posts";
import { FieldViewBase } from "./FieldViewBase";

/** Entries without an id have no page, and are left out. */
const isNamed = (entry: MentionEntry) => "user_id" in entry || "group_id" in entry;

export class FieldViewMention extends FieldViewBase {
  override readonly name = "fieldViewMention";
  protected override readonly template = (field: FieldShown) => {
    // One entry and a list of entries both become a flat list. Undefined entries go first, because
    // `in` throws on them.
    const entries = ([field.raw || []].flat() as (MentionEntry | undefined)[]).filter(
      (entry) => entry !== undefined && isNamed(entry),
    );
    // `concernsMember` takes a list, so each entry is wrapped to be judged alone.
    return fieldViewMention(
      field,
      entries.map((entry) => ({ entry, isMine: concernsMember([entry]) })),
    );
  };
}
