import { phoneShell } from "app/_helpers/phoneShell";
import type * as deviceOperations from "./deviceOperations";

declare global {
  interface Window {
    /** What the application asks of the phone; the device operations are there in the phone shell alone. */
    zelBridge: { exitTheApp(): void } & Partial<typeof deviceOperations>;
  }
}

// The shell may have put members of its own there before.
window.zelBridge = Object.assign(window.zelBridge ?? {}, { exitTheApp: () => phoneShell.plugins.app?.exit() });
