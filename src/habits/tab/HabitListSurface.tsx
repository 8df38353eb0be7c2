import type { ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius } from "@/core/look/theme";

/** Holds every card and panel of the tab; nearly opaque, so that it reads over any background. */
export function HabitListSurface({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const { colors } = useTheme();
  const look = { backgroundColor: `${colors.surface}F0`, borderRadius: radius.row, borderWidth: 1 };
  return <GlassSurface style={[look, style]}>{children}</GlassSurface>;
}
