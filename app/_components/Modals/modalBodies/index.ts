export { default as ConfirmActionModalBody } from "./ConfirmActionModalBody";
export { default as EditRoomNameModalBody } from "./EditRoomNameModalBody";
export { default as FileAttachmentModalBody } from "./FileAttachmentModalBody";
export { default as RoomMembersModalBody } from "./RoomMembersModalBody";
