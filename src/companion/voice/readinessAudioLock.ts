import {
  getRecitationPolicy,
  isRecitationActive,
  stopRecitation,
  subscribeRecitationPlayback,
} from "@/sound/session/recitationPolicy";

/** Who may speak when several want to; the higher wins. */
export const READINESS_AUDIO_PRIORITY = { companion: 1, rehearsal: 2, exercise: 3, recall: 4 } as const;
export const CONVERSATION_AUDIO_PRIORITY = 5;

let holder: { priority: number; stop(): void } | null = null;

function evict() {
  const evicted = holder;
  holder = null;
  try {
    evicted?.stop();
  } catch {
    // The slot is free all the same.
  }
}

subscribeRecitationPlayback(evict);

/**
 * The one slot for speech. Answers the function that frees it, or null when refused. `stop` is
 * called when another takes it, and must not ask for it again.
 */
export function acquireReadinessAudio(
  priority: number,
  stop: () => void,
  { allowPausedRecitation = false } = {},
): (() => void) | null {
  const { active, paused } = getRecitationPolicy();
  const speaksOverPause = allowPausedRecitation || priority === CONVERSATION_AUDIO_PRIORITY;
  if (active && !(paused && speaksOverPause)) {
    const { rehearsal, exercise } = READINESS_AUDIO_PRIORITY;
    if (priority !== rehearsal && priority !== exercise) return null;
    stopRecitation();
  }
  if (holder && holder.priority > priority) return null;
  evict();
  const own = (holder = { priority, stop });
  return () => {
    if (holder === own) holder = null;
  };
}

export function isReadinessAudioBusy(): boolean {
  return holder !== null || isRecitationActive();
}
