/**
 * Forms that others make or change while this page is open. Once this module is loaded, an answer that names an unknown
 * form or field is read only when the form has been fetched: whatever draws a room, a folder or a post finds its form.
 */
import { recordsIn } from "app/_helpers/DataLayerOverride/answers";
import { FORMS__FORMS_RECEIVED } from "app/_reducers/formBuilderReducer";
import type { Form } from "app/types/forms";
import { groupBy } from "es-toolkit";
import jQuery from "jquery";
import { removeFormDuplicates } from "./formListActions";

type Id = number | string;

/** Milliseconds. Rooms and posts are shown without a form that takes longer. */
const patience = 10_000;

/** Fetches a form, for classic and component screens alike. Rejects with the request if that fails. */
export async function renewForm(id: Id): Promise<void> {
  const answer = await jQuery.ajax({ url: `/forms/${id}`, global: false, timeout: patience });
  const fresh = recordsIn<Form>(answer?.forms);
  ZELTO.forms.apiSet(fresh, { parsed: true });
  const { forms: state } = ZELTO.store.getState();
  const held = state.forms.map((form) => fresh.find(({ form_id }) => form_id === form.form_id) ?? form);
  // Whoever is in the form builder stays where they are, because the rest of its state is kept.
  const updates = { ...state, forms: removeFormDuplicates([...held, ...fresh]) };
  ZELTO.store.dispatch({ type: FORMS__FORMS_RECEIVED, updates });
}

/** A folder or a post. */
interface Made {
  form_id?: Id;
  content?: { form?: object };
}

function madeWithForms(answer: Record<string, unknown> | null | undefined): Made[] {
  const { loops, folders, posts } = answer ?? {};
  return [folders, posts, ...recordsIn(loops).map((room) => room.folders)].flatMap((list) => recordsIn<Made>(list));
}

/** The form's id if the form is unknown, else the id with each field that the form does not have here. */
function gapsOf({ form_id, content }: Made): string[] {
  if (!form_id) return [];
  const fields = ZELTO.forms.get(form_id)?.get("fields");
  if (!fields) return [String(form_id)];
  const names = Object.keys(content?.form ?? {}).filter((name) => !fields.some((field) => field.name === name));
  return names.map((name) => `${form_id} ${name}`);
}

/** What the service does not have either, such as the removed fields of old posts. Nobody waits for it again. */
const settled = new Set<string>();

async function fill(id: Id, gaps: string[]): Promise<void> {
  try {
    await renewForm(id);
  } catch (request) {
    // After any other failure, the next answer asks again.
    if (![404, 405].includes((request as JQuery.jqXHR).status)) return;
  }
  for (const gap of gaps) settled.add(gap);
}

type Step = (...values: unknown[]) => void;

jQuery.ajaxPrefilter((settings) => {
  let ready: Promise<unknown> | undefined;
  const wait = (answer: Record<string, unknown> | undefined) => {
    const gaps = madeWithForms(answer)
      .flatMap(gapsOf)
      .filter((gap) => !settled.has(gap));
    const forms = Object.entries(groupBy(gaps, (gap) => Number.parseInt(gap, 10)));
    if (forms.length > 0) ready = Promise.all(forms.map(([id, own]) => fill(id, own)));
  };
  const afterForms = (steps: unknown) =>
    ([steps ?? []].flat() as Step[]).map(
      (step) =>
        function (this: unknown, ...values: unknown[]) {
          const run = () => step.apply(this, values);
          if (ready) ready.then(run);
          else run();
        },
    );
  settings.success = [wait, ...afterForms(settings.success)] as never;
  settings.complete = afterForms(settings.complete) as never;
});
