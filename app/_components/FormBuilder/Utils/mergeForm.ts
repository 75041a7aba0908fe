import { mergeDeeply } from "app/_helpers/othersChanges";
import type { FieldDraft, Form, FormDraft, SentForm } from "app/types/forms";
import { intersection, isEqual, keyBy, omit, pick } from "es-toolkit";
import { generateName } from "./fieldNames";
import { startEdits, toSentForm } from "./formEdits";

type Key = number | string;

/** Puts what only `others` have into `order`, behind the same neighbour as there. */
const weave = (order: Key[], others: Key[]): Key[] =>
  others.reduce((all, key, index) => {
    const neighbour = others[index - 1];
    const at = neighbour === undefined ? 0 : all.indexOf(neighbour) + 1;
    return all.includes(key) ? all : all.toSpliced(at, 0, key);
  }, order);

/** What either side has added or taken away is so. The order is the others', unless it was changed here. */
function mergeOrder(edited: Key[], before: Key[], latest: Key[]): Key[] {
  const own = edited.filter((key) => latest.includes(key) || !before.includes(key));
  const others = latest.filter((key) => edited.includes(key) || !before.includes(key));
  const isMoved = !isEqual(intersection(edited, before), intersection(before, edited));
  return isMoved ? weave(own, others) : weave(others, own);
}

/** New fields have no id yet, but their names are their own. */
const keyOf = ({ field_id, name }: FieldDraft): Key => field_id ?? name;
const withoutPlace = (field: FieldDraft) => omit(field, ["sort_index"]);
const choicesOf = ({ values }: FieldDraft) => (values ? String(values).split(",") : []);

function mergeField(edited: FieldDraft, before: FieldDraft, latest: FieldDraft): FieldDraft {
  const merged = mergeDeeply(edited, before, latest);
  if (edited.type !== "dropdown") return merged;
  const values = mergeOrder(choicesOf(edited), choicesOf(before), choicesOf(latest));
  return { ...merged, values: values.join() };
}

/** Fields that others have named meanwhile keep their names: posts store their values by them. */
function withOwnNames(fields: FieldDraft[], latest: Record<Key, FieldDraft>): FieldDraft[] {
  const isOthers = (field: FieldDraft) => latest[keyOf(field)]?.name === field.name;
  const given = fields.filter(isOthers).map(({ name }) => name);
  const taken = fields.map(({ name }) => name);
  return fields.map((field) => {
    if (isOthers(field) || !given.includes(field.name)) return field;
    const name = generateName(field.name, taken);
    taken.push(name);
    return { ...field, name };
  });
}

function mergeFields(edited: FieldDraft[], before: FieldDraft[], latest: FieldDraft[]): FieldDraft[] {
  const known = keyBy(before, keyOf);
  const present = keyBy(latest, keyOf);
  const own = edited.flatMap((field): FieldDraft[] => {
    const [old, now] = [known[keyOf(field)], present[keyOf(field)]];
    if (old && now) return [mergeField(field, old, now)];
    // What others have deleted stays so, unless it was changed here: then it is a new field.
    if (old) return isEqual(withoutPlace(field), withoutPlace(old)) ? [] : [omit(field, ["field_id"])];
    const subject = ["name", "type", "label"] as const;
    const twin = latest.find((each) => !known[keyOf(each)] && isEqual(pick(each, subject), pick(field, subject)));
    return [twin ? { ...field, field_id: twin.field_id } : field];
  });
  const fields = { ...present, ...keyBy(own, keyOf) };
  const order = mergeOrder(own.map(keyOf), before.map(keyOf), latest.map(keyOf));
  const sorted = order.flatMap((key) => fields[key] ?? []);
  return withOwnNames(sorted, present).map((field, sort_index) => ({ ...field, sort_index }));
}

/** An edited form as it is saved: what was not changed since `before` is as others have made it by now, in `latest`. */
export function mergeForm(edited: SentForm, before: FormDraft, latest: Form): SentForm {
  const untouched = (form: FormDraft) => toSentForm(startEdits(form, "edit"), "edit");
  return {
    ...mergeDeeply(edited, untouched(before), untouched(latest)),
    // Not every answer names the rooms.
    loops: latest.loops ?? edited.loops,
    fields: mergeFields(edited.fields, before.fields ?? [], latest.fields),
    remove_fields: edited.remove_fields?.filter((id) => latest.fields.some(({ field_id }) => field_id === id)),
  };
}
