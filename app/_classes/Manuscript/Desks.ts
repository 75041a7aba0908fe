import { randomId } from "app/_helpers/randomId";
import { saveInTime } from "app/_helpers/unsaved";
import { isSameSession } from "app/_helpers/y/session";
import { Desk, type Kind, type World } from "./Desk";
import { Manuscript, newSheet, type Sheet } from "./Manuscript";
import { keepText, takeTexts } from "./shelf";

const author = () => Number(ZELTO.store.getState().userSettings.user_id ?? 0);

/** The desks of all texts of one kind that this page writes, or still has to bring to the service. */
export class Desks<Words> {
  private desks: Desk<Words>[] = [];
  private readonly kind: Kind<Words>;
  private readonly world: World;

  /** Texts are stored under the name. */
  constructor(
    private readonly name: string,
    kind: Kind<Words>,
  ) {
    // Two texts with the same words have two records.
    const isFree = (id: number, own?: number) => id === own || !this.desks.some((desk) => desk.id === id);
    this.kind = {
      ...kind,
      read: async (sheet) => (await kind.read(sheet)).filter(({ id }) => isFree(id, sheet.id)),
    };
    const windows = new BroadcastChannel(`texts_${name}`);
    windows.onmessage = ({ data: id }) => {
      for (const desk of this.all()) if (desk.id === id) desk.manuscript.hearOfOther();
    };
    this.world = {
      now: () => Date.now(),
      later: (milliseconds, run) => {
        const timer = setTimeout(run, milliseconds);
        return () => clearTimeout(timer);
      },
      speaker: () => (isSameSession() ? author() : 0),
      keep: (key, sheet) => keepText(name, key, sheet, author()),
      tellOthers: (id) => windows.postMessage(id),
    };
    saveInTime((isLastChance) => {
      const desks = this.all();
      if (!isLastChance) return Promise.allSettled(desks.map((desk) => desk.save()));
      for (const desk of desks) desk.saveAtOnce();
      return Promise.resolve();
    });
    // Some browsers end a closing page when it first uses the storage that windows share.
    window.addEventListener("beforeunload", () => {
      for (const desk of this.all()) {
        desk.takeWords();
        // If the session has ended, the text has to leave the storage that windows share.
        desk.keep();
      }
    });
  }

  private all(): Desk<Words>[] {
    this.desks = this.desks.filter(({ isOver }) => !isOver);
    return this.desks;
  }

  find(isWanted: (desk: Desk<Words>) => boolean): Desk<Words> | undefined {
    return this.all().find(isWanted);
  }

  /** Begins a text, or opens one that the service has: `known` says what is known of it. */
  begin(words: Words, known?: Partial<Sheet<Words>>): Desk<Words> {
    return this.add(randomId(), new Manuscript(this.kind, newSheet(author(), words, known)));
  }

  /** Goes on with the texts of pages that have ended. They are sent once their desks run. */
  async takeOver(): Promise<Desk<Words>[]> {
    const texts = await takeTexts<Words>(this.name, author());
    return texts.map(([key, sheet]) => this.add(key, Manuscript.takeOver(this.kind, sheet)));
  }

  private add(key: string, manuscript: Manuscript<Words>): Desk<Words> {
    const desk = new Desk(this.kind, key, manuscript, this.world);
    this.desks.push(desk);
    return desk;
  }
}
