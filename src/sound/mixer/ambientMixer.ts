/*
 * Puts the mixer together from parts that share one state: the library, the output, the keeper of
 * the stored mix and the ways to change it. `start` runs the output and then restores the stored
 * mix in the background. Changes carry a revision, so a restore that the user has overtaken is
 * dropped. Stored sounds that still have to be downloaded are awaited and join later.
 */
import { createInactiveSounds, getActiveIds, normalizeActiveSounds } from "@/sound/library/activeSounds";
import { isBundledSoundId } from "@/sound/library/soundIds";
import { createSoundLibrary, type SoundLibrary } from "@/sound/library/soundLibrary";
import { customSoundPresetId } from "@/sound/library/soundPresets";
import { configureAmbientAudioSession } from "@/sound/session/audioSession";
import { createAwaitedSounds } from "./awaitedSounds";
import { createMixChanges } from "./mixChanges";
import { createMixChoices } from "./mixChoices";
import { createMixKeeper } from "./mixKeeper";
import { createMixOutput } from "./mixOutput";
import { createMixState } from "./mixState";
import { markDefaultAmbientAudioInitialized, shouldInitializeDefaultAmbientAudio } from "./mixStorage";
import { createMixVolume } from "./mixVolume";
import { createReadinessSoundscape } from "./readinessSoundscape";

export type AmbientMixer = ReturnType<typeof createAmbientMixer>;

/** The user's mix of ambient sounds: every way to change it. What of it is heard, `output` decides. */
export function createAmbientMixer() {
  const state = createMixState();
  // `awaited` is created further down, because it needs the library itself. The function reads it
  // when called, which must not happen before this factory has finished.
  const library: SoundLibrary = createSoundLibrary((missing) => awaited.replaceMissing(missing));
  const output = createMixOutput({ state, getLibrary: library.state.get, onError: handlePlayerError });
  function followStoredMix() {
    output.players.applyVolumes();
    output.followSurroundings();
  }
  const keeper = createMixKeeper(state, followStoredMix, () => awaited.getIds());
  const parts = { state, library, output, keeper };
  const changes = createMixChanges(parts);
  const awaited = createAwaitedSounds(parts, changes);

  /** The file is damaged, or the device can't play it. */
  function handlePlayerError(id: string) {
    // A notice appears only if the sound was on. The player is released in either case, so a
    // broken one isn't used again.
    const { activeSounds } = state.get();
    if (activeSounds[id])
      state.change({ activeSounds: { ...activeSounds, [id]: false }, notice: "unavailable" });
    output.players.release(id);
  }

  async function restore(): Promise<void> {
    // Taken before the first wait: whatever the user chooses during loading makes it outdated, and
    // the choice then wins over the stored mix.
    const own = changes.getRevision();
    await Promise.all([keeper.load(), library.load()]);
    if (!changes.isRunning()) return;
    void library.refresh();
    await configureAmbientAudioSession().catch((error) => {
      console.warn("[audio] Failed to configure the audio session.", error);
    });
    const session = keeper.getRestorable();
    if (session && changes.isCurrent(own)) {
      const activeSounds = normalizeActiveSounds(session.activeSounds, changes.listIds());
      const ids = getActiveIds(activeSounds);
      // Sounds that are no longer listed drop out here. Of a stored windowRain and fireplace, with
      // fireplace unlisted, one of two is left, so the mix becomes the user's own.
      const isWhole = ids.length === getActiveIds(session.activeSounds).length;
      // What is left of a ready mix is the user's own from now on.
      const presetId = isWhole ? session.activePresetId : customSoundPresetId;
      const { downloads } = library.state.get();
      // Listed but without a file: these start as off, so that the others needn't wait for them.
      const absent = ids.filter((id) => !isBundledSoundId(id) && !downloads[id]);
      const present = { ...activeSounds, ...createInactiveSounds(absent) };
      if (await changes.apply({ activeSounds: present, activePresetId: presetId }, own)) {
        changes.noteTouched();
        keeper.noteRestored();
        if (presetId !== session.activePresetId && ids.length > 0) keeper.offerForRecall(activeSounds);
        // `add` notes the revision of the moment, so it comes after `apply` and belongs to the mix
        // that now plays.
        if (absent.length > 0) awaited.add(absent, presetId);
        void awaited.fetch();
        void explainFirstStart();
      }
    }
    // Also reached when nothing was stored or the user was faster; ready means that the restore is
    // over, not that it changed anything.
    if (changes.isRunning()) state.change({ isReady: true });
  }

  /** Once on each device: the stored mix has started by itself. */
  async function explainFirstStart(): Promise<void> {
    const { activeSounds, isMuted } = state.get();
    if (getActiveIds(activeSounds).length === 0 || isMuted || output.isHeldSilent()) return;
    const isFirst = await shouldInitializeDefaultAmbientAudio().catch(() => false);
    if (!isFirst || !changes.isRunning()) return;
    state.change({ autoplayHint: "pending" });
    // If this can't be stored, the hint may appear once more at a later launch.
    markDefaultAmbientAudioInitialized().catch(() => undefined);
  }

  return {
    state,
    library,
    output,
    ...createMixChoices(parts, changes),
    ...createMixVolume(parts),
    ...createReadinessSoundscape(parts, changes, () => awaited.getIds().length > 0),
    openPanel() {
      // The state changes first, because the output then looks at it again to decide whether the
      // mix may be heard.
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
      // Has to come before `restore`, which gives up after loading if the mixer isn't running.
      changes.setRunning(true);
      const stopOutput = output.start();
      void restore();
      return () => {
        changes.setRunning(false);
        library.dispose();
        stopOutput();
      };
    },
  };
}
