import { Fragment } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies, space, typeRoles } from "@/core/look/theme";

export interface Figure {
  /** Unique within its strip. */
  label: string;
  value: string;
  accessibilityLabel?: string;
}

/** A few figures side by side, the first at the right. */
export function FigureStrip({
  figures,
  style,
}: {
  figures: readonly Figure[];
  style?: StyleProp<ViewStyle>;
}) {
  const { colors } = useTheme();
  return (
    <View style={[styles.strip, style]}>
      {figures.map(({ label, value, accessibilityLabel }, index) => (
        <Fragment key={label}>
          {index > 0 && <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} />}
          <View
            accessible
            role="group"
            aria-label={accessibilityLabel ?? `${label}: ${value}`}
            style={styles.cell}
          >
            <View style={styles.valueLine}>
              <FittedText minimumFontScale={0.5} style={[styles.value, { color: colors.primary }]}>
                {value}
              </FittedText>
            </View>
            <View style={styles.labelLine}>
              <FittedText minimumFontScale={0.5} style={[styles.label, { color: colors.onSurfaceVariant }]}>
                {label}
              </FittedText>
            </View>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { alignItems: "stretch", flexDirection: "row-reverse" },
  divider: { marginVertical: space.xxs, width: 2 * StyleSheet.hairlineWidth },
  cell: { flex: 1, justifyContent: "center", minWidth: 0, paddingHorizontal: space.xs },
  // A text that has shrunk keeps its line, so that the figures stay level.
  valueLine: { justifyContent: "center", minHeight: 34 },
  labelLine: { justifyContent: "center", minHeight: 20 },
  value: { fontFamily: fontFamilies.bold, fontSize: 24, lineHeight: 34, textAlign: "center" },
  label: { ...typeRoles.label, fontSize: 13, lineHeight: 20, textAlign: "center" },
});
