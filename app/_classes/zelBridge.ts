import { phoneShell } from "app/_helpers/phoneShell";
import type * as deviceOperations from "./deviceOperations";

declare global {
  interface Window {
    /** The operations that the application asks of the phone. Those of the device exist only in the phone shell. */
    zelBridge: { exitTheApp(): void } & Partial<typeof deviceOperations>;
  }
}

// The shell may have added its own members before.
window.zelBridge = Object.assign(window.zelBridge ?? {}, { exitTheApp: () => phoneShell.plugins.app?.exit() });
