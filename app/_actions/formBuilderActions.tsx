import { roomsOf } from "app/_components/FormBuilder/Utils/formEdits";
import { mergeForm } from "app/_components/FormBuilder/Utils/mergeForm";
import { lazyScreen } from "app/_components/lazyScreen";
import { remoteUpdateForm } from "app/_components/RoomCreator/Utils/RoomCreatorHelper";
import { readFirst } from "app/_helpers/readFirst";
import { requestOrThrow } from "app/_helpers/request";
import { ServiceError } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { errorMsg } from "app/_helpers/y/feedback";
import { reload } from "app/_helpers/y/session";
import {
  FORMS__DELETE_FORM,
  FORMS__EDIT_FORM_SAVED,
  FORMS__FORM_DELETED,
  FORMS__FORMS_RECEIVED,
  FORMS__NEW_FORM_SAVED,
  FORMS__REFUSED,
  FORMS__RESET_VIEW,
  FORMS__SAVE_EDIT_FORM,
  FORMS__SAVE_NEW_FORM,
  FORMS__SET_VIEW,
  type FormBuilderState,
} from "app/_reducers/formBuilderReducer";
import "app/_reducers/roomCreatorReducer";
import type { Thunk } from "app/_reducers/store";
import type { Form, FormDraft, FormOptions, PreviewField, SentForm } from "app/types/forms";
import { now, removeFormDuplicates } from "./formListActions";
import { hideModal, type ModalWrapperProps, openModal } from "./modalActions";
import { renewForm } from "./newForms";

type View = FormBuilderState["view"];
type FormId = number | string;

/** The list of forms is loaded again when it is older than this, in seconds. */
const cacheTime = 600;
const requestForms = (signal?: AbortSignal) =>
  requestOrThrow<{ forms: Form[]; t: number }>("/form_builder/1/forms.json", { signal });

/** Loads the forms for screens that need the list and find it empty. */
export const remoteRequestForms = (): Thunk<Promise<void>> => async (dispatch) => {
  try {
    const { forms } = await requestForms();
    dispatch({ type: FORMS__FORMS_RECEIVED, updates: { forms } });
  } catch (failure) {
    tellFailure(failure);
  }
};

export const setFormBuilderView =
  (view: View, options: Partial<FormBuilderState> = {}): Thunk =>
  (dispatch) => {
    dispatch({ type: FORMS__SET_VIEW, view, options });
  };

export const resetInitialFormBuilderView = (): Thunk => (dispatch) => {
  dispatch({ type: FORMS__RESET_VIEW, view: "forms" });
};

const listedForm =
  (formId?: FormId): Thunk<Form | undefined> =>
  (_, getState) =>
    getState().forms.forms.find(({ form_id }) => form_id === Number(formId));

/** Saves of stored forms that the service has not answered yet. They never fail. */
const underWay = new Map<number, Promise<void>>();

/** Opens a form of the list as others have left it by now. Does nothing if the list does not have it. */
export const openForm =
  (view: "edit" | "clone", formId?: FormId): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const known = dispatch(listedForm(formId));
    if (!known) return;
    const here = whileHere();
    const showLoader = () => dispatch(setFormBuilderView(view, { currentForm: known, loading: true }));
    showLoader();
    // The edits that are being saved are let go with the answer, and so would be what is added to them now.
    const saving = underWay.get(known.form_id);
    if (saving) {
      await saving;
      if (here.aborted || getState().forms.currentForm !== known) return;
      // A refusal has ended the loading.
      showLoader();
    }
    await readFirst(renewForm(known.form_id));
    // Another form may have been opened meanwhile.
    if (here.aborted || getState().forms.currentForm !== known) return;
    const currentForm = dispatch(listedForm(formId)) ?? known;
    dispatch(setFormBuilderView(view, { currentForm, roomsCount: roomsOf(currentForm).length, loading: false }));
  };

/** Shows the list, and then the form if there is one. Forms that the list has already stay as they are. */
export const getForms =
  (view: View = "forms", formId?: FormId): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { forms, cachedTime } = getState().forms;
    const here = whileHere();
    let updates: Partial<FormBuilderState> = {};
    if (forms.length === 0 || now() - (cachedTime ?? 0) > cacheTime) {
      try {
        const answer = await requestForms(here);
        const held = getState().forms.forms;
        updates = { forms: removeFormDuplicates([...held, ...answer.forms]), cachedTime: answer.t };
      } catch (failure) {
        if (here.aborted) return;
        tellFailure(failure);
      }
    }
    dispatch({ type: FORMS__FORMS_RECEIVED, updates });
    if (view === "edit" || view === "clone") dispatch(openForm(view, formId));
  };

/** Opens the builder with a form, or with the list if there is no such form. */
export const setUpFormBuilder =
  (view: View = "forms", formId?: FormId): Thunk =>
  (dispatch) => {
    if ((view === "edit" || view === "clone") && dispatch(listedForm(formId))) {
      dispatch(openForm(view, formId));
      return;
    }
    dispatch(setFormBuilderView("forms", { loading: true }));
    dispatch(getForms(view, formId));
  };

/** Updates the classic screens' own list of forms. */
function updateFormsCollection(formId: number, change: "add" | "update" | "delete"): void {
  const { forms } = ZELTO;
  if (change === "delete") forms.remove(forms.get(formId) ?? []);
  else if (change === "add") forms.add({ form_id: formId }).fetch();
  else forms.get(formId)?.fetch();
}

