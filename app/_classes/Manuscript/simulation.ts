/**
 * Plays what members do to their texts, against a small service that is late, breaks and loses answers. Chance decides,
 * and the same seed gives the same history. In the end each text has to be there once and whole.
 *
 * It runs with the unit tests. Whoever changes the rule in `Manuscript` puts the case in here first and sees it fail.
 */
import { patience } from "app/_helpers/patience";
import { ServiceError } from "app/_helpers/ServiceError";
import { Desk, type Kind, type World } from "./Desk";
import { Manuscript, newSheet, type Reading, readWords, type Saving, type Seen, type Sheet } from "./Manuscript";

interface Words {
  text: string;
  room: number;
  /** A value that the author never touches. What others have made of a public record's has to stay. */
  state: number;
}

interface Stored extends Words {
  id: number;
  author: number;
  isPublic: boolean;
  edit?: Words | undefined;
  edition?: number | undefined;
  created: number;
}

/** A text as its author knows it. */
interface Written {
  name: string;
  author: number;
  words: Words;
  /** Whether the author has ever asked to publish it, and whether that was confirmed. */
  isAsked: boolean;
  isConfirmed: boolean;
  /** The state that somebody else has given the record last. */
  state?: number;
  /** Where it is written, while a page has it. */
  desk?: Desk<Words> | undefined;
}

/** Mistakes that have lost or doubled texts. Each can be made again, to see that the simulation finds it. */
export type Mistake =
  | "an emptied editor is stored"
  | "a lost request is repeated at once"
  | "texts go out with whatever keys there are"
  | "an answer counts for the requests before it"
  | "a copied window takes the texts of a living one"
  | "no window hears of the others"
  | "a sure author publishes unread"
  | "an edit of another device counts as seen";

type Random = () => number;

/** Each text begins with its name. */
const nameIn = ({ text }: Words) => text.split(" ")[0];

/** The first values of similar seeds are similar, so they are mixed. */
function randomOf(seed: number): Random {
  let state = seed * 0x9e3779b1;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let value = Math.imul(state ^ (state >>> 15), state | 1);
    value ^= value + Math.imul(value ^ (value >>> 7), value | 61);
    return ((value ^ (value >>> 14)) >>> 0) / 2 ** 32;
  };
}

class Forgetful extends Manuscript<Words> {
  mistake?: Mistake | undefined;

  override failed(...told: Parameters<Manuscript<Words>["failed"]>): void {
    super.failed(...told);
    if (this.mistake === "a lost request is repeated at once" && told[1] !== "refused") this.forgetRequests();
  }

  forgetRequests(): void {
    const { sheet } = this;
    sheet.savings = sheet.savings.filter(({ isDone }) => isDone);
    sheet.lookAt = undefined;
  }

  override accepted(saving: Saving<Words>, id: number): void {
    if (this.mistake === "an answer counts for the requests before it") {
      saving.isCrossed = false;
    }
    super.accepted(saving, id);
  }

  override saw(...told: Parameters<Manuscript<Words>["saw"]>): void {
    const { sheet } = this;
    const { edition } = sheet;
    super.saw(...told);
    const isSameEdition = told[0].some((record) => record.id === sheet.id && record.edition === edition);
    if (isSameEdition && this.mistake === "an edit of another device counts as seen") sheet.isContested = false;
  }

  override publish(now: number, isSure?: boolean): void {
    super.publish(now, isSure);
    if (isSure && this.mistake === "a sure author publishes unread") this.sheet.lookAt = undefined;
  }
}

/** One page in one window, from its start to its end. */
class SimulatedPage {
  isAlive = true;
  /** The session whose keys the page sends. They change when it hears that its session has ended. */
  keys: number;
  readonly desks = new Map<string, Desk<Words>>();
  /** Lets the requests fail that have no answer yet. */
  readonly inFlight = new Set<(status: number) => void>();
  /** The states of records as they were read last. The next request to publish sends them. */
  readonly states = new WeakMap<Sheet<Words>, number>();
  /** Texts whose record had the edit of another device when it was read last. */
  readonly overEdits = new WeakSet<Sheet<Words>>();
  readonly world: World;

