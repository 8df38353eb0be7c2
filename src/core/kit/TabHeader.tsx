import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { scopeHeaderToolColors } from "@/core/look/colorSets";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies, space, touchTarget } from "@/core/look/theme";
import { selectionFeedback } from "./hapticFeedback";

const HEIGHT = touchTarget + space.xs;
const DISC = 36;

/** The head of a tab: its title at the right, its tools at the left. */
export function TabHeader({ title, children }: { title: string; children?: ReactNode }) {
  return (
    <View style={styles.header}>
      <FittedText
        accessibilityRole="header"
        minimumFontScale={0.5}
        style={styles.title}
        variant="headlineMedium"
      >
        {title}
      </FittedText>
      {children}
    </View>
  );
}

interface ToolProps {
  icon: string;
  tone: "add" | "neutral";
  label: string;
  disabled?: boolean;
  onPress: () => void;
}

export function HeaderTool({ icon, tone, label, disabled = false, onPress }: ToolProps) {
  const { surface, ink } = scopeHeaderToolColors[useTheme().dark ? "dark" : "light"][tone];
  return (
    <Pressable
      role="button"
      aria-disabled={disabled}
      aria-label={label}
      disabled={disabled}
      onPress={() => {
        selectionFeedback();
        onPress();
      }}
      style={({ pressed }) => [styles.tool, (pressed || disabled) && styles.faded]}
    >
      <View style={[styles.disc, { backgroundColor: surface }]}>
        <Icon source={icon} size={22} color={ink} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    // The disc, not the room round it for a finger, ends with the page's other parts.
    marginLeft: (DISC - touchTarget) / 2,
    marginTop: space.xxs,
    minHeight: HEIGHT,
  },
  title: { flex: 1, fontFamily: fontFamilies.extraBold, lineHeight: 44 },
  tool: { alignItems: "center", height: touchTarget, justifyContent: "center", width: touchTarget },
  disc: { alignItems: "center", borderRadius: DISC / 2, height: DISC, justifyContent: "center", width: DISC },
  faded: { opacity: 0.6 },
});
