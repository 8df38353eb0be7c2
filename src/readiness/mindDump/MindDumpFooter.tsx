/*
 * Renders the bottom of the mind dump screen: the button that finishes the exercise and, above it,
 * a short message after the last bubble has been popped. It reads the draft from the same store as
 * the input field, and makes the button tonal while something is written.
 */
import { type Ref, useSyncExternalStore } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ExerciseFinishAction } from "@/readiness/finish/ExerciseFinishAction";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import { useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";

const texts = appStrings.mentalExercises.mindDump;

interface Props {
  /**
   * Blocks finishing while a thought is being saved or discarded.
   */
  isBusy: boolean;
  /** The last bubble has just been popped. */
  isLighter: boolean;
  bottom: number;
  onLayout(): void;
  ref: Ref<View>;
}

export function MindDumpFooter({ isBusy, isLighter, bottom, onLayout, ref }: Props) {
  const { title, surface } = exerciseColors(useTheme().dark);
  const { getDraft, subscribeDraft } = useThoughtVaultActions();
  // The snapshot is a boolean, so typing redraws the footer only when the draft turns from blank
  // to written or back. A draft of spaces alone counts as blank.
  const isWriting = useSyncExternalStore(subscribeDraft, () => getDraft().trim() !== "");
  // The live region stays mounted while empty, so a screen reader can announce the message when it
  // appears. It hangs above the footer and takes no touches, so the message neither changes the
  // measured height nor blocks the list.
  return (
    <View onLayout={onLayout} ref={ref} style={[styles.footer, { paddingBottom: bottom }]}>
      <View aria-live="polite" style={styles.above}>
        {isLighter ? (
          <View style={[styles.pill, { backgroundColor: surface }]}>
            <AppText style={{ color: title }} variant="titleSmall">
              {texts.lighter}
            </AppText>
          </View>
        ) : null}
      </View>
      <ExerciseFinishAction
        compact
        disabled={isBusy}
        label={texts.startFocus}
        tonal={isWriting}
        tone="scene"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { paddingHorizontal: space.gutter, paddingTop: space.xs },
  above: {
    alignItems: "center",
    bottom: "100%",
    left: 0,
    pointerEvents: "none",
    position: "absolute",
    right: 0,
  },
  pill: { borderRadius: radius.pill, paddingHorizontal: space.md, paddingVertical: space.xs },
});
