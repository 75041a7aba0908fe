// @vitest-environment jsdom
import Backbone from "backbone";
import { result } from "underscore";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { Collection, Model } from ".";

/**
 * Runs the extended models and collections against a stub of Backbone.ajax, so that no request
 * leaves and a test supplies the answer itself. A call such as fetch() reaches `sent`; `answer`
 * then runs the success callback of the latest request at once, so the request has to come first.
 * `loops` and `folders` are made anew before each test and hang on window.ZELTO, where records
 * meant for other collections end up.
 */
class Room extends Model {
  static {
    // A class field would be set only after the constructor of Model, which already looks for the
    // id among the attributes. On the prototype the name is there in time.
    Room.prototype.idAttribute = "loop_id";
  }
}

class Rooms extends Collection<Room> {
  static {
    Rooms.prototype.model = Room;
    // Being on the prototype, it can be covered by a property of one instance, as the "posts" case
    // does, without touching other Rooms.
    Rooms.prototype.resource = "loops";
  }
}

const sent = vi.fn();
let loops: Rooms;
let folders: Collection;

beforeEach(() => {
  loops = new Rooms();
  folders = new Collection();
  folders.resource = "folders";
  // `settings` has the method but is no Collection: an answer's "settings" handed to it would fail
  // the test.
  window.ZELTO = { loops, folders, settings: { apiSet: () => expect.fail("is no collection") } } as unknown as Zelto;
  // Forgets the calls of the previous test; else `lastCall` could still point to one of its
  // requests.
  sent.mockReset();
  vi.spyOn(Backbone, "ajax").mockImplementation(sent);
});

const answer = (content: unknown) => sent.mock.lastCall?.[0].success(content);

describe("an address", () => {
  // Properties may be values or functions. An offset of 0 is written out, and an empty `urlQuery`
  // still leaves its "?".
  it.each([
    [{}, "/loops"],
    [{ resource: () => "posts", pageLimit: 30, pageOffset: 0 }, "/posts?limit=30&offset=0"],
    [{ parentResource: "loops/12", pageLimit: 30, pageOffset: 60 }, "/loops/12/loops?limit=30&offset=60"],
    [{ urlQuery: "" }, "/loops?"],
    [{ urlQuery: () => "&q=a", pageLimit: 30, pageOffset: 0 }, "/loops?&q=a&limit=30&offset=0"],
  ])("of the collection %o is %s", (properties, address) => {
    expect(result(Object.assign(loops, properties), "url")).toBe(address);
  });

  it.each([
    [{}, {}, "/loops"],
    [{ loop_id: 7 }, {}, "/loops/7"],
    [{ loop_id: "a/b" }, { urlQuery: "x=1" }, "/loops/a%2Fb?x=1"],
    [{ loop_id: 7 }, { urlRoot: "/rooms/" }, "/rooms/7"],
  ])("of the record %o with %o is %s", (record, properties, address) => {
    // The list's query must not reach a record's address: url() cuts the list's address at "?" and
    // appends only the record's own query. The id "a/b" is encoded to stay one path segment.
    Object.assign(loops, { urlQuery: "q=a" });
    expect(Object.assign(loops.add(record), properties).url()).toBe(address);
  });

  it("needs to know where", () => {
    expect(() => result(new Collection(), "url")).toThrow('A "resource" property or function must be specified');
    expect(() => new Collection().parse({})).toThrow();
    expect(() => new Model().url()).toThrow();
  });
});

describe("an answer to a collection", () => {
  it("updates and adds by id, and removes nothing", () => {
    const [first] = [loops.add({ loop_id: 1, name: "a", unread: 2 }), loops.add({ loop_id: 3 })];
    const changed = vi.fn();
    first?.on("change:name", changed);
    const success = vi.fn();
    const synced = vi.fn();
    loops.on("sync", synced).fetch({ success });
    // Records may come keyed instead of listed. The id "1" finds the record with the number 1, y
    // and z are added behind 1 and 3, and 3 stays although the answer lacks it.
    const content = { t: 5, loops: { x: { loop_id: "1", name: "b" }, y: { loop_id: 2 }, z: { name: "no id" } } };
    answer(content);
    expect(loops.map((room) => room.get("name"))).toEqual(["b", undefined, undefined, "no id"]);
    expect(first?.get("unread")).toBe(2);
    expect(changed).toHaveBeenCalledOnce();
    expect(success).toHaveBeenCalledWith(loops, content, expect.anything());
    expect(success).toHaveBeenCalledBefore(synced);
  });

  it("shares what it brings for others, but not what bears the caller's own name", () => {
    // This collection is not on window.ZELTO but bears the same resource name as `loops`. Its
    // answer's "loops" therefore stay with it, while folder 9 goes to `folders`.
    const others = new Rooms();
    others.fetch();
    answer({
      loops: [{ loop_id: 1 }],
      folders: [{ id: 9 }],
      settings: [{ id: 1 }],
      search_total: 4,
      posts: [{ id: 1 }],
    });
    expect([others.length, loops.length, folders.pluck("id")]).toEqual([1, 0, [9]]);
  });

  it("that fails reaches the caller alone", () => {
    const [error, heard] = [vi.fn(), vi.fn()];
    loops.on("error", heard).fetch({ error });
    // The callback gets the request's own three arguments, and no "error" event follows on the
    // collection.
    sent.mock.lastCall?.[0].error({ status: 500 }, "error", "Oops");
    expect(error).toHaveBeenCalledWith({ status: 500 }, "error", "Oops");
    expect(heard).not.toHaveBeenCalled();
  });
});

