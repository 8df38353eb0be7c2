/*
 * Keeps the ambient mix, the last session, the mute flag and two one-time marks in the key-value
 * store, and turns stored text back into checked values. Loaders try today's key first and then
 * the older ones, and pass the raw text to parsers that answer null for what they can't use. Sound
 * ids and levels are filtered and limited on the way in and on the way out. Writes share one
 * queue, while reads go straight to the store, so a load that must see a save has to wait for its
 * promise.
 */
import { createQueue } from "@/core/async/queue";
import { asArray, asBoolean, asFields, asFinite, parseJson } from "@/core/parse";
import { createOneTimeMark } from "@/core/storage/oneTimeMark";
import { keyValueStore } from "@/platform/keyValue";
import {
  type ActiveSounds,
  clampSoundLevel,
  createActiveSounds,
  getActiveIds,
  type SoundLevels,
} from "@/sound/library/activeSounds";
import { isSafeSoundId, migrateSoundIds } from "@/sound/library/soundIds";
import { isSoundPresetId, migrateSoundPresetId } from "@/sound/library/soundPresets";

export interface CustomAmbientMix {
  activeSounds: ActiveSounds;
  soundLevels: SoundLevels;
}

/** What played last, and how. */
export interface AmbientAudioSession extends CustomAmbientMix {
  /**
   * Null when the stored id, after migration, is no known preset.
   */
  activePresetId: string | null;
  isMuted: boolean;
  /** 0 to 1. */
  volume: number;
}

const SESSION_KEY = "@vererazu/ambient-audio-session-v2";
const OLD_SESSION_KEY = "@vererazu/ambient-audio-session-v1";
const CUSTOM_MIX_KEY = "@vererazu/ambient-audio-custom-mix-v4";
/**
 * Newest first: the first one that parses wins.
 */
const OLD_CUSTOM_MIX_KEYS = [3, 2, 1].map((version) => `@vererazu/ambient-audio-custom-mix-v${version}`);
const MUTED_KEY = "@vererazu/ambient-audio-muted-v1";
const OLD_MUTED_KEY = "@vererazu/audio-muted-v1";
const firstStart = createOneTimeMark("@vererazu/ambient-audio-initialized-v1");
const pauseHint = createOneTimeMark("@vererazu/ambient-audio-pause-shortcut-hint-v1");
/**
 * Upper limit for the ids and for the levels of one stored mix.
 */
const MAX_ENTRIES = 32;

/** Writes keep their order. */
const enqueue = createQueue();
const write = (key: string, value: string) => enqueue(() => keyValueStore.setItem(key, value));

/** Every load rejects only when the storage itself fails; what is damaged counts as absent. */
export async function loadAmbientAudioSession(): Promise<AmbientAudioSession | null> {
  // A session found under the old key is not copied; the next save writes it under today's key.
  return (
    parseStoredAmbientAudioSession(await keyValueStore.getItem(SESSION_KEY)) ??
    parseStoredAmbientAudioSession(await keyValueStore.getItem(OLD_SESSION_KEY))
  );
}

export function saveAmbientAudioSession(session: AmbientAudioSession): Promise<void> {
  const { activePresetId, activeSounds, isMuted, soundLevels, volume } = session;
  // `JSON.stringify` leaves out undefined fields, so a session without a preset is stored without
  // that key.
  const stored = {
    activePresetId: activePresetId ?? undefined,
    activeSoundIds: serializeActiveSoundIds(activeSounds),
    isMuted,
    soundLevels: parseSoundLevels(soundLevels),
    volume,
  };
  return write(SESSION_KEY, JSON.stringify(stored));
}

export function parseStoredAmbientAudioSession(text: string | null): AmbientAudioSession | null {
  const fields = asFields(parseJson(text ?? ""));
  const mix = parseMix(fields);
  const isMuted = asBoolean(fields?.isMuted);
  const volume = asFinite(fields?.volume);
  // The checks compare with null because false and 0 are valid here. One bad field rejects the
  // whole session, whereas a bad sound level is merely dropped.
  if (!mix || isMuted === null || volume === null || volume < 0 || volume > 1) return null;
  const presetId = migrateSoundPresetId(fields?.activePresetId);
  return { activePresetId: isSoundPresetId(presetId) ? presetId : null, ...mix, isMuted, volume };
}

