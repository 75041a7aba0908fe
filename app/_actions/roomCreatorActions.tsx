import { withOthersChanges } from "app/_components/RoomCreator/Utils/editedRoom";
import { forgetNewRoom, keptNewRoom } from "app/_components/RoomCreator/Utils/newRoom";
import { roomInfoTemplater } from "app/_components/RoomCreator/Utils/roomTemplates";
import { requestOrThrow } from "app/_helpers/request";
import { failureText, ServiceError } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { onLeaving, whileHere } from "app/_helpers/visit";
import { errorMsg } from "app/_helpers/y/feedback";
import { FORMS__FORMS_RECEIVED } from "app/_reducers/formBuilderReducer";
import "app/_reducers/roomCreatorReducer";
import type { Thunk } from "app/_reducers/store";
import type { Form } from "app/types/forms";
import type { EditedFolder, RoomInfo, RoomSaveRequest } from "app/types/roomCreator";
import type { RoomTemplate } from "app/types/rooms";
import { omit } from "es-toolkit";
import { fetchMenuUpdates, setSelectedItem } from "./menuActions";
import { openGenericModal } from "./modalActions";
import { fetchUserSettings } from "./userSettingsActions";

type RoomId = number | string;

/** Loads the forms for the folders. If that fails, the editor opens without them. */
const getForms =
  (signal: AbortSignal): Thunk<Promise<void>> =>
  async (dispatch) => {
    try {
      const path = "/form_builder/1/forms.json?from_room_creator=form_override";
      const { forms } = await requestOrThrow<{ forms?: Form[] }>(path, { signal });
      if (forms) dispatch({ type: FORMS__FORMS_RECEIVED, updates: { forms } });
    } catch (failure) {
      tellFailure(failure);
    }
  };

async function getRoomInfo(roomId: RoomId, signal?: AbortSignal): Promise<RoomInfo> {
  const { loops } = await requestOrThrow<{ loops?: RoomInfo[] }>(`/loops/${roomId}.json`, { signal });
  if (!loops?.[0]?.loop_id) throw new ServiceError();
  return loops[0];
}

export const getRoomTemplates = (): Thunk => (dispatch, getState) => {
  const { room_creation } = getState().appSettings.app_settings;
  if (!room_creation) {
    errorMsg(t("encountered_error"));
    return;
  }
  const updates = { templates: room_creation.room_premade_options ?? [], loading: false };
  dispatch({ type: "ROOMCREATOR__RECEIVED_TEMPLATES", updates });
};

/** Begins a new room with the choice of a template. */
export const newRoom =
  (fromCategoryName = "", roomInfo: RoomInfo = {}): Thunk =>
  (dispatch) => {
    const updates = { currentView: "main", fromCategoryName, suspendedState: false, roomInfo } as const;
    dispatch({ type: "ROOMCREATOR__NEW", updates });
    dispatch(getRoomTemplates());
  };

/** Opens the editor. With `resumes` it goes on with the room that was open before the visit to the form builder. */
export const editRoom =
  (roomId: RoomId, resumes = false): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const here = whileHere();
    let { roomInfo, opened } = getState().roomCreator;
    if (resumes) {
      ZELTO.appRouter.navigate(roomInfo.loop_id ? `/rooms/${roomInfo.loop_id}/edit` : "/rooms", { replace: true });
    } else {
      try {
        roomInfo = await getRoomInfo(roomId, here);
        opened = roomInfo;
      } catch (failure) {
        const updates = { refusal: failureText(failure), loading: false };
        if (!here.aborted) dispatch({ type: "ROOMCREATOR__REFUSED", updates });
        return;
      }
    }
    if (here.aborted) return;
    if (!roomInfo.is_admin && !ZELTO.userSettingsUtils.isAppAdmin()) {
      dispatch(newRoom());
      return;
    }
    const updates = { roomInfo, opened, loading: false, suspendedState: false, customizeFromFolderID: null };
    if (roomInfo.loop_id) dispatch({ type: "ROOMCREATOR__EDIT", updates: { ...updates, currentView: "edit_room" } });
    else dispatch({ type: "ROOMCREATOR__NEW", updates: { ...updates, currentView: "new_room" } });
  };

/**
 * Called before the screen is shown. A room that was left for the form builder is opened again, even if the address
 * names another one.
 */
export const setUpRoomCreator =
  (roomId: RoomId = 0): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const here = whileHere();
    const { appRouter } = ZELTO;
    const category = appRouter.getParameterByName("fromCategory");
    const pageOverride = Number(appRouter.getParameterByName("page"));
    let { suspendedState } = getState().roomCreator;
    if (!suspendedState) {
      dispatch({ type: "ROOMCREATOR__SETUP" });
      appRouter.navigate(Number(roomId) ? `/rooms/${roomId}/edit` : "/rooms", { replace: true });
      const roomInfo = Number(roomId) ? undefined : keptNewRoom();
      if (roomInfo) {
        suspendedState = true;
        dispatch({ type: "ROOMCREATOR__SUSPEND", updates: { roomInfo, suspendedState, fromCategoryName: category } });
        errorMsg(t("changes_restored"));
      }
    }
    if (pageOverride > 1 && (Number(roomId) || suspendedState)) {
      dispatch({ type: "ROOMCREATOR__OVERRIDE_PAGE", updates: { pageOverride } });
    }
    if (getState().forms.forms.length === 0) await dispatch(getForms(here));
    if (here.aborted) return;
    if (Number(roomId) || suspendedState) await dispatch(editRoom(roomId, suspendedState));
    else dispatch(newRoom(category));
  };

