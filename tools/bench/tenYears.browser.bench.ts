import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium } from "playwright-core";
import { require } from "tsx/cjs/api";
import { storedRecord } from "../../tests/browser/storedRecord";
import { PAST_ONBOARDING } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { countRedraws, watchDrawings } from "./countRedraws";
import { median, print } from "./figures";
import { walkMainPresses } from "./mainPresses";
import { restoreTenYears } from "./restoreTenYears";
import { timePress } from "./timePress";
import { type Visit, visit, watchStart } from "./visit";

const RUNS = 7;
const LOOKS = 4;
const TABS = { plan: "التخطيط", cards: "البطاقات", habits: "العادات", readiness: "الاستعداد" };

// The stand-in finds its services by their files, so it cannot be bundled.
const {
  startStandIn,
}: typeof import("../../tests/servers/standIn") = require("../../tests/servers/standIn.ts", import.meta.url);

const servers = await startStandIn();
const app = await serveApp({ servers: servers.origin });
const profiles = mkdtempSync(join(tmpdir(), "ostrel-bench-"));

/** With a profile on disk, as a user has: a private window asks another process for each page of a database. */
async function openDevice(name: string) {
  const context = await chromium.launchPersistentContext(join(profiles, name), {
    ...findBrowser(),
    args: ["--disable-background-networking"],
    baseURL: app.origin,
    viewport: { width: 390, height: 844 },
  });
  const page = context.pages()[0]!;
  page.setDefaultTimeout(120_000);
  await page.addInitScript(watchStart);
  // Any address of the app's origin that does not start it.
  await page.goto("/workers/alarm.js");
  await storedRecord(page, PAST_ONBOARDING.key, PAST_ONBOARDING.value);
  await storedRecord(page, "@ostrel/smart-wyla/consent/v7", "true");
  return page;
}

const [veteran, newcomer] = [await openDevice("veteran"), await openDevice("newcomer")];
await restoreTenYears(veteran);

// In turn, so that whatever else the machine does weighs on both alike. The first of each warms up.
const runs: Visit[][] = [];
for (let run = 0; run <= RUNS; run += 1) {
  const pair: Visit[] = [];
  for (const page of [veteran, newcomer]) {
    pair.push(await visit(page));
    await page.goto("about:blank");
  }
  if (run > 0) runs.push(pair);
}
await newcomer.context().close();
const ratio = (figure: keyof Visit) =>
  median(runs.map(([full, empty]) => full![figure] / empty![figure])).toFixed(2);
console.log("\nA start with 20,000 sessions and flowers, 50,000 cards, 10,000 plans and ten habits");
print("until it answers a tap", `${Math.round(median(runs.map(([full]) => full!.usable)))} ms`);
print(
  "the same for a user without any data",
  `${Math.round(median(runs.map(([, empty]) => empty!.usable)))} ms`,
);
print("the one to the other (aim: 1.3 at the most)", ratio("usable"));
print("the same until the launch screen has faded away", ratio("uncovered"));

// Whatever moves by itself would count as an answer, and as a redrawing.
await veteran.emulateMedia({ reducedMotion: "reduce" });
await veteran.addInitScript(watchDrawings);
await visit(veteran);
await veteran.waitForTimeout(2000);
console.log(
  "\nWith those ten years, from a press to its first answer, once (aim: 100 ms; the processor's time)",
);
await walkMainPresses(veteran, async (name, target, outcome) => {
  const { wait, work } = await timePress(target, outcome);
  print(name, `${Math.round(wait)} ms (${Math.round(work)})`);
});

console.log(
  "\nA running round: elements that change but for digits and ring (aim: 0; components drawn in a second)",
);
async function printRedraws(name: string) {
  // A screen that is still arriving comes to rest; what each second redraws is there at every look.
  let seen = await countRedraws(veteran);
  for (let look = 1; look < LOOKS && seen.others.length > 0; look += 1) seen = await countRedraws(veteran);
  const { components, others } = seen;
  print(name, `${others.length} (${Math.round(components)})`);
  for (const element of others) console.log(`    ${element}`);
}
await printRedraws("the quiet focus");
for (const [name, label] of Object.entries(TABS)) {
  if (name === "plan") await veteran.goto("/planning");
  else await veteran.getByRole("tab", { name: new RegExp(`^${label}،`) }).click();
  await veteran.getByRole("button", { name: "إنهاء الجلسة" }).waitFor();
  await printRedraws(`tab: ${name}`);
}

await veteran.context().close();
rmSync(profiles, { recursive: true });
app.close();
await servers.close();
