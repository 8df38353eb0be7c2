import { clamp } from "@/core/clamp";
import { type Fields, asArray, asFields, asFinite, parseJson } from "@/core/parse";
import {
  VERERAZU_LIMITS,
  type VererazuSettings,
  parseStoredVererazuSettings,
} from "@/core/preferences/timerSettings";
import { writeJointly } from "@/core/storage/jointWrite";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import { countOpenFocus, OPEN_BREAK_LIMITS } from "./openTimer";
import {
  type TimerPhase,
  type TimerState,
  createCycleSettingsKey,
  createSettingsKey,
  getPhaseDurationSeconds,
  isTimerPhase,
  isTimerStatus,
} from "./timerState";

/** The timer as it survives the app: absolute times let the next start see what ended meanwhile. */
export interface TimerSessionRecord extends TimerState {
  /** When the cycle began; its rounds are known by it. */
  cycleSeed: number | null;
  cycleSettings: VererazuSettings;
  settingsKey: string;
  /** The end of the running countdown. */
  endsAt: number | null;
  /** From when a running open focus counts. */
  startedAt: number | null;
  /** When this phase was skipped, while that could still be undone. */
  skippedAt?: number;
}

const KEY = "@vererazu/timer-state-v6";
/** Newest first. The last two may lack the settings of their cycle. */
export const TIMER_SESSION_KEYS = [
  KEY,
  "@vererazu/timer-state-v5",
  "@vererazu/timer-state-v4",
  "@vererazu/timer-state-v3",
  "@vererazu/timer-state-v2",
];
const KEYS_WITH_SETTINGS = 3;
const MAX_OPEN_ROUND = 99;
const RETRY_DELAY_MS = 100;

/** Null when nothing usable is stored; rejects only when the storage does. */
export async function loadTimerSession(
  fallbackSettings: VererazuSettings,
  maxFocusMinutes: number,
  storage: KeyValueStore = keyValueStore,
): Promise<TimerSessionRecord | null> {
  const texts = await storage.multiGet(TIMER_SESSION_KEYS);
  const fallbackKey = createSettingsKey(fallbackSettings);
  for (const [age, key] of TIMER_SESSION_KEYS.entries()) {
    const record = parsePersistedTimerState(
      texts.get(key) ?? "",
      fallbackSettings,
      fallbackKey,
      maxFocusMinutes,
      age < KEYS_WITH_SETTINGS,
    );
    if (record) return record;
  }
  return null;
}

/**
 * In one write with what the same step has changed of the session and the summary, and not before
 * `ready`. Saves run in the order they were asked for; one that fails is tried once more.
 */
export function saveTimerSession(
  record: TimerSessionRecord,
  storage: KeyValueStore = keyValueStore,
  ready?: Promise<void>,
): Promise<void> {
  const text = JSON.stringify(record);
  return writeJointly(
    async (draft) => {
      await ready;
      await draft.setItem(KEY, text);
    },
    { storage, retryAfterMs: RETRY_DELAY_MS },
  );
}

export function parsePersistedTimerState(
  text: string,
  fallbackSettings: VererazuSettings,
  fallbackKey: string,
  maxFocusMinutes: number,
  requireSettings: boolean,
): TimerSessionRecord | null {
  const stored = asFields(parseJson(text));
  if (!stored) return null;
  const ownSettings = parseStoredVererazuSettings(stored.cycleSettings);
  if (!ownSettings && requireSettings) return null;
  const settings = ownSettings ?? fallbackSettings;
  const settingsKey = ownSettings ? createCycleSettingsKey(ownSettings) : fallbackKey;

  const { phase: storedPhase, status } = stored;
  const round = asFinite(stored.currentRound);
  const elapsed = asFinite(stored.elapsedSeconds);
  const remaining = asFinite(stored.remainingSeconds);
  const selected = asFinite(stored.selectedFocusMinutes);
  if (stored.settingsKey !== settingsKey || !isTimerStatus(status) || !isTimerPhase(storedPhase)) return null;
  if (round === null || elapsed === null || remaining === null || selected === null) return null;

  const isOpen = settings.timerKind === "open";
  const selectedFocusMinutes = clamp(Math.round(selected), VERERAZU_LIMITS.focusMinutes.min, maxFocusMinutes);
  const openBreak = isOpen && storedPhase === "shortBreak" ? asFinite(stored.phaseDurationSeconds) : null;
  const phase = isOpen ? (openBreak === null ? "focus" : "shortBreak") : storedPhase;
  const currentRound = clamp(Math.round(round), 1, isOpen ? MAX_OPEN_ROUND : settings.roundsBeforeLongBreak);
  const phaseDurationSeconds =
    openBreak === null
      ? getStoredPhaseDuration(stored, phase, selectedFocusMinutes, settings)
      : clamp(Math.round(openBreak), OPEN_BREAK_LIMITS.min * 60, OPEN_BREAK_LIMITS.max * 60);
  const completed = asFinite(stored.lastCompletedFocusDurationSeconds);
  const skippedAt = asFinite(stored.skippedAt);
  const isStructuredFocus = !isOpen && phase === "focus";

  return {
    currentRound,
    cycleSeed: asFinite(stored.cycleSeed),
    cycleSettings: settings,
    elapsedSeconds: countOpenFocus(elapsed),
    endsAt: asFinite(stored.endsAt),
    focusRoundProgresses: isOpen ? [] : getStoredProgresses(stored, phase, currentRound, settings),
    lastCompletedFocusDurationSeconds:
      !isOpen && phase !== "focus" && completed !== null && completed > 0 ? Math.ceil(completed) : null,
    phase,
    phaseDurationSeconds,
    remainingSeconds: isOpen && phase === "focus" ? 0 : clamp(Math.ceil(remaining), 0, phaseDurationSeconds),
    reopenedFocusRound: isStructuredFocus && stored.reopenedFocusRound === true,
    selectedFocusMinutes,
    settingsKey,
    ...(skippedAt !== null && !isOpen && { skippedAt }),
    startedAt: asFinite(stored.startedAt),
    status,
  };
}

/** An extended or reopened focus round is longer than its settings say, never shorter. */
function getStoredPhaseDuration(
  stored: Fields,
  phase: TimerPhase,
  selectedFocusMinutes: number,
  settings: VererazuSettings,
): number {
  const planned = getPhaseDurationSeconds(phase, selectedFocusMinutes, settings);
  if (settings.timerKind === "open" || phase !== "focus") return planned;
  return Math.max(planned, Math.ceil(asFinite(stored.phaseDurationSeconds) ?? 0));
}

function getStoredProgresses(
  stored: Fields,
  phase: TimerPhase,
  currentRound: number,
  settings: VererazuSettings,
): number[] {
  const progresses = asArray(stored.focusRoundProgresses);
  if (progresses) {
    return progresses
      .slice(0, settings.roundsBeforeLongBreak)
      .map((progress) => clamp(asFinite(progress) ?? 0, 0, 1));
  }
  return Array<number>(phase === "focus" ? currentRound - 1 : currentRound).fill(1);
}
