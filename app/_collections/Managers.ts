import { Collection } from "app/_helpers/DataLayerOverride";

/** The members whom the signed-in member may act as. */
export class Managers extends Collection {}

declare global {
  interface Zelto {
    managers: Managers;
  }
}
