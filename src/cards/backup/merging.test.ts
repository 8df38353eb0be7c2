/*
 * Checks how a backup merges into what the device holds, for subjects, quick tests and study
 * preferences. The device's own entries stay and the backup fills the gaps, except that a quick
 * test under "free" takes the subject that the other side names. The merge functions are called
 * directly with small records.
 */
import { testDeck } from "@/cards/content/testCards";
import { DEFAULT_STUDY_PREFERENCES, EMPTY_STUDY_STATE } from "@/cards/scheduling/studyState";
import { EMPTY_SELF_TESTS } from "@/cards/selftests/selfTestsRecord";
import { EMPTY_SUBJECTS } from "@/cards/subjects/subjectsRecord";
import { mergeSelfTestsRecord } from "./selfTestsPart";
import { mergeStudyState } from "./studyPlanPart";
import { mergeSubjectsRecord } from "./subjectsPart";

const local = { id: "u-00000001", title: "أحياء", createdAt: 1 };
const other = { id: "u-00000002", title: "كيمياء", createdAt: 1 };

test("the device's places hold, and the backup fills the gaps", () => {
  // Of the backup's links only "new" is taken over: "own" already has a place on the device,
  // "lost" is not among the deck ids, "pack" is a pack's deck, and "odd" names a subject that
  // neither side has.
  const merged = mergeSubjectsRecord(
    {
      ...EMPTY_SUBJECTS,
      custom: [local],
      links: { own: local.id },
      mistakes: { [local.id]: "mistakes" },
      removed: ["s-1"],
    },
    {
      ...EMPTY_SUBJECTS,
      custom: [{ ...local, title: "قديم" }, other],
      links: { own: other.id, new: other.id, lost: other.id, pack: other.id, odd: "u-00000009" },
      mistakes: { [local.id]: "older", free: "free" },
      added: ["s-1", "s-2"],
      archived: { [local.id]: 5, [other.id]: 6, "u-00000009": 7 },
    },
    {
      deckIds: new Set(["own", "new", "pack", "odd", "mistakes", "older", "free"]),
      packDeckIds: new Set(["pack"]),
      activePlaces: new Set([local.id]),
    },
  );
  // The device's title stays, and s-1 does not come back because the device removed it. Of the
  // archived places only the other subject's 6 is left: the local one is active here, and
  // u-00000009 is unknown.
  expect(merged).toEqual({
    ...EMPTY_SUBJECTS,
    custom: [local, other],
    // The place has a deck of mistakes, so the older one becomes an ordinary deck there.
    links: { own: local.id, older: local.id, new: other.id },
    mistakes: { [local.id]: "mistakes", free: "free" },
    removed: ["s-1"],
    added: ["s-2"],
    archived: { [other.id]: 6 },
  });
});

test("the quick tests of a subject that was deleted return to it with the backup", () => {
  const quick = (subjectId: string) => ({ "n-00000001": { subjectId, at: 1, questions: [] } });
  const merge = (own: string, theirs: string) =>
    mergeSelfTestsRecord(
      { ...EMPTY_SELF_TESTS, quick: quick(own) },
      { ...EMPTY_SELF_TESTS, quick: quick(theirs) },
      2,
    ).quick;
  // A real subject wins over "free" from either side, although both records hold the test under
  // the same id and time.
  expect(merge("free", local.id)).toEqual(quick(local.id));
  expect(merge(local.id, "free")).toEqual(quick(local.id));
});

test("study preferences arrive only where the device has none, and fit their deck", () => {
  const chapters = [{ id: "ch-00000001", title: "فصل" }];
  // "constructor" is inherited by ordinary objects, so a careless lookup would find a preference
  // for it that the device never had.
  const decks = new Map(["a", "b", "constructor"].map((id) => [id, testDeck(id, { chapters })]));
  const minutes = { ...DEFAULT_STUDY_PREFERENCES, minutes: 10 };
  const study = {
    ...EMPTY_STUDY_STATE,
    preferences: { a: minutes },
    timing: { new: [5], review: [] },
  };
  const preferences = {
    a: { ...minutes, minutes: 99 },
    b: { ...minutes, chapters: ["ch-0000000f"] },
    constructor: { ...minutes, chapters: ["ch-0000000f", "ch-00000001"] },
    gone: minutes,
  };
  const merged = mergeStudyState(
    study,
    { version: 1, preferences, timing: { new: [9], review: [9] } },
    decks,
  );
  // Deck a keeps the device's 10 minutes over the backup's 99. The only chapter named for b is not
  // in its deck, so its chapters become null, while "constructor" keeps the one that exists.
  // "gone" has no deck and is dropped.
  expect(merged.preferences).toEqual({
    a: minutes,
    b: { ...minutes, chapters: null },
    constructor: { ...minutes, chapters: ["ch-00000001"] },
  });
  // The lists are filled one by one: new keeps the device's 5, and review was empty and takes the
  // 9.
  expect(merged.timing).toEqual({ new: [5], review: [9] });
  // A merge that adds nothing answers the same object, so a caller can tell by identity that
  // nothing changed.
  expect(mergeStudyState(merged, { version: 1, preferences, timing: study.timing }, decks)).toBe(merged);
});
