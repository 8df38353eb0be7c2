/*
 * Checks how subjects follow from decks and the stored record, and what the helpers make of the
 * resulting view: scopes, exam phases, the day's counts and the exam date question. Most tests
 * build a view through `derive` with a few decks and only the record fields that matter, then
 * compare plain ids. The last one feeds damaged text to the parsers instead.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import type { Deck } from "@/cards/content/types";
import { newSchedule } from "@/cards/scheduling/fsrs";
import { deriveSubjects } from "./deriveSubjects";
import { studyPlaces } from "./studyPlaces";
import {
  activeReviewedToday,
  examPhase,
  examSheetSubject,
  packNameInSubject,
  resolveSubjectScope,
  splitToday,
  studyExclusions,
  subjectStarted,
  todayByPlace,
} from "./subjects";
import { EMPTY_SUBJECTS, parseSubjects, type SubjectsRecord } from "./subjectsRecord";
import { parseExamScopes } from "./tabState";

/**
 * Without an offset this is read as local time, so the day is 2 March in whatever zone the tests
 * run.
 */
const NOW = new Date("2026-03-02T10:00").getTime();
const history = { id: "u-00000001", title: "تاريخ", createdAt: 1 };
const unit = { id: "s-1:math", sectionId: "s-1", title: "رياضيات", packIds: ["cp-1", "cp-2"] };
const pack = (id: string) => ({ id, revision: "0".repeat(16), complete: true, chapters: [] });

/**
 * There is no catalog, so the exam's title and packs come from `known`; the record fields left out
 * are empty.
 */
function derive(decks: Deck[], record: Partial<SubjectsRecord>, known = { [unit.id]: unit }) {
  return deriveSubjects({ decks, catalog: null, record: { ...EMPTY_SUBJECTS, ...record }, known, now: NOW });
}

test("packs of one exam are one subject, and own decks stand where the user put them", () => {
  const decks = [
    testDeck("d-cp-1", { pack: pack("cp-1") }),
    testDeck("d-cp-2", { pack: pack("cp-2"), sortOrder: 1 }),
    testDeck("mine", { sortOrder: 2 }),
    testDeck("wrong", { sortOrder: 3 }),
    testDeck("lost", { sortOrder: 4 }),
  ];
  const view = derive(decks, {
    custom: [history],
    links: { mine: unit.id, lost: "u-00000009", wrong: history.id },
    mistakes: { [unit.id]: "wrong" },
  });
  expect(view.subjects.map(({ id, title, deckIds }) => [id, title, deckIds])).toEqual([
    [unit.id, "رياضيات", ["d-cp-1", "d-cp-2", "mine", "wrong"]],
    [history.id, "تاريخ", []],
  ]);
  expect([view.free?.deckIds, view.scopes]).toEqual([["lost"], [unit.id, history.id, "free"]]);
});

test("the user's own subject is told from an exam of the same title", () => {
  const own = { ...history, id: "u-00000002", title: unit.title };
  const view = derive([testDeck("d-cp-1", { pack: pack("cp-1") })], { custom: [history, own] });
  const titles = studyPlaces(view).map(({ title }) => title);
  // Only the custom subject with the exam's title is marked; the exam itself and the other custom
  // subject keep their plain names.
  expect(titles).toEqual(["رياضيات", "تاريخ", "رياضيات (خاصة)", "دراسة حرة"]);
});

test("a removed exam gives its own decks free; one that nothing describes has no name yet", () => {
  const decks = [testDeck("mine")];
  expect(derive(decks, { links: { mine: unit.id }, removed: [unit.id] }).subjects).toEqual([]);
  // The id has the form of a library subject, so the deck stays there although `known` says
  // nothing of it.
  expect(derive(decks, { links: { mine: "s-7" } }).subjects).toMatchObject([
    { id: "s-7", title: "", packIds: [], chosen: false, deckIds: ["mine"] },
  ]);
});

// Each row holds the deck dates, the subject's own date, the date expected from them and the phase
// on 2 March.
test.each([
  [["2026-01-01", "2026-05-01"], undefined, "2026-05-01", "ahead"],
  [["2026-01-01", "2026-02-01"], undefined, "2026-02-01", "undecided"],
  [["2026-05-01"], "2026-02-01", "2026-02-01", "undecided"],
  [["2026-03-02"], undefined, "2026-03-02", "today"],
])("the exam of decks with %j and an own date %s", (dates, examDate, expected, phase) => {
  const decks = dates.map((date, index) => testDeck(`d${index}`, { examDate: date, sortOrder: index }));
  const record = {
    ...EMPTY_SUBJECTS,
    custom: [{ ...history, ...(examDate && { examDate }) }],
    links: Object.fromEntries(decks.map((deck) => [deck.id, history.id])),
    after: { [history.id]: { date: "2026-01-15", choice: "done" as const } },
  };
  const view = derive(decks, record);
  expect([view.subjects[0]!.examDate, examPhase(view.subjects[0]!, record, NOW)]).toEqual([expected, phase]);
  // Until the user decides, the decks of an exam that is over bring no new cards.
  const paused = phase === "undecided" ? decks.map((deck) => deck.id) : [];
  expect([...studyExclusions(view, record, NOW).pausedNew]).toEqual(paused);
});

