import { patience } from "app/_helpers/patience";

/** A request to save a text. The service may have its words, unless it was refused. */
export interface Saving<Words> {
  words: Words;
  /** Whether it asks the service to show the words to others. */
  isPublic: boolean;
  /** Whether it makes a new record. */
  isNew: boolean;
  asked: number;
  /** Whether the service has carried it out. */
  isDone?: boolean;
  /** Until when the service may still carry it out. Missing while an answer is expected. */
  until?: number;
  /** Whether another request was under way at the same time, so that nobody knows which came last. */
  isCrossed?: boolean;
}

/** All that is known of a text. It is stored after each event, so that another page can go on with it. */
export interface Sheet<Words> {
  /** The member who writes the text. Nobody else's session may send it. */
  author: number;
  /** The words as they were typed last. */
  words: Words;
  /** Whether an editor shows the text. */
  isOpen: boolean;
  /** Whether the author has asked to publish the text, and the service has not done so yet. */
  isToBePublic: boolean;
  /** Whether the service refuses the text. It rests until its author does something. */
  isRefused: boolean;
  /** Whether a record is needed even for no words, because files are added to it. */
  needsRecord?: boolean;
  /** The record on the service. */
  id?: number | undefined;
  /** Whether others can read a version of the record. */
  isPublic: boolean;
  /** When the version that others read was published, as far as the author knows. */
  edition?: number | undefined;
  /** Texts that were sent to be published since `edition`. */
  published: string[];
  /** Requests whose words the service may have, the oldest first. One that is done stands alone: the service has it. */
  savings: Saving<Words>[];
  /** Set when the record has to be read before anything else is sent. */
  lookAt?: number | undefined;
  /** No request is repeated before this time. */
  retryAt: number;
  /** Whether the record was read because the service had refused the last request. */
  isDoubted?: boolean;
  /** Whether an earlier page wrote the text, and the record was not read since. */
  isTakenOver?: boolean;
  /** Whether another window has saved the draft, and it was not read since. */
  isSavedElsewhere?: boolean;
  /** Whether that page ended while it was publishing the text. */
  wasPublishing?: boolean;
  /** Whether the words that stand here turned out to be published, although nobody told their author. */
  isFoundPublished?: boolean;
  /** Whether others read a text by now that the author has not seen. The author is asked before it is replaced. */
  isContested?: boolean;
  /** Whether the author has agreed to replace whatever others read when the record is looked at next. */
  isSure?: boolean;
  /** What the author has found when the text was opened. Only `Kind.send` reads it. */
  found?: Record<string, string> | undefined;
  /** The names of values that the author has changed since, in any request. Only `Kind.send` reads it. */
  changed?: string[];
}

/** A record as the service has it. Texts are without markup. */
export interface Seen {
  id: number;
  /** The text with which its author goes on: that of an edit, if one waits. */
  text: string;
  isPublic: boolean;
  /** The text that others read, if it is known. */
  publicText?: string | undefined;
  edition?: number | undefined;
  /** When it was made, by this device's clock. */
  created: number;
}

/** How the words of one kind of text are compared. */
export interface Reading<Words> {
  /** The words without markup, as in `Seen`. */
  textOf(words: Words): string;
  /** Whether a record with the first words needs no update to get the second ones. */
  isSame(one: Words, other: Words): boolean;
  /** Whether the words are not worth a new record. */
  isEmpty(words: Words): boolean;
  /** Whether a draft that was published elsewhere goes on as an edit. Otherwise the text gets a record of its own. */
  goesOnAsEdit: boolean;
}

export type Step<Words> =
  { do: "rest" } | { do: "wait"; until: number } | { do: "look" } | { do: "send"; saving: Saving<Words> };

/** Why a request failed: no answer came, the server was broken, the service refused it, or the session has ended. */
export type Failure = "lost" | "broken" | "refused" | "signed out";

/** Milliseconds after which a request that a broken server has answered is not carried out any more. */
const settlesAfter = 5000;
const lookEvery = 5000;
const retryAfter = 5000;

const rest = { do: "rest" } as const;

/** A sheet for a text that is begun now, or for a record that is opened now. */
export const newSheet = <Words>(author: number, words: Words, known: Partial<Sheet<Words>> = {}): Sheet<Words> => ({
  ...{ author, words, isOpen: true, isToBePublic: false, isRefused: false, isPublic: false },
  ...{ published: [], savings: [], retryAt: 0 },
  ...known,
});

/** The entry in `savings` for words that were read from the service. */
export const readWords = <Words>(words: Words): Saving<Words> => ({
  ...{ words, isPublic: false, isNew: false, asked: 0, isDone: true },
});

