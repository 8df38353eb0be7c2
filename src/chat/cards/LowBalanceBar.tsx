/*
 * A strip that tells that the points are low or used up. The state chooses both the colours and
 * the usual sentence, and the bar is a polite live region, so a changed sentence is announced
 * without breaking into other speech.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { WylaPointMark } from "@/companion/usage/WylaPointMark";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { wylaChat } from "@/core/texts/app/wylaChat";

/**
 * `line` takes the place of the usual sentence for the state, which is used only when no line is
 * given.
 */
export function LowBalanceBar({ state, line }: { state: "low" | "out"; line?: string }) {
  const { colors, dark } = useTheme();
  const isOut = state === "out";
  // The two characters added to a colour are its opacity in hex: "66" is 40%, "B3" 70% and "33"
  // 20%. This needs theme colours written as six hex digits; a colour such as "rgb(…)" would
  // become invalid.
  const look = isOut
    ? {
        backgroundColor: colors.tertiaryContainer + (dark ? "66" : "B3"),
        borderColor: `${colors.tertiary}33`,
      }
    : { backgroundColor: colors.elevation.level2, borderColor: colors.outlineVariant };
  return (
    <View aria-live="polite" style={[styles.bar, look]}>
      <WylaPointMark low size={16} />
      <AppText style={[styles.line, { color: isOut ? colors.onTertiaryContainer : colors.onSurfaceVariant }]}>
        {line ?? wylaChat.balance[state]}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: space.xs,
    minHeight: touchTarget,
    paddingHorizontal: space.sm,
    paddingVertical: space.xxs,
  },
  line: { flex: 1, fontSize: 13, lineHeight: 20 },
});
