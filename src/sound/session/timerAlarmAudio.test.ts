/*
 * Checks the window in which the timer's alarm claims the sound, and that publishing equal values
 * twice notifies once.
 */
import {
  isTimerAlarmHoldingAudio,
  publishTimerAlarmAudio,
  subscribeTimerAlarmAudio,
} from "./timerAlarmAudio";

test("other sounds give way from just before the alarm until it is over", () => {
  const heard = jest.fn();
  const unsubscribe = subscribeTimerAlarmAudio(heard);
  const end = 1_000_000;
  publishTimerAlarmAudio({ nextEndAt: end, soundingEndAt: null });
  publishTimerAlarmAudio({ nextEndAt: end, soundingEndAt: null });
  expect(heard).toHaveBeenCalledTimes(1);
  // With the end at 1,000,000, the window runs from 998,000 to 1,010,000, and both edges belong to
  // it.
  const moments = [end - 2001, end - 2000, end + 10_000, end + 10_001];
  expect(moments.map((moment) => isTimerAlarmHoldingAudio(moment))).toEqual([false, true, true, false]);
  publishTimerAlarmAudio({ nextEndAt: null, soundingEndAt: end });
  expect(isTimerAlarmHoldingAudio(end + 60_000)).toBe(true);
  publishTimerAlarmAudio({ nextEndAt: null, soundingEndAt: null });
  unsubscribe();
});
