/*
 * Stacks a row's title and its optional second line, each cut off after two lines of text. An
 * empty or absent line draws nothing and leaves no gap.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";

interface Props {
  title: string;
  line?: string | null;
  /**
   * Changes the colour of the second line alone; the title looks the same.
   */
  attention?: boolean;
}

export function RowTexts({ title, line, attention = false }: Props) {
  const { colors } = useTheme();
  return (
    <View style={styles.texts}>
      <AppText
        numberOfLines={2}
        textBreakStrategy="balanced"
        style={[styles.title, { color: colors.onSurface }]}
      >
        {title}
      </AppText>
      {line ? (
        <AppText
          numberOfLines={2}
          style={[typeRoles.secondary, { color: attention ? colors.primary : colors.onSurfaceVariant }]}
        >
          {line}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * `flex: 1` with `minWidth: 0` lets the texts shrink and wrap instead of pushing the row's other
 * parts out.
 */
const styles = StyleSheet.create({
  texts: { flex: 1, gap: 2, minWidth: 0, paddingVertical: space.xxs },
  title: { ...typeRoles.heading, fontSize: 16, lineHeight: 24 },
});
