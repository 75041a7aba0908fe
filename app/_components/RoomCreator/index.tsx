/*
 * Takes a member from set-up to a saved room. RoomCreator turns some members away, OpenCreator
 * waits for the set-up and shows a refusal with a way to retry, and Creator then draws either the
 * templates or the editor. The edits live in the draft of useEditedRoom, not in the store, and the
 * editor's parts get callbacks that merge their changes into it. Saving sends a cleaned copy of
 * the draft and takes the new ids back into it, so that later steps know the room and its folders
 * as saved.
 */
import { openGenericModal } from "app/_actions/modalActions";
import {
  askFolderDeletion,
  cleanup,
  createOrUpdateRoom,
  createRoomFromTemplate,
  saveStateNavigateToFormBuilder,
  setUpRoomCreator,
  showRequiredModal,
} from "app/_actions/roomCreatorActions";
import Icon from "app/_components/elements/Icon";
import Loader from "app/_components/elements/Loader";
import { previewWithTitle } from "app/_components/FormBuilder/Utils/previewWithTitle";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { StyledSubHeader } from "app/_components/StyledComponents/StyledSubHeader";
import { useSetUp } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { errorMsg } from "app/_helpers/y/feedback";
import { DESKTOP, flags } from "app/_helpers/y/platform";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import type { EditedFolder } from "app/types/roomCreator";
import type { RoomTemplate } from "app/types/rooms";
import { useEffect, useRef } from "react";
import { tellOpenName } from "../Pickers/shared/openName";
import ProgressNavigator from "./Components/ProgressNavigator";
import RoomEditor from "./Components/RoomEditor";
import RoomTemplates from "./Components/RoomTemplates";
import type { Picked } from "./Details/AvatarUploader";
import { cleanStateForSaving, missingIn } from "./Utils/editedRoom";
import { addNewFolder, adoptSavedFolders, isSaved, removeFolder, updateFolderInfo } from "./Utils/folders";
import { keepNewRoom } from "./Utils/newRoom";
import { getUniqueFormTypeNameForFolderList } from "./Utils/RoomCreatorHelper";
import { openRights } from "./Utils/rightsDialog";
import { ownEntry } from "./Utils/roomTemplates";
import { useEditedRoom } from "./Utils/useEditedRoom";

const Panel = styled.div({
  display: "flex",
  flexDirection: "column",
  height: "100%",
  "&[hidden]": { display: "none" },
});

/**
 * Wraps the events of FileReader in a promise. A failed read rejects it, and handleFileUpload
 * turns that into a message.
 */
const readAsAddress = (file: File) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });

/** Makes rooms, and edits saved ones. */
export default function RoomCreator({ roomId }: { roomId: number }) {
  // External members can still open a room that has an id; only the making of a new one, with
  // roomId 0, ends here, before OpenCreator is mounted.
  return flags.external && !roomId ? <MembersOnly /> : <OpenCreator roomId={roomId} />;
}

function OpenCreator({ roomId }: { roomId: number }) {
  const dispatch = useAppDispatch();
  const refusal = useAppSelector((state) => state.roomCreator.refusal);
  // Makes a new action at each call, so the first set-up and a retry after a refusal ask for the
  // same room in the same way.
  const setUp = () => setUpRoomCreator(roomId);
  if (!useSetUp(setUp)) return null;
  // Creator is mounted only without a refusal, and its draft starts from what the store holds at
  // that moment.
  return refusal ? <LoadFailed retry={() => dispatch(setUp())}>{refusal}</LoadFailed> : <Creator />;
}

/** What members from outside the organisation see: the service would refuse their room at the end. */
const MembersOnly = () => (
  <>
    <StyledSubHeader icon={<Icon name="shapes" />} label={t("room_creator")} />
    <LoadFailed refusal={t("rooms_by_members")} />
  </>
);