const isOpenAt = ({ isDone, until = Number.POSITIVE_INFINITY }: Saving<unknown>, time: number) =>
  !isDone && time < until;

/**
 * Decides what becomes of a text that somebody writes. It follows one rule: a request without an answer may still be
 * carried out, until its time is over. Before that no second record is made, and no text is forgotten.
 *
 * It knows neither page nor network. It is told of each event, and `next` says what to do.
 */
export class Manuscript<Words> {
  readonly sheet: Sheet<Words>;
  private readonly reading: Reading<Words>;

  constructor(reading: Reading<Words>, sheet: Sheet<Words>) {
    this.reading = reading;
    this.sheet = sheet;
  }

  /** Goes on with a text that an earlier page has left. What became of its requests is unknown. */
  static takeOver<Words>(reading: Reading<Words>, sheet: Sheet<Words>): Manuscript<Words> {
    for (const saving of sheet.savings) if (!saving.isDone) saving.until ??= saving.asked + patience;
    const isKnown = sheet.id !== undefined || sheet.savings.length > 0;
    return new Manuscript(reading, {
      ...sheet,
      ...{ retryAt: 0, isContested: false, isDoubted: false, isTakenOver: isKnown },
      lookAt: isKnown ? 0 : undefined,
      // If it was not published after all, its author sees it again, and has to ask once more.
      ...{ isToBePublic: false, wasPublishing: isKnown && (sheet.isToBePublic || sheet.wasPublishing === true) },
    });
  }

  // What it is told

  type(words: Words): void {
    const { sheet } = this;
    if (!this.reading.isSame(sheet.words, words)) {
      this.tryAgain();
      sheet.isFoundPublished = false;
    }
    sheet.words = words;
  }

  /**
   * The record is read first: what its author has not touched has to stay as others have made it. With `isSure` the
   * author has agreed to replace what others have published meanwhile.
   */
  publish(now: number, isSure = false): void {
    const { sheet } = this;
    this.tryAgain();
    Object.assign(sheet, { isToBePublic: true, isContested: false, isSure, retryAt: 0 });
    if (sheet.id !== undefined && (!sheet.isPublic || this.reading.goesOnAsEdit)) sheet.lookAt = now;
  }

  /** The author goes on writing a text that could not be published. */
  writeOn(): void {
    Object.assign(this.sheet, { isToBePublic: false, isContested: false, isSure: false });
  }

  /** A text that the service has refused is sent once more. */
  tryAgain(): void {
    Object.assign(this.sheet, { isRefused: false, isDoubted: false });
  }

  needRecord(): void {
    this.tryAgain();
    this.sheet.needsRecord = true;
  }

  open(): void {
    this.sheet.isOpen = true;
  }

  close(): void {
    this.sheet.isOpen = false;
  }

  /** Another window of the author saves the same record. What others can read already has its own rules. */
  hearOfOther(): void {
    if (!this.sheet.isPublic) this.sheet.isSavedElsewhere = true;
  }

  sending(saving: Saving<Words>): void {
    const { savings, published } = this.sheet;
    for (const other of savings) {
      if (!isOpenAt(other, saving.asked)) continue;
      other.isCrossed = true;
      saving.isCrossed = true;
    }
    savings.push(saving);
    if (saving.isPublic) published.push(this.reading.textOf(saving.words));
  }

  accepted(saving: Saving<Words>, id: number): void {
    const { sheet, reading } = this;
    saving.isDone = true;
    sheet.id = id;
    sheet.isDoubted = false;
    sheet.retryAt = 0;
    if (saving.isPublic) {
      sheet.isPublic = true;
      if (reading.isSame(saving.words, sheet.words)) sheet.isToBePublic = false;
      else if (reading.goesOnAsEdit) sheet.lookAt = 0;
    }
    if (!saving.isCrossed) sheet.savings = [saving];
  }

  failed(saving: Saving<Words>, failure: Failure, now: number): void {
    const { sheet } = this;
    sheet.retryAt = now + retryAfter;
    if (failure === "lost" || failure === "broken") {
      saving.until = failure === "lost" ? saving.asked + patience : now + settlesAfter;
      // Nobody knows whether there is a record, or whether others read it.
      if (saving.isNew || saving.isPublic) sheet.lookAt = now;
      return;
    }
    sheet.savings = sheet.savings.filter((other) => other !== saving);
    if (failure === "signed out") return;
    if (saving.isNew || sheet.isDoubted) {
      sheet.isRefused = true;
      return;
    }
    // The record may have been published or deleted elsewhere.
    Object.assign(sheet, { isDoubted: true, lookAt: now, retryAt: now });
  }

