import { expect, it } from "vitest";
import { Manuscript, newSheet, readWords } from "./Manuscript";
import { type Mistake, Simulation } from "./simulation";

/** More histories by hand: HISTORIES=500000 npx vitest run app/_classes/Manuscript */
const histories = Number(process.env.HISTORIES ?? 3000);
const first = Number(process.env.SEED ?? 1);

async function firstFault(count: number, mistake?: Mistake): Promise<string | undefined> {
  for (let seed = first; seed < first + count; seed++) {
    const history = new Simulation(seed, mistake);
    const faults = await history.play();
    if (faults.length > 0) return [`Seed ${seed}:`, ...faults, ...history.log].join("\n");
  }
  return undefined;
}

it("leaves each text there once and whole, whatever happens to its requests and pages", async () => {
  expect(await firstFault(histories)).toBeUndefined();
}, 0);

it.each<Mistake>([
  "an emptied editor is stored",
  "a lost request is repeated at once",
  "texts go out with whatever keys there are",
  "an answer counts for the requests before it",
  "a copied window takes the texts of a living one",
  "no window hears of the others",
  "a sure author publishes unread",
  "an edit of another device counts as seen",
])(
  "finds the mistake that %s",
  async (mistake) => {
    expect(await firstFault(500, mistake)).toBeDefined();
  },
  60_000,
);

it("publishes a change of the date alone, right after the text was published", () => {
  interface Words {
    text: string;
    date: number;
  }
  const manuscript = new Manuscript<Words>(
    {
      textOf: ({ text }) => text,
      isSame: (one, other) => one.text === other.text && one.date === other.date,
      isEmpty: ({ text }) => !text,
      goesOnAsEdit: true,
    },
    newSheet(
      5,
      { text: "Night shift", date: 1 },
      { id: 7, isPublic: true, published: ["Night shift"], savings: [readWords({ text: "Night shift", date: 1 })] },
    ),
  );
  manuscript.type({ text: "Night shift", date: 2 });
  manuscript.publish(0);
  expect(manuscript.next(0, 5)).toEqual({ do: "look" });
  const text = "Night shift";
  manuscript.saw([{ id: 7, text, publicText: text, isPublic: true, edition: 9, created: 0 }], 0, 1);
  expect(manuscript.next(1, 5)).toMatchObject({ do: "send", saving: { isPublic: true, words: { date: 2 } } });
});
