export class SwitchUser {
  show(): void {}
}

export class VexTutorialHelper {}

export class ZeltoTutorials {
  active = false;

  closeArea(): void {}
}

export class TutorialPages {
  clear(): void {}
}

declare global {
  interface Zelto {
    suView: SwitchUser;
    VexTutorialHelper: typeof VexTutorialHelper;
    tutorials: ZeltoTutorials;
    tutorialPages: TutorialPages;
  }
}
