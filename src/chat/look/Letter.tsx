/*
 * Draws a small square badge with a letter, in the primary colour when its option is selected and
 * hidden from screen readers.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { typeRoles } from "@/core/look/theme";
import { chatTones } from "./chatTones";

/** An option's badge. The option's own label tells a screen reader all that it needs. */
export function Letter({ letter, selected = false }: { letter: string; selected?: boolean }) {
  const theme = useTheme();
  const { colors } = theme;
  return (
    <View
      aria-hidden
      style={[styles.badge, { backgroundColor: selected ? colors.primary : chatTones(theme).raised }]}
    >
      <AppText
        maxFontSizeMultiplier={1.3}
        style={[styles.letter, { color: selected ? colors.onPrimary : colors.onSurfaceVariant }]}
      >
        {letter}
      </AppText>
    </View>
  );
}

/**
 * The box is fixed at 22, which is why the letter's growth is capped at 1.3: a line height of 16
 * then reaches 20.8 and still fits. A larger cap needs a larger box.
 */
const styles = StyleSheet.create({
  badge: { alignItems: "center", borderRadius: 6, height: 22, justifyContent: "center", width: 22 },
  letter: { ...typeRoles.label, fontSize: 12, lineHeight: 16, textAlign: "center" },
});
