/*
 * Copies a call's present condition into the chat's state and its levels. It derives whether the
 * microphone may be open, passes a change on to the transport, and then publishes the status and
 * the time left for a follow-up.
 */
import type { ChatCore } from "@/chat/engine/chatCore";
import type { CallStatus } from "@/chat/engine/chatEngine";
import { changeFields } from "@/core/state/signal";
import { type Call, isWorking } from "./call";
import type { SilenceHolds } from "./watchSilence";

const FOLLOW_UP_STEP_MS = 250;

/** Brings the microphone and the chat's state in line with a call that runs. */
export function showCall(core: ChatCore, call: Call, holds: SilenceHolds): void {
  const now = core.now();
  const microphoneOpen = call.isReady && !call.muted && !call.isSpent && !holds.isPicking;
  // Compared with the last published value, so this has to run before `core.set` overwrites it.
  if (microphoneOpen !== core.state.get().microphoneOpen) call.transport?.mute(!microphoneOpen);
  core.set({ active: true, status: statusOf(call, now), muted: call.muted, microphoneOpen });
  const left = call.window.remaining(now);
  // Rounded up to whole steps: 3600 ms left shows as 3750, a share of 0.9375 of 4000. Zero appears
  // only when the time is really up, and null means that no countdown runs.
  const followUp = left === null ? null : Math.ceil(left / FOLLOW_UP_STEP_MS) * FOLLOW_UP_STEP_MS;
  changeFields(core.levels, {
    followUp,
    followUpShare: followUp && Math.min(1, followUp / call.window.length),
  });
}

/**
 * Connecting outranks reconnecting, and both outrank the call's own status. Work shows as thinking
 * only while the call would otherwise be listening, so speech stays visible.
 */
function statusOf(call: Call, now: number): CallStatus {
  if (!call.isReady) return "connecting";
  if (call.isReconnecting) return "reconnecting";
  return call.status === "listening" && isWorking(call, now) ? "thinking" : call.status;
}
