import type { RoomInfo } from "app/types/roomCreator";
import type { RoomTemplate } from "app/types/rooms";
import { joinSlice } from "./joinSlice";

export type RoomCreatorAction =
  | { type: "ROOMCREATOR__SETUP" | "ROOMCREATOR__CLEANUP" }
  | {
      type:
        | "ROOMCREATOR__OVERRIDE_PAGE"
        | "ROOMCREATOR__EDIT"
        | "ROOMCREATOR__NEW"
        | "ROOMCREATOR__RECEIVED_TEMPLATES"
        | "ROOMCREATOR__CREATEFROMTEMPLATE"
        | "ROOMCREATOR__SUSPEND"
        | "ROOMCREATOR__UPDATEINFO_NEWFORM"
        | "ROOMCREATOR__SAVECHANGES"
        | "ROOMCREATOR__REFUSED";
      updates: Partial<RoomCreatorState>;
    };

export interface RoomCreatorState {
  loading: boolean;
  templates: RoomTemplate[];
  /** The choice of a template, or the editor of an unsaved or a saved room. */
  currentView: "main" | "new_room" | "edit_room";
  /** Why a saved room could not be loaded. It is shown in place of the editor. */
  refusal: string | null;
  /** The room with which the editor starts. */
  roomInfo: RoomInfo;
  /** A saved room as it was when the editor was opened, also while the edited one waits for the form builder. */
  opened: RoomInfo | null;
  /** The menu category from which a new room was started. */
  fromCategoryName: string | null;
  pageOverride: number | null;
  /** The folder for which the form builder is making a form. The id of a folder that is not saved yet is a text. */
  customizeFromFolderID: number | string | null;
  /** Whether the edited room is kept during a visit to the form builder. */
  suspendedState: boolean;
}

const initialState: RoomCreatorState = {
  loading: true,
  templates: [],
  currentView: "main",
  refusal: null,
  roomInfo: {},
  opened: null,
  fromCategoryName: null,
  pageOverride: null,
  customizeFromFolderID: null,
  suspendedState: false,
};

export function roomCreatorReducer(state = initialState, action: RoomCreatorAction): RoomCreatorState {
  switch (action.type) {
    case "ROOMCREATOR__SETUP":
    case "ROOMCREATOR__CLEANUP":
      return initialState;
    case "ROOMCREATOR__OVERRIDE_PAGE":
    case "ROOMCREATOR__EDIT":
    case "ROOMCREATOR__NEW":
    case "ROOMCREATOR__RECEIVED_TEMPLATES":
    case "ROOMCREATOR__CREATEFROMTEMPLATE":
    case "ROOMCREATOR__SUSPEND":
    case "ROOMCREATOR__UPDATEINFO_NEWFORM":
    case "ROOMCREATOR__SAVECHANGES":
    case "ROOMCREATOR__REFUSED":
      return { ...state, ...action.updates };
    default:
      return state;
  }
}

declare global {
  interface LateSlices {
    roomCreator: { state: RoomCreatorState; action: RoomCreatorAction };
  }
}

joinSlice("roomCreator", roomCreatorReducer);
