export interface WebsocketState {
  /** The last chat message of another member. */
  msg: "" | Record<string, unknown>;
  typers: Record<string, unknown>[];
}

const initialState: WebsocketState = { msg: "", typers: [] };

export const websocketReducer = (state = initialState): WebsocketState => state;
