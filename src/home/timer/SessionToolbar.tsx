/*
 * Draws a row of icon buttons in a rounded capsule, coloured for the light or dark theme. The
 * items are mapped in order, with a thin divider before each one but the first, and the caller's
 * handler runs after a short haptic tick. The component keeps no state, so a change of label or of
 * the disabled flag has to come in through `items`.
 */
import { Fragment } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";

/**
 * One button of the bar; the caller owns the array and the bar only reads it.
 */
export interface SessionToolbarItem {
  /**
   * Must be unique within the bar and stay with its button, since React matches the fragments by
   * it.
   */
  key: string;
  /**
   * Drawn in one line that may shrink to 0.8 of its size, and read aloud where no accessibility
   * label is given.
   */
  label: string;
  icon: string;
  onPress: () => void;
  /** The visible label speaks for itself where this is absent. */
  accessibilityLabel?: string;
  accessibilityHint?: string;
  /**
   * Blocks the press, fades the button to 0.4 and is announced. The pressed look is left out
   * meanwhile, so the two opacities never compete.
   */
  disabled?: boolean;
}

/** Equal buttons in one capsule, from right to left. */
export function SessionToolbar({ items }: { items: readonly SessionToolbarItem[] }) {
  const { dark } = useTheme();
  const { surface, border, divider, ink } = capsuleSurfaceColors[dark ? "dark" : "light"];
  return (
    <View style={[styles.bar, { backgroundColor: surface, borderColor: border }]}>
      {items.map(({ key, label, icon, onPress, accessibilityLabel, accessibilityHint, disabled }, index) => (
        <Fragment key={key}>
          {index > 0 ? <View style={[styles.divider, { backgroundColor: divider }]} /> : null}
          <Pressable
            accessibilityHint={accessibilityHint}
            aria-disabled={disabled}
            aria-label={accessibilityLabel ?? label}
            disabled={disabled}
            onPress={() => {
              // Comes first so that the tick answers the finger even if the handler starts slow
              // work.
              selectionFeedback();
              onPress();
            }}
            role="button"
            style={({ pressed }) => [
              styles.item,
              disabled && styles.disabled,
              pressed && !disabled && styles.pressed,
            ]}
          >
            <View aria-hidden importantForAccessibility="no-hide-descendants">
              <Icon color={ink} size={22} source={icon} />
            </View>
            <AppText
              adjustsFontSizeToFit
              maxFontSizeMultiplier={1.3}
              minimumFontScale={0.8}
              numberOfLines={1}
              style={[styles.label, { color: ink }]}
              variant="labelSmall"
            >
              {label}
            </AppText>
          </Pressable>
        </Fragment>
      ))}
    </View>
  );
}

/**
 * In a left-to-right layout `row-reverse` puts the first item at the right edge, and `flex: 1`
 * gives the buttons equal widths. The capsule takes 92% of its parent up to 380: a parent of 300
 * gives 276, one of 500 would give 460 and is cut to 380.
 */
const styles = StyleSheet.create({
  bar: {
    alignItems: "center",
    alignSelf: "center",
    borderRadius: 26,
    borderWidth: 1,
    flexDirection: "row-reverse",
    maxWidth: 380,
    minHeight: 60,
    overflow: "hidden",
    width: "92%",
  },
  item: { alignItems: "center", flex: 1, gap: 2, justifyContent: "center", minHeight: 56 },
  disabled: { opacity: 0.4 },
  pressed: { opacity: 0.65 },
  label: { fontFamily: fontFamilies.medium, fontSize: 12, lineHeight: 16, textAlign: "center" },
  divider: { height: 24, width: 2 * StyleSheet.hairlineWidth },
});
