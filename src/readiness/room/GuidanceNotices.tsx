/*
 * Holds two kinds of notice for the night rooms: why the guidance voice may not be heard, and that
 * a guidance setting could not be saved. Both draw from flags their owner passes in and keep no
 * state, so a notice goes when its flag does.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { SpeechVolumeHint } from "@/readiness/guidance/SpeechVolumeHint";
import { nightRoomColors } from "@/readiness/look/exerciseColors";

const texts = appStrings.mentalExercises.guidance;

/** Under a night room's header: why the voice is not heard. */
export function GuidanceNotices({
  lowVolume,
  playbackFailed,
}: {
  /**
   * Independent of `playbackFailed`: both notices can show at once, the volume hint first.
   */
  lowVolume: boolean;
  playbackFailed: boolean;
}) {
  return (
    <>
      <SpeechVolumeHint visible={lowVolume} />
      {playbackFailed ? (
        <AppText aria-live="polite" style={styles.line} variant="bodySmall">
          {texts.playbackFailed}
        </AppText>
      ) : null}
    </>
  );
}

interface SaveFailureProps {
  /**
   * Names just the two members it needs, so a room can hand over its whole guidance object.
   */
  guidance: { saveFailed: boolean; dismissError(): void };
  color?: string;
}

/** A line among the room's controls, which goes when it is touched. A message over them would hide the start. */
export function GuidanceSaveFailure({ guidance, color = nightRoomColors.mist }: SaveFailureProps) {
  // Takes up no room without a failure. A touch calls `dismissError`, and the line leaves once the
  // owner has cleared `saveFailed`.
  if (!guidance.saveFailed) return null;
  return (
    <Pressable
      accessibilityHint={texts.settingFailedHint}
      aria-label={texts.settingFailed}
      onPress={guidance.dismissError}
      role="button"
      style={styles.failure}
    >
      <Icon color={color} size={18} source="alert-circle-outline" />
      <AppText role="alert" style={[styles.failureText, { color }]} variant="bodySmall">
        {texts.settingFailed}
      </AppText>
    </Pressable>
  );
}

/**
 * `minHeight` gives the one-line failure a full touch target, and `flexShrink` lets a long text
 * wrap beside the icon.
 */
const styles = StyleSheet.create({
  line: { color: nightRoomColors.mist, paddingHorizontal: space.gutter, textAlign: "center" },
  failure: {
    alignItems: "center",
    alignSelf: "center",
    flexDirection: "row-reverse",
    gap: space.xxs,
    minHeight: touchTarget,
  },
  failureText: { flexShrink: 1 },
});
