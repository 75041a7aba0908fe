/**
 * Lets callers ask for `suView` to be shown, which does nothing yet.
 */
export class SwitchUser {
  show(): void {}
}

declare global {
  interface Zelto {
    suView: SwitchUser;
  }
}
