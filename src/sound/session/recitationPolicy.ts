import { createListeners } from "@/core/state/listeners";

/** Quran recitation outranks every other sound but the timer's alarm: what it leaves room for. */
export interface RecitationPolicy {
  active: boolean;
  /** On, but silent for the moment. */
  paused: boolean;
  /** Ambient sounds that may go on with it. */
  allowedSoundIds: readonly string[];
}

/** Given by the radio, the only one that recites. */
interface RecitationControls {
  stop(): void;
  /** Silences the recitation until the returned function is called. */
  interrupt(): (() => void) | void;
}

const NO_RECITATION: RecitationPolicy = { active: false, paused: false, allowedSoundIds: [] };

let policy = NO_RECITATION;
let controls: RecitationControls | null = null;
const policyListeners = createListeners();
const playbackListeners = createListeners();

export const getRecitationPolicy = () => policy;
export const isRecitationActive = () => policy.active;
export const subscribeRecitationPolicy = policyListeners.add;

export function canMixWithRecitation(soundId: string, { active, allowedSoundIds } = policy): boolean {
  return !active || allowedSoundIds.includes(soundId);
}

export function setRecitationPolicy(next: RecitationPolicy): void {
  policy = next;
  policyListeners.notify();
}

/** The newest registration counts; the returned function takes back its own one only. */
export function registerRecitationControls(next: RecitationControls): (notify?: boolean) => void {
  controls = next;
  return (notify = true) => {
    if (controls !== next) return;
    controls = null;
    policy = NO_RECITATION;
    if (notify) policyListeners.notify();
  };
}

export function stopRecitation(): void {
  controls?.stop();
}

/** Answers the function that lets the recitation go on. */
export function interruptRecitation(): () => void {
  return controls?.interrupt() ?? (() => {});
}

/** The radio calls it whenever a station starts or resumes, so that short sounds give way. */
export const requestRecitationPlayback = playbackListeners.notify;
export const subscribeRecitationPlayback = playbackListeners.add;
