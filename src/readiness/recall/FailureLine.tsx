/*
 * Shows a failure message, announced politely to screen readers, with a retry button beside it
 * when there is something to retry.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

interface Props {
  text: string;
  /**
   * Without it no button is drawn. It is called through a wrapper, so the press event is not
   * passed on.
   */
  onRetry?(): void;
  /**
   * Serves as both the visible and the spoken label of the button.
   */
  retryLabel?: string;
  disabled?: boolean;
}

export function FailureLine({
  text,
  onRetry,
  retryLabel = appStrings.mentalExercises.retry,
  disabled,
}: Props) {
  const { colors } = useTheme();
  return (
    <View style={styles.line}>
      <AppText aria-live="polite" style={[styles.text, { color: colors.error }]} variant="bodySmall">
        {text}
      </AppText>
      {onRetry ? (
        <AppButton accessibilityLabel={retryLabel} compact disabled={disabled} onPress={() => onRetry()}>
          {retryLabel}
        </AppButton>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    justifyContent: "space-between",
  },
  text: { flexShrink: 1 },
});
