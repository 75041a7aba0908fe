import { showNothingWide } from "./nothing";

export class MemberManagement {
  visible: 0 | 1 = 0;

  setUp(): void {
    showNothingWide();
  }

  closeView(_force?: 1): void {}

  loadPage(_markup: string): void {}
}

export class AddNewAttributeModal {}

export class SyncModalMsg {}

export class SyncManagementView {}

export const SyncTypeComponents = {};

declare global {
  interface Zelto {
    memberManagement: MemberManagement;
    addNewAttributeModal: AddNewAttributeModal;
    syncModalMsg: SyncModalMsg;
    syncManagementView: SyncManagementView;
    SyncTypeComponents: typeof SyncTypeComponents;
  }
}