  constructor(
    readonly play: Simulation,
    readonly name: string,
    readonly member: number,
    readonly session: number,
  ) {
    this.keys = session;
    this.world = {
      now: () => play.now,
      later: (milliseconds, run) => play.later(milliseconds, () => this.isAlive && run()),
      speaker: () =>
        play.mistake === "texts go out with whatever keys there are" || this.keys === session ? member : 0,
      keep: (key, sheet) => this.isAlive && play.store(name, key, sheet),
      tellOthers: (id) => play.tellOthers(this, id),
    };
  }

  deskFor(key: string, sheet: Sheet<Words>, isTakenOver = false): Desk<Words> {
    const { kind, mistake } = this.play;
    const begun = isTakenOver ? Manuscript.takeOver(kind, sheet).sheet : sheet;
    const manuscript = new Forgetful(kind, begun);
    manuscript.mistake = mistake;
    if (isTakenOver && mistake === "a lost request is repeated at once") manuscript.forgetRequests();
    const desk = new Desk(this.kindOfPage(), key, manuscript, this.world);
    this.desks.set(key, desk);
    return desk;
  }

  /** Requests outlive their page, but no page hears an answer after its end. */
  private kindOfPage(): Kind<Words> {
    const { play } = this;
    const heard = <Answer>(answer: Promise<Answer>) =>
      new Promise<Answer>((resolve, reject) => {
        answer.then(
          (value) => this.isAlive && resolve(value),
          (failure) => this.isAlive && reject(failure),
        );
      });
    return {
      ...play.kind,
      firstAfter: 5000,
      thenEvery: 5000,
      send: (saving, sheet) => heard(play.request(this, saving, sheet)),
      read: (sheet) => heard(play.read(this, sheet)),
    };
  }
}

export class Simulation {
  now = 1_000_000;
  readonly kind: Reading<Words>;
  readonly texts: Written[] = [];
  readonly log: string[] = [];
  private readonly faults: string[] = [];
  /** Drafts that a window still shows, while their author has gone on with them in another one. */
  private readonly outdated: Written[] = [];
  /** Texts whose authors have agreed to replace whatever there is. */
  private readonly sure = new WeakSet<Sheet<Words>>();

  private readonly random: Random;
  private readonly events: { time: number; no: number; run: () => void }[] = [];
  private planned = 0;
  private readonly records: Stored[] = [];
  /** Texts by page and key, as a browser stores them. */
  private readonly shelf = new Map<string, { page: string; key: string; sheet: string }>();
  private readonly pages: SimulatedPage[] = [];
  private readonly sessions = new Map<number, number>();
  private session = 0;
  private names = 0;
  private begun = 0;
  private isCalm = false;
  /** Rooms in which a member may not write any more. */
  private readonly closed = new Set<string>();

  constructor(
    seed: number,
    readonly mistake?: Mistake | undefined,
  ) {
    this.random = randomOf(seed);
    this.kind = {
      textOf: ({ text }) => text,
      isSame: (one, other) => one.text === other.text && one.room === other.room,
      isEmpty: ({ text }) => text === "",
      goesOnAsEdit: seed % 2 === 0,
    };
  }

  private happens = (share: number) => this.random() < share;
  private oneOf = <Item>(items: readonly Item[]) => items[Math.floor(this.random() * items.length)] as Item;

  later(milliseconds: number, run: () => void): () => void {
    const event = { time: this.now + Math.max(0, milliseconds), no: ++this.planned, run };
    const place = this.events.findIndex(({ time }) => time > event.time);
    this.events.splice(place < 0 ? this.events.length : place, 0, event);
    return () => {
      const index = this.events.indexOf(event);
      if (index >= 0) this.events.splice(index, 1);
    };
  }

  private async pass(milliseconds: number): Promise<void> {
    const end = this.now + milliseconds;
    for (;;) {
      await new Promise((done) => setImmediate(done));
      const [event] = this.events;
      if (!event || event.time > end) break;
      this.events.shift();
      this.now = event.time;
      event.run();
    }
    this.now = end;
  }

  private note(text: string): void {
    this.log.push(`${((this.now - 1_000_000) / 1000).toFixed(1)} ${text}`);
  }

  // The service

