/*
 * Damages what the app keeps in the browser (texts under their keys, one encrypted secret, the
 * database files) and checks that a round still runs and that a way out is offered. Each journey
 * leaves the app for a page where it does not run, plants the damage there and then opens the app
 * on it, because a running app could write over the damage or hold the files. WAYS_OUT says where
 * a damaged record shows its notice or repair button, and the first two journeys take their keys
 * from it.
 */
import assert from "node:assert/strict";
import { readdirSync, readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import { appStrings } from "../../src/core/texts/appStrings";
import { cardsStrings } from "../../src/core/texts/cardsStrings";
import { cardSubjectsStrings } from "../../src/core/texts/cardSubjectsStrings";
import { growthStrings } from "../../src/core/texts/growthStrings";
import { PAST_ONBOARDING } from "../pastOnboarding";
import { saveBackup } from "./accountSteps";
import { chatSteps } from "./chatSteps";
import { journey } from "./journey";
import { storedRecord } from "./storedRecord";
import { studySteps } from "./studySteps";
import { visit } from "./visit";

/**
 * The names complete the journeys' titles, and their order counts, since a later loop takes the
 * first two. The first text breaks off, so parsing throws; the second parses, but to the string
 * "7" instead of an object; the third is a sound object whose version is 99.
 */
const DAMAGES = {
  "are no JSON": '{"version":1,"a',
  "have the wrong shape": '"7"',
  "come from a newer app": '{"version":99,"layout":99}',
};

interface WayOut {
  /**
   * The first entry is visited, the others are pressed in turn: "/", SHEET, CHAT opens the home
   * page, then the sheet, then the chat.
   */
  at: [path: string, ...presses: (string | RegExp)[]];
  /** The notice with the button for a new beginning; without one it is a button for a repair. */
  notice?: { failed: string };
  /**
   * The name of a button looked for on the whole page. Without it the button is texts.beginAnew,
   * looked for inside the alert that holds the notice's text.
   */
  repair?: string;
  /** The app starts again after it. */
  restarts?: true;
}

const texts = appStrings.unreadable;
const section = (id: string) => `/settings-section?section=${id}`;
const SHEET = "فتح لوحة الجلسة";
const CHAT = /^تحدث مع وايلا/;

/** What the user cannot get back, and where the app leads out of its damage. */
const WAYS_OUT: Record<string, WayOut> = {
  "@vererazu/intentions-v2": { at: ["/achievements"], notice: texts.olderSessions, restarts: true },
  "@vererazu/habits-v2": { at: ["/habits"], repair: appStrings.habits.repair, restarts: true },
  "@vererazu/focus-growth/v4": {
    at: ["/", SHEET, /^حديقتي/],
    repair: growthStrings.repair,
    restarts: true,
  },
  "@vererazu/learning-progress-v1": { at: [section("privacy-data")], notice: texts.learning, restarts: true },
  "@ostrel/smart-wyla/commands/v2": { at: [section("privacy-data")], notice: texts.memory, restarts: true },
  "@ostrel/prayer-reminders/v1": { at: [section("wyla-companion")], notice: texts.prayers },
  "@vererazu/campaigns-v1": { at: [section("notifications")], notice: texts.news },
  "@ostrel/cards/reminder/v1": {
    at: [section("cards"), cardsStrings.reminder.title],
    notice: texts.cardReminder,
  },
  "@vererazu/mental-exercises/thought-vault-v1": { at: ["/readiness/mind-dump"], notice: texts.thoughts },
  "@ostrel/smart-wyla/workflow/v1": { at: ["/", SHEET, CHAT], notice: texts.conversation },
  // It follows in the chat that is open by then.
  "@ostrel/smart-wyla/summary/v1": { at: ["/"], notice: texts.summary },
};
/** They come back with the vault. */
const PARKED_THOUGHTS = "@ostrel/smart-wyla/parked-thoughts/v1";
/** They read any sound text as far as it goes. */
const LENIENT_KEYS = ["@vererazu/learning-progress-v1", "@ostrel/smart-wyla/summary/v1"];

/** Every key that the code spells out, so that a new record joins by itself. */
function listKeys(): string[] {
  // The path is relative, so the run must start in the project's root. Test files are left out,
  // and a key is found only where it directly follows a double quote. The Set drops a key that
  // several files spell out.
  const keys = readdirSync("src", { recursive: true, encoding: "utf8" })
    .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
    .flatMap((file) => readFileSync(`src/${file}`, "utf8").match(/(?<=")@(ostrel|vererazu)\/[^"]+/g) ?? []);
  // Without this one the app would open on the onboarding.
  return [...new Set(keys)].filter((key) => key !== PAST_ONBOARDING.key);
}

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
/** A page of the same origin on which the app does not run. */
const closeApp = (page: Page) => page.goto("/metadata.json");

/**
 * Waiting for 24: proves that the round counts down before the clock leaps. The leap of 25 minutes
 * passes its end, so a minute figure below ten belongs to the phase after it.
 */
async function runRound(page: Page) {
  await button(page, "ابدأ التركيز").click();
  await button(page, "ابدأ بلا تنبيه").click();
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
      // Given a text, storedRecord puts it under the key; without one it reads the key back, as
      // the checks below do.
      for (const key of keys) await storedRecord(page, key, damage);
      await page.goto("/");
      // The timer's tab comes last because runRound looks for its start button there. Waiting for
      // the selected state shows that a page opened in spite of its damaged records.
      for (const tab of ["التخطيط", "البطاقات", "العادات", "الاستعداد", /^المؤقت/]) {
        await page.getByRole("tab", { name: tab }).click();
        await page.getByRole("tab", { name: tab, selected: true }).waitFor();
      }
      await step("round", () => runRound(page));
      // The stored text must be the very same after the round. Other damaged keys are not
      // compared, as the app may replace those.
      for (const key of [...Object.keys(WAYS_OUT), PARKED_THOUGHTS])
        assert.equal(await storedRecord(page, key), damage, key);
      if (damage !== DAMAGES["come from a newer app"]) return;
      await visit(page, "/readiness/mind-dump");
      await step("update", () => page.getByText(texts.newer).waitFor());
    },
    { now: "2026-03-02T09:00:00" },
  );
}

