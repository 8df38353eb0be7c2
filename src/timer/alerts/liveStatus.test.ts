/*
 * Checks what a running, paused or idle timer shows outside the app, and the chain of updates the
 * live display follows while the app sleeps. Each case changes a few fields of one base context,
 * and the expected texts come from appStrings, so rewording them breaks nothing here.
 */
import { appStrings } from "@/core/texts/appStrings";
import { createLiveUpdateOptions, createStatusNotification } from "./liveStatus";
import type { TimerNotificationContext } from "./notificationTypes";

const texts = appStrings.vererazu.notifications;
/**
 * Built from local parts, so the clock text is 14:05 in whichever time zone the test runs.
 */
const END = new Date(2026, 2, 5, 14, 5).getTime();
const MINUTE = 60_000;

/**
 * Round 1 of 4 with 605 seconds left, which reads 10:05 when paused. The spaces around the
 * intention are there to be trimmed.
 */
const focus: TimerNotificationContext = {
  phase: "focus",
  status: "running",
  round: 1,
  totalRounds: 4,
  phaseDurationSeconds: 1500,
  timerValueSeconds: 605,
  focusMinutes: 25,
  shortBreakDurationSeconds: 300,
  longBreakDurationSeconds: 900,
  longBreakSilent: false,
  silentCompletion: false,
  autoStartNextFocusRound: false,
  isOpenTimer: false,
  openBreak: false,
  intention: " كتابة الفصل ",
  showIntentionOnLockScreen: false,
  liveStatusEnabled: true,
  gentleBreakReminderEnabled: false,
  ambientAudioMuted: false,
};

/**
 * Unpacks the JSON into rows of start, title, round, end and button, with times in minutes after
 * END; an end of null stays null.
 */
function updatesOf(changes: Partial<TimerNotificationContext>) {
  const { scheduledUpdatesJson } = createLiveUpdateOptions(END, { ...focus, ...changes });
  const updates = JSON.parse(scheduledUpdatesJson) as {
    at: number;
    options: { title: string; openAppLabel: string; endsAt: number | null; roundLabel: string };
  }[];
  return updates.map(({ at, options }) => [
    (at - END) / MINUTE,
    options.title,
    options.roundLabel,
    options.endsAt && (options.endsAt - END) / MINUTE,
    options.openAppLabel,
  ]);
}

test("the live update goes on by itself until it waits for the user", () => {
  // The break starts at 0 and ends at 5, where the second round waits for the user, so that row
  // has no end and is the last.
  expect(updatesOf({})).toEqual([
    [0, texts.liveShortBreakTitle, texts.liveRound(1, 4), 5, texts.openAppButton],
    [5, texts.readyFocusTitle, texts.liveRound(2, 4), null, texts.startFocusInAppButton],
  ]);
  // A finished cycle waits even with automatic start, and the round goes back to 1.
  expect(updatesOf({ phase: "longBreak", round: 4, autoStartNextFocusRound: true })).toEqual([
    [0, texts.readyFocusTitle, texts.liveRound(1, 4), null, texts.startNewCycleButton],
  ]);
  // Three short breaks, three more focus rounds, the long break and the idle state after it make
  // 8.
  expect(updatesOf({ autoStartNextFocusRound: true })).toHaveLength(8);
  const openBreak = { phase: "shortBreak", round: 2, totalRounds: 3, openBreak: true } as const;
  // The focus after this break is open, so it has no end from which the chain could go on.
  expect(updatesOf({ ...openBreak, autoStartNextFocusRound: true })).toEqual([
    [0, texts.liveFocusTitle, texts.liveOpenFocus, null, texts.openAppButton],
  ]);
  expect(updatesOf({ isOpenTimer: true })).toEqual([]);
  expect(updatesOf({ status: "paused" })).toEqual([]);
});

test("the lock screen shows the intention only when the user allows it", () => {
  const paused = { ...focus, status: "paused" } as const;
  // With the intention hidden, the remaining time takes its place in the live update; in the
  // status notification the round does.
  expect(createLiveUpdateOptions(null, paused).subtitle).toBe(texts.pausedTimer("10:05"));
  expect(createStatusNotification(END, focus).content).toMatchObject({
    subtitle: texts.liveRound(1, 4),
    body: texts.endsAt("14:05"),
  });
  const shown = { ...paused, showIntentionOnLockScreen: true };
  expect(createLiveUpdateOptions(null, shown).subtitle).toBe(texts.liveIntention("كتابة الفصل"));
  expect(createStatusNotification(END, shown).content.subtitle).toBe("كتابة الفصل");
});
