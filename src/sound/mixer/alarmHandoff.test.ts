/*
 * Tests the hand-off to the alarm as pure steps, with the time passed in, so no clock or timer is
 * needed. `run` feeds each record into the next step and lists stage and factor; the table checks
 * single changes of the alarm's time.
 */
import {
  type AlarmHandoff,
  advanceAlarmHandoff,
  idleAlarmHandoff,
  retargetAlarmHandoff,
} from "./alarmHandoff";

const T = 1_000_000;
const armed: AlarmHandoff = { stage: "armed", endAt: T };

/** Moves the record through the given times; `interrupted` names the span in which the system pauses. */
function run(start: AlarmHandoff, times: number[], interrupted: [number, number] | null = null) {
  let handoff = start;
  return times.map((at) => {
    const now = T + at;
    // The start of the span is included and its end is not, so at its end the system has already
    // let go.
    const isInterrupted = interrupted !== null && at >= interrupted[0] && at < interrupted[1];
    const step = advanceAlarmHandoff(handoff, { isInterrupted, now });
    handoff = step.handoff;
    return [handoff.stage, step.factor];
  });
}

test("fades out for the alarm and in after it", () => {
  // At -750 half of the 1500 ms fade is left, hence 0.5. Without an interruption the return begins
  // at 3500, and 1000 of its 2000 ms later the factor is 0.5 again.
  expect(run(armed, [-1500, -750, 0, 3499, 3500, 4500, 5500])).toEqual([
    ["armed", 1],
    ["armed", 0.5],
    ["holding", 0],
    ["holding", 0],
    ["restoring", 0],
    ["restoring", 0.5],
    ["idle", 1],
  ]);
});

test("waits as long as the alarm has the sound, for 15 minutes at the most", () => {
  // The interruption outlasts the 3500 ms after which the sound would otherwise return; the first
  // step without it starts the return.
  expect(run(armed, [0, 1000, 19_999, 20_000], [1000, 20_000]).map(([stage]) => stage)).toEqual([
    "holding",
    "holding",
    "holding",
    "restoring",
  ]);
  // 900,000 ms are the 15 minutes, and they end the wait although the interruption goes on.
  expect(run(armed, [0, 899_999, 900_000], [0, Infinity]).at(-1)).toEqual(["restoring", 0]);
});

test.each<[string, AlarmHandoff, number | null, number, AlarmHandoff, number]>([
  ["to a new time", armed, T + 9000, T - 5000, { stage: "armed", endAt: T + 9000 }, 1],
  ["too close to fade for", idleAlarmHandoff, T, T - 1000, idleAlarmHandoff, 1],
  [
    "when it is as good as reached",
    armed,
    T + 9000,
    T - 400,
    { stage: "holding", endAt: T, wasInterrupted: false },
    0,
  ],
  [
    "away in the middle of the fade",
    armed,
    null,
    T - 750,
    { stage: "restoring", from: 0.5, startedAt: T - 750 },
    0.5,
  ],
])("the alarm moves %s", (_case, from, endAt, now, handoff, factor) => {
  // 1000 ms are too few for a 1500 ms fade, so nothing is armed. At 400 ms before the end, within
  // the tolerance of 500, the old alarm is held and the new time is not taken.
  expect(retargetAlarmHandoff(from, endAt, now)).toEqual({ handoff, factor });
});