// Leaves out the record from a newer app, for which the journey above expects the notice
// texts.newer.
for (const [name, damage] of Object.entries(DAMAGES).slice(0, 2)) {
  journey(
    `Records that ${name} each lead to a new beginning, and then a backup is whole`,
    async ({ page, step }) => {
      const { press, tap } = studySteps(page);
      await closeApp(page);
      for (const key of listKeys()) await storedRecord(page, key, damage);
      await page.goto("/");
      // The text "7" is sound JSON, so the lenient readers accept it and show no notice; waiting
      // for one would time out. With broken JSON these two keys are walked like the others.
      const isKept = (key: string) => name === "have the wrong shape" && LENIENT_KEYS.includes(key);
      for (const [key, { at, notice, repair, restarts }] of Object.entries(WAYS_OUT)) {
        if (isKept(key)) continue;
        const [path, ...presses] = at;
        await visit(page, path);
        await press(...presses);
        // Several notices can carry a button of the same name, so the search is narrowed to the
        // alert with this record's text. A repair button has a name of its own and needs no such
        // frame.
        const place = notice ? page.getByRole("alert").filter({ hasText: notice.failed }) : page;
        const offer = place
          .getByRole("button", { name: repair ?? texts.beginAnew })
          .filter({ visible: true });
        await step(key.split("/")[1]!, () => offer.waitFor());
        // The wait for the load begins before the tap, or a quick restart could be over before
        // anyone listens. Without a restart the first entry is undefined, which Promise.all lets
        // through.
        await Promise.all([restarts && page.waitForEvent("load"), tap(offer)]);
        await offer.waitFor({ state: "hidden" });
        // Holds both for a record that was removed and for one that was written afresh.
        assert.notEqual(await storedRecord(page, key), damage, key);
      }
      // A new start reads all that was begun anew.
      await page.goto(section("privacy-data"));
      await press(appStrings.preferences.backup.exportTitle);
      const { payload } = JSON.parse(await saveBackup(page));
      assert.deepEqual([payload.missing, Object.keys(payload.wyla.memory)], [undefined, []]);
    },
    { now: "2026-03-02T09:00:00" },
  );
}

