/*
 * Lists the fields of a form as rows and decides which controls each row gets. fieldLocks looks up
 * what the template fixes for a field's name, and a control that is not allowed is passed as
 * undefined, which FieldWrapper does not draw. Changes go back to the parent by field name; no
 * state is kept here.
 */
import type { Field, FieldDraft } from "app/types/forms";
import { fieldLocks } from "../Utils/fieldLocks";
import type { FormTypeRow } from "../Utils/tables/FormTypeTemplate";
import FieldBody, { InputMock } from "./FieldBody";
import FieldWrapper from "./FieldWrapper";

interface Props {
  /**
   * The order is the order of the rows. Names must be unique, as they are the React keys and the
   * only handle that remove, move and update get.
   */
  fields: FieldDraft[];
  template?: FormTypeRow;
  /** False for profiles, which have no title. */
  hasTitle: boolean;
  editTitle: () => void;
  editLabels: (field: FieldDraft) => void;
  remove: (name: string) => void;
  move: (name: string, direction: "up" | "down") => void;
  update: (name: string, changes: Partial<Field>) => void;
}

/** The rows of a form, with what each of them allows. */
export default function FieldList({ fields, template, hasTitle, editTitle, editLabels, remove, move, update }: Props) {
  return (
    <>
      {hasTitle && (
        <FieldWrapper name="title" edit={editTitle}>
          <InputMock type="title" />
        </FieldWrapper>
      )}
      {fields.map((field, index) => {
        const { name } = field;
        // An immutable field loses its edit button and a required one its delete button. The two
        // are independent, and both kinds can still be moved.
        const { isRequired, isImmutable, choices } = fieldLocks(name, template);
        return (
          <FieldWrapper
            key={name}
            name={name}
            edit={isImmutable ? undefined : () => editLabels(field)}
            remove={isRequired ? undefined : () => remove(name)}
            moveUp={index > 0 ? () => move(name, "up") : undefined}
            moveDown={index < fields.length - 1 ? () => move(name, "down") : undefined}
            required={
              field.hideRequired
                ? undefined
                : { value: Number(field.required) === 1, set: (isOn) => update(name, { required: isOn ? 1 : 0 }) }
            }
          >
            <FieldBody
              field={field}
              isLocked={isImmutable}
              lockedChoices={choices}
              update={(changes) => update(name, changes)}
            />
          </FieldWrapper>
        );
      })}
    </>
  );
}
