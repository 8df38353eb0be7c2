import { lightImpactFeedback, selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import {
  type ActiveSounds,
  clampSoundLevel,
  createActiveSounds,
  createInactiveSounds,
  getActiveIds,
  maximumSimultaneousAmbientSounds,
  normalizeActiveSounds,
} from "@/sound/library/activeSounds";
import { getReplacedBrainwaveIds } from "@/sound/library/ambientSounds";
import { isBundledSoundId } from "@/sound/library/soundIds";
import { createSoundLibrary, type EnsureOutcome, type SoundLibrary } from "@/sound/library/soundLibrary";
import {
  breakSoundPresetId,
  createPresetActiveSounds,
  customSoundPresetId,
  type SoundPreset,
  soundPresets,
} from "@/sound/library/soundPresets";
import { configureAmbientAudioSession, releaseRecitationAudioSession } from "@/sound/session/audioSession";
import { canMixWithRecitation, isRecitationActive, stopRecitation } from "@/sound/session/recitationPolicy";
import { shouldEnforceFocusOnlyAmbientAudio } from "./focusOnlyRules";
import { createMixKeeper } from "./mixKeeper";
import { createMixOutput } from "./mixOutput";
import { type AmbientMix, createMixState, type MixState } from "./mixState";
import { markDefaultAmbientAudioInitialized, shouldInitializeDefaultAmbientAudio } from "./mixStorage";

export type AmbientMixer = ReturnType<typeof createAmbientMixer>;

/** At or below it the master volume counts as silent. */
export const SILENT_VOLUME = 0.005;

/** The user's mix of ambient sounds: every way to change it. What of it is heard, `output` decides. */
export function createAmbientMixer() {
  const state = createMixState();
  const library: SoundLibrary = createSoundLibrary(handleMissingFiles);
  const output = createMixOutput({ state, getLibrary: library.state.get, onError: handlePlayerError });
  const keeper = createMixKeeper(state, () => {
    output.players.applyVolumes();
    output.followSurroundings();
  });
  let isRunning = false;
  /** Raised by every change of the mix: whoever waited meanwhile gives up, so that the last action wins. */
  let revision = 0;
  /** A mix was chosen in this run, or the stored one plays. */
  let isTouched = false;
  let isMutedByVolume = false;
  /** Sounds that join the mix once they are downloaded, if it is still the same. */
  let awaited: { revision: number; presetId: string | null; ids: readonly string[] } | null = null;
  let isFetchingAwaited = false;

  function beginChange(isChosen = true): number {
    revision += 1;
    keeper.noteMixChange(isChosen);
    return revision;
  }

  function isCurrent(own: number): boolean {
    return isRunning && own === revision;
  }

  function listIds(): string[] {
    return library.state.get().sounds.map(({ id }) => id);
  }

  /** Puts a mix whose sounds are all on the device in place; should one not start, `instead` plays. */
  function play(
    mix: Partial<AmbientMix>,
    instead: Partial<AmbientMix> = { activeSounds: createInactiveSounds(listIds()), activePresetId: null },
  ): boolean {
    const { soundLevels } = state.get();
    state.change(mix);
    if (output.play()) return true;
    state.change({ soundLevels, ...instead, notice: "unavailable" });
    output.play();
    return false;
  }

  /** Fetches what the mix needs first; until then the one before it plays on. */
  async function applyMix(
    mix: Partial<AmbientMix> & { activeSounds: ActiveSounds },
    own: number,
  ): Promise<boolean> {
    const ids = getActiveIds(mix.activeSounds);
    const available = await Promise.all(ids.map(ensureAvailable));
    if (!isCurrent(own) || !available.every(Boolean)) return false;
    if (!ids.every((id) => canMixWithRecitation(id))) return refuse(null);
    return play(mix);
  }

  async function ensureAvailable(id: string): Promise<boolean> {
    const outcome = await library.ensureAvailable(id);
    if (!isRunning) return false;
    if (outcome === "unavailable" || outcome === "downloadFailed") state.change({ notice: outcome });
    if (outcome === "downloaded") successFeedback();
    return isAvailable(outcome);
  }

  function refuse(refused: MixState["refused"]): false {
    state.change({ notice: "quranIncompatible", refused });
    return false;
  }

  /** The mix is now the user's own. */
  function keepOwnMix() {
    const { activeSounds, soundLevels } = state.get();
    state.change({ activePresetId: customSoundPresetId, customMix: { activeSounds, soundLevels } });
    void keeper.save();
  }

  async function toggleSound(id: string): Promise<void> {
    const own = beginChange();
    isTouched = true;
    state.change({ notice: null });
    if (state.get().activeSounds[id]) {
      play({ activeSounds: { ...state.get().activeSounds, [id]: false } });
    } else {
      if (!canTurnOn(id) || !(await ensureAvailable(id)) || !isCurrent(own) || !canTurnOn(id)) return;
      const { activeSounds } = state.get();
      const replaced = getReplacedBrainwaveIds(id, activeSounds, library.state.get().sounds);
      const next = { ...activeSounds, ...createInactiveSounds(replaced), [id]: true };
      if (!play({ activeSounds: next }, { activeSounds })) return;
    }
    keepOwnMix();
    selectionFeedback();
  }

  function canTurnOn(id: string): boolean {
    if (!canMixWithRecitation(id)) return refuse({ kind: "sound", id });
    if (getActiveIds(state.get().activeSounds).length < maximumSimultaneousAmbientSounds) return true;
    state.change({ notice: "maximumReached" });
    return false;
  }

  async function pressPreset(presetId: string): Promise<void> {
    isTouched = true;
    state.change({ notice: null });
    if (presetId === customSoundPresetId) return recallCustomMix();
    const preset = soundPresets.find(({ id }) => id === presetId);
    if (!preset) return;
    const { activePresetId, activeSounds } = state.get();
    const replacesOwnMix = activePresetId === customSoundPresetId && getActiveIds(activeSounds).length > 0;
    if (!(await applyPreset(preset))) return;
    void keeper.save();
    lightImpactFeedback();
    if (replacesOwnMix) state.change({ notice: "presetReplaced" });
  }

  async function applyPreset(preset: SoundPreset, isChosen = true): Promise<boolean> {
    const { id, soundIds, levels } = preset;
    if (!soundIds.every((soundId) => canMixWithRecitation(soundId))) return refuse({ kind: "preset", id });
    const own = beginChange(isChosen);
    const listed = listIds();
    if (!soundIds.every((soundId) => listed.includes(soundId))) {
      state.change({ notice: "unavailable" });
      return false;
    }
    const { downloads } = library.state.get();
    const isLoading = soundIds.some((soundId) => !isBundledSoundId(soundId) && !downloads[soundId]);
    if (isLoading) state.change({ loadingPresetIds: [...state.get().loadingPresetIds, id] });
    const soundLevels = { ...state.get().soundLevels, ...levels };
    const mix = { activeSounds: createPresetActiveSounds(preset), soundLevels, activePresetId: id };
    const isApplied = await applyMix(mix, own);
    if (isLoading) {
      const loadingPresetIds = state.get().loadingPresetIds.filter((loadingId) => loadingId !== id);
      state.change({ loadingPresetIds });
    }
    return isApplied;
  }

  async function recallCustomMix(): Promise<void> {
    const own = beginChange();
    const { customMix, activeSounds, soundLevels } = state.get();
    const recalled = {
      activeSounds: normalizeActiveSounds(customMix?.activeSounds ?? activeSounds, listIds()),
      soundLevels: { ...soundLevels, ...customMix?.soundLevels },
    };
    if (!(await applyMix({ ...recalled, activePresetId: customSoundPresetId }, own))) return;
    state.change({ customMix: recalled });
    void keeper.save();
    lightImpactFeedback();
  }

  function stopAllSounds() {
    stopRecitation();
    beginChange();
    isTouched = true;
    play({ activeSounds: createInactiveSounds(listIds()), activePresetId: customSoundPresetId });
    state.change({ notice: null });
    void keeper.save();
    lightImpactFeedback();
  }

  /** Ends the recitation and plays what it did not allow. */
  async function stopRecitationAndRetry(): Promise<void> {
    const { refused } = state.get();
    state.change({ refused: null, notice: null });
    stopRecitation();
    releaseRecitationAudioSession().catch(() => undefined);
    if (!refused || isRecitationActive()) return;
    await (refused.kind === "preset" ? pressPreset(refused.id) : toggleSound(refused.id));
  }

  /** Not kept: a visit to the meditations is no wish to hear this at every launch. */
  function activateBreakSoundscape() {
    const { isReady, isMuted, activePresetId } = state.get();
    if (!isReady || !keeper.hasRead() || isMuted || isTouched || isRecitationActive()) return;
    if (shouldEnforceFocusOnlyAmbientAudio({ isPreferenceEnabled: output.isFocusOnly() })) return;
    const preset = soundPresets.find(({ id }) => id === breakSoundPresetId);
    if (preset && activePresetId !== breakSoundPresetId) void applyPreset(preset, false);
  }

  function setMuted(isMuted: boolean) {
    isMutedByVolume = false;
    state.change({ isMuted });
    output.play();
    keeper.saveMuted(isMuted);
  }

  /** Slid down to nothing, the mix is muted and keeps its volume for the way back. */
  function changeVolume(volume: number) {
    if (!Number.isFinite(volume)) return;
    if (volume <= SILENT_VOLUME) {
      if (state.get().isMuted) return;
      setMuted(true);
      isMutedByVolume = true;
      return;
    }
    keeper.noteVolumeChange();
    state.change({ volume: Math.min(1, volume) });
    output.players.applyVolumes();
    if (isMutedByVolume) setMuted(false);
    keeper.saveSoon();
  }

  function changeSoundLevel(id: string, level: number) {
    const { activePresetId, customMix, soundLevels: levels } = state.get();
    const soundLevels = { ...levels, [id]: clampSoundLevel(level) };
    const isOwnMix = customMix !== null && activePresetId === customSoundPresetId;
    state.change({ soundLevels, customMix: isOwnMix ? { ...customMix, soundLevels } : customMix });
    output.players.applyVolumes();
    keeper.saveSoon();
  }

  /** The file is damaged, or the device can't play it. */
  function handlePlayerError(id: string) {
    const { activeSounds } = state.get();
    if (activeSounds[id])
      state.change({ activeSounds: { ...activeSounds, [id]: false }, notice: "unavailable" });
    output.players.release(id);
  }

  /** Sounds that the server has changed are fetched again and return; those that it has dropped are off. */
  function handleMissingFiles(missing: readonly string[]) {
    const { activeSounds, activePresetId } = state.get();
    missing.forEach(output.players.release);
    const off = missing.filter((id) => activeSounds[id]);
    if (off.length > 0) {
      const listed = listIds();
      const returning = off.filter((id) => listed.includes(id));
      const presetId = returning.length === off.length ? activePresetId : null;
      if (returning.length > 0) awaitSounds(returning, presetId);
      state.change({
        activeSounds: { ...activeSounds, ...createInactiveSounds(off) },
        activePresetId: presetId,
      });
    }
    void fetchAwaited();
  }

  function awaitSounds(ids: readonly string[], presetId: string | null) {
    const waiting = awaited?.revision === revision ? awaited.ids : [];
    awaited = { revision, presetId, ids: [...new Set([...waiting, ...ids])] };
  }

  /** Without a word to the user, who did not ask for it just now. */
  async function fetchAwaited(): Promise<void> {
    if (!awaited || isFetchingAwaited || !isRunning) return;
    const own = awaited;
    const listed = listIds();
    const ids = own.ids.filter((id) => listed.includes(id));
    if (own.revision !== revision || ids.length === 0) {
      awaited = null;
      return;
    }
    isFetchingAwaited = true;
    const outcomes = await Promise.all(ids.map(library.ensureAvailable));
    isFetchingAwaited = false;
    if (awaited !== own) return fetchAwaited();
    const arrived = ids.filter((_id, index) => isAvailable(outcomes[index]!));
    if (!isCurrent(own.revision) || arrived.length === 0) return;

    const waiting = ids.filter((id) => !arrived.includes(id));
    awaited = waiting.length > 0 ? { ...own, ids: waiting } : null;
    const activeSounds = { ...state.get().activeSounds, ...createActiveSounds(arrived) };
    if (play(awaited ? { activeSounds } : { activeSounds, activePresetId: own.presetId })) void keeper.save();
  }

  async function restore(): Promise<void> {
    const own = revision;
    await Promise.all([keeper.load(), library.load()]);
    if (!isRunning) return;
    void library.refresh();
    await configureAmbientAudioSession().catch((error) => {
      console.warn("[audio] Failed to configure the audio session.", error);
    });
    const session = keeper.getRestorable();
    if (session && isCurrent(own)) {
      const activeSounds = normalizeActiveSounds(session.activeSounds, listIds());
      const ids = getActiveIds(activeSounds);
      const isWhole = ids.length === getActiveIds(session.activeSounds).length;
      const isOwnMix = session.activePresetId === customSoundPresetId;
      // What is left of a ready mix is neither that mix nor the user's own.
      const presetId = isWhole || isOwnMix ? session.activePresetId : null;
      const { downloads } = library.state.get();
      const absent = ids.filter((id) => !isBundledSoundId(id) && !downloads[id]);
      const present = { ...activeSounds, ...createInactiveSounds(absent) };
      if (await applyMix({ activeSounds: present, activePresetId: presetId }, own)) {
        isTouched = true;
        keeper.noteRestored();
        if (absent.length > 0) awaitSounds(absent, presetId);
        void fetchAwaited();
        void explainFirstStart();
      }
    }
    if (isRunning) state.change({ isReady: true });
  }

  /** Once on each device: the stored mix has started by itself. */
  async function explainFirstStart(): Promise<void> {
    const { activeSounds, isMuted } = state.get();
    if (getActiveIds(activeSounds).length === 0 || isMuted || output.isHeldSilent()) return;
    const isFirst = await shouldInitializeDefaultAmbientAudio().catch(() => false);
    if (!isFirst || !isRunning) return;
    state.change({ autoplayHint: "pending" });
    markDefaultAmbientAudioInitialized().catch(() => undefined);
  }

  return {
    state,
    library,
    output,
    toggleSound,
    pressPreset,
    stopAllSounds,
    stopRecitationAndRetry,
    activateBreakSoundscape,
    setMuted,
    changeVolume,
    changeSoundLevel,
    openPanel() {
      state.change({ autoplayHint: null, isPanelVisible: true });
      output.followSurroundings();
      void library.refresh();
    },
    closePanel() {
      state.change({ isPanelVisible: false, notice: null, showPauseShortcutHint: false });
      output.followSurroundings();
    },
    /** Answers the function that ends it for good. */
    start(): () => void {
      isRunning = true;
      const stopOutput = output.start();
      void restore();
      return () => {
        isRunning = false;
        library.dispose();
        stopOutput();
      };
    },
  };
}

function isAvailable(outcome: EnsureOutcome): boolean {
  return outcome === "available" || outcome === "downloaded";
}
