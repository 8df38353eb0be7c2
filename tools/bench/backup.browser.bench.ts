/*
 * Times the export and import of a large backup in a real browser, at the size of a phone. It
 * builds the file in memory, serves the app, restores the file through the settings page and then
 * saves it three times without a password and three times with one. The import has to come first,
 * because it puts in the data that the exports write. Each timed press goes through `measure`,
 * which also notes the longest blocking task, and the medians are printed beside their limits.
 */
import { readFileSync } from "node:fs";
import { chromium } from "playwright-core";
import { testCard, testDeck } from "@/cards/content/testCards";
import { asPlainFile, fullBackup } from "../../tests/account/fullBackup";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";
import { createHistory } from "./sessionHistory";

const PASSWORD = "كلمة سر آمنة";
/** Longer than two taps count as one. */
const PAUSE_MS = 800;

const backup = fullBackup();
const decks = Array.from({ length: 10 }, (_, index) => testDeck(`d-${index}`));
/**
 * Cards go round the decks by index, so card 37 lands in `d-7` and each deck gets 1,000.
 */
const cards = Array.from({ length: 10_000 }, (_, index) =>
  testCard(`c-${index}`, `d-${index % 10}`, {
    front: `ما العضيّة التي تُنتج الطاقة في الخلية؟ ${index}`,
    back: "الميتوكوندريا، وفيها يحدث التنفس الخلوي.",
  }),
);
/**
 * One schedule from the full backup serves as the model for the first 4,000 cards; only the card's
 * id differs. The other 6,000 have no schedule.
 */
const schedules = cards.slice(0, 4000).map(({ id }) => ({ ...backup.cards.schedules[0]!, cardId: id }));
const file = asPlainFile({
  ...backup,
  cards: { version: 1, decks, cards, schedules },
  intentions: { ...backup.intentions, paths: [], sessions: createHistory().slice(-15_000) },
});

const app = await serveApp();
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const context = await browser.newContext({
  baseURL: app.origin,
  viewport: { width: 390, height: 844 },
});
await skipOnboarding(context);
const page = await context.newPage();
page.setDefaultTimeout(120_000);
/**
 * The name matches as a part of the label too, and the last match in the document is taken.
 */
const button = (name: string) => page.getByRole("button", { name }).last();

/** From the press until `done`, and the longest that the page stood still meanwhile. */
async function measure(name: string, done: () => Promise<unknown>) {
  await page.waitForTimeout(PAUSE_MS);
  // The handle keeps `seen` alive in the page, so the observer goes on writing to it until it is
  // read after the press. Browsers report only tasks over 50 ms here, so 0 means that none was
  // that long.
  const frames = await page.evaluateHandle(() => {
    const seen = { longest: 0 };
    new PerformanceObserver((tasks) => {
      for (const { duration } of tasks.getEntries()) seen.longest = Math.max(seen.longest, duration);
    }).observe({ type: "longtask" });
    return seen;
  });
  const start = performance.now();
  // `done()` comes first in the list, so it already listens when the click happens. A quick
  // download could otherwise be missed.
  await Promise.all([done(), button(name).click()]);
  return { ms: performance.now() - start, longest: await frames.evaluate(({ longest }) => longest) };
}

async function timeExport(password?: string) {
  await page.waitForTimeout(PAUSE_MS);
  await button("تصدير بياناتك").click();
  await page.getByRole("checkbox").setChecked(password !== undefined);
  for (const label of password ? ["كلمة المرور", "أعد كتابة كلمة المرور"] : []) {
    await page.getByLabel(label, { exact: true }).fill(password!);
  }
  let bytes = 0;
  const download = async () =>
    (bytes = readFileSync(await (await page.waitForEvent("download")).path()).length);
  // The spread awaits `measure` before `bytes` is read, so the size that `download` sets is there
  // in time.
  return { ...(await measure("حفظ على الجهاز", download)), bytes };
}

await page.goto("/settings-section?section=privacy-data");
/**
 * Waiting starts before the click and is awaited after it, else the chooser's event could pass
 * unheard.
 */
const chooser = page.waitForEvent("filechooser");
await button("استيراد نسخة").click();
await (await chooser).setFiles({ name: "a.ostrel", mimeType: "application/json", buffer: Buffer.from(file) });
await button("استعد النسخة").waitFor();
const imported = await measure("استعد النسخة", () =>
  page.getByText("عادت بياناتك", { exact: true }).waitFor(),
);
await button("تم").click();
const plain = [await timeExport(), await timeExport(), await timeExport()];
const locked = [await timeExport(PASSWORD), await timeExport(PASSWORD), await timeExport(PASSWORD)];
await browser.close();
app.close();

const seconds = (ms: number) => `${(ms / 1000).toFixed(1)} s`;
const typical = (runs: { ms: number }[]) => median(runs.map(({ ms }) => ms));
console.log(`\nA backup file of 15,000 sessions and 10,000 cards (${(plain[0]!.bytes / 1e6).toFixed(1)} MB)`);
print("plain export (3 s at the most)", seconds(typical(plain)));
print("import into an empty app (10 s at the most)", seconds(imported.ms));
// The cost of a password is the difference of two medians: 2.1 s plain and 3.0 s locked would
// print 0.9 s.
print("a password adds (1.5 s at the most)", seconds(typical(locked) - typical(plain)));
print(
  "the longest standstill",
  seconds(Math.max(...[imported, ...plain, ...locked].map(({ longest }) => longest))),
);
