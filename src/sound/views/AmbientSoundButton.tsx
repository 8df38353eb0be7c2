/*
 * Draws the header button for the ambient sounds and gives its state to the eye and to screen
 * readers. All it knows comes from selectors on the ambient audio context, so it changes when
 * playback does. Radio, silence and audible sound are weighed separately for the spoken value and
 * for the icon.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { HeaderDisc } from "@/core/kit/HeaderDisc";
import { appStrings } from "@/core/texts/appStrings";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { isAudible, isMutedWithoutRadio } from "./audibleState";
import { SoundWave } from "./SoundWave";

/** Opens the sounds; a long press pauses or resumes all that plays. */
export function AmbientSoundButton({ animated = true }: { animated?: boolean }) {
  const { colors } = useTheme();
  const audible = useAmbientAudio(isAudible);
  const isRadioPlaying = useAmbientAudio((audio) => audio.isRadioPlaying);
  const isSilenced = useAmbientAudio((audio) => audio.isListeningPaused || isMutedWithoutRadio(audio));
  const openPanel = useAmbientAudio((audio) => audio.openPanel);
  const toggleListeningPause = useAmbientAudio((audio) => audio.toggleListeningPause);
  const { open, shortcutPause, muted, playing, notPlaying } = appStrings.ambientAudio;

  // The toggle returns a falsy value when it did not act, and the long press then opens the panel,
  // so the gesture is not lost.
  function handleLongPress() {
    if (!toggleListeningPause()) openPanel();
  }
  // The order matters: a playing radio is announced as live even if isSilenced holds too, and
  // silence comes before audible sound.
  function getValue() {
    if (isRadioPlaying) return appStrings.quranRadio.live;
    if (isSilenced) return muted;
    return audible ? playing : notPlaying;
  }

  // The long press is also offered as a named accessibility action, since a screen reader's user
  // may not manage the gesture. Other actions, such as activate, open the panel. The wave needs
  // audible sound without silence; otherwise an icon stands in its place.
  return (
    <Pressable
      role="button"
      aria-label={open}
      aria-valuetext={getValue()}
      accessibilityActions={[{ name: "activate" }, { name: "longpress", label: shortcutPause }]}
      onAccessibilityAction={({ nativeEvent }) =>
        nativeEvent.actionName === "longpress" ? handleLongPress() : openPanel()
      }
      onPress={openPanel}
      onLongPress={handleLongPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <HeaderDisc>
        {audible && !isSilenced ? (
          <SoundWave animated={animated} color={colors.primary} />
        ) : (
          <Icon source={isSilenced ? "headphones-off" : "headphones"} size={24} color={colors.primary} />
        )}
      </HeaderDisc>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: "center" },
  pressed: { opacity: 0.65 },
});
