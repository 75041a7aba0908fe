import { isRefusal, statusOf } from "app/_helpers/ServiceError";
import type { Failure, Manuscript, Reading, Saving, Seen, Sheet } from "./Manuscript";

/** How one kind of text is compared, sent and read. */
export interface Kind<Words> extends Reading<Words> {
  /** Milliseconds from the first change to its save, and between two saves. */
  firstAfter: number;
  thenEvery: number;
  /** Creates or updates the record, and resolves with its id. `known` is what the service has for certain. */
  send(saving: Saving<Words>, sheet: Sheet<Words>, known: Words | undefined): Promise<number>;
  /** Reads the text's own record, or its author's newest ones if the id is unknown. What was deleted is left out. */
  read(sheet: Sheet<Words>): Promise<Seen[]>;
}

/** The page, as a desk sees it. */
export interface World {
  now(): number;
  /** Runs a step later, and returns how to cancel that. */
  later(milliseconds: number, run: () => void): () => void;
  /** The member in whose name requests go out now, or 0. */
  speaker(): number;
  /** Stores what is known of a text, or forgets the text. */
  keep(key: string, sheet: Sheet<unknown> | undefined): void;
  /** Tells the member's other windows that a record is being saved here. */
  tellOthers(id: number): void;
}

/** What the screen is asked, and what it hears. */
export interface Listener<Words> {
  /** The words as they stand in the editor, for `change`. */
  collect?(): Words;
  /** Called before the last words are collected: a field may tell of its change only when it is left. */
  lastWords?(): void;
  sending?(saving: Saving<Words>): void;
  /** The service has carried out the request, whether it said so or the record shows it. */
  saved?(saving: Saving<Words>): void;
  /** `isFirst` is false for further failures, until a request succeeds. */
  failed?(failure: unknown, isFirst: boolean): void;
  /** The service has all words, for now. */
  rested?(): void;
}

interface PublishOptions<Words> {
  /** The words to publish, if they differ from those of a draft. */
  words?: Words;
  /** The author has agreed to replace what was published elsewhere. */
  isSure?: boolean;
  /** Milliseconds for which the author waits while the service fails, before that is told. */
  patience?: number;
}

interface Waiting {
  isMet(): boolean;
  resolve(): void;
  reject(failure: unknown): void;
}

/** Milliseconds without a key after which the words are collected and stored. */
const pause = 300;

const typeOf = (failure: unknown): Failure => {
  const status = statusOf(failure);
  if (status === 401) return "signed out";
  if (isRefusal(failure)) return "refused";
  return status === 0 ? "lost" : "broken";
};

/**
 * The desk on which one text is written. It does what the manuscript says and tells it what came of that, and stores the
 * text after each event.
 */
export class Desk<Words> {
  listener: Listener<Words> = {};

  private cancelStep = () => {};
  private cancelPause = () => {};
  private isTyping = false;
  private isHeld = false;
  private isGone = false;
  private isLooking = false;
  /** The earliest time of the next save, while the author writes. */
  private saveAt?: number | undefined;
  private lastSentAt = 0;
  private lastRequest: Promise<unknown> = Promise.resolve();
  /** A failure that is told once it is known whether the request was carried out all the same. */
  private failure?: unknown;
  private hasTold = false;
  private patientUntil = 0;
  private waiting: Waiting[] = [];

  constructor(
    private readonly kind: Kind<Words>,
    readonly key: string,
    readonly manuscript: Manuscript<Words>,
    private readonly world: World,
  ) {}

  get sheet(): Sheet<Words> {
    return this.manuscript.sheet;
  }

  /** The id of the text's record, once the service has told it. */
  get id(): number | undefined {
    return this.sheet.id;
  }

  // What the author does

  /** Call it when something has changed in the editor. The words are collected in the next pause. */
  change(firstAfter = this.kind.firstAfter): void {
    this.isTyping = true;
    this.expectSave(firstAfter);
    this.cancelPause();
    this.cancelPause = this.world.later(pause, () => this.takeWords());
  }