describe("an answer to a record", () => {
  it("is the record itself, unless it carries several kinds", () => {
    const room = loops.add({ loop_id: 1 });
    room.fetch();
    answer({ name: "a", folders: [{ id: 1 }] });
    expect(room.attributes).toEqual({ loop_id: 1, name: "a", folders: [{ id: 1 }] });
    room.fetch();
    // With "t" present, parse() takes the first entry under the collection's resource name. Loop 2
    // and the folder are dropped, so the lengths stay 1 and 0.
    answer({
      t: 1,
      loops: [
        { loop_id: 1, name: "b" },
        { loop_id: 2, name: "c" },
      ],
      folders: [{ id: 2 }],
    });
    expect([room.get("name"), loops.length, folders.length]).toEqual(["b", 1, 0]);
  });

  it("updates the collections, but not a record outside of them", () => {
    const alone = new Room({ loop_id: 1 });
    // Without a collection there is no other source for the address, and url() would throw.
    alone.urlRoot = "/loops";
    alone.fetch();
    answer({ t: 1, loops: [{ loop_id: 1, name: "b" }] });
    // For a record without a collection, parse() shares the answer and returns an empty object, so
    // its own attributes stay as they were.
    expect([alone.attributes, loops.get(1).get("name")]).toEqual([{ loop_id: 1 }, "b"]);
  });
});

describe("creating a record", () => {
  it("takes back its id and nothing else", () => {
    const room = loops.add({ name: "a" });
    const [callback, success] = [vi.fn(), vi.fn()];
    room.saveNewGetId(callback, { success });
    expect(sent.mock.lastCall?.[0]).toMatchObject({ type: "POST", url: "/loops", data: '{"name":"a"}' });
    answer({ loop_id: 8, name: "from the service" });
    // The id is stored under both `idAttribute` and "id"; the name from the answer is ignored.
    expect(room.attributes).toEqual({ loop_id: 8, id: 8, name: "a" });
    expect(callback).toHaveBeenCalledWith(room);
    expect(success).toHaveBeenCalledWith();
  });

  it("leaves it new when it fails", () => {
    const room = loops.add({ name: "a" });
    const [callback, error] = [vi.fn(), vi.fn()];
    room.saveNewGetId(callback, { error });
    // Only the success handler sets an id, so after a failure the record still counts as new.
    sent.mock.lastCall?.[0].error({ status: 0 }, "error", "");
    expect([room.isNew(), callback.mock.calls.length, error.mock.calls.length]).toEqual([true, 0, 1]);
  });
});

it("starts a collection anew in one go", () => {
  loops.add([{ loop_id: 1 }, { loop_id: 2 }]);
  const heard = vi.fn();
  loops.on("all", heard);
  expect(loops.reset({ a: { loop_id: 3 } }, { init: true })).toBe(loops);
  // Listening to "all" shows that replacing the records raises a single "reset", with no "add" or
  // "remove" beside it.
  expect([loops.pluck("loop_id"), heard.mock.calls.map(([name]) => name)]).toEqual([[3], ["reset"]]);
  expect(loops.reset().length).toBe(0);
});

describe("flags", () => {
  const flagged = () => loops.filterWhere({ filter: 1 }).map((room) => room.id);

  beforeEach(() => {
    // The kinds become the strings "1", "0" and "1", while the questions below use numbers.
    loops.reset([1, 2, 3].map((loop_id) => ({ loop_id, kind: String(loop_id % 2), filter: false })));
  });

  it("pass from one set of records to the next", () => {
    expect(loops.fieldSet("filter", [1, 2], { existingArray: true })).toEqual([1, 2]);
    // Record 2 keeps the flag, 1 loses it, and 4 is added with it. Only 4 is returned.
    expect(loops.fieldSet("filter", [{ loop_id: 2 }, { loop_id: 4 }])).toEqual([4]);
    expect(flagged()).toEqual([2, 4]);
    // With `takeover` false the former flags on 2 and 4 stay.
    loops.fieldSet("filter", [1], { existingArray: true, takeover: false });
    expect(flagged()).toEqual([1, 2, 4]);
    loops.filterNone();
    expect(flagged()).toEqual([]);
  });

  it("show what matches, and go on with the same question", () => {
    const heard = vi.fn();
    loops.on("filter:reset filter:add", heard);
    expect(loops.filterSetWhere({ kind: 1 })).toBe(2);
    // Without a question the former one, kind 1, applies to the added records: 5 matches, 6 does
    // not, and both join the collection.
    expect(
      loops.filterSetWhere(undefined, [
        { loop_id: 5, kind: 1 },
        { loop_id: 6, kind: 0 },
      ]),
    ).toBe(1);
    // Each event carries one argument, a list of ids: first 1 and 3, then only the added 5.
    expect([flagged(), loops.length, heard.mock.calls]).toEqual([[1, 3, 5], 5, [[[1, 3]], [[5]]]]);
  });
});