  /** The record could not be read. */
  sawNothing(now: number): void {
    this.sheet.lookAt = now + lookEvery;
  }

  /**
   * The author's newest records, or only the text's own one if its id is known. `asked` is the time of the question:
   * later requests may be missing in the answer.
   */
  saw(records: Seen[], asked: number, now: number): void {
    const { sheet } = this;
    const isUnanswered = sheet.savings.some((saving) => saving.isPublic && !saving.isDone);
    const isAsked = sheet.isToBePublic || sheet.wasPublishing === true || isUnanswered;
    if (sheet.id === undefined && !this.recognise(records, asked, now)) return;
    sheet.lookAt = undefined;
    const record = records.find(({ id }) => id === sheet.id);
    if (record) this.compare(record, isAsked, asked, now);
    else if (this.hasNews) this.beginAnew();
    else this.settle();
  }

  /** Looks for the record that a request without an answer may have made. */
  private recognise(records: Seen[], asked: number, now: number): boolean {
    const { sheet } = this;
    const creation = sheet.savings.find(({ isNew }) => isNew);
    const text = creation && this.reading.textOf(creation.words);
    const found = records.find(
      (one) => creation && text && one.created >= creation.asked && [one.text, one.publicText].includes(text),
    );
    if (found && creation) {
      sheet.id = found.id;
      creation.isDone = true;
      return true;
    }
    if (creation && isOpenAt(creation, asked)) sheet.lookAt = now + lookEvery;
    else this.beginAnew();
    return false;
  }

  /** `isAsked` says whether the author has asked to publish the text, without an answer. */
  private compare(record: Seen, isAsked: boolean, asked: number, now: number): void {
    const { sheet, reading, hasNews } = this;
    const isOver = !sheet.savings.some((saving) => isOpenAt(saving, asked));
    const { publicText } = record;
    const isOwnEdition = publicText !== undefined && sheet.published.includes(publicText);
    const isPublishedElsewhere = record.isPublic && !sheet.isPublic && !isOwnEdition;
    const text = reading.textOf(sheet.words);
    // The text alone does not tell a change of other values, such as a date, from what was published before.
    const isNow = ({ words }: Saving<Words>) => reading.isSame(words, sheet.words);
    const wasThere = sheet.savings.some(
      (one) => (one.isDone || one.isPublic) && !isNow(one) && reading.textOf(one.words) === text,
    );
    const isSent = !wasThere && sheet.savings.some((one) => one.isPublic && isNow(one));
    if (isOwnEdition) sheet.edition = record.edition;

    if (publicText === text && (isPublishedElsewhere || (isOwnEdition && isAsked && isSent))) {
      Object.assign(sheet, { isPublic: true, isToBePublic: false, edition: record.edition, isFoundPublished: true });
      if (sheet.isTakenOver) sheet.isOpen = false;
      const older = sheet.savings.findLast(({ words }) => reading.textOf(words) === record.text);
      this.settle(isOver);
      // An older request came last and waits as an edit. Publishing the words once more takes it away.
      if (isOver && record.text !== text && older) Object.assign(sheet, { isToBePublic: true, savings: [older] });
      return;
    }
    if (isPublishedElsewhere && !reading.goesOnAsEdit) {
      sheet.isFoundPublished = !hasNews;
      if (hasNews) this.beginAnew();
      else this.settle();
      return;
    }
    sheet.isPublic = record.isPublic;
    if (sheet.wasPublishing && !isOver && !sheet.isToBePublic) {
      sheet.lookAt = now + lookEvery;
      return;
    }
    const matching = sheet.savings.filter(({ words }) => reading.textOf(words) === record.text);
    if (matching.length === 0 && (sheet.isTakenOver || sheet.isSavedElsewhere) && !record.isPublic) {
      // The draft has gone on elsewhere.
      if (hasNews) this.beginAnew();
      else this.settle();
      return;
    }
    Object.assign(sheet, { isTakenOver: false, isSavedElsewhere: false, wasPublishing: false });
    // Another window or device has left an edit that this one does not show.
    const isEditUnseen = record.isPublic && record.publicText === undefined && matching.length === 0;
    if (sheet.isToBePublic && reading.goesOnAsEdit && (record.edition !== sheet.edition || isEditUnseen)) {
      if (sheet.isSure) sheet.edition = record.edition;
      else sheet.isContested = true;
    }
    sheet.isSure = false;
    if (isOver) this.takeStock(matching, hasNews);
  }

