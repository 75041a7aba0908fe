import { Collection } from "app/_helpers/DataLayerOverride";
import { result } from "underscore";

/** Holds one record as the service sends it, instead of models. */
export abstract class DataHolder<Data> extends Collection {
  data: Partial<Data> = {};

  /** Draws the screen that shows the data. */
  protected draw(): void {}

  override parse(answer: Record<string, unknown>): never[] {
    this.reset(answer[result(this, "resource")]);
    return [];
  }

  // biome-ignore lint/suspicious/noExplicitAny: the framework gives a list here, and nobody reads it
  override reset(data: unknown = {}): any {
    this.data = data as Partial<Data>;
    this.draw();
  }
}
