/*
 * Lets the member pick records of the data set that the field's options name. A record's value
 * becomes the id of a choice and its name the text, and `toStored` turns them back.
 */
import { lookUpPage } from "app/_helpers/lookUp";
import type { Choice, SelectBoxOptions } from "app/adapters/selectBox";
import type { DataSetHit } from "app/types/lookup";
import { drawText, FieldEditPicker } from "./FieldEditPicker";

type DataSetRecord = Pick<DataSetHit, "value" | "name">;

const toChoice = ({ value, name }: DataSetRecord): Choice => ({ id: String(value), text: name });

/** Records of a data set: one, unless the form allows more. */
export class FieldEditDatasetSelect extends FieldEditPicker {
  override readonly name = "fieldEditDataset";

  private get isSingle(): boolean {
    // Without a limit the field takes one record, and a limit stored as the text "1" counts the
    // same.
    return Number(this.fieldOptions.limit ?? 1) === 1;
  }

  protected override stored(): Choice[] {
    const { fieldVal } = this.options;
    const records = Array.isArray(fieldVal) ? (fieldVal as DataSetRecord[]).map(toChoice) : [];
    // A single field keeps the last stored record: of A and B, only B is drawn.
    return this.isSingle ? records.slice(-1) : records;
  }

  /**
   * Values go back as text: 7 becomes "7".
   */
  protected override toStored = (chosen: Choice[]) => chosen.map(({ id, text }) => ({ value: id, name: text }));

  protected override boxOptions(): SelectBoxOptions {
    const { data_set_id = 0 } = this.fieldOptions;
    return {
      ...(this.isSingle && { maxItems: 1 }),
      placeholder: this.placeholder,
      isReadOnly: this.isLocked,
      drawOption: drawText,
      lookUp: async (q, page) => {
        const { hits, isFull } = await lookUpPage<DataSetHit>({ type: 3, data_set_id_i: data_set_id, q, page });
        return { choices: hits.map(toChoice), isFull };
      },
    };
  }
}
