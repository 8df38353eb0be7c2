/*
 * Arranges the sounds in a grid of tiles for each category and joins each sound with its state.
 * Availability and progress come from the library, activity from the mixer, and the right to mix
 * from the recitation policy. SoundTile gets all of this as plain props and sends a press back to
 * the mixer's toggle.
 */
import { StyleSheet, View } from "react-native";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { type AmbientSound, ambientSoundCategories } from "@/sound/library/ambientSounds";
import { getSoundAvailability } from "@/sound/library/soundLibrary";
import type { AmbientMixer } from "@/sound/mixer/ambientMixer";
import { canMixWithRecitation } from "@/sound/session/recitationPolicy";
import { GAP } from "./sheetLayout";
import { SoundTile } from "./SoundTile";
import { useRecitationPolicy } from "./useRecitationPolicy";

interface Props {
  mixer: AmbientMixer;
  sounds: readonly AmbientSound[];
  tileWidth: number;
  /** Without labels the groups follow each other closely. */
  hasLabels: boolean;
}

/** The sounds to choose from, by category. */
export function SoundGroups({ mixer, sounds, tileWidth, hasLabels }: Props) {
  // The whole library state is taken, as both the availability and the download progress of each
  // tile are drawn from it. Progress therefore renders all the groups again.
  const library = useSignal(mixer.library.state);
  const policy = useRecitationPolicy();
  const activeSounds = useSignal(mixer.state, (state) => state.activeSounds);
  return ambientSoundCategories.map((category) => {
    // Groups follow the order of ambientSoundCategories, and tiles the order of the given sounds.
    // A category without members leaves no label or margin behind, for example when the caller
    // passes a filtered list.
    const members = sounds.filter((sound) => sound.category === category);
    if (members.length === 0) return null;
    return (
      <View key={category} style={hasLabels ? styles.labelled : styles.plain}>
        {hasLabels ? (
          <SectionLabel style={styles.label}>{appStrings.ambientAudio.categories[category]}</SectionLabel>
        ) : null}
        <View style={styles.grid}>
          {members.map((sound) => (
            <SoundTile
              key={sound.id}
              sound={sound}
              availability={getSoundAvailability(sound.id, library)}
              isActive={activeSounds[sound.id] === true}
              isMixable={canMixWithRecitation(sound.id, policy)}
              progress={library.downloadProgress[sound.id]}
              width={tileWidth}
              onPress={() => void mixer.toggleSound(sound.id)}
            />
          ))}
        </View>
      </View>
    );
  });
}

/**
 * The reversed row fills from the right, and wrapping starts the next line at the right again.
 */
const styles = StyleSheet.create({
  labelled: { marginTop: space.section },
  plain: { marginTop: GAP },
  label: { marginBottom: GAP, paddingHorizontal: 0 },
  grid: { flexDirection: "row-reverse", flexWrap: "wrap", gap: GAP },
});
