/*
 * Checks which page a plan or a done action is linked to, and what becomes of the link on that
 * very page. Plans are cut down to the fields that the functions read.
 */
import type { WylaAction } from "@/chat/plans/wylaAction";
import { linkShown, proposalPlace, resultPlace, resultPlaceOf, suggestedPlace } from "./linkPlaces";

const navigate: WylaAction = { kind: "navigate", args: { key: "stats" } };
const create: WylaAction = { kind: "habit.create", args: {} };

test("only a suggestion of one action has a place to offer", () => {
  expect(suggestedPlace({ intent: "suggestion", actions: [navigate] })).toBe("stats");
  // The action is the same as above; the intent alone takes the place away.
  expect(suggestedPlace({ intent: "request", actions: [navigate] })).toBeNull();
  expect(proposalPlace({ intent: "suggestion", actions: [create] })).toBe("habits");
  // Two actions give no place, even though both would lead to the same page.
  expect(proposalPlace({ intent: "suggestion", actions: [create, create] })).toBeNull();
});

test("a result does not lead to a tab that was just switched off", () => {
  expect(resultPlaceOf({ kind: "cards.enable", args: { enabled: true } })).toBe("cards");
  // Only the argument differs from the line above, since the kind by itself does have a place.
  expect(resultPlaceOf({ kind: "cards.enable", args: { enabled: false } })).toBeNull();
});

test("of several results the first that was done and can be seen is shown", () => {
  const off: WylaAction = { kind: "cards.enable", args: { enabled: false } };
  const actions: WylaAction[] = [off, create, { kind: "goal.set", args: {} }];
  // The first action was done but has no place, the second has one but wasn't done, so the third
  // decides.
  expect(resultPlace({ actions }, [true, false, true])).toBe("stats");
});

test("on its own page a suggestion is dropped and a result is marked", () => {
  const result = { to: "habits", kind: "result" };
  expect(linkShown({ ...result, kind: "suggestion" }, { page: "habits" })).toBeNull();
  expect(linkShown(result, { page: "habits" })).toEqual({ ...result, here: true });
  // Compared by identity: a link to another page comes back as the same object, not a copy.
  expect(linkShown(result, { page: "stats" })).toBe(result);
});
