import { expect, it } from "vitest";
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
])(
  "finds the mistake that %s",
  async (mistake) => {
    expect(await firstFault(500, mistake)).toBeDefined();
  },
  60_000,
);
