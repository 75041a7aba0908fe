import { joinTags } from "app/_helpers/joinTags";
import { decodeEntities, stripTags } from "app/_helpers/y/format";
import type { Field, FormTypeName } from "app/types/forms";
import type { PostContent } from "app/types/posts";

const decoded = decodeEntities();

interface Sent {
  form_id: number | string;
  title: string;
  [field: string]: unknown;
}

/** Whether authors write a field themselves. Others are filled by the service, as are the addresses of members. */
export const isWritten = ({ editable, name }: Field, formType?: FormTypeName): boolean =>
  Boolean(editable) && !(formType === "profile" && name === "email");

/**
 * The title and texts of a post without markup, by which posts are compared. The service returns other fields in
 * another form than they are sent in, and texts that only administrators see are not sent by all authors.
 */
export function wordsOf(sent: Sent): string {
  const { fields = [], form_type_name } = ZELTO.forms.get(sent.form_id)?.attributes ?? {};
  const isText = (field: Field) =>
    /^(input|textarea)/.test(field.type) && field.security !== "owners_only" && isWritten(field, form_type_name);
  // An editor draws a text as it does here, so one that nobody has touched is still the stored one.
  const drawn = ({ name, type }: Field) =>
    type === "textarea" ? joinTags(String(sent[name] ?? "")) : decoded(sent[name]);
  return [decoded(sent.title), ...fields.filter(isText).map(drawn)]
    .map((text) => stripTags(text).replace(/\s+/g, " ").trim())
    .join("\n")
    .trim();
}

/** The title and texts of a post as the service returns it. */
export function wordsOfRecord({ form_id, title, content }: Record<string, unknown>): string {
  const entries = Object.entries((content as PostContent | undefined)?.form ?? {});
  const values = Object.fromEntries(entries.map(([name, entry]) => [name, entry?.value]));
  return wordsOf({ ...values, form_id: form_id as number, title: String(title ?? "") });
}
