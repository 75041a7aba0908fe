export {
  useAddMembersToRoom,
  useDeleteRoom,
  useEditRoomName,
  useLeaveRoom,
  useRemoveMemberFromRoom,
  useSubscribeToRoom,
  useUnsubscribeFromRoom,
} from "./mutation";
export { refreshRoom, useIsRoomAdmin, useRoom } from "./query";
