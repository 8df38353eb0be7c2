/*
 * Explains one breathing exercise in a dialog and offers to start it. The owner controls it
 * through the exercise prop: a value opens the dialog and null closes it. The last exercise is
 * kept in state, apart from the prop, for the time of closing.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { BreathingExercise } from "./breathingExercises";

const texts = appStrings.breathing.infoDialog;

interface Props {
  exercise: BreathingExercise | null;
  onDismiss(): void;
  onStart(exercise: BreathingExercise): void;
}

export function BreathingExerciseInfoDialog({ exercise, onDismiss, onStart }: Props) {
  // It keeps its texts while it fades out.
  const [shown, setShown] = useState(exercise);
  // Setting state while rendering makes React render again at once, before the old texts reach the
  // screen. The comparison ends the loop, and null does not overwrite what is shown.
  if (exercise && exercise !== shown) setShown(exercise);
  // Nothing is mounted until the first exercise has been given.
  if (!shown) return null;
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          {
            tone: "primary",
            label: texts.start,
            accessibilityLabel: texts.startNamed(shown.title),
            // Starting does not close the dialog by itself; the owner has to set exercise to null.
            onPress: () => onStart(shown),
          },
          { label: appStrings.common.close, accessibilityLabel: texts.close, onPress: onDismiss },
        ]}
        maxWidth={430}
        onDismiss={onDismiss}
        title={shown.title}
        visible={exercise !== null}
      >
        <Section label={texts.technique} text={shown.description} />
        <Section label={texts.benefit} text={shown.benefit} />
      </GlassDialog>
    </AppPortal>
  );
}

function Section({ label, text }: { label: string; text: string }) {
  return (
    <View style={styles.section}>
      <SectionLabel style={styles.label}>{label}</SectionLabel>
      <AppText variant="bodyLarge">{text}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.xxs, paddingBottom: space.sm },
  label: { paddingHorizontal: 0 },
});
