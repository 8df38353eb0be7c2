/*
 * Checks the pure rules for what is said during a focus cycle: the answer to a tap, the words at a
 * round's start or before leaving it, and the plant's status line. The tables lay small changes
 * over one shared running round and pass in a fixed time, so no clock or storage is involved. Many
 * rows sit exactly on a limit or just beside it, and show to which side the limit itself belongs.
 */
import { growthStrings } from "@/core/texts/growthStrings";
import { goalRemainingSeconds, rescueCue, roundStartCue } from "./focusMoments";
import { type FocusSnapshot, focusTapCue, hasRecentFocusTap } from "./focusTapCue";
import { plantMinutesLeft, plantStatusText } from "./plantStatus";

const NOW = 1_000_000;
/**
 * At 1500 seconds the early stage ends at 300 and the late one begins at 975. An elapsed time of
 * 100 is thus early unless a row changes it.
 */
const ROUND: FocusSnapshot = {
  status: "running",
  phase: "focus",
  round: 2,
  elapsed: 100,
  duration: 1500,
  reopened: false,
  cycleSeed: 1,
};
/**
 * The time may be a string so that a row can build a malformed entry, such as x1, which the
 * history must pass over.
 */
const tap = (cue: string, round = 1, at: number | string = 1) => `tap:${round}:${at}:focus_tap_${cue}`;
/**
 * A tap in the shared round, 200 seconds ago: inside the 300 seconds in which a second tap brings
 * the deal.
 */
const justNow = (cue: string) => tap(cue, 2, NOW - 200_000);

// The deal needs a recent tap in the same round and 180 seconds left, so at 1440 of 1500 the late
// line comes instead. An open timer has no end and gets no deal either; after mid_03 it wraps
// round to mid_01. The deep line is not repeated in round 4 when round 3 had it.
test.each<[Partial<FocusSnapshot>, string[], string | null]>([
  [{}, [], "early_01"],
  [{}, [tap("early_01")], "early_02"],
  [{}, [tap("early_01"), tap("early_02")], "early_01"],
  [{}, [tap("early_01", 2, "x1")], "early_01"],
  [{ elapsed: 600 }, [justNow("mid_01")], "crisis_deal"],
  [{ elapsed: 600 }, [justNow("mid_01"), justNow("crisis_deal")], "mid_02"],
  [{ elapsed: 1440 }, [justNow("mid_01")], "late_01"],
  [{ round: 3, elapsed: 300 }, [], "deep_rounds"],
  [{ round: 4, elapsed: 300 }, [tap("deep_rounds", 3)], "mid_01"],
  [{ duration: null, elapsed: 239 }, [], "early_01"],
  [{ duration: null, elapsed: 9000 }, [justNow("mid_03")], "mid_01"],
  [{ phase: "shortBreak", status: "paused" }, [], "during_break"],
  [{ elapsed: 1500 }, [], null],
  [{ reopened: true }, [], null],
  [{ status: "idle" }, [], null],
])("encouragement at %j after %j", (change, ledger, cue) => {
  expect(focusTapCue({ ...ROUND, ...change }, ledger, NOW)).toBe(cue && `focus_tap_${cue}`);
});

test("a tap counts as recent until its time is over", () => {
  // The second entry has no numeric time and is skipped, so the tap before it counts as the last.
  const ledger = [justNow("mid_01"), "tap:2:x:focus_tap_mid_02"];
  // The window's end is exclusive: a tap 200,000 ms old is no longer recent in a window of that
  // length.
  expect([200_000, 200_001].map((ms) => hasRecentFocusTap(ledger, NOW, ms))).toEqual([false, true]);
  expect(hasRecentFocusTap([], NOW, 1)).toBe(false);
});

test("each round of a cycle would begin with its own words", () => {
  const starts = [1, 2, 3, 4].map((round) => roundStartCue(round, 4));
  expect(starts).toEqual(
    ["first", "middle_01", "middle_02", "final"].map((name) => `focus_round_start_${name}`),
  );
  expect(roundStartCue(1, 1)).toBe("focus_round_start_first");
});

const MINUTE = 60_000;
// At 1260 exactly 240 seconds remain, which is already too near the end for a word. The gap of ten
// minutes is inclusive: nine are too few, ten suffice.
test.each<[Partial<FocusSnapshot>, boolean, number | null, string | null]>([
  [{ elapsed: 299 }, false, null, "early_urge"],
  [{ elapsed: 299 }, true, null, null],
  [{ elapsed: 300 }, true, null, "mid_pause"],
  [{ elapsed: 300 }, false, NOW - 9 * MINUTE, null],
  [{ elapsed: 300 }, false, NOW - 10 * MINUTE, "mid_pause"],
  [{ elapsed: 1260 }, false, null, null],
  [{ elapsed: 9000, duration: null }, false, null, "mid_pause"],
  [{ status: "paused" }, false, null, null],
  [{ phase: "longBreak" }, false, null, null],
])("leaving at %j, with an early word given: %s, and a later one at %s", (change, early, last, cue) => {
  expect(rescueCue({ ...ROUND, ...change }, early, last, NOW)).toBe(cue && `focus_rescue_${cue}`);
  // Suppressing the middle word must leave the early one as it was.
  expect(rescueCue({ ...ROUND, ...change }, early, last, NOW, true)).toBe(
    cue === "early_urge" ? "focus_rescue_early_urge" : null,
  );
});

test("the goal is a subject near the end of a long round only", () => {
  const lengths = [1199, 1200, 2100, 2101, null];
  expect(lengths.map((seconds) => goalRemainingSeconds(seconds, false))).toEqual([null, 240, 240, 360, null]);
  expect(goalRemainingSeconds(1500, true)).toBeNull();
});

// From 60 seconds up, minutes are rounded up: 61 seconds left give 2, 60 give 1 and 59 give 0. In
// the continued round the plant needs 900 − 200 = 700 seconds, more than the 100 left of the
// round, hence 12.
test.each([
  [{ elapsed: 1439 }, 2],
  [{ elapsed: 1440 }, 1],
  [{ elapsed: 1441 }, 0],
  [{ duration: null, elapsed: 300 }, 10],
  [{ duration: null, elapsed: 900 }, null],
  [{ elapsed: 1400, plantElapsed: 200, continuing: true }, 12],
  [{ stage: 4 }, null],
])("minutes to the bloom at %j", (change, minutes) => {
  expect(plantMinutesLeft({ ...ROUND, stage: 2, ...change })).toBe(minutes);
});

test("only a growing plant tells when it will bloom", () => {
  const { nearBloom, skipped, bloomed } = growthStrings.potStatus.direct;
  // The count may be negative: -3 % 2 is -1, not 0, so the second line is taken.
  expect(plantStatusText("direct", 3, 5, -3)).toBe(`${nearBloom[1]} تزهر بعد 5 دقائق.`);
  expect(plantStatusText("direct", 2, 5, 4, "shortBreak")).toBe(skipped[0]);
  // Full growth is looked at before the phase, so a break doesn't turn a bloomed plant into a
  // skipped one.
  expect(plantStatusText("direct", 4, 5, 0, "shortBreak")).toBe(bloomed[0]);
});
