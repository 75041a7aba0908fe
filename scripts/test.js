/** Every check, and one line at the end that counts them. */
import { spawnSync } from "node:child_process";
import { mkdirSync, readFileSync, rmSync } from "node:fs";
import { ensureChromium } from "./browsers.js";
import { reportSizes } from "./sizes.js";

const results = "test-results";
rmSync(results, { recursive: true, force: true });
mkdirSync(results, { recursive: true });

function run(title, command, environment = {}) {
  console.log(`\n── ${title}`);
  const [program, ...parameters] = command.split(" ");
  return spawnSync(program, parameters, { stdio: "inherit", env: { ...process.env, ...environment } }).status === 0;
}

/** A run that broke off before it could count is one failure. */
function count(file, read, succeeded) {
  let counted = { passed: 0, failed: 0 };
  try {
    counted = read(JSON.parse(readFileSync(`${results}/${file}`, "utf8")));
  } catch {
    // Nothing was written: `succeeded` says what that means.
  }
  return !succeeded && counted.failed === 0 ? { ...counted, failed: 1 } : counted;
}

const step = (succeeded) => ({ passed: 0, failed: succeeded ? 0 : 1 });

ensureChromium();
const outcomes = [step(run("Types", "npx tsc --noEmit")), step(run("Lint", "npx biome check --error-on-warnings ."))];

const unit = run(
  "Unit tests",
  `npx vitest run --reporter=default --reporter=json --outputFile.json=${results}/unit.json`,
);
outcomes.push(
  count(
    "unit.json",
    ({ numPassedTests, numFailedTests }) => ({ passed: numPassedTests, failed: numFailedTests }),
    unit,
  ),
);

const built = run("Build", "npx vite build --logLevel warn") && run("Workbench", "npm run workbench");
outcomes.push(step(built));
// Sizes are limited up to the first list: code that only later screens need must come after it.
if (built) outcomes.push(step(reportSizes()));
if (built) {
  const journeys = run("Journeys", "npx playwright test --reporter=list,json", {
    PLAYWRIGHT_JSON_OUTPUT_NAME: `${results}/journeys.json`,
  });
  outcomes.push(
    count(
      "journeys.json",
      ({ stats }) => ({ passed: stats.expected + stats.flaky, failed: stats.unexpected }),
      journeys,
    ),
  );
}

/** Journeys that needed a second try: each is a fault, of the client or of the journey. */
function flakyJourneys({ specs = [], suites = [] }) {
  const own = specs
    .filter(({ tests }) => tests.some(({ status }) => status === "flaky"))
    .map(({ file, line, title }) => `${file}:${line} ${title}`);
  return [...own, ...suites.flatMap(flakyJourneys)];
}

if (built) {
  const flaky = flakyJourneys(JSON.parse(readFileSync(`${results}/journeys.json`, "utf8")));
  if (flaky.length > 0) console.log(`\nPassed only at the second try:\n${flaky.join("\n")}`);
}

const total = (kind) => outcomes.reduce((sum, outcome) => sum + outcome[kind], 0);
console.log(`\n${total("passed")} passed, ${total("failed")} failed`);
process.exitCode = total("failed") > 0 ? 1 : 0;
