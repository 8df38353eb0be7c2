/*
 * Answers commands that name a sound: it finds the sound, tells why it can't be switched on, and
 * switches it. Lookups cover the bundled sounds and the loaded catalog together, and each call
 * reads the mixer and library state afresh. A name first becomes an id through the lookup, and the
 * other functions work with ids.
 */
import { getActiveIds, maximumSimultaneousAmbientSounds } from "@/sound/library/activeSounds";
import { EMPTY_AMBIENT_SOUND_CATALOG } from "@/sound/library/ambientSoundCatalog";
import { bundledAmbientSounds } from "@/sound/library/ambientSounds";
import { matchAmbientSoundName } from "@/sound/library/soundNames";
import { canMixWithRecitation } from "@/sound/session/recitationPolicy";
import type { SoundCommandIssue, SoundCommands, SoundLookup } from "./ambientAudioContext";
import type { AmbientMixer } from "./ambientMixer";

const SNAPSHOT_SOUNDS = 30;

export function createSoundCommands({ state, library, toggleSound }: AmbientMixer): SoundCommands {
  const isOn = (id: string) => state.get().activeSounds[id] === true;

  function listSounds() {
    return [...bundledAmbientSounds, ...library.state.get().catalog.items];
  }

  function findCommandSound(name: string): SoundLookup {
    const { catalog, isRefreshing } = library.state.get();
    const hasCatalog = catalog !== EMPTY_AMBIENT_SOUND_CATALOG;
    // Two matches are enough to know that the name is ambiguous; further ones don't matter.
    const [match, another] = matchAmbientSoundName(listSounds(), name, !hasCatalog);
    if (another) return { issue: "ambiguous" };
    if (match) return { id: match.id };
    // The name may belong to a sound that is still to come, so loading is reported before a final
    // "not_found".
    if (!state.get().isReady || isRefreshing) return { issue: "catalog_loading" };
    return { issue: hasCatalog ? "not_found" : "catalog_unavailable" };
  }

  function commandSoundTitle(id: string): string | null {
    return listSounds().find((sound) => sound.id === id)?.title ?? null;
  }

  function commandSoundIssue(id: string, enabled: boolean, checkMix = true): SoundCommandIssue | null {
    if (commandSoundTitle(id) === null) return "not_found";
    // Switching off, or on again what is on, takes no place in the mix and so passes even when it
    // is full.
    if (!enabled || isOn(id) || !checkMix) return null;
    if (!canMixWithRecitation(id)) return "recitation";
    const count = getActiveIds(state.get().activeSounds).length;
    return count >= maximumSimultaneousAmbientSounds ? "mix_full" : null;
  }

  return {
    commandSnapshot() {
      const { activeSounds, volume, isMuted } = state.get();
      const sounds = library.state.get().sounds.slice(0, SNAPSHOT_SOUNDS);
      return {
        sounds: sounds.map(({ id, title }) => ({ id, title })),
        active: { ...activeSounds },
        volume,
        muted: isMuted,
      };
    },
    findCommandSound,
    commandSoundTitle,
    commandSoundIssue,
    async selectSound(id, enabled) {
      if (commandSoundIssue(id, enabled)) return false;
      // `toggleSound` flips the state, so it may run only when the sound is not yet as wanted.
      if (isOn(id) !== enabled) await toggleSound(id);
      // Read again after the toggle: the answer tells what holds now, not what was asked for.
      return isOn(id) === enabled;
    },
  };
}
