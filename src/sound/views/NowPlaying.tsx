/*
 * Shows what is playing as a header with a pause button, which can unfold into rows with a level
 * for each sound. The list is joined from three sources: the library's sounds, the mixer's active
 * ones and the radio's name. NowPlaying works it out and hands the sounds on to MixerRows, which
 * reads the levels and the radio for itself. Pausing goes through the audio object and so covers
 * radio and sounds, while removing and levels go to the mixer or the radio directly.
 */
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { AppText } from "@/core/look/AppText";
import { touchTarget, typeRoles } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { defaultAmbientSoundLevel } from "@/sound/library/activeSounds";
import type { AmbientSound } from "@/sound/library/ambientSounds";
import type { AmbientAudio } from "@/sound/mixer/ambientAudio";
import { canMixWithRecitation } from "@/sound/session/recitationPolicy";
import { MixerRow } from "./MixerRow";
import { getRadioName, getStationTitle, RADIO_ICON } from "./radioInSheet";
import { useRecitationPolicy } from "./useRecitationPolicy";

const texts = appStrings.ambientAudio;

/**
 * The parent owns isExpanded, so the rows open and close only through onToggle. The mixerLimit
 * caps the height of the rows' scroll view.
 */
interface Props {
  audio: AmbientAudio;
  mixerLimit: number;
  isExpanded: boolean;
  onToggle: () => void;
}

/** All that plays: its names, one pause for everything, and on request each sound's level. */
export function NowPlaying({ audio, mixerLimit, isExpanded, onToggle }: Props) {
  // Two hex digits are appended to primary below as its opacity: 1F is 31 of 255, about 12
  // percent. This works only while the theme gives the colour as # and six digits.
  const { colors } = useTheme();
  const { mixer } = audio;
  const once = useSingleTap();
  const radioName = useSignal(audio.radio, getRadioName);
  const listed = useSignal(mixer.library.state, (library) => library.sounds);
  const activeSounds = useSignal(mixer.state, (state) => state.activeSounds);
  const isPaused = useSignal(audio.context, (context) => context.isListeningPaused);
  const isAudition = useSignal(mixer.state, (state) => state.isFocusOnlyAudition);
  const policy = useRecitationPolicy();
  const showsShortcut = useSignal(mixer.state, (state) => state.showPauseShortcutHint);

  // Filtering the library keeps its order, whatever order the sounds were switched on in. An
  // active id that the library does not list gets no icon, name or row.
  const sounds = listed.filter(({ id }) => activeSounds[id]);
  // A sound is drawn faint while all is paused or while the recitation policy does not let it mix.
  // It stays in the list either way, so it can still be removed.
  const playing = sounds.map(({ id, icon, title }) => ({
    id,
    icon,
    title,
    isFaint: isPaused || !canMixWithRecitation(id, policy),
  }));
  // The radio goes first, matching its place in MixerRows. It fades with the pause alone, as the
  // recitation policy is not asked about it. The array was just made by map, so unshift leaves the
  // library untouched.
  if (radioName) playing.unshift({ id: "radio", icon: RADIO_ICON, title: radioName, isFaint: isPaused });
  const state = isPaused ? texts.listeningPaused : texts.nowPlaying;
  // The icons have no names of their own, so the joined titles go into the toggle's label. With
  // the radio and two sounds, a screen reader hears the state and then three names.
  const names = playing.map(({ title }) => title).join(texts.listSeparator);
  // The pause button sits beside the toggle and not inside it, so each has its own press. The
  // audition hint disappears during a pause; the shortcut hint does not depend on it. MixerRows is
  // mounted only while expanded.
  return (
    <View style={styles.shrinking}>
      <View style={styles.row}>
        <Pressable
          role="button"
          aria-expanded={isExpanded}
          aria-label={`${state}: ${names}`}
          accessibilityHint={isExpanded ? texts.hideMixer : texts.showMixer}
          onPress={onToggle}
          style={styles.toggle}
        >
          <View style={styles.playing}>
            <AppText variant="labelLarge" style={typeRoles.heading}>
              {state}
            </AppText>
            <View style={styles.icons}>
              {playing.map(({ id, icon, isFaint }) => (
                <View
                  key={id}
                  style={[styles.circle, { backgroundColor: `${colors.primary}1F` }, isFaint && styles.faint]}
                >
                  <Icon source={icon} size={14} color={colors.primary} />
                </View>
              ))}
            </View>
          </View>
          <Icon
            source={isExpanded ? "chevron-up" : "chevron-down"}
            size={20}
            color={colors.onSurfaceVariant}
          />
        </Pressable>
        <IconButton
          mode="contained-tonal"
          icon={isPaused ? "play" : "pause"}
          accessibilityLabel={isPaused ? texts.resume : texts.pause}
          onPress={once(() => audio.changeListeningPause(!isPaused))}
          style={styles.button}
        />
      </View>
      {isAudition && !isPaused ? <Hint text={texts.focusOnlyAuditionHint} /> : null}
      {showsShortcut ? <Hint text={texts.pauseShortcutHint} /> : null}
      {isExpanded ? <MixerRows audio={audio} sounds={sounds} limit={mixerLimit} /> : null}
    </View>
  );
}