  /** Carries a request out at some time, or never, and answers in some way, or never. */
  request(page: SimulatedPage, saving: Saving<Words>, sheet: Sheet<Words>): Promise<number> {
    const { id, isPublic } = sheet;
    const words = { ...saving.words };
    if (saving.isPublic) words.state = page.states.get(sheet) ?? words.state;
    page.states.delete(sheet);
    if (saving.isPublic && page.overEdits.has(sheet) && !this.sure.has(sheet))
      this.faults.push(`"${words.text}" was published over an edit that its author has not seen`);
    const { keys } = page;
    const what = `${saving.isPublic ? "publish" : "save"} "${words.text}" in ${words.room} as ${id ?? "new"}`;
    return new Promise((resolve, reject) => {
      let answered = false;
      const fail = (status: number) => {
        if (!answered) this.note(`${page.name}: ${what} failed by ${status}`);
        answered = true;
        reject(new ServiceError("failed", status));
      };
      const carryOut = () => {
        const outcome = this.carryOut(keys, id, isPublic, saving, words);
        this.note(`${page.name}: ${what} carried out: ${JSON.stringify(outcome)}`);
        return outcome;
      };
      const answer = () => {
        if (answered) return;
        const outcome = carryOut();
        if (outcome.status) {
          if (outcome.status === 401) this.endPageOf(page);
          fail(outcome.status);
        } else {
          answered = true;
          resolve(outcome.id);
        }
      };
      const chance = this.isCalm ? 1 : this.random();
      page.inFlight.add(fail);
      const delay = this.isCalm ? 50 : this.random() ** 3 * 9000;
      // The connection breaks, before or after the service has done its work, or it is silent.
      if (chance < 0.1) {
        this.later(delay, () => fail(0));
        if (this.happens(0.5)) this.later(this.random() * (patience - 1), carryOut);
      } else if (chance < 0.2) {
        this.later(delay, () => {
          fail(502);
          if (this.happens(0.5)) this.later(this.random() * 4900, carryOut);
        });
      } else {
        this.later(delay, answer);
        this.later(patience, () => fail(0));
      }
    });
  }

  private carryOut(
    session: number,
    id: number | undefined,
    isEdit: boolean,
    { isPublic }: Saving<Words>,
    words: Words,
  ): { id: number; status: number } {
    const author = this.sessions.get(session);
    const refused = (status: number) => ({ id: 0, status });
    if (author === undefined) return refused(401);
    if (this.closed.has(`${author} ${words.room}`)) return refused(405);
    if (id === undefined) {
      const record = { ...words, id: this.records.length + 1, author, isPublic, created: this.now };
      this.records.push({ ...record, edition: isPublic ? this.now : undefined });
      return { id: record.id, status: 0 };
    }
    const record = this.records[id - 1] as Stored;
    if (record.author !== author) return refused(405);
    if (isPublic) Object.assign(record, words, { isPublic, edit: undefined, edition: this.now });
    else if (!record.isPublic) Object.assign(record, words);
    else if (isEdit || this.kind.goesOnAsEdit) record.edit = words;
    else return refused(506);
    return { id, status: 0 };
  }

  read(page: SimulatedPage, sheet: Sheet<Words>): Promise<Seen[]> {
    const { id } = sheet;
    const { keys } = page;
    return new Promise((resolve, reject) => {
      const [there, back] = this.isCalm ? [20, 20] : [this.random() * 1000, this.random() * 1000];
      const isLost = !this.isCalm && this.happens(0.1);
      this.later(there, () => {
        const author = this.sessions.get(keys);
        const own = this.records.filter((record) => (id === undefined ? record.author === author : record.id === id));
        const record = own.find((one) => one.id === id);
        const isOverEdit = record?.isPublic && record.edit && nameIn(record.edit) !== nameIn(sheet.words);
        const seen = own.map(({ edit, text, isPublic, ...record }) => ({
          ...{ id: record.id, edition: record.edition, created: record.created, isPublic },
          text: (edit ?? { text }).text,
          // While an edit waits, a post comes with its text alone, and a comment with both.
          publicText: isPublic && !(edit && this.kind.goesOnAsEdit) ? text : undefined,
        }));
        this.later(back, () => {
          if (author === undefined) this.endPageOf(page);
          if (isLost || author === undefined) reject(new ServiceError("failed", isLost ? 0 : 401));
          else {
            if (record) page.states.set(sheet, record.state);
            page.overEdits[isOverEdit ? "add" : "delete"](sheet);
            resolve(seen);
          }
        });
      });
    });
  }

