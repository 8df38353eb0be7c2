/*
 * Composes the area below the lists from two parts that appear independently: what plays, or the
 * last custom mix to call back, and the master volume. PlaybackArea decides between them from the
 * number of active sounds and the radio. Everything about playback is read from signals and
 * changed through the mixer; only the unfolded state and the knob's resting place at nothing are
 * kept here.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget, typeRoles } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { customSoundPresetId } from "@/sound/library/soundPresets";
import type { AmbientAudio } from "@/sound/mixer/ambientAudio";
import type { AmbientMixer } from "@/sound/mixer/ambientMixer";
import { SILENT_VOLUME } from "@/sound/mixer/mixVolume";
import { NowPlaying } from "./NowPlaying";
import { isRadioOn } from "./radioInSheet";
import { VolumeSlider } from "./VolumeSlider";

const texts = appStrings.ambientAudio;

interface Props {
  audio: AmbientAudio;
  mixerLimit: number;
  /** Whether the area stays when nothing plays. */
  isPermanent: boolean;
}

/** Stands under the lists: what plays and how loud. */
export function PlaybackArea({ audio, mixerLimit, isPermanent }: Props) {
  const { colors } = useTheme();
  const activeCount = useSignal(audio.context, (context) => context.activeCount);
  const hasRadio = useSignal(audio.radio, isRadioOn);
  // Kept here and not in NowPlaying, so it outlasts that view: when playback ends and starts
  // again, the rows come back as they were left.
  const [isExpanded, setExpanded] = useState(false);
  const isPlaying = activeCount > 0 || hasRadio;
  // Stands after the hooks, which must run on each render even when nothing is shown.
  if (!isPlaying && !isPermanent) return null;
  // The radio alone brings up NowPlaying but no master volume, since that slider needs at least
  // one active sound.
  return (
    <View style={[styles.area, { borderTopColor: colors.outlineVariant }]}>
      {isPlaying ? (
        <NowPlaying
          audio={audio}
          mixerLimit={mixerLimit}
          isExpanded={isExpanded}
          onToggle={() => {
            endDoubleTap();
            setExpanded(!isExpanded);
          }}
        />
      ) : (
        <LastMix mixer={audio.mixer} />
      )}
      {activeCount > 0 ? <MasterVolume mixer={audio.mixer} /> : null}
    </View>
  );
}

/**
 * Offers the stored custom mix, limited to sounds the library still lists. With no stored mix, or
 * none of its sounds left, it shows a plain line in place of the button. If a mix held rain and
 * wind and only rain is still listed, the summary names rain alone.
 */
function LastMix({ mixer }: { mixer: AmbientMixer }) {
  const { colors } = useTheme();
  const customMix = useSignal(mixer.state, (state) => state.customMix);
  const sounds = useSignal(mixer.library.state, (library) => library.sounds);
  // The server may have withdrawn all that was in it.
  const titles = sounds.filter(({ id }) => customMix?.activeSounds[id]).map(({ title }) => title);
  if (titles.length === 0) {
    return (
      <AppText variant="bodyMedium" style={[styles.nothing, { color: colors.onSurfaceVariant }]}>
        {texts.nothingPlaying}
      </AppText>
    );
  }
  const summary = titles.join(" · ");
  return (
    <Pressable
      role="button"
      aria-label={`${texts.recallCustomMix}: ${summary}`}
      onPress={() => void mixer.pressPreset(customSoundPresetId)}
      style={({ pressed }) => [styles.recall, pressed && styles.pressed]}
    >
      <Icon source="history" size={22} color={colors.primary} />
      <View style={styles.texts}>
        <AppText variant="labelLarge" style={[typeRoles.heading, { color: colors.primary }]}>
          {texts.recallCustomMix}
        </AppText>
        <AppText numberOfLines={1} variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
          {summary}
        </AppText>
      </View>
    </Pressable>
  );
}

function MasterVolume({ mixer }: { mixer: AmbientMixer }) {
  const { colors } = useTheme();
  const volume = useSignal(mixer.state, (state) => state.volume);
  const isMuted = useSignal(mixer.state, (state) => state.isMuted);
  /** Slid down to nothing here: the knob stays there, though the mix remembers its volume. */
  const [isSilenced, setSilenced] = useState(false);
  // Setting state during render makes React render again at once, so the knob does not show the
  // old place first. The condition is false in that next render, which ends the loop. Without
  // this, a later mute would drop the knob to 0 though nobody slid it there.
  if (isSilenced && !isMuted) setSilenced(false);

  // The mixer hears of every change, and the flag is set anew each time: sliding to SILENT_VOLUME
  // or below raises it, and the first step up clears it.
  function handleChange(next: number) {
    mixer.changeVolume(next);
    setSilenced(next <= SILENT_VOLUME);
  }
  // The knob shows 0 only if the mix is muted and was slid down here. Muted by the pause button at
  // a volume of 0.6, it stays at 0.6.
  return (
    <View>
      <AppText variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
        {texts.volume.label}
      </AppText>
      <View style={styles.volume}>
        <Icon source="volume-low" size={20} color={colors.onSurfaceVariant} />
        <View style={styles.slider}>
          <VolumeSlider value={isMuted && isSilenced ? 0 : volume} onChange={handleChange} />
        </View>
        <Icon source="volume-high" size={20} color={colors.onSurfaceVariant} />
      </View>
    </View>
  );
}

/**
 * The area may shrink, which passes the pressure of a low window on to the rows inside NowPlaying.
 */
const styles = StyleSheet.create({
  area: {
    borderTopWidth: StyleSheet.hairlineWidth,
    flexShrink: 1,
    paddingBottom: space.sm,
    paddingHorizontal: space.lg,
    paddingTop: space.xs,
  },
  nothing: { paddingVertical: space.sm, textAlign: "center" },
  recall: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm, minHeight: touchTarget },
  pressed: { opacity: 0.7 },
  texts: { flex: 1 },
  volume: { alignItems: "center", flexDirection: "row" },
  slider: { flex: 1 },
});
