export {
  useAddMembersToRoom,
  useDeleteRoom,
  useEditRoomName,
  useLeaveRoom,
  useRemoveMemberFromRoom,
  useSubscribeToRoom,
  useUnsubscribeFromRoom,
} from "./mutation";
export { useIsRoomAdmin, useRoom } from "./query";
