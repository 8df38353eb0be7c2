/*
 * Draws one app as a checkbox with its icon, name and mark. It keeps no state: the owner passes
 * the selection in and changes it in answer to `onPress`.
 */
import { Image, StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { InstalledProtectionApp } from "@/protection/store/protectionModule";

/**
 * The app list computes its scroll offsets from this number, so a margin or border that makes the
 * row higher would put them out.
 */
export const APP_ROW_HEIGHT = 60;

interface Props {
  app: InstalledProtectionApp;
  selected: boolean;
  disabled: boolean;
  onPress: () => void;
}

/**
 * The whole row is the checkbox: role, label and checked state sit on the ripple, and the icon at
 * the end merely repeats the state. `iconBase64` goes to the image as its address unchanged, so it
 * must be complete, such as a data URI; without one a general icon of the same size takes its
 * place.
 */
export function AppSelectionRow({ app, selected, disabled, onPress }: Props) {
  const { colors } = useTheme();
  return (
    <TouchableRipple
      aria-checked={selected}
      aria-disabled={disabled}
      aria-label={appStrings.focusProtection.accessibility.selectApp(app.label)}
      borderless
      disabled={disabled}
      onPress={onPress}
      role="checkbox"
      style={[styles.row, disabled && styles.dimmed]}
    >
      <View style={styles.content}>
        {app.iconBase64 ? (
          <Image fadeDuration={0} source={{ uri: app.iconBase64 }} style={styles.icon} />
        ) : (
          <View style={[styles.icon, styles.fallback, { backgroundColor: colors.surfaceVariant }]}>
            <Icon color={colors.onSurfaceVariant} size={27} source="application-outline" />
          </View>
        )}
        <AppText numberOfLines={1} style={styles.name} variant="bodyLarge">
          {app.label}
        </AppText>
        <Icon
          color={selected ? colors.primary : colors.outline}
          size={24}
          source={selected ? "check-circle" : "circle-outline"}
        />
      </View>
    </TouchableRipple>
  );
}

/**
 * The fixed height keeps every row at APP_ROW_HEIGHT, and an icon of 42 leaves 9 above and below.
 * The name takes the free width, which holds the mark at the far edge.
 */
const styles = StyleSheet.create({
  row: { borderRadius: radius.row },
  dimmed: { opacity: 0.6 },
  content: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.sm,
    height: APP_ROW_HEIGHT,
    paddingHorizontal: space.xs,
  },
  icon: { borderRadius: radius.control, height: 42, width: 42 },
  fallback: { alignItems: "center", justifyContent: "center" },
  name: { flex: 1 },
});
