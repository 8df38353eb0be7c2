/*
 * Runs the subject operations against a real store with two decks, a and b, of one card each. One
 * store and one set of operations serve all the tests, so the device, the subjects record and the
 * store's state are set back before each. Without a catalog, the subjects seen here come from the
 * record and its links. Results are read from the decks and from the record, as the two must
 * agree.
 */
import { EMPTY_SELF_TESTS } from "@/cards/selftests/selfTestsRecord";
import { placeQuickTests } from "@/cards/selftests/selfTestStatus";
import { changeSubjects, currentSubjectsRecord, EMPTY_SUBJECTS } from "@/cards/subjects/subjectsRecord";
import { currentSubjectsView } from "@/cards/subjects/tabState";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCardsStore } from "./cardsStore";
import { createCustomSubject } from "./subjectChanges";
import { createSubjectOperations } from "./subjectOperations";
import { addDeck, clock, emptyDevice } from "./testStore";

const store = createCardsStore(() => clock.now);
const now = () => store.cards.get();
const subjects = createSubjectOperations(now, null, []);
const dates = () => now().decks.map(({ id, examDate }) => [id, examDate]);

beforeEach(async () => {
  await emptyDevice();
  await addDeck("a", 1);
  await addDeck("b", 1, { sortOrder: 1 });
  // The operations read the record as it is at the call, so a subject left from an earlier test
  // would show up in the next.
  await changeSubjects(() => EMPTY_SUBJECTS);
  await now().reload();
});

test("a subject that the next start would drop is refused", async () => {
  await expect(createCustomSubject("  ")).rejects.toThrow("invalid_title");
  // 2030-02-30 has the form of a day but is not in the calendar.
  await expect(createCustomSubject("أحياء", "2030-02-30")).rejects.toThrow("invalid_day");
  // Too long is no error: 70 characters are cut to 60.
  const { title } = await createCustomSubject("a".repeat(70));
  expect(title).toHaveLength(60);
  const custom = Array.from({ length: 200 }, (_, index) => ({
    id: `u-${String(index).padStart(8, "0")}`,
    title: "مادة",
    createdAt: 1,
  }));
  // Fills the record to its limit of 200 directly, so that the next subject is one too many.
  await changeSubjects((record) => ({ ...record, custom }));
  await expect(createCustomSubject("أخرى")).rejects.toThrow("too_many_subjects");
  expect(currentSubjectsRecord()?.custom).toHaveLength(200);
});

test("decks take on the exam of the subject that they join, and leave it when it is deleted", async () => {
  const { id } = await subjects.createSubject("أحياء", "2090-01-01");
  await subjects.placeDecks(["a", "b"], id);
  expect(dates()).toEqual([
    ["a", "2090-01-01"],
    ["b", "2090-01-01"],
  ]);
  await expect(subjects.setSubjectDate(id, "2030-02-30")).rejects.toThrow("invalid_day");
  // Answers 1, for b: the deck that was asked for is not counted.
  expect(await subjects.setDeckDate("a", "2091-01-01")).toBe(1);
  expect(currentSubjectsRecord()?.custom[0]?.examDate).toBe("2091-01-01");
  await subjects.setSubjectDate(id, null);
  expect(dates()).toEqual([
    ["a", null],
    ["b", null],
  ]);
  // Moving to the free place deletes the link, so a's is the one that remains.
  await subjects.placeDecks(["b"], "free");
  expect(currentSubjectsRecord()?.links).toEqual({ a: id });
  await subjects.deleteCustomSubject(id);
  // Equal to the empty record, so no trace of the subject may stay under any key.
  expect(currentSubjectsRecord()).toEqual(EMPTY_SUBJECTS);
  expect(now().decks).toHaveLength(2);
});

test("each place has one deck of mistakes, whoever asks first", async () => {
  const { id } = await subjects.createSubject("أحياء");
  // The first two ask for one place at the same time and must get one deck; the third asks for
  // another place.
  const made = await Promise.all([
    subjects.ensureMistakesDeck(id, "أحياء"),
    subjects.ensureMistakesDeck(id, "أحياء"),
    subjects.ensureMistakesDeck("free", ""),
  ]);
  expect(made[0]).toBe(made[1]);
  // The shared run is over by now, so this answer comes from the record.
  expect(await subjects.ensureMistakesDeck(id, "أحياء")).toBe(made[0]);
  expect(
    now()
      .decks.slice(2)
      .map((deck) => deck.title),
  ).toEqual([cardSubjectsStrings.mistakesDeckTitle("أحياء"), cardSubjectsStrings.mistakes]);
  await subjects.renameSubject(id, "علوم");
  await subjects.deleteCustomSubject(id);
  // The rename left the deck's title alone; deletion wrote the subject's last name into it.
  expect(now().decks[2]?.title).toBe(cardSubjectsStrings.mistakesDeckTitle("علوم"));
});

test("a subject that leaves the list leaves its quick tests to free study, and finds them when it is back", async () => {
  const { id } = await subjects.createSubject("أحياء");
  const quick = (subjectId: string) => ({ subjectId, at: 1, questions: [] });
  // No deck is linked to s-1 yet, so its test counts as free study at first.
  const tests = { "n-own": quick(id), "n-exam": quick("s-1"), "n-free": quick("free") };
  const places = () => {
    const { quick: placed } = placeQuickTests(
      { ...EMPTY_SELF_TESTS, quick: tests },
      currentSubjectsView(now().decks)!,
    );
    return Object.values(placed).map(({ subjectId }) => subjectId);
  };
  expect(places()).toEqual([id, "free", "free"]);
  // The link brings s-1 into the view, and archiving it afterwards does not take its test away.
  await subjects.placeDecks(["a"], "s-1");
  await subjects.archiveSubject("s-1");
  expect(places()).toEqual([id, "s-1", "free"]);
  await subjects.removeFromList("s-1");
  await subjects.deleteCustomSubject(id);
  // The tests themselves are unchanged throughout; just their derived place differs.
  expect(places()).toEqual(["free", "free", "free"]);
});

test("an archived subject leaves today's plan at once", async () => {
  const { id } = await subjects.createSubject("أحياء");
  await subjects.placeDecks(["a"], id);
  // From here the store has to follow the record by itself: nothing below loads it again.
  const stop = store.start();
  await subjects.archiveSubject(id);
  expect(now().planDecks.map((deck) => deck.id)).toEqual(["b"]);
  await subjects.restoreSubject(id);
  expect(now().planDecks).toHaveLength(2);
  stop();
  // A write that fails must reach the caller instead of passing for an archived subject.
  keyValueStore.failWrites = new Error("full");
  await expect(subjects.archiveSubject(id)).rejects.toThrow("full");
});
