/*
 * Lays out one person for the lists of this folder. The light and the buttons are handed in ready
 * made, so the row knows nothing of rooms, requests or glows.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { typeRoles } from "@/core/look/theme";
import { mixedTitle } from "@/core/texts/direction";

interface Props {
  light: ReactNode;
  /**
   * Given as it is: the row applies mixedTitle itself. The detail gets no such treatment, so a
   * caller with mixed text has to prepare it.
   */
  name: string;
  detail?: string | null;
  /**
   * Replaces name and detail for screen readers, which meet the two as one element. The buttons
   * lie outside that element and stay reachable one by one.
   */
  accessibilityLabel?: string;
  /** Buttons at its end. */
  children?: ReactNode;
}

/** A person in a list, from the right: their light, their name with a line under it, what can be done. */
export function PersonRow({ light, name, detail, accessibilityLabel, children }: Props) {
  const { colors } = useTheme();
  return (
    <View style={styles.row}>
      <View style={styles.light}>{light}</View>
      <View accessible aria-label={accessibilityLabel} style={styles.texts}>
        <AppText numberOfLines={2} style={styles.name}>
          {mixedTitle(name)}
        </AppText>
        {detail ? (
          <AppText numberOfLines={3} style={[styles.detail, { color: colors.onSurfaceVariant }]}>
            {detail}
          </AppText>
        ) : null}
      </View>
      {children}
    </View>
  );
}

/**
 * The texts take all the width that is left, which pushes the buttons to the far end. The light's
 * margin of 8 adds to the gap of 4, so 12 lie between light and name.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", gap: 4, minHeight: 56 },
  light: { marginLeft: 8 },
  texts: { flex: 1 },
  name: { ...typeRoles.label, fontSize: 15, lineHeight: 22 },
  detail: { ...typeRoles.body, fontSize: 13, lineHeight: 19 },
});
