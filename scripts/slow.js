/** The journeys with code and answers that come late by chance: npm run journeys:slow [-- seed] [journeys] */
import { spawnSync } from "node:child_process";

const [given, ...journeys] = process.argv.slice(2);
const hasSeed = /^\d+$/.test(given ?? "");
const seed = hasSeed ? given : String(Math.floor(Math.random() * 1e6) + 1);
const chosen = hasSeed || !given ? journeys : [given, ...journeys];
console.log(`Seed ${seed}: npm run journeys:slow -- ${seed} repeats this run`);
const { status } = spawnSync("npx", ["playwright", "test", ...chosen], {
  stdio: "inherit",
  env: { ...process.env, LATENESS: seed },
});
console.log(`Seed ${seed}`);
process.exitCode = status ?? 1;
