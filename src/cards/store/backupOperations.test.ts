/*
 * Carries a backup from one emptied device to the next and compares what arrives with what was
 * there. Each test fills the device, makes the backup with a store that has loaded nothing yet,
 * clears the device and restores through another new store. The subjects record is reached through
 * module functions and not through a store, so it is reset on its own.
 */
import { DEFAULT_STUDY_PREFERENCES } from "@/cards/scheduling/studyState";
import { changeSubjects, currentSubjectsRecord, EMPTY_SUBJECTS } from "@/cards/subjects/subjectsRecord";
import { createCardsStore } from "./cardsStore";
import { addDeck, clock, emptyDevice } from "./testStore";

/**
 * Every call gives a store with empty memory over the same stored data, as after a restart of the
 * app.
 */
const start = () => createCardsStore(() => clock.now).cards;

test("a backup made before any screen asked for the cards brings everything to another device", async () => {
  await emptyDevice();
  await addDeck("a", 1);
  await addDeck("b", 1);
  const before = start();
  const chapter = await before.get().addChapter("a", "a".repeat(80));
  await before.get().importDeck({ title: "مستوردة", chapters: [chapter.title, chapter.title], cards: [] });
  await before.get().moveDeckInto("b", "a");
  const { next } = await before.get().grade("a-0", 3);
  const preferences = { ...DEFAULT_STUDY_PREFERENCES, minutes: 20 };
  await before.get().setStudyPreferences("a", preferences);
  const subject = { id: "u-00000001", title: "مادة", createdAt: 1 };
  await changeSubjects((record) => ({ ...record, custom: [subject], links: { a: subject.id } }));
  const { decks, cards } = before.get();
  // Not `before`, which already holds the cards: this store has to load them as part of
  // createBackup.
  const backup = await start().get().createBackup();

  await emptyDevice();
  await changeSubjects(() => EMPTY_SUBJECTS);
  const after = start();
  await after.get().restoreBackup(backup);
  expect(after.get()).toMatchObject({ decks, cards, study: { preferences: { a: preferences } } });
  expect(after.get().schedules.get("a-0")).toEqual(next);
  expect(currentSubjectsRecord()).toMatchObject({ custom: [subject], links: { a: subject.id } });

  // The second restore meets a deck that was renamed since. The device's title wins, and no deck
  // is added twice.
  await after.get().updateDeck("a", { title: "جديد" });
  await after.get().restoreBackup(backup);
  expect(after.get().decks).toHaveLength(decks.length);
  expect(after.get().decks[0]?.title).toBe("جديد");
});

test("a subject that was archived arrives archived, and takes no share of the new cards", async () => {
  await emptyDevice();
  const chapter = { id: "ch-00000001", title: "فصل", free: true };
  const pack = { id: "cp-1", revision: "0".repeat(16), complete: true, chapters: [chapter] };
  await addDeck("pack", 20, { source: "pack", pack });
  await addDeck("own", 20);
  await changeSubjects(() => ({ ...EMPTY_SUBJECTS, archived: { "pack:cp-1": 5 } }));
  const backup = await start().get().createBackup();

  await emptyDevice();
  await changeSubjects(() => EMPTY_SUBJECTS);
  const after = start();
  await after.get().restoreBackup(backup);
  expect(currentSubjectsRecord()?.archived).toEqual({ "pack:cp-1": 5 });
  // Deck "pack" has 20 new cards as well, yet gets no entry, because its subject was archived
  // before the day was planned.
  expect(after.get().study.freeDay?.shares).toEqual({ own: 15 });
});