test("archived subjects leave the plan", () => {
  const record = { custom: [history], links: { mine: history.id }, archived: { [history.id]: 5 } };
  const view = derive([testDeck("mine")], record);
  expect([view.subjects, view.archived.length, view.scopes]).toEqual([[], 1, []]);
  // An empty record is passed on purpose: the archived decks are found through the view.
  expect([...studyExclusions(view, EMPTY_SUBJECTS, NOW).archived]).toEqual(["mine"]);
});

test("a day's cards are counted where they belong, and without what was put away", () => {
  const old = { ...history, id: "u-00000002" };
  const record = {
    custom: [history, old],
    links: { mine: history.id, past: old.id },
    archived: { [old.id]: 5 },
  };
  const view = derive([testDeck("mine"), testDeck("past"), testDeck("own")], record);
  const cards = [testCard("1", "own"), testCard("2", "mine"), testCard("3", "mine"), testCard("4", "past")];
  const byId = new Map(cards.map((card) => [card.id, card]));
  // `lost` has no card behind it, so it is counted nowhere; card 4 lies in the archived subject
  // and is left out below.
  const ids = ["1", "2", "3", "lost"];
  expect(todayByPlace(ids, byId, view)).toEqual([
    { place: history.id, count: 2 },
    { place: "free", count: 1 },
  ]);
  expect(activeReviewedToday(view, [...ids, "4"], byId)).toEqual(["1", "2", "3"]);

  const schedules = new Map([["2", { ...newSchedule("2", NOW), state: "review" as const }]]);
  // Cards without a schedule count as fresh, so one schedule in state `review` is enough to part
  // the list.
  expect(splitToday(["1", "2", "3"], schedules)).toEqual({ reviews: ["2"], fresh: ["1", "3"] });
  expect(subjectStarted(view.subjects[0]!, { cards, schedules })).toBe(true);
  // The one card in free study has no schedule, hence nothing there was started.
  expect(subjectStarted(view.free!, { cards, schedules })).toBe(false);
});

test("a scope that is gone falls back to the only subject, or to all", () => {
  const one = derive([testDeck("a"), testDeck("b")], { custom: [history], links: { a: history.id } });
  // Deck `b` has no link, so free study exists and stays a valid scope.
  expect([resolveSubjectScope(one, "s-9"), resolveSubjectScope(one, "free")]).toEqual([history.id, "free"]);
  const other = { ...history, id: "u-00000002" };
  expect(resolveSubjectScope(derive([], { custom: [history, other] }), "s-9")).toBe("all");
  // With a single subject and no free decks, even the scope of everything gives way to that
  // subject.
  expect(resolveSubjectScope(derive([], { custom: [history] }), "all")).toBe(history.id);
});

// The subject's title is taken off whether it stands before or after the colon; a title that names
// another subject stays whole.
test.each([
  ["رياضيات: التفاضل", "التفاضل"],
  ["التفاضل: رياضيات", "التفاضل"],
  ["التفاضل", "التفاضل"],
  ["فيزياء: الضوء", "فيزياء: الضوء"],
])("the pack %s inside its subject", (title, name) => {
  expect(packNameInSubject(title, ["رياضيات"])).toBe(name);
});

test("an exam date is asked for once, for one subject at a time", () => {
  const view = derive([testDeck("a"), testDeck("b")], { custom: [history], links: { a: history.id } });
  const ask = (decks: string[], count: number, offered: string[] = []) =>
    examSheetSubject(view, decks, count, offered, 5)?.id ?? null;
  // The question needs at least 5 cards, decks of a single subject and a subject not offered
  // before. Deck `b` is in free study, so `a` and `b` together give null even with 9 cards.
  expect([ask(["a"], 5), ask(["a"], 4), ask(["a", "b"], 9), ask(["a"], 5, [history.id])]).toEqual([
    history.id,
    null,
    null,
    null,
  ]);
});

test("of a damaged record only the damaged entries are lost", () => {
  const stored = {
    version: 1,
    custom: [history, history, { id: "u-00000002", title: " ", createdAt: 1 }, { ...history, id: "x" }],
    links: { mine: history.id, other: "free", "bad id": history.id },
    mistakes: { free: "m", nowhere: "m" },
    archived: { free: 5, [history.id]: 5.4 },
    after: { [history.id]: { date: "2026-02-30", choice: "done" } },
    added: ["s-1", "s-1", "s-01"],
  };
  expect(parseSubjects(JSON.stringify(stored))).toEqual({
    ...EMPTY_SUBJECTS,
    custom: [history],
    links: { mine: history.id },
    mistakes: { free: "m" },
    archived: { [history.id]: 5 },
    added: ["s-1"],
  });
  // Compared by identity: an unknown version yields the shared empty record itself.
  expect(parseSubjects('{"version":2}')).toBe(EMPTY_SUBJECTS);
  // `mine` has the form of a deck key but not of a scope id, so the scope falls back to free
  // study.
  expect(parseExamScopes('{"version":1,"scope":"mine","units":{"pack:cp-1":{"title":"x"}}}')).toEqual({
    version: 1,
    scope: "free",
  });
});
