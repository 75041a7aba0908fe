import { looselyEqual } from "app/_helpers/looselyEqual";
import { Collection, type CollectionFetchOptions, type Model } from "backbone";
import { result } from "underscore";
import { recordsIn, shareAnswer } from "./answers";

type Id = string | number;
type Criteria = Record<string, unknown>;

interface SetOptions {
  silent?: boolean;
  /** Set when the records have been taken out of their answer already. */
  parsed?: boolean;
}

interface FlagOptions extends SetOptions {
  /** The items are ids, not records. */
  existingArray?: boolean;
  /** False: records that have the flag already keep it. */
  takeover?: boolean;
}

declare module "backbone" {
  interface Collection<TModel extends Model = Model> {
    /** The service's name for the records, such as "loops". */
    resource: string | (() => string);
    /** Comes before the resource in the address: "loops/12". */
    parentResource?: string;
    /** The query of the list's requests. It is sent also when it is empty. */
    urlQuery?: string | (() => string);
    pageLimit?: number;
    /** Requests ask for pages only when this is set. */
    pageOffset?: number;
    /** The criteria of the last `filterSetWhere`. */
    lastFilter: Criteria;

    /** Takes records, or a whole answer, into the collection: by id, and nothing is ever removed. */
    apiSet(records: unknown, options?: SetOptions): void;
    reset(records?: unknown, options?: { silent?: boolean; init?: boolean }): this;
    /** Gives the flag to the items and takes it from all others. Returns the ids that did not have it. */
    fieldSet(field: string, items: unknown[], options?: FlagOptions): Id[];
    filterWhere(criteria: Criteria): TModel[];
    /** Flags the matching records as `filter` and returns their number. Without criteria the last ones apply. */
    filterSetWhere(criteria?: Criteria, records?: unknown, options?: FlagOptions): number;
    filterNone(): void;
  }
}

type Records = Collection<Model<Record<string, unknown>>>;

export function resourceOf(collection: Collection): string {
  const resource = result(collection, "resource");
  if (!resource) throw new Error('A "resource" property or function must be specified');
  return resource;
}

const idOf = (collection: Records): string => collection.model.prototype.idAttribute;

const fits = (record: Criteria, criteria: Criteria) =>
  Object.entries(criteria).every(([name, value]) => looselyEqual(record[name], value));

const frameworkReset = Collection.prototype.reset as (this: Records, models: object[], options?: object) => void;

const additions = {
  lastFilter: {},

  url(this: Records): string {
    const path = [this.parentResource, resourceOf(this)].filter(Boolean).join("/");
    const query = [
      this.urlQuery === undefined ? undefined : result(this, "urlQuery"),
      this.pageOffset === undefined ? undefined : `limit=${this.pageLimit}&offset=${this.pageOffset}`,
    ].filter((part) => part !== undefined);
    return `/${path}${query.length > 0 ? "?" : ""}${query.join("&")}`;
  },

  parse(this: Records, answer: unknown, options: object = {}): unknown {
    const resource = resourceOf(this);
    shareAnswer(answer, options, resource);
    return (answer as Criteria | null)?.[resource] ?? [];
  },

  apiSet(this: Records, records: unknown, options: SetOptions = {}): void {
    for (const record of recordsIn(options.parsed ? records : this.parse(records, options))) {
      const known = this.get(record[idOf(this)] as Id);
      if (known) {
        known.set(record, options);
      } else {
        const Record = this.model as new (record: object, options: object) => Model;
        this.add(new Record(record, { ...options, parse: true, collection: this }), {
          ...options,
          parse: false,
        } as object);
      }
    }
  },

  /** An answer adds and updates records, and removes none. A screen that needs a clean list calls `reset` before. */
  fetch(this: Records, given: CollectionFetchOptions = {}): JQueryXHR {
    const options = {
      ...given,
      parse: true,
      success: (answer: unknown) => {
        this.apiSet(answer, options);
        given.success?.call(given.context, this, answer, options);
        this.trigger("sync", this, answer, options);
      },
    };
    return this.sync("read", this, options);
  },

  reset(this: Records, records?: unknown, options?: object): Records {
    frameworkReset.call(this, recordsIn(records), options);
    return this;
  },

  fieldSet(this: Records, field: string, items: unknown[], options: FlagOptions = {}): Id[] {
    const idAttribute = idOf(this);
    const updates = items.map((item) =>
      options.existingArray ? { [idAttribute]: item, [field]: 1 } : Object.assign(item as Criteria, { [field]: 1 }),
    );
    const ids = updates.map((update) => update[idAttribute] as Id);
    let fresh = ids;
    if (options.takeover !== false) {
      const flagged = this.models.filter((model) => looselyEqual(model.get(field), 1)).map((model) => model.id);
      const isIn = (list: Id[], id: Id) => list.some((each) => looselyEqual(each, id));
      fresh = ids.filter((id) => !isIn(flagged, id));
      for (const id of flagged) if (!isIn(ids, id)) updates.push({ [idAttribute]: id, [field]: 0 });
    }
    this.apiSet(updates, { ...options, parsed: true });
    return fresh;
  },

  filterWhere(this: Records, criteria: Criteria): Model[] {
    return this.models.filter((model) => fits(model.attributes, criteria));
  },

  filterSetWhere(this: Records, criteria = this.lastFilter, records?: unknown, given: FlagOptions = {}): number {
    const isNew = criteria !== this.lastFilter;
    const options = { takeover: isNew, ...given };
    let matching: unknown[];
    if (records) {
      const all = recordsIn(records);
      matching = all.filter((record) => fits(record, criteria));
      const others = all.filter((record) => !matching.includes(record));
      this.apiSet(others, { ...options, silent: true, parsed: true });
    } else {
      options.existingArray = true;
      matching = this.filterWhere(isNew ? criteria : { ...criteria, filter: false }).map((model) => model.id);
    }
    const fresh = this.fieldSet("filter", matching, options);
    if (isNew) this.trigger("filter:reset", fresh);
    else if (fresh.length > 0) this.trigger("filter:add", fresh);
    this.lastFilter = criteria;
    return matching.length;
  },

  filterNone(this: Records): void {
    for (const model of this.models) if (model.get("filter")) model.set("filter", false);
  },
};

Object.assign(Collection.prototype, additions);
