/**
 * An empty class that gives the global's `manageesDashboard` a type.
 */
export class ManageesDashboard {}

declare global {
  interface Zelto {
    manageesDashboard: ManageesDashboard;
  }
}
