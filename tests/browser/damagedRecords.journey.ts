import assert from "node:assert/strict";
import { readdirSync, readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import { appStrings } from "../../src/core/texts/appStrings";
import { cardSubjectsStrings } from "../../src/core/texts/cardSubjectsStrings";
import { PAST_ONBOARDING } from "../pastOnboarding";
import { journey } from "./journey";
import { storedRecord } from "./storedRecord";

const DAMAGES = {
  "are no JSON": '{"version":1,"a',
  "have the wrong shape": "7",
  "come from a newer app": '{"version":99,"layout":99}',
};

/** What the user cannot get back. */
const STRICT_KEYS = [
  "@vererazu/focus-growth/v4",
  "@vererazu/habits-v2",
  "@vererazu/learning-progress-v1",
  "@vererazu/mental-exercises/thought-vault-v1",
  "@vererazu/campaigns-v1",
  "@ostrel/cards/reminder/v1",
  "@ostrel/prayer-reminders/v1",
  "@ostrel/smart-wyla/commands/v2",
  "@ostrel/smart-wyla/parked-thoughts/v1",
  "@ostrel/smart-wyla/workflow/v1",
];

/** Every key that the code spells out, so that a new record joins by itself. */
function listKeys(): string[] {
  const keys = readdirSync("src", { recursive: true, encoding: "utf8" })
    .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
    .flatMap((file) => readFileSync(`src/${file}`, "utf8").match(/(?<=")@(ostrel|vererazu)\/[^"]+/g) ?? []);
  // Without this one the app would open on the onboarding.
  return [...new Set(keys)].filter((key) => key !== PAST_ONBOARDING.key);
}

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
/** A page of the same origin on which the app does not run. */
const closeApp = (page: Page) => page.goto("/metadata.json");

async function runRound(page: Page) {
  // Or the button breathes, and never stands as still as a click waits for.
  await page.emulateMedia({ reducedMotion: "reduce" });
  await button(page, "ابدأ التركيز").click();
  await button(page, "ابدأ بدون تنبيه").click();
  await page.getByRole("timer").getByText(/^24:/).waitFor();
  await page.clock.fastForward("25:00");
  await page.getByRole("timer").getByText(/^0\d:/).waitFor();
}

for (const [name, damage] of Object.entries(DAMAGES)) {
  journey(
    `With records that ${name}, a round runs and nothing precious is written over`,
    async ({ page, step }) => {
      const keys = listKeys();
      await closeApp(page);
      for (const key of keys) await storedRecord(page, key, damage);
      await page.goto("/");
      for (const tab of ["التخطيط", "البطاقات", "العادات", "الاستعداد", /^المؤقت/]) {
        await page.getByRole("tab", { name: tab }).click();
        await page.getByRole("tab", { name: tab, selected: true }).waitFor();
      }
      await step("round", () => runRound(page));
      for (const key of STRICT_KEYS) assert.equal(await storedRecord(page, key), damage, key);
    },
    { now: "2026-03-02T09:00:00" },
  );
}

/** Overwrites the beginning of each database; the first 4096 bytes of a file are its pool's own. */
function damageDatabases(page: Page): Promise<number> {
  return page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    const pool = await (await root.getDirectoryHandle("databases")).getDirectoryHandle(".opaque");
    let count = 0;
    for await (const file of pool.values() as AsyncIterable<FileSystemFileHandle>) {
      if ((await file.getFile()).size <= 4096) continue;
      // The app's worker lets go of its files a moment after its page has gone.
      let writer: FileSystemWritableFileStream | null = null;
      while (!writer) writer = await file.createWritable({ keepExistingData: true }).catch(() => null);
      await writer.write({ type: "write", position: 4096, data: "junk".repeat(1024) });
      await writer.close();
      count += 1;
    }
    return count;
  });
}

journey(
  "With damaged databases a round runs, and the repair makes every page work again",
  async ({ page, step }) => {
    await page.goto("/cards");
    await page.getByRole("heading", { name: "دراسة حرة" }).waitFor();
    await closeApp(page);
    assert.ok((await damageDatabases(page)) >= 3);
    await page.goto("/");
    const { storageDamaged, storageRepair } = appStrings.common;
    await step("home", () => page.getByText(storageDamaged).waitFor());
    await runRound(page);
    await step("cards", async () => {
      await page.keyboard.press("Escape");
      await page.getByRole("tab", { name: /^البطاقات/ }).click();
      await page.getByText(storageDamaged).filter({ visible: true }).waitFor();
    });
    await page.getByRole("button", { name: storageRepair }).filter({ visible: true }).click();
    // Whether the deck to try comes again depends on what was stored of it before the damage.
    await step("repaired cards", () => button(page, cardSubjectsStrings.add).waitFor());
    await step("repaired plan", async () => {
      await page.getByRole("tab", { name: "التخطيط" }).click();
      await page.getByRole("button", { name: appStrings.planning.editor.newTitle }).waitFor();
    });
    await page.getByRole("tab", { name: /^المؤقت/ }).click();
    await step("repaired home", () => page.getByRole("timer").getByText(/^0\d:/).waitFor());
    assert.equal(await page.getByText(storageDamaged).count(), 0);
  },
  { now: "2026-03-02T09:00:00" },
);
