export interface RoomCreatorAction {
  type: "ROOMCREATOR__SUSPEND" | "ROOMCREATOR__UPDATEINFO_NEWFORM";
  updates: Partial<RoomCreatorState>;
}

export interface RoomCreatorState {
  loading: boolean;
  templates: Record<string, unknown>[];
  /** The choice of a template, or the editor of an unsaved or a saved room. */
  currentView: "main" | "new_room" | "edit_room";
  /** What the editor starts from. */
  roomInfo: Record<string, unknown>;
  currentTemplateInfo: Record<string, unknown>;
  /** The menu category that a new room was started from. */
  fromCategoryName: string | null;
  pageOverride: number | null;
  /** A folder that is not saved yet has a text for its id. */
  customizeFromFolderID: number | string | null;
  /** The editor waits while the member works in the form builder. */
  suspendedState: boolean;
}

const initialState: RoomCreatorState = {
  loading: true,
  templates: [],
  currentView: "main",
  roomInfo: {},
  currentTemplateInfo: {},
  fromCategoryName: null,
  pageOverride: null,
  customizeFromFolderID: null,
  suspendedState: false,
};

export function roomCreatorReducer(state = initialState, action: RoomCreatorAction): RoomCreatorState {
  switch (action.type) {
    case "ROOMCREATOR__SUSPEND":
    case "ROOMCREATOR__UPDATEINFO_NEWFORM":
      return { ...state, ...action.updates };
    default:
      return state;
  }
}