export const createRoomFromTemplate =
  (template: RoomTemplate): Thunk =>
  (dispatch, getState) => {
    const { userSettings, forms } = getState();
    const roomInfo = roomInfoTemplater(template, userSettings, forms);
    dispatch({ type: "ROOMCREATOR__CREATEFROMTEMPLATE", updates: { currentView: "new_room", roomInfo } });
  };

/**
 * Keeps the edited room while a folder gets a form of its own. If the member leaves the form builder for another place,
 * the room is still kept, but forms that they make later are no longer for its folder.
 */
export const saveStateNavigateToFormBuilder =
  (formId: number, customizeFromFolderID: EditedFolder["folder_id"], roomInfo: RoomInfo): Thunk =>
  (dispatch) => {
    dispatch({ type: "ROOMCREATOR__SUSPEND", updates: { roomInfo, customizeFromFolderID, suspendedState: true } });
    ZELTO.appRouter.navigate(`/forms/${formId}/clone`, { trigger: true });
    onLeaving(() => dispatch({ type: "ROOMCREATOR__SUSPEND", updates: { customizeFromFolderID: null } }));
  };

async function sendPictures(roomId: number, files: Record<string, File | null>): Promise<void> {
  const body = new FormData();
  for (const [name, file] of Object.entries(files)) if (file) body.append(name, file);
  if ([...body].length > 0) await requestOrThrow(`/loops/${roomId}.json`, { method: "POST", body });
}

/**
 * Saves the room and opens it. If only the pictures were refused, this resolves with the room as the service has saved
 * it, so that the next save changes that room.
 */
export const createOrUpdateRoom =
  (edited: RoomSaveRequest): Thunk<Promise<RoomInfo | undefined>> =>
  async (dispatch, getState) => {
    const { roomCreator, appSettings } = getState();
    const { loading, fromCategoryName } = roomCreator;
    const { loop_id, loop_icon_data, loop_bg_data } = edited;
    if (loading) return;
    const here = whileHere();
    let savedId: number | undefined;
    dispatch({ type: "ROOMCREATOR__SAVECHANGES", updates: { loading: true } });
    try {
      const { opened } = roomCreator;
      const before = opened?.loop_id === loop_id && { ...roomCreator, roomInfo: opened };
      const whole = before
        ? withOthersChanges(edited, await getRoomInfo(loop_id), before, appSettings.app_settings)
        : edited;
      const room = omit(whole, ["loop_id", "loop_icon_data", "loop_bg_data"]);
      const answer = await requestOrThrow<{ loop_id?: number } | undefined>(
        loop_id ? `/loops/${loop_id}.json` : "/loops.json",
        { method: loop_id ? "PUT" : "POST", body: JSON.stringify({ ...room, categoryKey: fromCategoryName }) },
      );
      const roomId = Number(answer?.loop_id ?? loop_id);
      if (!roomId) throw new ServiceError();
      savedId = roomId;
      if (!loop_id) forgetNewRoom();
      // The room's author needs no welcome in it.
      if (answer?.loop_id) ZELTO.settings.set(`loops.l${roomId}`, 1).save();
      // The room's page shows its new owner only as much as their rights allow, so these are loaded even if the
      // pictures are refused afterwards.
      await dispatch(fetchUserSettings());
      await sendPictures(roomId, { loop_icon_file: loop_icon_data, loop_bg_file: loop_bg_data });
      // The menu was loaded before the room had its icon.
      if (loop_icon_data) dispatch(fetchMenuUpdates());
      if (here.aborted) return;
      dispatch(setSelectedItem(`l${roomId}`));
      ZELTO.appRouter.navigate(`/loops/${roomId}/posts`, { trigger: true });
    } catch (failure) {
      tellFailure(failure);
      if (here.aborted) return;
      const saved = savedId && (await getRoomInfo(savedId).catch(() => ({ loop_id: savedId })));
      if (!here.aborted) dispatch({ type: "ROOMCREATOR__REFUSED", updates: { loading: false } });
      return saved || undefined;
    }
  };

/** Deletes a folder after a question. `done` runs only when the service has deleted it. */
export const askFolderDeletion = (folderId: EditedFolder["folder_id"], roomId: number, done: () => void): Thunk =>
  openGenericModal({
    title: t("confirm_folder_delete"),
    body: <div style={{ textAlign: "center" }}>{t("folder_delete_details")}</div>,
    buttonText: t("yes"),
    buttonFunc: () => {
      requestOrThrow(`/loops/${roomId}/folders/${folderId}.json`, { method: "DELETE" }).then(done, tellFailure);
    },
    wrapperStyle: { width: 300 },
  });

export const showRequiredModal =
  (missing: string[]): Thunk =>
  (dispatch) => {
    if (missing.length === 0) return;
    const body = (
      <ul style={{ textAlign: "left" }}>
        {missing.map((each) => (
          <li key={each}>{each}</li>
        ))}
      </ul>
    );
    const title = t("required_before_saving");
    dispatch(openGenericModal({ title, showButton: false, body, wrapperStyle: { width: 300 } }));
  };

/** Leaves the editor and opens the room, or the home page for a room that was not saved. */
export const cleanup =
  (roomId: number): Thunk =>
  (dispatch) => {
    dispatch({ type: "ROOMCREATOR__CLEANUP" });
    if (!roomId) forgetNewRoom();
    ZELTO.appRouter.navigate(roomId ? `/loops/${roomId}/posts` : "/", { trigger: true });
  };