/** While a room is being saved, its editor stays as it is behind the loader. */
function Creator() {
  const dispatch = useAppDispatch();
  const { forms } = useAppSelector((state) => state.forms);
  const member = useAppSelector((state) => state.userSettings);
  const { creator, room, isChanged, change } = useEditedRoom();
  const scrollRef = useRef<HTMLDivElement>(null);
  const { loading, currentView, roomInfo, templates } = creator;
  // Worked out from the draft at each drawing: one missing entry is enough to block saving, and
  // the same list goes to the dialog that names what is required.
  const missing = missingIn(room);
  const allowSave = missing.length === 0;
  const uniqueFormTypeNames = getUniqueFormTypeNameForFolderList(room.folders, forms);

  // Waits for the next frame because a change of state is not in the page yet when the handler
  // runs. The area is absent while the templates show, and then nothing is run.
  const onceDrawn = (run: (area: HTMLElement) => void) =>
    requestAnimationFrame(() => scrollRef.current && run(scrollRef.current));
  const handleNavigate = (page: number) => {
    change({ page });
    onceDrawn((area) => {
      area.scrollTop = 0;
      // The keyboard moves to the top as well: the pressed button is at the end of the page.
      area.focus({ preventScroll: true });
    });
  };

  const handleTemplate = (template: RoomTemplate) => {
    dispatch(createRoomFromTemplate(template));
    // On phones and tablets the keyboard would cover the page.
    if (flags.device === DESKTOP) onceDrawn((area) => area.querySelector<HTMLElement>("[name=loop_name]")?.focus());
  };

  // Takes the first file only, and does nothing if none was picked. The draft changes only after
  // the whole file has been read, so a failed read leaves the former picture in place.
  const handleFileUpload = async ({ type, files: [file] }: Picked) => {
    if (!file) return;
    let address: string;
    try {
      address = await readAsAddress(file);
    } catch {
      errorMsg(t("encountered_error"));
      return;
    }
    // The address and the file are set together, so the picture that shows and the file that
    // belongs to it stay in step. Any type but "loop_icon" goes to the banner.
    change(
      type === "loop_icon" ? { loop_icon: address, loop_icon_data: file } : { loop_bg: address, loop_bg_data: file },
    );
  };

  const handleRemoveFolder = (id: EditedFolder["folder_id"]) => {
    // Reads the folders when it runs, not when it is made, so edits made before a delayed call are
    // kept.
    const remove = () => change(({ folders }) => ({ folders: removeFolder(folders, id) }));
    // The last folder is refused before anything else is asked: with one folder in the draft only
    // the message opens, whether that folder is saved or not.
    if (room.folders.length === 1) {
      const body = <div style={{ textAlign: "center" }}>{t("must_have_one_folder_blurb")}</div>;
      dispatch(openGenericModal({ body, wrapperStyle: { width: 300 } }));
    } else if (room.loop_id && isSaved({ folder_id: id })) {
      // A saved folder of a saved room is not taken out here. The action gets remove as a
      // callback, and the draft keeps the folder until that is called.
      dispatch(askFolderDeletion(id, room.loop_id, remove));
    } else {
      // Here the folder or the whole room has not been saved, so changing the draft is enough.
      remove();
    }
  };

  const handlePreviewForm = (id: number) => {
    const form = forms.find(({ form_id }) => form_id === id);
    if (form) dispatch(previewWithTitle(form));
  };

  const handleSaveState = async () => {
    // Stops before anything is sent if tellOpenName reports something in the editor; the draft
    // stays as it is.
    if (tellOpenName(scrollRef.current)) return;
    // Must be read before the dispatch: once the panel is hidden, the active element is no longer
    // the pressed button.
    const pressed = document.activeElement as HTMLElement | null;
    const saved = await dispatch(createOrUpdateRoom(cleanStateForSaving(roomInfo, room)));
    // The loader has hidden the button, which lost the keyboard. After a refusal the button is there again.
    onceDrawn(() => document.activeElement === document.body && pressed?.focus());
    // Without an answer the draft keeps its ids, so a room that was new still counts as new at the
    // next try.
    if (!saved) return;
    const { loop_id = 0, folders = [] } = saved;
    // The folders are matched against the draft as it is after the wait. With loop_id set, the
    // effect below stops keeping the room as a new one, and removing a saved folder goes through
    // askFolderDeletion.
    change((now) => ({ loop_id, folders: adoptSavedFolders(now.folders, folders) }));
  };

  // A draft that lacks something required is left at once; one that could be saved is left only
  // after the member confirms.
  const handleNavCancel = () => {
    const leave = () => dispatch(cleanup(room.loop_id));
    if (!allowSave) {
      leave();
      return;
    }
    const body = t("room_creator_cancel_confirm_blurb");
    dispatch(openGenericModal({ body, buttonText: t("confirm"), buttonFunc: leave }));
  };

  useEffect(() => {
    // Runs after each change of the draft, but keeps only a room without an id that the member has
    // touched. Merely opening the creator keeps nothing.
    if (isChanged && !room.loop_id) keepNewRoom(cleanStateForSaving(roomInfo, room, true));
  }, [isChanged, roomInfo, room]);

  const isChoosing = currentView === "main";
  return (
    <>
      {loading && <Loader loading />}
      <Panel hidden={loading}>
        <StyledSubHeader
          icon={isChoosing && <Icon name="shapes" />}
          label={isChoosing ? t("room_creator") : undefined}
          extra={<ProgressNavigator page={room.page} currentView={currentView} handleNavigate={handleNavigate} />}
        />
        {isChoosing && !loading && <RoomTemplates templates={templates} createFromTemplate={handleTemplate} />}
        {!isChoosing && <h1 className="onlyHeard">{t("room_creator")}</h1>}
        {!isChoosing && (
          <RoomEditor
            page={room.page}
            scrollRef={scrollRef}
            infoPartProps={{
              roomDetailsProps: {
                name: room.name,
                description: room.description,
                visibility: room.visibility,
                // The brackets make the value of key the name of the property: "name" and "Chess"
                // become { name: "Chess" }, and the rest of the draft stays.
                updateRoomInfo: (key, value) => change({ [key]: value }),
              },
              openIconBannerModal: () => dispatch(openGenericModal({ body: t("icon_banner_blurb") })),
              avatarBannerProps: {
                loop_bg: room.loop_bg,
                loop_icon: room.loop_icon,
                uploadImage: handleFileUpload,
              },
            }}
            foldersPartProps={{
              forms: forms.filter((form) => form.folder_creation_permissions !== "system"),
              folders: room.folders,
              addNewFolder: () => {
                change(({ folders }) => ({ folders: addNewFolder(folders, forms) }));
                // The new folder's field exists only after the drawing, so scrolling to the end
                // and focusing the last folder_name have to wait for it.
                onceDrawn((area) => {
                  area.scrollTop = area.scrollHeight;
                  [...area.querySelectorAll<HTMLElement>("[name=folder_name]")].at(-1)?.focus();
                });
              },
              previewForm: handlePreviewForm,
              // Passes the draft along with the ids, since edits that are not saved yet exist only
              // in this component.
              customizeForm: (formId, folderId) =>
                dispatch(saveStateNavigateToFormBuilder(formId, folderId, cleanStateForSaving(roomInfo, room, true))),
              updateFolderInfo: (id, changes) =>
                change(({ folders, loop_id }) => ({ folders: updateFolderInfo(folders, id, loop_id, changes) })),
              removeFolder: handleRemoveFolder,
            }}
            optionsPartProps={{
              options: room.options,
              uniqueFormTypeNames,
              // Merges one level deep. Changes that contain meta would replace the whole of it,
              // which is why meta has its own callback below.
              updateRoomOptions: (changes) => change(({ options }) => ({ options: { ...options, ...changes } })),
              // Merges inside meta, so its other entries survive: { a: 1, b: 2 } with the change {
              // b: 3 } gives { a: 1, b: 3 }.
              updateMetaOptions: (changes) =>
                change(({ options }) => ({ options: { ...options, meta: { ...options.meta, ...changes } } })),
            }}
            membersPartProps={{
              // The selection replaces the former list under that key rather than adding to it.
              // The member's own entry is put first only for the admins of a room that has no id
              // yet.
              updateMembers: (key, selection) =>
                change(({ loop_id }) => ({
                  // Whoever makes a room owns it together with those whom they pick.
                  [key]: key === "admins" && !loop_id ? [ownEntry(member), ...selection] : selection,
                })),
              // Returns a handler for each kind, so nothing opens while drawing. The dialog gets
              // the options of the draft, including unsaved ones.
              infoModal: (kind) => () => dispatch(openRights(kind, room.options, uniqueFormTypeNames)),
            }}
            navigationControllerProps={{
              currentView,
              allowContinue: room.name !== "",
              allowSave,
              // Both directions go through handleNavigate, so that each new page starts at its top
              // with the keyboard there.
              onContinue: () => handleNavigate(room.page + 1),
              onBack: () => handleNavigate(room.page - 1),
              onCancel: handleNavCancel,
              onSave: handleSaveState,
              onRequired: () => dispatch(showRequiredModal(missing)),
            }}
          />
        )}
      </Panel>
    </>
  );
}
