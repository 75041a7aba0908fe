import { isRefusal } from "app/_helpers/ServiceError";
import { delay } from "es-toolkit";

interface Steps<Body, Id> {
  /** What there is to save, as it stands now. */
  collect(): Body;
  /** Creates the draft when it has no id yet, and gives the new one; else updates it, or gives the id of another one. */
  send(body: Body, id: Id | undefined): Promise<Id | undefined>;
  /** Whether there is nothing yet that would be worth a new draft. */
  isEmpty?(body: Body): boolean;
  /** Milliseconds from the first change to its save, and from then on between two saves. */
  firstAfter: number;
  thenEvery: number;
}

interface Draft<Id> {
  id?: Id;
  isChanged: boolean;
}

/**
 * Saves what somebody is writing. There is one request at a time, so that no draft is created twice and no older text
 * arrives last. What failed is sent again with the next save. Status, notes and bodies are the screen's own business.
 */
export class DraftSaver<Body, Id = number> {
  isSaving = false;
  /** Its last words were still on their way when somebody opened it again. */
  isTakenOver = false;

  private readonly steps: Steps<Body, Id>;
  private timer?: ReturnType<typeof setTimeout>;
  private last: Promise<unknown> = Promise.resolve();
  /** Another one after each reset: an answer for an earlier draft means nothing to this one. */
  private draft: Draft<Id> = { isChanged: false };
  /** Drafts whose screen has gone, with their last words, which are still to be saved. */
  private readonly left = new Map<Draft<Id>, Body>();

  constructor(steps: Steps<Body, Id>) {
    this.steps = steps;
  }

  /** Hears of each save that had nothing to do. */
  onIdle?: () => void;

  get id(): Id | undefined {
    return this.draft.id;
  }

  /** Something waits for the next save. */
  get isChanged(): boolean {
    return this.draft.isChanged;
  }

  /** The member has changed something. */
  change(firstAfter = this.steps.firstAfter): void {
    this.draft.isChanged = true;
    this.timer ??= setTimeout(() => this.tick(), firstAfter);
  }

  private tick(): void {
    // The next save brings what this one could not.
    this.save().catch(() => {});
    this.timer = setTimeout(() => this.tick(), this.steps.thenEvery);
  }

  /** Saves now what has changed; with `always` also what has not. Rejects when the service refuses it. */
  save(always = false, collect: () => Body = () => this.steps.collect()): Promise<void> {
    const { draft } = this;
    // It brings all there is: what still waits before it has nothing left to do.
    if (always) draft.isChanged = false;
    return this.inTurn(async () => {
      if (draft !== this.draft) {
        // It was closed meanwhile, and brings its last words itself.
        draft.isChanged ||= always;
        return;
      }
      if (!always && !draft.isChanged) return this.onIdle?.();
      const body = collect();
      if (always || draft.id !== undefined || !this.steps.isEmpty?.(body)) await this.send(body, draft);
      else draft.isChanged = false;
    });
  }

  /**
   * The window may be closed at any moment: what has changed goes out now, also while an older save is on its way. A draft that
   * is still being created cannot be told of it. Should the window stay, the next save brings it all again, behind the older one.
   */
  async saveAtOnce(): Promise<void> {
    const { draft } = this;
    const waiting = [...this.left].filter(([{ isChanged }]) => isChanged);
    if (draft.isChanged && this.isSaving) waiting.push([draft, this.steps.collect()]);
    const updates = waiting.map(([{ id }, body]) => id !== undefined && this.steps.send(body, id));
    await Promise.allSettled([...updates, this.save()]);
  }

  /** The draft's id, for what can only be added to a draft that exists. Rejects when the writing ended meanwhile. */
  async needId(): Promise<Id> {
    const { draft } = this;
    await this.inTurn(async () => {
      if (draft === this.draft && draft.id === undefined) await this.send(this.steps.collect(), draft);
    });
    if (draft !== this.draft || draft.id === undefined) throw new DOMException("The draft is gone", "AbortError");
    return draft.id;
  }

  /**
   * The screen goes: what has changed is saved as it stands now, after all that is under way. While the service cannot be
   * reached it is tried again, until somebody opens the same draft and takes over.
   */
  async leave(): Promise<void> {
    const { draft } = this;
    const body = this.steps.collect();
    this.reset();
    this.left.set(draft, body);
    try {
      // Also when the save that was under way has just failed.
      while (await this.isRefusedForNow(body, draft)) await delay(this.steps.thenEvery);
    } finally {
      this.left.delete(draft);
    }
  }

  private async isRefusedForNow(body: Body, draft: Draft<Id>): Promise<boolean> {
    try {
      await this.inTurn(async () => {
        if (draft.isChanged && this.left.has(draft)) await this.send(body, draft);
      });
      return false;
    } catch (failure) {
      if (!this.left.has(draft)) this.takeOver(draft);
      else if (isRefusal(failure)) throw failure;
      return this.left.has(draft);
    }
  }

  /** The draft is thrown away. Gives the id under which the service has it, once nothing is under way any more. */
  async discard(): Promise<Id | undefined> {
    const { draft } = this;
    this.reset();
    await this.last;
    return draft.id;
  }

  /** Another draft, or none: whoever waited for this one's id waits no longer. */
  reset(id?: Id): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.draft = { id, isChanged: false };
    this.isTakenOver = [...this.left.keys()].some((draft) => id !== undefined && draft.id === id);
    for (const draft of this.left.keys()) this.takeOver(draft);
  }

  /** Who opens a draft again has its last words before him: now they are his to save. */
  private takeOver(draft: Draft<Id>): void {
    if (draft.id === undefined || draft.id !== this.draft.id) return;
    this.left.delete(draft);
    if (draft.isChanged) this.change();
  }

  private async send(body: Body, draft: Draft<Id>): Promise<void> {
    draft.isChanged = false;
    this.isSaving = true;
    try {
      const id = await this.steps.send(body, draft.id);
      draft.id = id ?? draft.id;
    } catch (failure) {
      draft.isChanged = true;
      if (draft === this.draft) this.timer ??= setTimeout(() => this.tick(), this.steps.thenEvery);
      throw failure;
    } finally {
      this.isSaving = false;
    }
  }

  private inTurn(run: () => Promise<void>): Promise<void> {
    const turn = this.last.then(run);
    this.last = turn.catch(() => {});
    return turn;
  }
}
