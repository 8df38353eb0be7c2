/*
 * Runs backups and restores through whole test apps, with devices that can be started again on
 * what they stored. Most checks compare the content of a snapshot with that of an undisturbed
 * restore, so a lost, doubled or reordered record shows as a different text. The others break a
 * restore off, make storage fail or ask at the wrong moment, and expect a clear refusal or a
 * repeat that ends whole.
 */
import { testDeck } from "@/cards/content/testCards";
import { backupContent } from "@/core/account/backupRules";
import { input } from "@/planning/model/testPlan";
import { asPlainFile, fullBackup } from "@tests/account/fullBackup";
import { newDevice, type TestApp } from "@tests/account/testDevice";
import type { BackupParts } from "./backupStores";

/**
 * Snapshots made at different moments are compared as text, so their time of creation must not
 * make this differ.
 */
const content = async (app: TestApp) => backupContent((await app.pipeline.snapshot()).text);
const change = (app: TestApp, parts: Partial<BackupParts>) => ({ ...app.stores.get().parts, ...parts });

/**
 * Gives back the device as well, so that a test can start it again and see what was really stored.
 */
async function filledDevice() {
  const device = newDevice();
  const app = await device.start();
  await app.pipeline.restore(asPlainFile(fullBackup()));
  return { device, app };
}

test("nothing is lost on the way into the stores, through a restart and on to another device", async () => {
  const { device, app } = await filledDevice();
  // The time is set aside because a snapshot is stamped with its own, not with that of the backup
  // restored before.
  const { createdAt: _time, intentions, ...rest } = fullBackup();
  const { defaultCategoryOverrides: _builtIn, ...records } = intentions;
  expect(JSON.parse((await app.pipeline.snapshot()).text).payload).toMatchObject({
    ...rest,
    intentions: records,
  });

  // Made after the restore, and out of the order in which the databases give them back.
  await app.cards().importDeck({
    title: "مستوردة",
    chapters: [],
    cards: [{ kind: "basic", front: "س", back: "ج", hint: "", chapter: null }],
  });
  // Schedules are sorted by card id in a backup, so the order of these two grades must not show in
  // it.
  await app.cards().grade("c-2", 3);
  await app.cards().grade(app.cards().cards.at(-1)!.id, 3);
  // Another plan and another date give this state a key of its own, which puts the sorting of the
  // occurrence states to work.
  await app.planning().restoreBackup({
    ...fullBackup().planning,
    occurrenceStates: [
      {
        ...fullBackup().planning.occurrenceStates[0]!,
        intentionId: "خطة قديمة",
        occurrenceDate: "2026-02-01",
      },
    ],
  });
  await app.planning().createIntention(input("أ", null));
  const before = await content(app);

  // After the start the records come from the databases, no longer in the order in which they were
  // made; the text must still be identical.
  expect(await content(await device.start())).toBe(before);
  const other = await newDevice().start();
  await other.pipeline.restore(before);
  expect(await content(other)).toBe(before);
  // The restored device must end up without a deck from the "demo" source.
  expect(other.cards().decks.map((deck) => deck.source)).not.toContain("demo");
});

test("a restore that was broken off at any step is simply repeated", async () => {
  // The measure for the runs below: one restore that nothing interrupted.
  const clean = await content((await filledDevice()).app);
  // "end" is not a stage, so nothing throws in that run and it shows that the restore completes
  // when left alone.
  const stages = [
    "intentions",
    "planning",
    "preferences",
    "atmosphere",
    "learning",
    "habits",
    "wyla",
    "cards",
    "end",
  ];
  for (const last of stages) {
    const device = newDevice();
    const first = await device.start();
    const outcome = await first
      .restorePortableSnapshot(fullBackup(), first.stores.get().parts, (stage) => {
        // A stage is reported once its step is done, so the throw leaves that step's data in place
        // and the following ones untouched.
        if (stage === last) throw new Error("ended");
      })
      .then(() => "whole", String);
    expect(outcome).toBe(last === "end" ? "whole" : "Error: ended");
    // A new start drops what the first app held in memory; the repeat has only the stored remains
    // to build on.
    const second = await device.start();
    await second.pipeline.restore(asPlainFile(fullBackup()));
    expect(await content(second)).toBe(clean);
  }
}, 120_000);

