/*
 * Covers the two holders that other sounds yield to: a recitation, through its registered controls
 * and policy, and the timer's alarm, through its published times. Both live in module state, so
 * each test unregisters or publishes nulls at its end to leave nothing behind for the next.
 */
import {
  canMixWithRecitation,
  getRecitationPolicy,
  interruptRecitation,
  registerRecitationControls,
  setRecitationPolicy,
} from "./recitationPolicy";
import {
  isTimerAlarmHoldingAudio,
  publishTimerAlarmAudio,
  subscribeTimerAlarmAudio,
} from "./timerAlarmAudio";

test("a radio that was replaced can't take the recitation from its successor", () => {
  const unregisterOld = registerRecitationControls({ stop() {}, interrupt() {} });
  const resume = jest.fn();
  const unregister = registerRecitationControls({ stop() {}, interrupt: () => resume });
  setRecitationPolicy({ active: true, paused: false, allowedSoundIds: ["rain"] });
  // Only the current registration may clear the policy, so the allowed list survives this call.
  unregisterOld();
  expect([canMixWithRecitation("rain"), canMixWithRecitation("wind")]).toEqual([true, false]);
  interruptRecitation()();
  expect(resume).toHaveBeenCalledTimes(1);
  unregister();
  expect(getRecitationPolicy().active).toBe(false);
  expect(canMixWithRecitation("wind")).toBe(true);
  // With no controls registered, the answer is an empty function, so callers can call it without a
  // check.
  interruptRecitation()();
});

test("other sounds give way from just before the alarm until it is over", () => {
  const heard = jest.fn();
  const unsubscribe = subscribeTimerAlarmAudio(heard);
  const end = 1_000_000;
  publishTimerAlarmAudio({ nextEndAt: end, soundingEndAt: null });
  publishTimerAlarmAudio({ nextEndAt: end, soundingEndAt: null });
  expect(heard).toHaveBeenCalledTimes(1);
  const moments = [end - 2001, end - 2000, end + 10_000, end + 10_001];
  expect(moments.map((moment) => isTimerAlarmHoldingAudio(moment))).toEqual([false, true, true, false]);
  // A sounding alarm holds the sound without regard to the clock, even a minute past its end.
  publishTimerAlarmAudio({ nextEndAt: null, soundingEndAt: end });
  expect(isTimerAlarmHoldingAudio(end + 60_000)).toBe(true);
  publishTimerAlarmAudio({ nextEndAt: null, soundingEndAt: null });
  unsubscribe();
});
