export class WhoViewed {}

export class PrereqListModal {}

export class HistoryModal {}

export class ClonePostMsgModal {}

declare global {
  interface Zelto {
    prereqListModal: PrereqListModal;
    postHistory: HistoryModal;
    clonePostMsgModal: ClonePostMsgModal;
  }
}