  /** No request is open any more: the service has one of the matching words, or somebody else's. */
  private takeStock(matching: Saving<Words>[], hadNews: boolean): void {
    const { sheet, reading } = this;
    sheet.published = [];
    const last = matching.at(-1);
    if (!last && !hadNews) {
      this.settle();
      return;
    }
    const isClear = last && matching.every(({ words }) => reading.isSame(words, last.words));
    if (isClear) last.isDone = true;
    const newest = sheet.savings.findLast(({ isDone }) => isDone);
    // An older request came last. What others were to read has to be published once more.
    if (!hadNews && newest?.isPublic && newest !== last) sheet.isToBePublic = true;
    // If it is unclear which one it was, the next page still has to know the text by its words.
    sheet.savings = isClear ? [last] : matching.map(({ words }) => ({ ...readWords(words), isDone: false, until: 0 }));
  }

  /** The service has what it should have, whether or not these are the words typed here. */
  private settle(isOver = true): void {
    const { sheet, reading } = this;
    Object.assign(sheet, { isTakenOver: false, isSavedElsewhere: false, wasPublishing: false });
    const own = sheet.savings.findLast(({ words }) => reading.isSame(words, sheet.words));
    const done = own ?? { ...readWords(sheet.words), isPublic: sheet.isPublic };
    // If others could read the same words before, the request may still be on its way.
    if (own && !own.isDone && !isOver) sheet.savings.splice(sheet.savings.indexOf(own), 0, { ...own });
    done.isDone = true;
    if (isOver) sheet.savings = [done];
    else if (!own) sheet.savings.push(done);
  }

  /** The text gets a record of its own. */
  private beginAnew(): void {
    const unknown = { id: undefined, isPublic: false, edition: undefined, published: [], savings: [] };
    const now = { lookAt: undefined, isTakenOver: false, isSavedElsewhere: false, wasPublishing: false, retryAt: 0 };
    Object.assign(this.sheet, unknown, now);
  }

  // What it says

  /** Whether the service has to be told something. */
  get hasNews(): boolean {
    const { words, isToBePublic, savings, id, needsRecord = false } = this.sheet;
    if (isToBePublic) return true;
    const last = savings.findLast(({ isDone }) => isDone);
    if (last) return !this.reading.isSame(last.words, words);
    return id !== undefined || savings.length > 0 || needsRecord || !this.reading.isEmpty(words);
  }

  /** Whether the service has the text, and nothing can change that any more. The text can be forgotten. */
  get isDone(): boolean {
    const { savings, lookAt } = this.sheet;
    return !this.hasNews && lookAt === undefined && savings.every(({ isDone }) => isDone) && savings.length <= 1;
  }

  /**
   * What to do now. `speaker` is the member in whose name requests go out. With `isLastChance` the page may end before
   * any answer arrives.
   */
  next(now: number, speaker: number, isLastChance = false): Step<Words> {
    const { sheet } = this;
    const { savings, lookAt, id } = sheet;
    if (speaker !== sheet.author || sheet.isRefused || sheet.isContested) return rest;
    const expected = savings.findLast(({ isDone, until }) => !isDone && until === undefined);
    if (expected) {
      // Only a record that is known can be updated before the answer is there.
      const isOvertaken = isLastChance && id !== undefined && lookAt === undefined && !expected.isPublic;
      return isOvertaken && !this.reading.isSame(expected.words, sheet.words) ? this.send(now) : rest;
    }
    if (lookAt !== undefined) return now < lookAt ? { do: "wait", until: lookAt } : { do: "look" };
    if (this.hasNews) {
      // If the page ends now, the next one looks.
      if (sheet.isSavedElsewhere) return isLastChance ? rest : { do: "look" };
      // Others may read a text of the author whose time is unknown. Once an edit waits, it cannot be found out any more.
      const isUnread = sheet.published.length > 0 && sheet.isPublic && !sheet.isToBePublic;
      if (isUnread && !isLastChance && !savings.some((saving) => isOpenAt(saving, now))) return { do: "look" };
      return now < sheet.retryAt && !isLastChance ? { do: "wait", until: sheet.retryAt } : this.send(now);
    }
    if (this.isDone) return rest;
    const end = Math.max(0, ...savings.map(({ until = 0 }) => until));
    return now < end ? { do: "wait", until: end } : { do: "look" };
  }

  private send(now: number): Step<Words> {
    const { words, isToBePublic, id } = this.sheet;
    return { do: "send", saving: { words, isPublic: isToBePublic, isNew: id === undefined, asked: now } };
  }
}