export async function loadCustomAmbientAudio(): Promise<CustomAmbientMix | null> {
  const current = parseCustomAmbientAudio(await keyValueStore.getItem(CUSTOM_MIX_KEY));
  if (current) return current;
  for (const key of OLD_CUSTOM_MIX_KEYS) {
    const older = parseCustomAmbientAudio(await keyValueStore.getItem(key));
    if (!older) continue;
    // Copied to today's key before it is returned, so the next load stops at the first read. A
    // failed write rejects the load.
    await saveCustomAmbientAudio(older);
    return older;
  }
  return null;
}

export function saveCustomAmbientAudio({ activeSounds, soundLevels }: CustomAmbientMix): Promise<void> {
  const stored = {
    activeSoundIds: serializeActiveSoundIds(activeSounds),
    soundLevels: parseSoundLevels(soundLevels),
  };
  return write(CUSTOM_MIX_KEY, JSON.stringify(stored));
}

export function parseCustomAmbientAudio(text: string | null): CustomAmbientMix | null {
  return parseMix(asFields(parseJson(text ?? "")));
}

/** Null when the user never muted or unmuted. */
export async function loadAmbientAudioMuted(): Promise<boolean | null> {
  const current = parseFlag(await keyValueStore.getItem(MUTED_KEY));
  // False is a stored answer too; a plain truth test would go on to the old key and could bring
  // back an outdated choice.
  if (current !== null) return current;
  const older = parseFlag(await keyValueStore.getItem(OLD_MUTED_KEY));
  if (older !== null) await saveAmbientAudioMuted(older);
  return older;
}

export function saveAmbientAudioMuted(isMuted: boolean): Promise<void> {
  return write(MUTED_KEY, isMuted ? "1" : "0");
}

/** Whether no mix has ever started by itself on this device. */
export async function shouldInitializeDefaultAmbientAudio(): Promise<boolean> {
  return !(await firstStart.isSet());
}

/**
 * These functions are handed out without their object, so a mark's methods must not depend on
 * `this`.
 */
export const markDefaultAmbientAudioInitialized = firstStart.set;
export const loadPauseShortcutHintSeen = pauseHint.isSet;
export const markPauseShortcutHintSeen = pauseHint.set;

function parseFlag(text: string | null): boolean | null {
  // Text other than "1" and "0" counts as no answer.
  return text === "1" ? true : text === "0" ? false : null;
}

function parseMix(fields: ReturnType<typeof asFields>): CustomAmbientMix | null {
  const ids = asArray(fields?.activeSoundIds);
  if (!ids) return null;
  // The cut comes before the filter, so unsafe entries use up places: with 40 stored ids and 2
  // unsafe ones among the first 32, 30 remain.
  const safeIds = ids.slice(0, MAX_ENTRIES).filter(isSafeSoundId);
  return {
    activeSounds: createActiveSounds(migrateSoundIds(safeIds)),
    soundLevels: parseSoundLevels(fields?.soundLevels),
  };
}

function parseSoundLevels(value: unknown): SoundLevels {
  // Also used when saving, so levels are clamped in both directions. A missing or unusable value
  // gives no levels and does not reject the mix.
  const levels = Object.entries(asFields(value) ?? {}).flatMap(([id, stored]) => {
    const level = asFinite(stored);
    return isSafeSoundId(id) && level !== null ? [[id, clampSoundLevel(level)] as const] : [];
  });
  // Here the cut follows the filter: of 40 entries with 2 invalid ones, 32 of the 38 valid ones
  // are kept.
  return Object.fromEntries(levels.slice(0, MAX_ENTRIES));
}

function serializeActiveSoundIds(active: ActiveSounds): string[] {
  return getActiveIds(active).filter(isSafeSoundId).slice(0, MAX_ENTRIES);
}
