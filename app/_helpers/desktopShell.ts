/** The desktop shell's message channel: named channels, one payload a message. Without it nothing is sent or heard. */
export interface DesktopShellChannel {
  send(channel: string, payload?: unknown): void;
  on(channel: string, listener: (event: unknown, payload: never) => void): void;
}

declare global {
  interface Window {
    desktopShellChannel?: DesktopShellChannel;
  }
}

export const desktopShell = {
  send: (channel: string, payload?: unknown) => window.desktopShellChannel?.send(channel, payload),

  listen: <Payload>(channel: string, listener: (payload: Payload) => void) =>
    window.desktopShellChannel?.on(channel, (_event, payload) => listener(payload as Payload)),
};
