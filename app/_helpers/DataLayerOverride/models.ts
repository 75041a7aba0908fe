import { Model } from "backbone";
import { result } from "underscore";
import { recordsIn, shareAnswer } from "./answers";
import { resourceOf } from "./collections";

interface CreateOptions {
  success?: () => void;
  error?: (request: JQueryXHR, status: string, error: string) => void;
}

declare module "backbone" {
  // biome-ignore lint/suspicious/noExplicitAny: parameters must be those of the class that this adds to
  interface Model<T extends ObjectHash = any, S = ModelSetOptions, E = any> {
    /** The query of the requests for a single record. */
    urlQuery?: string | (() => string);
    /** Creates the record on the service and takes only the new id from the answer. */
    saveNewGetId(callback?: (this: this, model: this) => void, options?: CreateOptions): JQueryXHR;
  }
}

const additions = {
  url(this: Model): string {
    const address: string | undefined = result(this, "urlRoot") || result(this.collection, "url");
    if (!address) throw new Error("A record needs a collection or an address of its own");
    // The query of a list's address does not concern a single record.
    const path = address.replace(/\?.*/s, "");
    if (this.isNew()) return path;
    const query = this.urlQuery === undefined ? "" : `?${result(this, "urlQuery")}`;
    return `${path.replace(/\/?$/, "/")}${encodeURIComponent(this.id)}${query}`;
  },

  /** The field "t" marks an answer that carries several kinds of records; any other is the record itself. */
  parse(this: Model, answer: unknown, options: object = {}): unknown {
    if (typeof answer !== "object" || answer === null || !("t" in answer)) return answer;
    if (this.collection) return recordsIn((answer as Record<string, unknown>)[resourceOf(this.collection)])[0];
    shareAnswer(answer, options);
    return {};
  },

  saveNewGetId(this: Model, callback?: (model: Model) => void, options: CreateOptions = {}): JQueryXHR {
    return this.sync("create", this, {
      ...options,
      success: (answer: Record<string, unknown> | null) => {
        const id = answer?.[this.idAttribute];
        if (id !== undefined) this.set(this.idAttribute, id);
        this.set("id", id);
        callback?.call(this, this);
        options.success?.();
      },
    });
  },
};

Object.assign(Model.prototype, additions);