test.each([
  ["atmosphere", "at once"],
  ["learning", "at once"],
  ["study-plan", "at once"],
  ["subjects", "after a restart"],
])("a restore that could not write the %s says so, and is whole when repeated %s", async (record, when) => {
  const backup = fullBackup();
  // The deck's pack and the archived entry share the id "cp-1", the latter under the key
  // "pack:cp-1".
  const pack = { id: "cp-1", revision: "0".repeat(16), complete: true, chapters: [] };
  backup.cards.decks = [...backup.cards.decks, testDeck("pack", { source: "pack", pack })];
  backup.cards.subjects = { ...backup.cards.subjects!, archived: { "pack:cp-1": 5 } };
  const file = asPlainFile(backup);
  const clean = await newDevice().start();
  await clean.pipeline.restore(file);
  const whole = await content(clean);

  const device = newDevice();
  const app = await device.start();
  const { keyValueStore } = device.keyValue;
  const { setItem } = keyValueStore;
  // Only keys that contain the record's name fail, so the other writes go through and the restore
  // is left half done.
  keyValueStore.setItem = (key, value) =>
    key.includes(record) ? Promise.reject(new Error("full")) : setItem(key, value);
  // The failed write must reach the caller; a restore that swallowed it would look complete.
  await expect(app.pipeline.restore(file)).rejects.toThrow();
  keyValueStore.setItem = setItem;
  // With the subjects the repeat is made by a newly started app, with the other records by the
  // same one.
  await (when === "at once" ? app : await device.start()).pipeline.restore(file);
  // Read by yet another start, so that the comparison rests on what was stored and not on memory.
  expect(await content(await device.start())).toBe(whole);
});

test("a plan follows its tag onto the device's own of the same name, and a second restore adds nothing", async () => {
  const app = await newDevice().start();
  // The backup has a category of the same name, so the restore must use this one: one session is
  // imported but no category.
  const made = await app.intentions().createCategory("فيزياء الكم", "#112233");
  // Called directly and not through the pipeline, to get at the counts that it returns.
  const restore = () => app.restorePortableSnapshot(fullBackup(), app.stores.get().parts);
  expect((await restore()).importResult).toMatchObject({ importedSessions: 1, importedCategories: 0 });
  // The plan came with the category id of the backup and must now carry the id made on this
  // device.
  expect(made).toMatchObject({ category: { id: app.planning().data.intentions[0]!.categoryId } });
  expect(await restore()).toMatchObject({
    importResult: { importedSessions: 0, importedCalmActivities: 0, importedCategories: 0 },
    planningImportResult: { importedIntentions: 0 },
  });
});

test("one backup or restore at a time, and none during a session", async () => {
  const app = await newDevice().start();
  // Not awaited, so the restore is still under way when the snapshot is asked for.
  const restoring = app.pipeline.restore(asPlainFile(fullBackup()));
  await expect(app.pipeline.snapshot()).rejects.toThrow("backup-busy");
  await restoring;
  // The refusal is "invalid-backup" and no longer "backup-busy", which shows that the finished
  // restore has made way.
  await expect(app.pipeline.restore("{}")).rejects.toThrow("invalid-backup");
  app.intentions().beginSession({ intentionText: "", plannedDurationSeconds: 60 });
  await expect(app.pipeline.snapshot()).rejects.toThrow("backup-not-ready");
});

test("what cannot be read never counts as empty", async () => {
  const { device } = await filledDevice();
  const app = await device.start();
  const { keyValueStore } = device.keyValue;
  const { multiGet, getItem } = keyValueStore;
  // A multiGet is refused whole when one of its keys matches. Both functions fall back on the
  // originals, so a second call replaces the former pattern and does not add to it.
  function breakKeys(pattern: RegExp) {
    const refuse = () => Promise.reject(new Error("unreadable"));
    keyValueStore.multiGet = (keys) => (keys.some((key) => pattern.test(key)) ? refuse() : multiGet(keys));
    keyValueStore.getItem = (key) => (pattern.test(key) ? refuse() : getItem(key));
  }
  // The app has started with these keys readable, and the snapshot still fails: it reads them anew
  // when it is made.
  for (const store of [/commands/, /mistakes/]) {
    breakKeys(store);
    await expect(app.pipeline.snapshot()).rejects.toThrow("unreadable");
  }
  // These are broken before the start, so the fault has to be remembered from loading until the
  // snapshot is asked for.
  for (const store of [/atmosphere/, /study-plan/, /growth/]) {
    breakKeys(store);
    await expect((await device.start()).pipeline.snapshot()).rejects.toThrow(/unreadable|not be read/);
  }
});

test("a store that refuses its own data names the place", async () => {
  const app = await newDevice().start();
  const { createCardsBackup } = require("@/cards/backup/cardsBackup");
  // The real cards backup is given a faulty deck, so the path comes from its own check: "decks.0"
  // gets "cards" put before it.
  const createBackup = async () =>
    createCardsBackup({ decks: [testDeck("no id")], cards: [], schedules: new Map() });
  const parts = change(app, { cardsBackup: { ...app.cards(), createBackup } });
  await expect(app.createPortableSnapshot(parts)).rejects.toMatchObject({
    code: "invalid-source-data",
    sourceIssue: "cards.decks.0",
  });
});
