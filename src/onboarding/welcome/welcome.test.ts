/*
 * Tests the welcome's rules in tables, then its controller and the quiet that follows a visit. The
 * planning functions are called directly with facts that differ from `FACTS` in a few fields. The
 * controller runs on stubbed services and a stopped clock, so its waits pass when the test
 * advances the time.
 */
import { act, renderHook } from "@testing-library/react-native";
import { systemClock } from "@/companion/figure/keyedTimers";
import { moveApp } from "@/platform/appState.fake";
import { stopClock } from "@tests/clock";
import type { OnboardingGoal } from "../gate/onboardingRecords";
import { useWelcomeVisitQuiet } from "../gate/useWelcomeVisitQuiet";
import { createWelcome } from "./createWelcome";
import { chooseWelcomeDemo, focusTotal, planWelcome, type WelcomeFacts } from "./welcomePlan";

/**
 * The base case: some focus time, no known days, cards visible, and protection available but
 * without a list.
 */
const FACTS: WelcomeFacts = {
  totalSessions: 3,
  totalFocusSeconds: 4500,
  lastFocusDay: null,
  lastHabitDay: null,
  lastVisitDay: null,
  today: "2026-03-23",
  cardsVisible: true,
  hasCards: false,
  hasProtectionList: false,
  protectionAvailable: true,
};

// A last visit 21 days ago is still active and one 22 days ago is not, whatever the last focus day
// says. Without a visit day the later of focus and habit decides: 3 days ago outweighs 50. With no
// day at all the kind is "returner", yet the recording is the active one.
test.each([
  [{ lastVisitDay: "2026-03-02", lastFocusDay: "2025-01-01" }, "active", "active"],
  [{ lastVisitDay: "2026-03-01", lastFocusDay: "2026-03-22" }, "returner", "returner"],
  [{ lastVisitDay: "yesterday" }, "active", "active"],
  [{ lastFocusDay: "2026-03-20", lastHabitDay: "2026-02-01" }, "active", "active"],
  [{}, "returner", "active"],
])("%j is greeted as %s, in the words for %s", (facts, kind, recording) => {
  expect(planWelcome({ ...FACTS, ...facts })).toEqual({ kind, recording });
});

// The shield needs protection that is available and has no list yet. Having cards leads to it even
// without goals, unless the cards tab is hidden.
test.each<[OnboardingGoal[], Partial<WelcomeFacts>, string]>([
  [["focus", "cards"], {}, "cards"],
  [["focus"], {}, "protection"],
  [["focus"], { hasProtectionList: true }, "cards"],
  [["focus"], { protectionAvailable: false }, "cards"],
  [[], { hasCards: true }, "protection"],
  [[], { hasCards: true, cardsVisible: false }, "cards"],
])("goals %j with %j get the demo of %s", (goals, facts, demo) => {
  expect(chooseWelcomeDemo({ ...FACTS, ...facts }, goals)).toBe(demo);
});

// 3599 seconds are just short of 60 minutes, and 7199 just short of 2 hours.
test("the total is never rounded up", () => {
  expect([3599, 7199].map(focusTotal)).toEqual([
    { unit: "minutes", value: 59 },
    { unit: "hours", value: 1 },
  ]);
});

test.each<[OnboardingGoal, "tryNow" | "toSession", string, string]>([
  ["focus", "tryNow", "focus", "protection"],
  ["cards", "tryNow", "cards", "cards"],
  ["cards", "toSession", "cards", "none"],
])("with the goal %s, %s offers a %s reminder and ends in %s", async (goal, way, kind, outcome) => {
  const clock = stopClock("2026-03-02T18:00");
  // Permission is refused here, and the welcome must still reach its outcome.
  const setReminder = jest.fn(async () => false);
  const welcome = createWelcome({
    clock: systemClock,
    saveGoals() {},
    stopVoice() {},
    // The cards row shows that a tab which cannot be switched on does not block the end.
    showCardsTab: () => Promise.reject(new Error("disk")),
    mayAskForReminder: async () => true,
    setReminder,
  });
  welcome.toggleGoal(goal);
  welcome.showNew(FACTS);
  welcome.playDemo();
  // The second play must leave `lit` at 1.
  welcome.playDemo();
  welcome[way]();
  // Comes while `finish` is still waiting, so it has to be dropped; otherwise the demo would be
  // left.
  welcome.back();
  // Moves no time, but lets the pending promises settle so that the ask is open.
  await clock.advance(0);
  welcome.allowReminder();
  // The first call has already set `busy`, so `setReminder` is called once.
  welcome.allowReminder();
  await clock.advance(0);
  // The clock stands at 18:00, which is suggested as 18 * 60 = 1080 minutes.
  expect(setReminder.mock.calls).toEqual([[kind, 18 * 60]]);
  expect(welcome.state.get()).toMatchObject({ outcome, halo: { lit: 1 } });
});

test("the welcome's visit lasts until the user has been away for half an hour", async () => {
  const clock = stopClock("2026-03-02T09:00");
  const { result, rerender } = renderHook(useWelcomeVisitQuiet, { initialProps: true });
  rerender(false);
  // The minutes pass while the app is inactive, before it goes to the background, so the absence
  // must be counted from the first of the two.
  async function isQuietAfter(minutes: number) {
    act(() => moveApp("inactive"));
    await clock.advance(minutes * 60_000);
    act(() => moveApp("background"));
    act(() => moveApp("active"));
    return result.current;
  }
  // The calls run one after another on the same hook. Two absences of 29 minutes do not add up to
  // one of 58, and a single one of 30 ends the quiet.
  expect([await isQuietAfter(29), await isQuietAfter(29), await isQuietAfter(30)]).toEqual([
    true,
    true,
    false,
  ]);
});