  // The browser

  store(page: string, key: string, sheet: Sheet<unknown> | undefined): void {
    const place = `${page} ${key}`;
    if (sheet) this.shelf.set(place, { page, key, sheet: JSON.stringify(sheet) });
    else this.shelf.delete(place);
  }

  tellOthers(page: SimulatedPage, id: number): void {
    if (this.mistake === "no window hears of the others") return;
    for (const other of this.pages) {
      if (other === page || !other.isAlive) continue;
      for (const { sheet, manuscript } of other.desks.values()) if (sheet.id === id) manuscript.hearOfOther();
    }
  }

  private startPage(): SimulatedPage {
    const member = this.sessions.get(this.session) as number;
    const page = new SimulatedPage(this, `page ${++this.names}`, member, this.session);
    this.pages.push(page);
    this.note(`${page.name} starts for ${member}`);
    this.later(500, () => page.isAlive && this.takeTexts(page));
    return page;
  }

  /** The page goes on with the texts of pages that have ended. */
  private takeTexts(page: SimulatedPage): void {
    const isLiving = (name: string) => this.pages.some((other) => other.isAlive && other.name === name);
    for (const [place, { page: former, key, sheet: text }] of [...this.shelf]) {
      const sheet = JSON.parse(text) as Sheet<Words>;
      const isTaken = isLiving(former) && this.mistake !== "a copied window takes the texts of a living one";
      if (former === page.name || isTaken || sheet.author !== page.member) continue;
      if (!isLiving(former)) this.shelf.delete(place);
      this.note(`${page.name} takes "${sheet.words.text}" of ${former}`);
      const desk = page.deskFor(key, sheet, true);
      const written = this.texts.find(({ name }) => name === key);
      if (written) written.desk = desk;
      desk.run();
    }
  }

  private endPageOf(page: SimulatedPage): void {
    if (!page.isAlive || page.keys !== page.session) return;
    page.keys = this.session;
    this.later(100, () => this.end(page));
  }

  /** A page ends. Browsers let it send its last words, unless they crash, and end its requests first when it reloads. */
  private end(page: SimulatedPage): void {
    if (!page.isAlive) return;
    const isCrash = this.happens(0.2);
    this.note(`${page.name} ${isCrash ? "crashes" : "ends"}`);
    if (!isCrash) {
      for (const desk of page.desks.values()) desk.saveAtOnce();
      if (this.happens(0.5)) for (const fail of page.inFlight) fail(0);
    }
    setImmediate(() => {
      page.isAlive = false;
    });
    for (const text of this.texts) if (page.desks.has(text.name)) text.desk = undefined;
    // The session may belong to somebody else by now.
    this.later(200, () => this.startPage());
  }

  private signIn(member: number): void {
    this.sessions.delete(this.session);
    this.session = ++this.names;
    this.sessions.set(this.session, member);
    this.note(`${member} signs in`);
  }

  // The members

  private begin(page: SimulatedPage): void {
    const name = `t${this.begun++}`;
    const words = { text: `${name} `, room: this.oneOf([1, 2]), state: 0 };
    const written: Written = { name, author: page.member, words, isAsked: false, isConfirmed: false };
    written.desk = page.deskFor(name, newSheet(page.member, { ...words, text: "" }));
    this.texts.push(written);
    this.note(`${page.name}: begins ${name}`);
    written.desk.type({ ...words });
  }

  private write(written: Written, desk: Desk<Words>): void {
    const { words } = written;
    // Sometimes only the room changes.
    if (this.happens(0.9)) words.text += this.oneOf([..."abcdefgh"]);
    if (this.happens(0.15)) words.room = this.oneOf([1, 2]);
    this.note(`${written.name}: types "${words.text}" in ${words.room}`);
    desk.type({ ...words });
  }

