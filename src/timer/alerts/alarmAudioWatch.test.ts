/*
 * Follows the published alarm state through two phase ends on a fake clock.
 */
import { getTimerAlarmAudio } from "@/sound/session/timerAlarmAudio";
import { recheckTimerAlarmAudio, setTimerAlarmAudioEnd } from "./alarmAudioWatch";

test("other sounds hear of an alarm from its due time until it is taken to be over", async () => {
  jest.useFakeTimers();
  const end = Date.now() + 10_000;
  setTimerAlarmAudioEnd(end);
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: end, soundingEndAt: null });
  // At 9600 the end is 400 ms away, within the tolerance of 500, so replacing it counts as the
  // alarm having sounded.
  await jest.advanceTimersByTimeAsync(9600);
  // The timer moves on to its next phase a moment early.
  const next = end + 300_000;
  setTimerAlarmAudioEnd(next);
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: next, soundingEndAt: end });
  // 9600 + 8400 is 18,000, exactly 8000 past the end, when the alarm counts as over.
  await jest.advanceTimersByTimeAsync(8400);
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: next, soundingEndAt: null });

  // The phone slept over the next end.
  jest.setSystemTime(next);
  setTimerAlarmAudioEnd(null);
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: null, soundingEndAt: next });
  // Only the clock moves here and no timer runs, so the recheck has to notice.
  jest.setSystemTime(next + 20_000);
  recheckTimerAlarmAudio();
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: null, soundingEndAt: null });
  // An end already past is not taken as due again.
  setTimerAlarmAudioEnd(next);
  expect(getTimerAlarmAudio().nextEndAt).toBeNull();
});
