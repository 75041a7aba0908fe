import type { ChatSocketMessage } from "app/types/socket";

type Typer = ChatSocketMessage & { user_id?: number; typing: true };

export type WebsocketAction =
  | { type: "NOTIFY"; msg: ChatSocketMessage }
  | { type: "REMOTE_TYPING"; typer: Typer }
  | { type: "CLEAR_REMOTE_TYPING" };

export interface WebsocketState {
  /** The last chat message of another member. */
  msg: "" | ChatSocketMessage;
  /** The members who are typing in the room of the older chat, each once. */
  typers: Typer[];
}

const initialState: WebsocketState = { msg: "", typers: [] };

export function websocketReducer(state = initialState, action: WebsocketAction): WebsocketState {
  switch (action.type) {
    case "NOTIFY":
      return { ...state, msg: action.msg };
    case "REMOTE_TYPING": {
      const { typer } = action;
      if (state.typers.some(({ user_id }) => user_id === typer.user_id)) return state;
      return { ...state, typers: [...state.typers, typer] };
    }
    case "CLEAR_REMOTE_TYPING":
      return { ...state, typers: [] };
    default:
      return state;
  }
}
