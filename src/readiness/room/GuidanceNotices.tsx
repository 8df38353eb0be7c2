import { StyleSheet } from "react-native";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { SpeechVolumeHint } from "@/readiness/guidance/SpeechVolumeHint";
import { nightRoomColors } from "@/readiness/look/exerciseColors";

const texts = appStrings.mentalExercises.guidance;

/** Under a night room's header: why the voice is not heard. */
export function GuidanceNotices({
  lowVolume,
  playbackFailed,
}: {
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

/** Last in the room, so that it lies over everything. */
export function GuidanceSaveFailure({ visible, onDismiss }: { visible: boolean; onDismiss(): void }) {
  return (
    <AppSnackbar onDismiss={onDismiss} tone="error" visible={visible}>
      {texts.settingFailed}
    </AppSnackbar>
  );
}

const styles = StyleSheet.create({
  line: { color: nightRoomColors.mist, paddingHorizontal: space.gutter, textAlign: "center" },
});
