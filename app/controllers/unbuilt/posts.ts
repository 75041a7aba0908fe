/**
 * An empty class, typed on the global interface under the name `postHistory`.
 */
export class HistoryModal {}

declare global {
  interface Zelto {
    postHistory: HistoryModal;
  }
}
