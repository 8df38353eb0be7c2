/*
 * Checks which single sentence is chosen for a view, a mode and a set of due lines, and how names
 * shrink to fit a width. Where all the passing lines are marked as due, the expected kind shows
 * which one wins. Helpers from lakeCompany are tested alongside, because they decide who is
 * counted, hidden or new.
 */
import { startedNow, startedWithCount, withoutHiddenPeople } from "./lakeCompany";
import { lakeLineFor } from "./lakeLineFor";
import { lakeLineTexts, roomNamesOnOneLine } from "./lakeLineTexts";
import { testPerson, testRoom, testView } from "./testLake";

/**
 * a's blank intention must be passed over as a sample and b's must come out trimmed. With 0
 * minutes, b is also the one who has just begun.
 */
const near = [testPerson("a", { intention: "  " }), testPerson("b", { intention: " قراءة ", minutes: 0 })];
/**
 * A sessionId puts the user on the lake, so one is taken off the totals.
 */
const self = { pid: "me", sessionId: "s" };
const today = (pids: string) =>
  [...pids].map((pid) => ({ pid, title: pid, focusedSeconds: 60, lastAt: 0, sessions: 1 }));
const due = { sample: true, started: "a", hostWord: true };
/**
 * An announcement is there by default, so a due host's word is held back by the rules and not by a
 * lack of text.
 */
const room = (fields = {}) => testView(near, { room: testRoom({ announcement: "أهلًا", ...fields }) });

test.each<[string, Partial<Parameters<typeof lakeLineFor>[0]>, object | null]>([
  [
    "alone on the lake",
    { ...due, mode: "together", view: testView([], { self, totalNow: 1 }) },
    { kind: "first" },
  ],
  [
    "a sample before a starter",
    { ...due, mode: "together", view: testView(near) },
    { kind: "sample", intention: "قراءة" },
  ],
  [
    "a nameless starter",
    { started: "a", mode: "together", view: testView(near) },
    { kind: "started", title: null },
  ],
  [
    "nothing passing for one who focuses",
    { ...due, lit: true, view: room() },
    { kind: "room", names: ["a", "b"] },
  ],
  ["nobody of the last place", { ...due, mode: "together", view: room() }, { kind: "together" }],
  ["the host's word before a starter", { ...due, sample: false, view: room() }, { kind: "hostWord" }],
  ["only the wait while pending", { ...due, view: room({ role: "pending" }) }, { kind: "roomPending" }],
  ["more than are near", { view: { ...room({ liveCount: 5 }), self } }, { kind: "room", others: 4 }],
  [
    "those of today",
    { view: testView([], { room: testRoom({ today: today("abcd") }) }) },
    { names: ["a", "b"], seconds: 240 },
  ],
  ["nobody anywhere", { view: testView([], { room: testRoom() }) }, null],
])("the line: %s", (_, options, expected) => {
  // A null expectation must be met by null itself; objects are compared only on the fields they
  // list.
  expect(lakeLineFor({ view: null, mode: "room", lit: false, ...options })).toEqual(
    expected && expect.objectContaining(expected),
  );
});

test("a hidden person is not named for today either, though nobody is near", () => {
  const view = testView([], { room: testRoom({ today: today("ab") }) });
  // near is empty, so the names come from today, and hiding has to reach that list too.
  expect(
    lakeLineFor({ view: withoutHiddenPeople(view, new Set("a")), mode: "room", lit: false }),
  ).toMatchObject({ names: ["b"] });
  expect(withoutHiddenPeople(view, new Set("z"))).toBe(view);
  // The hidden a leaves near but raises the horizon's count from 0 to 1.
  expect(withoutHiddenPeople(testView(near), new Set("a"))).toMatchObject({
    near: [{ pid: "b" }],
    horizon: { count: 1 },
  });
});

test("only somebody new who has just begun counts as a starter, and is not said to be there for 0 minutes", () => {
  expect(startedNow(null, testView(near))).toBeNull();
  // Both are new, but a has already been there for 5 minutes.
  expect(startedNow(testView([]), testView(near))?.pid).toBe("b");
  const line = lakeLineFor({ view: testView(near), mode: "together", lit: false, sample: true })!;
  expect(lakeLineTexts(line, "together", null).main).toContain("منذ لحظات");
});

test("who began with the user follows from their seconds until the service has seen the user start", () => {
  const people = [testPerson("a", { seconds: 170 }), testPerson("b", { seconds: 500, startedWithYou: true })];
  const counted = [testView(people), testView(people, { self })].map((view) =>
    startedWithCount(view, 10_000),
  );
  // Without a sessionId, a's 170 s plus 10 s is exactly the limit of 180 s and counts; one
  // millisecond more does not. With a sessionId only the flag matters, so b counts despite its 500
  // s.
  expect([...counted, startedWithCount(testView(people), 10_001)]).toEqual([1, 1, 0]);
});

test.each([
  [200, "aaaa,bbbb"],
  [40, "aaaa+"],
  [30, "aa…+"],
  [1, "a…+"],
])("names in %i points are %s", (width, text) => {
  const wording = {
    all: (names: readonly string[]) => names.join(),
    andOthers: (names: readonly string[]) => `${names.join()}+`,
  };
  // The two names match the count of others, so the full text has no plus; it appears once a name
  // is dropped. At the last width nothing fits, and one character is kept all the same.
  expect(
    roomNamesOnOneLine({ names: ["aaaa", "bbbb"], others: 2 }, wording, { width: width - 2, fontSize: 10 }),
  ).toBe(text);
});
