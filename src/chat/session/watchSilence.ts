import { type Call, isWorking } from "./call";
import { OPENING_IDLE_MS, TURN_IDLE_MS, WORK_HOLD_MS } from "./quickHelpWindow";

/** What the user is doing in the chat instead of speaking. */
export interface SilenceHolds {
  isPicking: boolean;
  isComposing: boolean;
  isConfirming: boolean;
}

/** Answers a check, to be made often, of whether the call has fallen silent for good. */
export function watchSilence(call: Call, holds: SilenceHolds): (now: number) => boolean {
  const work = limitedHold();
  const question = limitedHold();
  return (now) => {
    if (!call.isReady || call.isUserSpeaking || call.isCompanionSpeaking) return false;
    const isAwaited = [work(isWorking(call, now), now), question(holds.isConfirming, now)].includes(true);
    if (isAwaited || holds.isPicking || holds.isComposing) {
      call.window.hold(now);
      call.lastActivityAt = now;
      return false;
    }
    const left = call.window.remaining(now);
    if (left !== null) return left === 0;
    return now - call.lastActivityAt >= (call.hasTurn ? TURN_IDLE_MS : OPENING_IDLE_MS);
  };
}

/** Work that never ends, or a question that nobody answers, must not keep the microphone open. */
function limitedHold() {
  let since: number | null = null;
  return (isWanted: boolean, now: number): boolean => {
    since = isWanted ? (since ?? now) : null;
    return since !== null && now - since < WORK_HOLD_MS;
  };
}
