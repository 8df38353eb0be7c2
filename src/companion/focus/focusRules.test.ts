import { growthStrings } from "@/core/texts/growthStrings";
import { type FocusSnapshot, focusTapCue } from "./focusTapCue";
import { plantMinutesLeft, plantStatusText } from "./plantStatus";

const NOW = 1_000_000;
const ROUND: FocusSnapshot = {
  status: "running",
  phase: "focus",
  round: 2,
  elapsed: 100,
  duration: 1500,
  reopened: false,
  cycleSeed: 1,
};
const tap = (cue: string, round = 1, at: number | string = 1) => `tap:${round}:${at}:focus_tap_${cue}`;
const justNow = (cue: string) => tap(cue, 2, NOW - 200_000);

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
  expect(plantStatusText("direct", 3, 5, -3)).toBe(`${nearBloom[1]} تزهر بعد 5 دقائق.`);
  expect(plantStatusText("direct", 2, 5, 4, "shortBreak")).toBe(skipped[0]);
  expect(plantStatusText("direct", 4, 5, 0, "shortBreak")).toBe(bloomed[0]);
});
