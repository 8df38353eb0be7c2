/*
 * Turns presses on sounds and presets into changes of the mix. A choice that goes ahead takes a
 * revision from `changes.begin`, so one still waiting for a download gives up when a later one
 * comes. The new mix then passes through `play` or `apply`, and only after success is it kept
 * through the keeper and felt as haptic feedback. What the recitation forbids is noted in
 * `refused`, from where the retry picks it up again.
 */
import { lightImpactFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import {
  createInactiveSounds,
  getActiveIds,
  maximumSimultaneousAmbientSounds,
  normalizeActiveSounds,
} from "@/sound/library/activeSounds";
import { getReplacedBrainwaveIds } from "@/sound/library/ambientSounds";
import { isBundledSoundId } from "@/sound/library/soundIds";
import {
  breakSoundPresetId,
  createPresetActiveSounds,
  customSoundPresetId,
  type SoundPreset,
  soundPresets,
} from "@/sound/library/soundPresets";
import { releaseRecitationAudioSession } from "@/sound/session/audioSession";
import { canMixWithRecitation, isRecitationActive, stopRecitation } from "@/sound/session/recitationPolicy";
import { shouldEnforceFocusOnlyAmbientAudio } from "./focusOnlyRules";
import type { MixChanges, MixerParts } from "./mixChanges";

/** What the user does with single sounds and with whole mixes. */
export function createMixChoices({ state, library, output, keeper }: MixerParts, changes: MixChanges) {
  async function toggleSound(id: string): Promise<void> {
    const own = changes.begin();
    changes.noteTouched();
    state.change({ notice: null });
    if (state.get().activeSounds[id]) {
      changes.play({ activeSounds: { ...state.get().activeSounds, [id]: false } });
    } else {
      if (!canTurnOn(id) || !(await changes.ensureAvailable(id))) return;
      // The recitation may have begun during the download, and another choice may have raised the
      // revision, so both are asked again.
      if (!changes.isCurrent(own) || !canTurnOn(id)) return;
      const { activeSounds } = state.get();
      const replaced = getReplacedBrainwaveIds(id, activeSounds, library.state.get().sounds);
      const next = { ...activeSounds, ...createInactiveSounds(replaced), [id]: true };
      // Should a sound not start, the former sounds play again, and the return leaves the preset
      // and the custom mix as they were.
      if (!changes.play({ activeSounds: next }, { activeSounds })) return;
    }
    keepOwnMix();
    selectionFeedback();
  }

  // Sets the notice itself when the answer is no. The count is taken before the sound is added, so
  // it must be below the maximum, not equal to it.
  function canTurnOn(id: string): boolean {
    if (!canMixWithRecitation(id)) return changes.refuse({ kind: "sound", id });
    if (getActiveIds(state.get().activeSounds).length < maximumSimultaneousAmbientSounds) return true;
    state.change({ notice: "maximumReached" });
    return false;
  }

  /** The mix is now the user's own. */
  function keepOwnMix() {
    const { activeSounds, soundLevels } = state.get();
    // The custom mix is a new object each time; the keeper compares by identity and writes it only
    // when it is another one.
    state.change({ activePresetId: customSoundPresetId, customMix: { activeSounds, soundLevels } });
    void keeper.save();
  }

  async function pressPreset(presetId: string): Promise<void> {
    changes.noteTouched();
    state.change({ notice: null });
    if (presetId === customSoundPresetId) return recallCustomMix();
    const preset = soundPresets.find(({ id }) => id === presetId);
    if (!preset) return;
    // Read before `applyPreset`, which overwrites both fields; afterwards nobody could tell that
    // an own mix was playing.
    const { activePresetId, activeSounds } = state.get();
    const replacesOwnMix = activePresetId === customSoundPresetId && getActiveIds(activeSounds).length > 0;
    if (!(await applyPreset(preset))) return;
    void keeper.save();
    lightImpactFeedback();
    if (replacesOwnMix) state.change({ notice: "presetReplaced" });
  }

  // A refused preset returns before `begin`, so a choice still waiting for its download is not
  // cancelled by it. With `isChosen` false the keeper goes on storing the earlier mix.
  async function applyPreset(preset: SoundPreset, isChosen = true): Promise<boolean> {
    const { id, soundIds, levels } = preset;
    if (!soundIds.every((soundId) => canMixWithRecitation(soundId)))
      return changes.refuse({ kind: "preset", id });
    const own = changes.begin(isChosen);
    const listed = changes.listIds();
    if (!soundIds.every((soundId) => listed.includes(soundId))) {
      state.change({ notice: "unavailable" });
      return false;
    }
    const { downloads } = library.state.get();
    const isLoading = soundIds.some((soundId) => !isBundledSoundId(soundId) && !downloads[soundId]);
    if (isLoading) state.change({ loadingPresetIds: [...state.get().loadingPresetIds, id] });
    // The preset's levels win and other sounds keep theirs: { a: 0.3, b: 0.8 } with preset levels
    // { a: 0.5 } gives { a: 0.5, b: 0.8 }.
    const soundLevels = { ...state.get().soundLevels, ...levels };
    const mix = { activeSounds: createPresetActiveSounds(preset), soundLevels, activePresetId: id };
    const isApplied = await changes.apply(mix, own);
    if (isLoading) {
      // The list is read anew, since other presets may have joined or left it during the wait.
      const loadingPresetIds = state.get().loadingPresetIds.filter((loadingId) => loadingId !== id);
      state.change({ loadingPresetIds });
    }
    return isApplied;
  }

  // Without a custom mix the current sounds are taken, and they become the custom mix once they
  // play.
  async function recallCustomMix(): Promise<void> {
    const own = changes.begin();
    const { customMix, activeSounds, soundLevels } = state.get();
    const recalled = {
      activeSounds: normalizeActiveSounds(customMix?.activeSounds ?? activeSounds, changes.listIds()),
      soundLevels: { ...soundLevels, ...customMix?.soundLevels },
    };
    if (!(await changes.apply({ ...recalled, activePresetId: customSoundPresetId }, own))) return;
    state.change({ customMix: recalled });
    void keeper.save();
    lightImpactFeedback();
  }

  return {
    toggleSound,
    pressPreset,

    // `customMix` is left alone, so pressing the custom preset afterwards brings the last own mix
    // back.
    stopAllSounds() {
      stopRecitation();
      changes.begin();
      changes.noteTouched();
      const activeSounds = createInactiveSounds(changes.listIds());
      changes.play({ activeSounds, activePresetId: customSoundPresetId });
      state.change({ notice: null });
      void keeper.save();
      lightImpactFeedback();
    },

    /** Ends the recitation and plays what it did not allow. */
    async stopRecitationAndRetry(): Promise<void> {
      // Must be read before the next line clears it. It is null when the refusal came from
      // `changes.apply`, and then nothing is retried.
      const { refused } = state.get();
      state.change({ refused: null, notice: null });
      stopRecitation();
      releaseRecitationAudioSession().catch(() => undefined);
      if (!refused || isRecitationActive()) return;
      await (refused.kind === "preset" ? pressPreset(refused.id) : toggleSound(refused.id));
    },

    /** Not kept: a visit to the meditations is no wish to hear this at every launch. */
    activateBreakSoundscape() {
      // Gives way to everything the user has decided: a mix chosen or restored in this run, mute,
      // or a recitation. Before the stored mix is read, none of this is known yet.
      const { isReady, isMuted, activePresetId } = state.get();
      if (!isReady || !keeper.hasRead() || isMuted || changes.isTouched() || isRecitationActive()) return;
      if (shouldEnforceFocusOnlyAmbientAudio({ isPreferenceEnabled: output.isFocusOnly() })) return;
      const preset = soundPresets.find(({ id }) => id === breakSoundPresetId);
      if (preset && activePresetId !== breakSoundPresetId) void applyPreset(preset, false);
    },
  };
}
