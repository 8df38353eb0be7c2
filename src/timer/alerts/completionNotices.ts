/*
 * Works out which phase ends will come without the user, and what each of them says and how it
 * sounds. predictCompletions walks ahead from the running phase by way of getFollowingContext, and
 * the two other functions turn one context of that chain into text, category, sound and channel. A
 * context here describes the phase that is ending, not the one that comes after it. Nothing is
 * stored or sent from here; results follow from the arguments alone.
 */
import { appStrings } from "@/core/texts/appStrings";
import { endsCycle, getExpectedPosition, getFollowingContext } from "./followingPhase";
import { getTimerStatusCategory, type TimerCategory } from "./notificationActions";
import {
  ALARM_CHANNEL_IDS,
  COMPLETION_CHANNEL_IDS,
  COMPLETION_SOUNDS,
  GENTLE_CHANNEL_ID,
  SILENT_BREAK_END_CHANNEL_ID,
} from "./notificationChannels";
import { getVisibleIntention } from "./notificationData";
import type { TimerNotificationContext } from "./notificationTypes";

/** More than the longest cycle needs; the device holds only so many notifications. */
export const MAX_PREDICTED_COMPLETIONS = 20;

const texts = appStrings.vererazu.notifications;

/** One phase and the moment it ends. */
export interface PredictedCompletion {
  at: number;
  context: TimerNotificationContext;
}

/** The ends that come while nobody touches the timer, the running phase's first. */
export function predictCompletions(endsAt: number, context: TimerNotificationContext): PredictedCompletion[] {
  const chain: PredictedCompletion[] = [{ at: endsAt, context }];
  while (chain.length < MAX_PREDICTED_COMPLETIONS) {
    const last = chain.at(-1)!;
    // With a 25 minute focus, a 5 minute break and no automatic start, the chain is the focus end
    // and the break end 300 seconds later; the focus after that is idle, so the walk stops at two.
    const next = getFollowingContext(last.context, last.at);
    // An open focus runs until the user ends it.
    if (next.status !== "running" || next.isOpenTimer) break;
    chain.push({ at: last.at + next.phaseDurationSeconds * 1000, context: next });
  }
  return chain;
}

interface CompletionCopy {
  title: string;
  body: string;
  category: TimerCategory;
}

export function getCompletionCopy(context: TimerNotificationContext): CompletionCopy {
  const { phase, round, totalRounds, focusMinutes, openBreak, autoStartNextFocusRound } = context;
  const intention = getVisibleIntention(context);
  if (phase === "focus") {
    // Unless the cycle is over, a break is already running when this notice appears, so the
    // category is that of a running break and not of the focus that ended.
    const category = endsCycle(context)
      ? "focusTimerCycleComplete"
      : getTimerStatusCategory({ ...context, phase: "shortBreak", status: "running" });
    if (round < totalRounds) {
      return { title: texts.roundCompleted, body: texts.focusCompletedFlower, category };
    }
    // Only a last round gets here. Four rounds of 25 minutes fill the body with 4 and 100.
    const title = endsCycle(context) ? texts.cycleCompletedWithoutBreakTitle : texts.cycleCompletedTitle;
    return { title, body: texts.cycleCompletedBody(totalRounds, totalRounds * focusMinutes), category };
  }
  if (phase === "longBreak") {
    return { title: texts.longBreakEnded, body: texts.longBreakBody, category: "focusTimerCycleComplete" };
  }
  // Only a short break is left from here on. With automatic start the next focus is already
  // running when the notice appears, so the texts tell of a start and not of a question.
  if (autoStartNextFocusRound) {
    return openBreak
      ? {
          title: texts.openBreakResumedTitle,
          body: texts.openBreakResumedBody(intention),
          category: "focusTimerRunning",
        }
      : { title: texts.roundStarted, body: texts.intentionResumed(intention), category: "focusTimerRunning" };
  }
  return openBreak
    ? {
        title: texts.openBreakEndedTitle,
        body: texts.openBreakReadyBody(intention),
        category: "focusTimerBreakComplete",
      }
    : {
        title: texts.shortBreakEnded,
        body: texts.nextRoundReady(getExpectedPosition(context).round, intention),
        category: "focusTimerBreakComplete",
      };
}

/** How the end of the phase sounds, which its channel decides on Android. */
export function getCompletionSound(
  { phase, round, totalRounds, silentCompletion }: TimerNotificationContext,
  asAlarm: boolean,
): {
  sound: string | null;
  channelId: string;
} {
  if (silentCompletion) {
    return { sound: null, channelId: phase === "focus" ? GENTLE_CHANNEL_ID : SILENT_BREAK_END_CHANNEL_ID };
  }
  // Round 4 of 4 sounds as a cycle even when a long break follows, which is wider than endsCycle;
  // round 3 of 4 sounds as a round. Breaks use their phase name as the key.
  const end = phase === "focus" ? (round >= totalRounds ? "cycle" : "round") : phase;
  return {
    sound: COMPLETION_SOUNDS[end],
    channelId: (asAlarm ? ALARM_CHANNEL_IDS : COMPLETION_CHANNEL_IDS)[end],
  };
}
