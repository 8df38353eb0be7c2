/*
 * Renders the planned intention as a button that can be chosen and released. The caller owns the
 * choice: a touch only reports through `onPress`, and the look follows `chosen` on the next
 * render. The caller also decides when the capsule is on show at all.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { FinishPalette } from "./finishPalette";

const texts = appStrings.mentalExercises.finish;

interface Props {
  title: string;
  chosen: boolean;
  disabled: boolean;
  onPress(): void;
  palette: FinishPalette;
}

/** Today's planned intention, one touch away. */
export function PlannedCapsule({ title, chosen, disabled, onPress, palette }: Props) {
  // Only background and edge differ here; the text colour is the same in both states, so the check
  // icon below tells the choice apart without relying on colour.
  const look = chosen
    ? { backgroundColor: palette.chosenCapsule, borderColor: palette.chosenCapsuleEdge }
    : { backgroundColor: palette.capsule, borderColor: palette.border };
  return (
    <View style={styles.block}>
      <AppText style={{ color: palette.secondary }} variant="labelMedium">
        {texts.plannedLabel}
      </AppText>
      <Pressable
        aria-label={texts.plannedAccessibility(title)}
        aria-pressed={chosen}
        aria-selected={chosen}
        disabled={disabled}
        onPress={onPress}
        role="button"
        style={[styles.capsule, look]}
      >
        <Icon color={palette.capsuleText} size={18} source={chosen ? "check" : "calendar-check-outline"} />
        <AppText
          numberOfLines={1}
          style={[styles.title, { color: palette.capsuleText }]}
          variant="labelLarge"
        >
          {title}
        </AppText>
      </Pressable>
    </View>
  );
}

/**
 * `maxWidth` holds the capsule within its column, and `flexShrink` lets a long title give way
 * inside it, so it is cut to one line beside the icon.
 */
const styles = StyleSheet.create({
  block: { alignItems: "center", gap: space.xxs },
  capsule: {
    alignItems: "center",
    borderRadius: radius.pill,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: space.xs,
    maxWidth: "100%",
    minHeight: touchTarget,
    paddingHorizontal: space.md,
  },
  title: { flexShrink: 1 },
});