journey(
  "A double tap begins only one thing anew",
  async ({ page, step }) => {
    const [conversation, summary] = ["@ostrel/smart-wyla/workflow/v1", "@ostrel/smart-wyla/summary/v1"];
    await closeApp(page);
    // Both records are broken, so a second notice stands ready as soon as the first is dealt with.
    for (const key of [conversation, summary]) await storedRecord(page, key, "{");
    await page.goto("/");
    await studySteps(page).press(SHEET, CHAT);
    await page.getByText(texts.conversation.failed).waitFor();
    // However slow the machine is, both taps fall into one moment.
    await page.clock.pauseAt("2026-03-02T10:00:00");
    await button(page, texts.beginAnew).click();
    // The second notice brings a button of the same name while the clock stands still. The next
    // click is thus the second half of a double tap, and the summary must keep its "{".
    await page.getByText(texts.summary.failed).waitFor();
    await step("tapped", () => button(page, texts.beginAnew).click());
    assert.equal(await storedRecord(page, summary), "{");
  },
  { now: "2026-03-02T09:00:00" },
);

/** Puts a text in the place of a secret, encrypted as the app does it. */
function damageSecret(page: Page, key: string): Promise<void> {
  // The function runs inside the page, so it defines its own helper and gets the key as an
  // argument. Both databases must exist already, which is why the journey begins a chat first.
  return page.evaluate(async (name) => {
    const answer = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve) => (request.onsuccess = () => resolve(request.result)));
    const keys = await answer(indexedDB.open("ostrel-keys"));
    const secrets = await answer(indexedDB.open("ostrel-secrets"));
    // With the app's own key the content decrypts without error, so the damage lies in the text
    // "{" and not in the encryption.
    const cipher = await answer<CryptoKey>(keys.transaction("keys").objectStore("keys").get("main"));
    const iv = crypto.getRandomValues(new Uint8Array(12));
    const content = await crypto.subtle.encrypt(
      { name: "AES-GCM", iv },
      cipher,
      new TextEncoder().encode("{"),
    );
    // The iv is stored beside the content because AES-GCM needs the same one to decrypt.
    await answer(
      secrets.transaction("secrets", "readwrite").objectStore("secrets").put({ iv, content }, name),
    );
  }, key);
}

journey(
  "A damaged wallet leads to a new one, and the chat goes on without a word of failure",
  async ({ page, servers, step }) => {
    const { begin, press, ask } = chatSteps({ page, servers });
    await begin();
    await closeApp(page);
    await damageSecret(page, "smart-wyla.wallet-owner.v1");
    await begin();
    await page.getByText(texts.wallet.failed).waitFor();
    await step("begun anew", () => press(texts.beginAnew));
    await page.getByText(texts.wallet.failed).waitFor({ state: "detached" });
    await page.getByText(appStrings.smartWyla.issues.unknown).waitFor({ state: "detached" });
    await step("answered", () => ask("مرحبا", { message: "أهلًا بك من جديد." }, "أهلًا بك من جديد."));
  },
  { now: "2026-03-02T09:00:00" },
);

/** Overwrites the beginning of each database; the first 4096 bytes of a file are its pool's own. */
function damageDatabases(page: Page): Promise<number> {
  return page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    const pool = await (await root.getDirectoryHandle("databases")).getDirectoryHandle(".opaque");
    let count = 0;
    for await (const file of pool.values() as AsyncIterable<FileSystemFileHandle>) {
      // A file no longer than the pool's own part holds no database, so it is neither damaged nor
      // counted.
      if ((await file.getFile()).size <= 4096) continue;
      // The app's worker lets go of its files a moment after its page has gone.
      let writer: FileSystemWritableFileStream | null = null;
      // Opening fails while the worker still holds the file, hence the repeated tries. Without
      // keepExistingData the file would start out empty and lose the pool's part too.
      while (!writer) writer = await file.createWritable({ keepExistingData: true }).catch(() => null);
      // "junk" 1024 times is 4096 bytes, so bytes 4096 to 8191 are replaced, where the database's
      // own header begins. The change reaches the file at close.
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
    // Opening the cards first lets the app create its databases; otherwise there would be nothing
    // to damage.
    await page.goto("/cards");
    await page.getByRole("heading", { name: "البطاقات" }).waitFor();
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
    // The timer must still show the phase that followed the round, so the repair may not throw the
    // timer's state away.
    await page.getByRole("tab", { name: /^المؤقت/ }).click();
    await step("repaired home", () => page.getByRole("timer").getByText(/^0\d:/).waitFor());
    // Counts hidden matches too, so no page kept in the background may still show the notice.
    assert.equal(await page.getByText(storageDamaged).count(), 0);
  },
  { now: "2026-03-02T09:00:00" },
);
