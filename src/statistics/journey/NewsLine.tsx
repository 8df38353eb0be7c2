/*
 * Shows an icon beside a text in the primary colour. The hero card uses it for the time gained
 * since the last visit, the records card for a best day or week.
 */
import { View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

/** Good news, read out when it appears. */
export function NewsLine({ icon, size, text }: { icon: string; size: number; text: string }) {
  const color = useTheme().colors.primary;
  return (
    <View aria-live="polite" style={statisticsStyles.line}>
      <Icon color={color} size={size} source={icon} />
      <AppText style={[statisticsStyles.flex, { color, lineHeight: 24 }]} variant="labelLarge">
        {text}
      </AppText>
    </View>
  );
}