  private publish(written: Written, desk: Desk<Words>): void {
    written.isAsked = true;
    this.note(`${written.name}: publishes "${written.words.text}"`);
    const sent = { ...written.words };
    const isSure = this.kind.goesOnAsEdit && this.happens(0.3);
    this.sure[isSure ? "add" : "delete"](desk.sheet);
    desk.publish({ isSure }).then(
      (isPublished) => {
        this.note(`${written.name}: ${isPublished ? "is published" : "is contested"}`);
        if (isPublished && this.kind.isSame(sent, written.words)) written.isConfirmed = true;
        if (isPublished) desk.close();
      },
      () => this.note(`${written.name}: could not be published`),
    );
  }

  /** Opens a text again that is safe on the service. */
  private openAgain(page: SimulatedPage): void {
    const isWaiting = (name: string) => [...this.shelf.values()].some(({ key }) => key === name);
    const safe = this.texts.filter(({ author, name, desk }) => {
      return author === page.member && !isWaiting(name) && !desk?.sheet.isOpen;
    });
    const written = safe.length > 0 ? this.oneOf(safe) : undefined;
    const record = written && this.records.find(({ text }) => text.startsWith(`${written.name} `));
    // Another window may have left its words as the edit.
    if (!written || !record || record.edit?.text.startsWith(`${written.name} `) === false) return;
    const { id, isPublic, edition } = record;
    const { text, room, state } = record.edit ?? record;
    const words = { text, room, state };
    this.note(`${page.name}: opens "${words.text}" again`);
    if (words.text !== written.words.text) this.faults.push(`${written.name} was opened again as "${words.text}"`);
    const known = { id, isPublic, edition, savings: [readWords(words)] };
    written.desk = page.deskFor(written.name, newSheet(page.member, words, known));
    written.isConfirmed = false;
    if (isPublic && !record.edit && this.kind.goesOnAsEdit && this.happens(0.3)) this.leaveEdit(record);
  }

  /** Somebody else changes a published record, while no request of its author is under way. */
  private changeState(): void {
    const isWaiting = (name: string) => [...this.shelf.values()].some(({ key }) => key === name);
    const isQuiet = ({ name, desk }: Written) =>
      desk
        ? !desk.sheet.isToBePublic &&
          desk.sheet.lookAt === undefined &&
          desk.sheet.savings.every(({ isDone }) => isDone)
        : !isWaiting(name);
    const written = this.oneOf(this.texts);
    const record = this.records.find(({ text }) => text.startsWith(`${written?.name} `));
    if (!written || !record?.isPublic || !this.kind.goesOnAsEdit || !isQuiet(written)) return;
    record.state = this.planned;
    written.state = record.state;
    this.note(`${written.name}: gets the state ${record.state}`);
  }

  /** Goes on in this window with a draft that another one still shows. */
  private goOnElsewhere(page: SimulatedPage): void {
    const isShownElsewhere = ({ author, name, desk }: Written) =>
      author === page.member && desk?.sheet.isOpen && desk.manuscript.isDone && !page.desks.has(name);
    const former = this.texts.find(isShownElsewhere);
    const record = this.records.find(({ id }) => id === former?.desk?.id);
    if (!former || !record || record.isPublic) return;
    this.texts.splice(this.texts.indexOf(former), 1);
    this.outdated.push(former);
    const name = `t${this.begun++}`;
    const { text } = former.words;
    const known = { id: record.id, savings: [readWords({ ...former.words })] };
    const desk = page.deskFor(name, newSheet(page.member, { ...former.words }, known));
    const written = { ...former, name, desk, words: { ...former.words, text: `${name} ${text}` } };
    this.texts.push(written);
    this.note(`${page.name}: goes on with "${text}" as ${name}`);
    desk.type({ ...written.words });
  }

  /** The author has changed a published text at another device and left it as an edit, which this page does not show. */
  private leaveEdit(record: Stored): void {
    const { text, room, state } = record;
    record.edit = { text: `t${this.begun++} ${text}`, room, state };
    this.note(`another device leaves the edit "${record.edit.text}"`);
  }