async function send(method: "POST" | "PUT", path: string, form: SentForm): Promise<Form> {
  const body = { ...form, save_fields: 1, ...(method === "POST" && { creation_override: 1 }) };
  const answer = await requestOrThrow<{ form?: Form }>(path, { method, body: JSON.stringify(body) });
  if (!answer?.form?.form_id) throw new ServiceError();
  return answer.form;
}

/** Returns to the editor of the room whose folder was to get a form of its own. */
export const returnToSuspendedRoomCreator = (): Thunk => () => {
  ZELTO.appRouter.navigate("/rooms", { trigger: true });
};

/** `onSaved` runs when the service has saved the form, before anything else is shown. */
export const saveNewForm =
  (draft: SentForm, onSaved?: () => void): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const here = whileHere();
    // The folder is read now: it gets the form even if the member leaves before the form is saved.
    const { customizeFromFolderID } = getState().roomCreator;
    dispatch({ type: FORMS__SAVE_NEW_FORM });
    try {
      const form = await send("POST", "/forms.json", draft);
      onSaved?.();
      updateFormsCollection(form.form_id, "add");
      errorMsg(t("form_saved"));
      const { forms, roomCreator } = getState();
      const currentForm = { ...form, loops: [] };
      const updates = { forms: [...forms.forms, currentForm] };
      dispatch({ type: FORMS__NEW_FORM_SAVED, updates });
      const isForRoom = roomCreator.suspendedState && customizeFromFolderID !== null;
      if (isForRoom) {
        const roomInfo = remoteUpdateForm({ ...roomCreator, customizeFromFolderID }, form.form_id);
        dispatch({ type: "ROOMCREATOR__UPDATEINFO_NEWFORM", updates: { roomInfo } });
      }
      if (here.aborted) return;
      dispatch(isForRoom ? returnToSuspendedRoomCreator() : setFormBuilderView("edit", { currentForm }));
    } catch (failure) {
      tellFailure(failure);
      dispatch({ type: FORMS__REFUSED });
    }
  };

let reloadTimeout: number | undefined;

/**
 * Reloads the page, because other open screens still have the form's old fields. Several changes in a row cause a
 * single reload.
 */
function startAnew(): void {
  clearTimeout(reloadTimeout);
  reloadTimeout = window.setTimeout(reload, 800);
}

/** `before` is the form with which the edits began: what others have changed since then stays. */
export const saveEditForm =
  (before: FormDraft, draft: SentForm, onSaved?: () => void): Thunk<Promise<void>> =>
  async (dispatch) => {
    const formId = Number(draft.form_id);
    const saving = dispatch(sendEditForm(before, draft, onSaved));
    underWay.set(formId, saving);
    await saving;
    if (underWay.get(formId) === saving) underWay.delete(formId);
  };

const sendEditForm =
  (before: FormDraft, draft: SentForm, onSaved?: () => void): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const formId = Number(draft.form_id);
    const path = `/forms/${formId}.json`;
    dispatch({ type: FORMS__SAVE_EDIT_FORM });
    try {
      const { forms: [latest] = [] } = await requestOrThrow<{ forms?: Form[] }>(path);
      if (!latest) throw new ServiceError();
      const saved = await send("PUT", path, mergeForm(draft, before, latest));
      onSaved?.();
      errorMsg(t("form_saved"));
      updateFormsCollection(formId, "update");
      const { forms: held, currentForm } = getState().forms;
      // The answer does not say which rooms use the form.
      const forms = held.map((form) => (form.form_id === saved.form_id ? { ...saved, loops: form.loops } : form));
      // Another form may have been opened meanwhile.
      const shown = currentForm.form_id === formId ? saved : currentForm;
      dispatch({ type: FORMS__EDIT_FORM_SAVED, updates: { forms, currentForm: shown } });
      startAnew();
    } catch (failure) {
      tellFailure(failure);
      dispatch({ type: FORMS__REFUSED });
    }
  };

export const deleteForm =
  (formId: number): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    dispatch({ type: FORMS__DELETE_FORM });
    try {
      if (!(await requestOrThrow(`/forms/${formId}.json`, { method: "DELETE" }))) throw new ServiceError();
      updateFormsCollection(formId, "delete");
      // The member may have opened another form meanwhile, so the view stays as it is.
      const { forms: held, view } = getState().forms;
      const forms = held.filter(({ form_id }) => form_id !== formId);
      dispatch({ type: FORMS__FORM_DELETED, updates: { forms, view } });
    } catch (failure) {
      tellFailure(failure);
      dispatch({ type: FORMS__REFUSED });
    }
  };

const FormPreview = lazyScreen<{ fields: PreviewField[]; options?: FormOptions }>(
  () => import("app/_components/FormBuilder/Components/FormPreview"),
);

/**
 * Shows the form as members will fill it in. The title is given by the caller, because it is not among the form's
 * fields.
 */
export const previewForm = (title = "", fields: PreviewField[] = [], options?: FormOptions): Thunk =>
  openModal("CONFIRM", {
    title,
    showButton: true,
    buttonText: t("dismiss"),
    buttonFunc: () => ZELTO.store.dispatch(hideModal()),
    wrapperStyle: { maxWidth: 500 },
    body: <FormPreview fields={fields} options={options} />,
  } satisfies ModalWrapperProps);
