import { isRefusal } from "app/_helpers/ServiceError";
import { delay } from "es-toolkit";

interface Steps<Body, Id> {
  /** The text to save, in its present state. */
  collect(): Body;
  /**
   * Creates the draft when it has no id yet, and resolves with the new one. Otherwise updates it, and may resolve with
   * the id of another draft.
   */
  send(body: Body, id: Id | undefined): Promise<Id | undefined>;
  /** Whether there is nothing worth a new draft yet. */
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
 * arrives last. After a failure the next save sends the text again. Status, notes and the form of the text are up to
 * the screen.
 */
export class DraftSaver<Body, Id = number> {
  isSaving = false;
  /** True when the draft was opened again while its last words were still being saved. */
  isTakenOver = false;

  private readonly steps: Steps<Body, Id>;
  private timer?: ReturnType<typeof setTimeout>;
  private last: Promise<unknown> = Promise.resolve();
  /** A new record after each reset, so that an answer for an earlier draft does not touch this one. */
  private draft: Draft<Id> = { isChanged: false };
  /** Drafts whose screen was closed, with their last words, which are still to be saved. */
  private readonly left = new Map<Draft<Id>, Body>();

  constructor(steps: Steps<Body, Id>) {
    this.steps = steps;
  }

  /** Called for each save that had nothing to do. */
  onIdle?: () => void;

  get id(): Id | undefined {
    return this.draft.id;
  }

  /** Whether a change waits for the next save. */
  get isChanged(): boolean {
    return this.draft.isChanged;
  }

  /** Call it when the member has changed something. */
  change(firstAfter = this.steps.firstAfter): void {
    this.draft.isChanged = true;
    this.timer ??= setTimeout(() => this.tick(), firstAfter);
  }

  private tick(): void {
    // The next save sends the text again.
    this.save().catch(() => {});
    this.timer = setTimeout(() => this.tick(), this.steps.thenEvery);
  }

  /** Saves the text now if it has changed; with `always` in any case. Rejects when the service refuses it. */
  save(always = false, collect: () => Body = () => this.steps.collect()): Promise<void> {
    const { draft } = this;
    // This save sends the whole text, so a save that waits before it has nothing left to do.
    if (always) draft.isChanged = false;
    return this.inTurn(async () => {
      if (draft !== this.draft) {
        // The draft was closed meanwhile, and `leave` saves its last words.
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
   * Sends all changes now, also while an older save is under way, because the window may be closed at any moment. Only
   * a draft that is still being created cannot be updated. If the window stays open, the next save sends everything
   * again after the older one.
   */
  async saveAtOnce(): Promise<void> {
    const { draft } = this;
    const waiting = [...this.left].filter(([{ isChanged }]) => isChanged);
    if (draft.isChanged && this.isSaving) waiting.push([draft, this.steps.collect()]);
    const updates = waiting.map(([{ id }, body]) => id !== undefined && this.steps.send(body, id));
    await Promise.allSettled([...updates, this.save()]);
  }

  /**
   * The draft's id, for things that can only be added to an existing draft. Creates the draft if needed, and rejects if
   * it was closed meanwhile.
   */
  async needId(): Promise<Id> {
    const { draft } = this;
    await this.inTurn(async () => {
      if (draft === this.draft && draft.id === undefined) await this.send(this.steps.collect(), draft);
    });
    if (draft !== this.draft || draft.id === undefined) throw new DOMException("The draft is gone", "AbortError");
    return draft.id;
  }

  /**
   * Call it when the screen closes: the last changes are saved after all saves that are under way. While the service
   * cannot be reached, this tries again until somebody opens the same draft, which then takes over.
   */
  async leave(): Promise<void> {
    const { draft } = this;
    const body = this.steps.collect();
    this.reset();
    this.left.set(draft, body);
    try {
      // This also saves the text if the save that was under way has failed.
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

  /** Gives the draft up. Resolves with its id on the service once no save is under way any more. */
  async discard(): Promise<Id | undefined> {
    const { draft } = this;
    this.reset();
    await this.last;
    return draft.id;
  }

  /** Begins with another draft, or with none. Callers that wait for the former one's id are rejected. */
  reset(id?: Id): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.draft = { id, isChanged: false };
    this.isTakenOver = [...this.left.keys()].some((draft) => id !== undefined && draft.id === id);
    for (const draft of this.left.keys()) this.takeOver(draft);
  }

  /** A draft that is opened again shows its last words. They are now saved as part of the open draft. */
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
