export interface ChatMembersState {
  loading: boolean;
  members: Record<string, unknown>[];
  room_id: number | null;
  /** A removal is running. */
  itemLoading: boolean;
  addLoading: boolean;
  fetchMoreLoader: boolean;
}

const initialState: ChatMembersState = {
  loading: false,
  members: [],
  room_id: null,
  itemLoading: false,
  addLoading: false,
  fetchMoreLoader: false,
};

export const chatMembersReducer = (state = initialState): ChatMembersState => state;