/**
 * The polite live region lets a screen reader announce a hint that changes without cutting off
 * what it is saying.
 */
function Hint({ text }: { text: string }) {
  const { colors } = useTheme();
  return (
    <AppText aria-live="polite" variant="bodySmall" style={[styles.hint, { color: colors.onSurfaceVariant }]}>
      {text}
    </AppText>
  );
}

interface RowsProps {
  audio: AmbientAudio;
  sounds: readonly AmbientSound[];
  limit: number;
}

/**
 * The radio and the sounds share one single-tap guard, so it spans the rows and not just one
 * button. The radio is read again at the press, and if it has become null by then nothing is
 * stopped.
 */
function MixerRows({ audio: { mixer, radio }, sounds, limit }: RowsProps) {
  const radioName = useSignal(radio, getRadioName);
  const station = useSignal(radio, getStationTitle);
  // A sound without a stored level shows the default one. A stored 0 is kept, since ?? replaces
  // only null and undefined.
  const levels = useSignal(mixer.state, (state) => state.soundLevels);
  // The next row comes up under the finger.
  const once = useSingleTap();
  // The stop button stands outside the scroll view, so it remains in reach however far the rows
  // are scrolled.
  return (
    <>
      <ScrollView bounces={false} nestedScrollEnabled style={[styles.rows, { maxHeight: limit }]}>
        {radioName ? (
          <MixerRow
            icon={RADIO_ICON}
            title={radioName}
            removeLabel={station ? appStrings.quranRadio.stopStation(station) : texts.stopAll}
            onRemove={once(() => radio.get()?.stop())}
          />
        ) : null}
        {sounds.map(({ id, icon, title }) => (
          <MixerRow
            key={id}
            icon={icon}
            title={title}
            removeLabel={texts.removeSound(title)}
            onRemove={once(() => mixer.toggleSound(id))}
            level={levels[id] ?? defaultAmbientSoundLevel}
            onLevelChange={(level) => mixer.changeSoundLevel(id, level)}
          />
        ))}
      </ScrollView>
      <AppButton compact accessibilityLabel={texts.stopAll} onPress={mixer.stopAllSounds} style={styles.stop}>
        {texts.stopAllShort}
      </AppButton>
    </>
  );
}

/**
 * The rows do not grow but may shrink, so a short list takes just its own height and a long one
 * scrolls. The circle's radius of 12 is half its side of 24, which makes it round.
 */
const styles = StyleSheet.create({
  // In a low window the levels give way to the list above them.
  shrinking: { flexShrink: 1 },
  rows: { flexGrow: 0, flexShrink: 1 },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: 8 },
  toggle: { alignItems: "center", flex: 1, flexDirection: "row-reverse", gap: 8, minHeight: touchTarget },
  // Icons that find no room beside the words stand below them.
  playing: { alignItems: "center", columnGap: 8, flex: 1, flexDirection: "row-reverse", flexWrap: "wrap" },
  icons: { flexDirection: "row-reverse", gap: 4 },
  faint: { opacity: 0.5 },
  circle: { alignItems: "center", borderRadius: 12, height: 24, justifyContent: "center", width: 24 },
  button: { borderRadius: touchTarget / 2, height: touchTarget, margin: 0, width: touchTarget },
  hint: { paddingBottom: 4 },
  stop: { alignSelf: "flex-start" },
});
