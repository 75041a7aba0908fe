import { showNothing } from "./nothing";

export class SwitchUser {
  show(): void {}
}

export class NotificationSettingsView {
  render(): void {
    showNothing("infoViewContent");
  }
}

export class SubscribeSettingsView {
  render(): void {
    showNothing("infoViewContent");
  }
}

export class EmailSettingsView {
  render(): void {}
}

export class VexTutorialHelper {}

export class ZeltoTutorials {
  active = false;

  closeArea(): void {}
}

export class TutorialPages {}

declare global {
  interface Zelto {
    suView: SwitchUser;
    notificationSettingsView: NotificationSettingsView;
    subscribeSettingsView: SubscribeSettingsView;
    emailSettingsView: EmailSettingsView;
    VexTutorialHelper: typeof VexTutorialHelper;
    tutorials: ZeltoTutorials;
    tutorialPages: TutorialPages;
  }
}
