/**
 * Joins the application with the shell that it runs in. Created once by the start-up, before the store exists, so that
 * whatever a shell hands over already stands when the first screen is chosen.
 */
export class ZeltoNativeBridge {
  init(): void {}
}
