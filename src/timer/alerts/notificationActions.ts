import { appStrings } from "@/core/texts/appStrings";
import type { NotificationAction } from "@/platform/notifications";
import type { TimerNotificationContext } from "./notificationTypes";

/** Pauses a running timer and resumes a paused one. */
export const TIMER_PAUSE_ACTION_IDENTIFIER = "pauseTimer";
export const TIMER_START_BREAK_ACTION_IDENTIFIER = "startBreak";
export const TIMER_START_ROUND_ACTION_IDENTIFIER = "startRound";
/** Only brings the app to the front. */
export const TIMER_START_NEW_CYCLE_ACTION_IDENTIFIER = "startNewCycle";
/** Adds time to the running focus round, or takes up again the one that has just ended. */
export const TIMER_EXTEND_FOCUS_ACTION_IDENTIFIER = "extendFocus";
export const TIMER_SKIP_BREAK_ACTION_IDENTIFIER = "skipBreak";
export const TIMER_MUTE_SOUND_ACTION_IDENTIFIER = "muteTimerSound";
export const TIMER_UNMUTE_SOUND_ACTION_IDENTIFIER = "unmuteTimerSound";

const texts = appStrings.vererazu.notifications;

const action = (id: string, title: string): NotificationAction => ({ id, title, opensApp: true });

const pause = action(TIMER_PAUSE_ACTION_IDENTIFIER, texts.pauseButton);
const resume = action(TIMER_PAUSE_ACTION_IDENTIFIER, texts.resumeButton);
const extendFocus = action(TIMER_EXTEND_FOCUS_ACTION_IDENTIFIER, texts.extendFocusButton);
const skipBreak = action(TIMER_SKIP_BREAK_ACTION_IDENTIFIER, texts.skipBreakButton);
const startBreak = action(TIMER_START_BREAK_ACTION_IDENTIFIER, texts.startBreakButton);
const startRound = action(TIMER_START_ROUND_ACTION_IDENTIFIER, texts.startFocusButton);
const startNewCycle = action(TIMER_START_NEW_CYCLE_ACTION_IDENTIFIER, texts.startNewCycleButton);
const mute = action(TIMER_MUTE_SOUND_ACTION_IDENTIFIER, texts.muteButton);
const unmute = action(TIMER_UNMUTE_SOUND_ACTION_IDENTIFIER, texts.unmuteButton);

/** These begin with the button of the ambient sound, so each has a second form for a muted one. */
const STATUS_CATEGORIES = {
  focusTimerRunning: [extendFocus, pause],
  focusTimerPaused: [resume],
  focusTimerBreakRunning: [skipBreak, pause],
  focusTimerBreakPaused: [skipBreak, resume],
  focusTimerReadyFocus: [startRound],
  focusTimerReadyNewCycle: [startNewCycle],
} as const;

const COMPLETION_CATEGORIES = {
  focusTimerFocusComplete: [startBreak, extendFocus],
  focusTimerBreakComplete: [startRound],
  focusTimerCycleComplete: [startNewCycle],
} as const;

type StatusCategory = keyof typeof STATUS_CATEGORIES;
export type TimerCategory = StatusCategory | `${StatusCategory}Muted` | keyof typeof COMPLETION_CATEGORIES;

/** The buttons of a notification, by the name that it carries. */
export const TIMER_CATEGORIES: Readonly<Record<string, readonly NotificationAction[]>> = {
  ...withSoundButton(mute, ""),
  ...withSoundButton(unmute, "Muted"),
  ...COMPLETION_CATEGORIES,
};

function withSoundButton(button: NotificationAction, suffix: string) {
  const categories = Object.entries(STATUS_CATEGORIES);
  return Object.fromEntries(categories.map(([id, actions]) => [id + suffix, [button, ...actions]]));
}

/** The buttons that fit the timer as it stands. */
export function getTimerStatusCategory(context: TimerNotificationContext): TimerCategory {
  const category = chooseStatusCategory(context);
  return context.ambientAudioMuted ? `${category}Muted` : category;
}

function chooseStatusCategory({
  phase,
  status,
  round,
  isOpenTimer,
}: TimerNotificationContext): StatusCategory {
  if (phase !== "focus") return status === "paused" ? "focusTimerBreakPaused" : "focusTimerBreakRunning";
  if (status === "idle") {
    return round === 1 && !isOpenTimer ? "focusTimerReadyNewCycle" : "focusTimerReadyFocus";
  }
  return status === "paused" ? "focusTimerPaused" : "focusTimerRunning";
}
