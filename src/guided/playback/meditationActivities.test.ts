/*
 * Checks that a meditation whose recording fails stays available for another try until one
 * succeeds, even after its notice was dismissed.
 */
import { createSignal } from "@/core/state/signal";
import type { ActivityNotice } from "@/guided/guidedViews";
import { createMeditationActivities } from "./meditationActivities";

test("a meditation that could not be recorded is told, and tried again under the same id", async () => {
  jest.useFakeTimers();
  const notice = createSignal<ActivityNotice>(null);
  const record = jest.fn().mockRejectedValue(new Error("locked"));
  const activities = createMeditationActivities(notice, record);
  activities.queueActivity("breath", 30);
  await jest.runAllTimersAsync();
  notice.get()!.dismissNotice();
  expect(notice.get()).toBeNull();

  activities.retrySave();
  // The second call joins the save already under way for that id. Queueing, this pair and the
  // notice's own retry therefore make three recordings, and the last retrySave finds nothing left.
  activities.retrySave();
  await jest.runAllTimersAsync();
  record.mockResolvedValue(undefined);
  notice.get()!.retrySave();
  await jest.runAllTimersAsync();
  activities.retrySave();

  expect(notice.get()).toBeNull();
  expect(record.mock.calls).toEqual(Array(3).fill(["breath", 30, record.mock.calls[0][2]]));
});