  /** Goes on with the words that the first window still shows. */
  private goOnWithOutdated(page: SimulatedPage): void {
    const written = this.outdated.find(({ name, desk }) => desk && page.desks.get(name) === desk);
    const newer = this.texts.find(({ desk }) => desk && desk !== written?.desk && desk.id === written?.desk?.id);
    const isPublic = this.records.some((record) => record.id === written?.desk?.id && record.isPublic);
    if (!written?.desk || !newer?.desk?.manuscript.isDone || isPublic) return;
    this.outdated.splice(this.outdated.indexOf(written), 1);
    this.texts.push(written);
    written.words.text += "i";
    this.write(written, written.desk);
  }

  private act(): void {
    const pages = this.pages.filter(({ isAlive }) => isAlive);
    const page = pages.length > 0 ? this.oneOf(pages) : this.startPage();
    const open = this.texts.filter(({ name, desk }) => desk?.sheet.isOpen && page.desks.get(name) === desk);
    const written = open.length > 0 ? this.oneOf(open) : undefined;
    const chance = this.random();
    if (chance < 0.04) this.end(page);
    else if (chance < 0.06 && pages.length < 4) this.startPage();
    else if (chance < 0.08) this.signIn(this.oneOf([5, 6]));
    else if (chance < 0.09) this.closed.add(`${page.member} ${this.oneOf([1, 2])}`);
    else if (chance < 0.1) this.closed.clear();
    else if (chance < 0.14) this.goOnElsewhere(page);
    else if (chance < 0.2 && this.outdated.length > 0) this.goOnWithOutdated(page);
    else if (chance < 0.26) this.changeState();
    else if (!written?.desk) {
      if (this.happens(0.3)) this.openAgain(page);
      else this.begin(page);
    } else if (written.desk.sheet.isToBePublic) return;
    else if (chance < 0.75) this.write(written, written.desk);
    else if (chance < 0.88) this.publish(written, written.desk);
    else {
      this.note(`${written.name}: closes`);
      const { desk } = written;
      desk.close();
      if (this.mistake === "an emptied editor is stored") {
        desk.listener.failed = () => desk.type({ ...written.words, text: "" });
      }
    }
  }

  /** Plays a history, and returns what is wrong in the end. */
  async play(steps = 40): Promise<string[]> {
    this.signIn(5);
    this.startPage();
    for (let step = 0; step < steps; step++) {
      this.act();
      await this.pass(this.random() ** 2 * 8000);
    }
    this.isCalm = true;
    this.closed.clear();
    // Each member comes back once more, to a service that works.
    for (const member of [5, 6]) {
      await this.pass(2 * patience);
      for (const page of this.pages) page.isAlive = false;
      this.signIn(member);
      this.startPage();
    }
    await this.pass(3 * patience);
    return [...this.faults, ...this.texts.flatMap((written) => this.faultsOf(written))];
  }

  private faultsOf({ name, author, words, isAsked, isConfirmed, state }: Written): string[] {
    const isOwn = (version?: Words) => version?.text.startsWith(`${name} `) === true;
    // The edit of a published text may be another text, which was written in another window.
    const records = this.records.filter((record) => isOwn(record) || isOwn(record.edit));
    const waiting = [...this.shelf.values()].filter(({ key }) => key === name);
    const rests = waiting.map(({ sheet }) => JSON.parse(sheet) as Sheet<Words>).filter(({ isRefused }) => isRefused);
    if (records.length === 0 && rests.length === 1 && rests[0]?.words.text === words.text) return [];
    const [record] = records;
    const last: (Words & Partial<Stored>) | undefined = isOwn(record?.edit) ? record?.edit : record;
    const faults = [
      records.length !== 1 && `is there ${records.length} times`,
      record && record.author !== author && "belongs to somebody else",
      last && rests.length === 0 && last.text !== words.text && `says "${last.text}"`,
      last && rests.length === 0 && !last.edit && last.room !== words.room && `is in room ${last.room}`,
      record?.isPublic && isOwn(record) && !isAsked && "was published unasked",
      record && state !== undefined && record.state !== state && `has the state ${record.state} in place of ${state}`,
      record && isConfirmed && !record.isPublic && "is not public",
      waiting.length > rests.length && "still waits",
    ];
    return faults.filter(Boolean).map((fault) => `${name}, "${words.text}" in room ${words.room}, ${fault}`);
  }
}
