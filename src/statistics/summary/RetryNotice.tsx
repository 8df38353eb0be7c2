/*
 * Shows a failure as a tinted row with its message and one button beside it. What the button does
 * is up to the caller, who can also rename it when the remedy isn't a retry.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { radius, space } from "@/core/look/theme";
import { common } from "@/core/texts/app/common";
import { AlertText } from "@/statistics/kit/MutedText";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

interface Props {
  text: string;
  /**
   * Called without arguments: the press event is held back, so a function with optional parameters
   * can be passed as it is.
   */
  onRetry: () => void;
  /** Where another step than a retry helps. */
  label?: string;
}

/** A failure that leaves the page usable. */
export function RetryNotice({ text, onRetry, label = common.retry }: Props) {
  const { colors } = useTheme();
  return (
    <View style={[statisticsStyles.line, styles.notice, { backgroundColor: colors.secondaryContainer }]}>
      <AlertText style={[statisticsStyles.flex, { color: colors.onSecondaryContainer }]}>{text}</AlertText>
      <AppButton compact onPress={() => onRetry()} textColor={colors.onSecondaryContainer}>
        {label}
      </AppButton>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    borderRadius: radius.row,
    paddingLeft: space.xs,
    paddingRight: space.md,
    paddingVertical: space.xs,
  },
});
