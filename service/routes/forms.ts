/*
 * Serves forms and their fields, and saves changes to them. Creating and changing share save,
 * which checks the sent names, merges the sent fields with the stored ones through mergeFields,
 * numbers them and puts a new record into the organisation's map. A new form is stored only there,
 * so a refused request leaves nothing behind. Field ids are shared by all forms, because a field
 * can be requested by its id alone.
 */
import type { FieldDraft, SentForm } from "../../app/types/forms.ts";
import { form as newForm } from "../data/formFields.ts";
import { allow, memberOf, numberOf, type Request, refuse, routes } from "../http.ts";
import { nextId, type Organisation } from "../organisation.ts";
import { presentForm } from "../present/forms.ts";
import type { FormRecord } from "../records.ts";
import { hasLevel } from "../rights.ts";

type Sent = Partial<SentForm>;

/**
 * The fields in the order in which they were sent. Fields that were neither sent nor removed stay, after the others.
 */
function mergeFields(organisation: Organisation, form: FormRecord, { fields = [], remove_fields = [] }: Sent) {
  // A Map keeps the order of insertion, so the fields left over at the end still stand in their
  // old order.
  const kept = new Map(form.fields.map((field) => [field.field_id, field]));
  for (const id of remove_fields) kept.delete(Number(id));
  // The highest id is taken over all forms, not just this one. If it is 120, the first new field
  // gets 121 and the second 122.
  let lastId = Math.max(
    ...[...organisation.forms.values()].flatMap((one) => one.fields.map((field) => field.field_id)),
  );
  const settle = (draft: FieldDraft) => {
    // An id that was removed, belongs to another form or was already used by an earlier draft is
    // not found here, and the draft then counts as new.
    const stored = draft.field_id ? kept.get(draft.field_id) : undefined;
    if (stored) kept.delete(stored.field_id);
    else lastId += 1;
    // Later entries win: sent values replace stored ones, and the label is empty only if neither
    // has one. The id comes last so that an unknown id from the request is not kept.
    return { label: "", ...stored, ...draft, field_id: stored?.field_id ?? lastId };
  };
  // The order matters: settle takes each matched field out of kept, and only then are the
  // remaining ones read. The other way round, matched fields would appear twice.
  return [...fields.map(settle), ...kept.values()];
}

function save(c: Request, form: FormRecord) {
  const { organisation } = c.get("service");
  const sent: Sent = c.get("body");
  const names = Array.isArray(sent.fields) ? sent.fields.map((field) => field.name) : [];
  if (!Array.isArray(sent.fields) || names.includes("") || new Set(names).size < names.length) {
    refuse(400, "Each field needs a name of its own.");
  }
  const { form_id, form_type_name } = form;
  // Values that were not sent keep their stored state, while an empty string counts as sent.
  const { name = form.name, description = form.description, options, hashtag_rules = form.hashtag_rules } = sent;
  const { fields } = newForm(form_id, name, form_type_name, mergeFields(organisation, form, sent));
  // The position in the merged list becomes the sort index, from 0 upwards.
  const inOrder = fields.map((field, sort_index) => ({ ...field, form_id, sort_index }));
  const saved = {
    ...form,
    name,
    description,
    hashtag_rules,
    options: { ...form.options, ...options },
    fields: inOrder,
  };
  organisation.forms.set(form_id, saved);
  return c.json({ form: presentForm(organisation, saved) });
}

export const forms = routes((app) => {
  for (const path of ["/forms/:form", "/forms/:form/fields"]) {
    app.get(path, (c) => {
      const { organisation, clock } = c.get("service");
      memberOf(c);
      const form = organisation.forms.get(numberOf(c, "form"));
      allow(form);
      return c.json({ t: clock.now(), forms: [presentForm(organisation, form)] });
    });
  }

  app.get("/fields/:field", (c) => {
    const { organisation, clock } = c.get("service");
    memberOf(c);
    const fields = [...organisation.forms.values()].flatMap((form) => form.fields);
    const field = fields.find((each) => each.field_id === numberOf(c, "field"));
    allow(field);
    return c.json({ t: clock.now(), fields: [field] });
  });

  app.get("/form_builder/:any/forms", (c) => {
    const { organisation, clock } = c.get("service");
    memberOf(c);
    return c.json({
      t: clock.now(),
      forms: [...organisation.forms.values()].map((form) => presentForm(organisation, form)),
    });
  });

  /** Members may create forms too, because they copy some for their own rooms. */
  app.post("/forms", (c) => {
    allow(memberOf(c).external_user === 0);
    const { form_type_name = "" }: Sent = c.get("body");
    return save(c, newForm(nextId(c.get("service").organisation.forms), "", form_type_name, []));
  });

  app.put("/forms/:form", (c) => {
    const form = c.get("service").organisation.forms.get(numberOf(c, "form"));
    // Missing rights and an unknown form lead to the same refusal.
    allow(hasLevel(memberOf(c), "app") && form);
    return save(c, form);
  });

  app.delete("/forms/:form", (c) => {
    const { organisation } = c.get("service");
    const id = numberOf(c, "form");
    allow(hasLevel(memberOf(c), "app") && organisation.forms.has(id));
    // Folders and posts both refer to forms by form_id. Deleting a form in use would leave them
    // pointing at nothing.
    const users = [...organisation.folders.values(), ...organisation.posts.values()];
    if (users.some(({ form_id }) => form_id === id)) refuse(400, "Rooms or posts still use this form.");
    organisation.forms.delete(id);
    return c.json({ deleted: 1 });
  });
});