  type(words: Words): void {
    this.manuscript.type(words);
    this.expectSave(this.kind.firstAfter);
    this.run();
  }

  private expectSave(firstAfter: number): void {
    this.saveAt ??= Math.max(this.world.now() + firstAfter, this.lastSentAt + this.kind.thenEvery);
  }

  /** Collects what was changed since the last pause. */
  takeWords(): void {
    this.cancelPause();
    const { collect } = this.listener;
    if (!this.isTyping || !collect) return;
    this.isTyping = false;
    this.type(collect());
  }

  takeLastWords(): void {
    this.listener.lastWords?.();
    this.takeWords();
  }

  /** Resolves when the service has the words as they are now. Rejects when it refuses them, or cannot be reached. */
  async save(): Promise<void> {
    this.takeLastWords();
    this.manuscript.tryAgain();
    await this.until(() => !this.manuscript.hasNews);
  }

  /** Resolves with the record's id, and makes the record if there is none. Files can only be added to a record. */
  async needId(): Promise<number> {
    this.takeWords();
    if (this.id === undefined) {
      this.manuscript.needRecord();
      await this.until(() => this.id !== undefined);
    }
    return this.id as number;
  }

  /**
   * Resolves with true when others can read the words, and with false if the author has to be asked first, because
   * something else was published meanwhile. In that case, and after a failure, the author goes on writing.
   */
  async publish({ words, isSure = false, patience = 0 }: PublishOptions<Words> = {}): Promise<boolean> {
    const { sheet, manuscript, world } = this;
    this.takeWords();
    if (words !== undefined) manuscript.type(words);
    manuscript.publish(world.now(), isSure);
    this.patientUntil = world.now() + patience;
    try {
      await this.until(() => sheet.isContested === true || !sheet.isToBePublic);
      return sheet.isContested !== true;
    } finally {
      this.patientUntil = 0;
      manuscript.writeOn();
      this.run();
    }
  }

  open(): void {
    this.manuscript.open();
    this.run();
  }

  /** The author has left the text. Its last words are saved now. */
  close(): void {
    this.takeLastWords();
    this.manuscript.close();
    this.run();
  }

  /** Nothing is sent before `goOn`: the text may turn out to belong to a record. */
  hold(): void {
    this.isHeld = true;
  }

  goOn(): void {
    this.isHeld = false;
    this.run();
  }

  /** Gives the text up. Resolves with the id of its record, once no request is under way any more. */
  async discard(): Promise<number | undefined> {
    this.isGone = true;
    this.cancelStep();
    this.cancelPause();
    this.isTyping = false;
    this.refuse(new DOMException("The text is gone", "AbortError"));
    await this.lastRequest;
    this.keep();
    while (this.mayAppear()) await this.lookAgain();
    return this.id;
  }

  /** Whether a request without an answer may still make the record. */
  private mayAppear = () => this.id === undefined && this.sheet.savings.some(({ isNew, isDone }) => isNew && !isDone);

  private async lookAgain(): Promise<void> {
    const { sheet, world } = this;
    const { lookAt = 0 } = sheet;
    await new Promise<void>((done) => world.later(lookAt - world.now(), done));
    if (world.speaker() !== sheet.author) sheet.savings = [];
    else await this.look();
  }

  /** The record of a text that was given up could not be deleted. */
  takeBack(): void {
    this.isGone = false;
    this.run();
  }

  /** Whether there is nothing left to do for the text. */
  get isOver(): boolean {
    return this.isGone || (!this.sheet.isOpen && this.manuscript.isDone);
  }

  // What the manuscript says

  /**
   * The page may end at any moment: the newest words go out even while an answer is expected. What cannot be sent now
   * waits for the next page.
   */
  saveAtOnce(): void {
    this.takeLastWords();
    if (this.isHeld || this.isGone) return;
    const step = this.manuscript.next(this.world.now(), this.world.speaker(), true);
    if (step.do === "send") this.lastRequest = this.send(step.saving);
  }

