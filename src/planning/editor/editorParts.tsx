import type { PropsWithChildren } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";

/** A line under a group: a hint, or what is wrong. */
export function EditorNote({ children, isError = false }: { children: string; isError?: boolean }) {
  const { colors } = useTheme();
  return (
    <AppText
      role={isError ? "alert" : undefined}
      variant="bodySmall"
      style={[styles.note, { color: isError ? colors.error : colors.onSurfaceVariant }]}
    >
      {children}
    </AppText>
  );
}

/** A wheel's field has no margins of its own. */
export function WheelRow({ children }: PropsWithChildren) {
  return <View style={styles.wheel}>{children}</View>;
}

export function PageButton({ children, onPress }: { children: string; onPress: () => void }) {
  return (
    <AppButton
      compact
      onPress={() => {
        selectionFeedback();
        onPress();
      }}
      style={styles.button}
    >
      {children}
    </AppButton>
  );
}

/** A wheel without the held value would write its first one. */
export function withHeldValue(values: readonly number[], held: number): number[] {
  return [...new Set([...values, held])].sort((first, second) => first - second);
}

const styles = StyleSheet.create({
  note: { lineHeight: 20, paddingHorizontal: space.md },
  wheel: { paddingHorizontal: space.md },
  button: { alignSelf: "center" },
});
