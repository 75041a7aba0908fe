/*
 * Two pickers of post ids that share one lookup of visible posts. In both, the id and the text of
 * a choice are the same post id. They differ in what they store: one keeps the input's own value,
 * the other a list of records with `alt_post_id`.
 */
import { lookUpPage } from "app/_helpers/lookUp";
import { t } from "app/_helpers/translator";
import { newModalMsg } from "app/_helpers/y/feedback";
import { fieldEditExplainedPicker } from "app/_templates/post-edit/fields-for-edit/fieldEditPicker";
import type { FieldDrawing } from "app/_templates/post-edit/fields-for-edit/fieldLabel";
import type { Choice, SelectBoxOptions } from "app/adapters/selectBox";
import type { PostHit } from "app/types/lookup";
import type { Prerequisite } from "app/types/posts";
import { drawText, FieldEditPicker } from "./FieldEditPicker";

/**
 * Ids may come as numbers or as text, and both end as text: 42 gives the id "42".
 */
const toChoice = (id: unknown): Choice => ({ id: String(id), text: String(id) });

async function findPostIds(q: string, page: number) {
  const { hits, isFull } = await lookUpPage<PostHit>({ type: 11, status: "visible", q, page });
  return { choices: hits.map(({ altpostid }) => toChoice(altpostid)), isFull };
}

/** The id by which other posts refer to this one: a new id, or that of a post which this one replaces. */
export class FieldEditAltPostId extends FieldEditPicker {
  override readonly name = "fieldEditAltPostId";

  override handlers() {
    return { ...super.handlers(), "tap #altPostInfo": () => newModalMsg(t("unique_id_info")) };
  }

  protected override draw(field: FieldDrawing) {
    return fieldEditExplainedPicker(field, this.name, "altPostInfo");
  }

  protected override stored(): Choice[] {
    const { fieldVal } = this.options;
    // An empty value or a 0 counts as no id, and the box starts empty.
    return fieldVal ? [toChoice(fieldVal)] : [];
  }

  /**
   * The input's value already is the stored form, so the list of choices is not needed.
   */
  protected override toStored = () => this.val();

  /**
   * `create` lets a typed text become a choice, which is how an id that no post has yet is
   * entered. Without a limit in the form's options, the box takes one id.
   */
  protected override boxOptions(): SelectBoxOptions {
    const { label } = this.settings;
    return {
      ...(Number(this.fieldOptions.limit ?? 1) === 1 && { maxItems: 1 }),
      placeholder: typeof label === "string" ? label : "Select",
      drawOption: drawText,
      create: toChoice,
      lookUp: findPostIds,
    };
  }
}

/** The posts that have to be completed before this one. */
export class FieldEditPrereqIds extends FieldEditPicker {
  override readonly name = "fieldEditPrereqId";

  override handlers() {
    return { ...super.handlers(), "tap #prereqInfo": () => newModalMsg(t("prereq_id_info")) };
  }

  protected override draw(field: FieldDrawing) {
    return fieldEditExplainedPicker(field, this.name, "prereqInfo");
  }

  protected override stored(): Choice[] {
    const { fieldVal } = this.options;
    // `[{ alt_post_id: 5 }]` is drawn as one choice with the id "5". A value that is no list draws
    // none.
    return Array.isArray(fieldVal) ? (fieldVal as Prerequisite[]).map(({ alt_post_id }) => toChoice(alt_post_id)) : [];
  }

  protected override toStored = (chosen: Choice[]) => chosen.map(({ id }) => ({ alt_post_id: id }));

  protected override boxOptions(): SelectBoxOptions {
    // No `create` is passed here, unlike in `FieldEditAltPostId`: new choices come from the
    // lookup, since a prerequisite is a post that exists.
    return { placeholder: this.placeholder, drawOption: drawText, lookUp: findPostIds };
  }
}