  /** Does the next step, or waits for its time. */
  run(): void {
    this.cancelStep();
    this.keep();
    if (this.isHeld || this.isGone || this.isLooking) return;
    const now = this.world.now();
    const step = this.manuscript.next(now, this.world.speaker());
    this.answerWaiting();
    if (step.do === "look") this.lastRequest = this.look();
    else if (step.do === "send") {
      const { saveAt = 0 } = this;
      const isWaitedFor = this.waiting.length > 0 || !this.sheet.isOpen;
      if (saveAt > now && !isWaitedFor) this.runAt(saveAt);
      else this.lastRequest = this.send(step.saving);
    } else {
      if (step.do === "wait") this.runAt(step.until);
      // An older request may still be on its way, which nobody has to wait for.
      if (this.manuscript.hasNews || this.sheet.lookAt !== undefined) return;
      this.saveAt = undefined;
      this.listener.rested?.();
    }
  }

  private runAt(time: number): void {
    this.cancelStep = this.world.later(time - this.world.now(), () => this.run());
  }

  /** Stores what is known of the text. */
  keep(): void {
    this.world.keep(this.key, this.isGone || this.manuscript.isDone ? undefined : this.sheet);
  }

  private async send(saving: Saving<Words>): Promise<void> {
    const { manuscript, kind, sheet, world } = this;
    const [only, ...others] = sheet.savings;
    const known = only?.isDone && others.length === 0 ? only.words : undefined;
    manuscript.sending(saving);
    this.lastSentAt = world.now();
    this.saveAt = undefined;
    this.keep();
    this.listener.sending?.(saving);
    this.tellOthers();
    try {
      manuscript.accepted(saving, await kind.send(saving, sheet, known));
      // Whoever has looked meanwhile may have found the former words.
      this.tellOthers();
      this.tellSaved(saving);
    } catch (failure) {
      manuscript.failed(saving, typeOf(failure), world.now());
      this.failure = failure;
      if (sheet.lookAt === undefined) this.tell();
    }
    if (manuscript.hasNews) this.expectSave(kind.thenEvery);
    this.run();
  }

  private tellOthers(): void {
    if (this.id !== undefined) this.world.tellOthers(this.id);
  }

  private async look(): Promise<void> {
    const { manuscript, kind, sheet, world } = this;
    this.isLooking = true;
    const asked = world.now();
    try {
      const records = await kind.read(sheet);
      const unanswered = sheet.savings.filter(({ isDone }) => !isDone);
      manuscript.saw(records, asked, world.now());
      for (const saving of unanswered) if (saving.isDone) this.tellSaved(saving);
      const reason = this.failure && typeOf(this.failure);
      // A request without any answer may still be carried out, and its author waits until that is certain.
      const isUncertain = reason === "lost" && sheet.lookAt !== undefined;
      if (reason === "refused" || !manuscript.hasNews) this.failure = undefined;
      else if (reason && !isUncertain) this.tell();
    } catch (failure) {
      manuscript.sawNothing(world.now());
      this.failure ??= failure;
      if (manuscript.hasNews) this.tell();
    }
    this.isLooking = false;
    this.run();
  }

  // Who waits for the service

  private until(isMet: () => boolean): Promise<void> {
    const met = new Promise<void>((resolve, reject) => this.waiting.push({ isMet, resolve, reject }));
    this.run();
    return met;
  }

  private answerWaiting(): void {
    const met = this.waiting.filter(({ isMet }) => isMet());
    this.waiting = this.waiting.filter((each) => !met.includes(each));
    for (const { resolve } of met) resolve();
  }

  private tellSaved(saving: Saving<Words>): void {
    this.hasTold = false;
    this.failure = undefined;
    this.listener.saved?.(saving);
  }

  private tell(): void {
    const { failure, sheet, world } = this;
    this.failure = undefined;
    if (!sheet.isRefused && world.now() < this.patientUntil) return;
    this.listener.failed?.(failure, !this.hasTold);
    this.hasTold = true;
    this.refuse(failure);
  }

  private refuse(failure: unknown): void {
    const { waiting } = this;
    this.waiting = [];
    for (const { reject } of waiting) reject(failure);
  }
}
