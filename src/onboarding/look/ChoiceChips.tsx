/*
 * Lays out short answers as wrapping chips that fade in and out together as one row. The parent
 * holds the selection: a press reports the chip's id, and the `selected` list that comes back
 * decides which chips are gold and checked. `multiple` changes only the roles told to assistive
 * technology, radio buttons or checkboxes, so the parent's handler has to replace or add ids to
 * match.
 */
import { useEffect } from "react";
import { Pressable, StyleSheet } from "react-native";
import { Icon } from "react-native-paper";
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space, touchTarget } from "@/core/look/theme";
import { answerSurface } from "./answerSurface";
import { easeOut } from "./easeOut";
import { onboardingSceneColors as colors } from "./sceneColors";

interface Props {
  items: readonly { id: string; label: string }[];
  /**
   * Ids, not labels. An id without an item in `items` draws nothing.
   */
  selected: readonly string[];
  multiple?: boolean;
  shown: boolean;
  disabled?: boolean;
  onPress: (id: string) => void;
  accessibilityLabel: string;
}

/** Short answers, of which there may be many. */
export function ChoiceChips({
  items,
  selected,
  multiple = false,
  shown,
  disabled = false,
  onPress,
  accessibilityLabel,
}: Props) {
  const visibility = useSharedValue(shown ? 1 : 0);
  useEffect(() => {
    // The row waits 70 ms only when it comes from fully hidden; a fade that is turned round midway
    // goes on at once from where it is.
    const delay = shown && visibility.get() === 0 ? 70 : 0;
    // `easeOut` leaves reduced motion to the system, so there the row appears at once, whereas an
    // `AnswerPill` still fades.
    visibility.set(withDelay(delay, withTiming(shown ? 1 : 0, easeOut(shown ? 380 : 220))));
  }, [visibility, shown]);
  const fade = useAnimatedStyle(() => ({ opacity: visibility.get() }));

  return (
    <Animated.View
      aria-label={accessibilityLabel}
      role={multiple ? "group" : "radiogroup"}
      style={[styles.row, fade]}
    >
      {items.map(({ id, label }) => {
        // Compared by id, so two items may share a label, but ids must be unique, as they are the
        // React keys too.
        const isChosen = selected.includes(id);
        return (
          <Pressable
            key={id}
            role={multiple ? "checkbox" : "radio"}
            aria-checked={isChosen}
            aria-label={label}
            disabled={!shown || disabled}
            onPress={() => onPress(id)}
            pressRetentionOffset={12}
            style={({ pressed }) => [
              answerSurface(isChosen, pressed),
              styles.chip,
              pressed && styles.pressed,
            ]}
          >
            {isChosen ? <Icon color={colors.gold} size={18} source="check" /> : null}
            <AppText numberOfLines={1} style={[styles.label, !isChosen && styles.alone]}>
              {label}
            </AppText>
          </Pressable>
        );
      })}
    </Animated.View>
  );
}

/**
 * The two margins of `alone` add up to the check's size of 18 plus the chip's gap, just what the
 * icon adds when it appears. A change to the icon's size or to that gap must be made in `alone` as
 * well.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  chip: { gap: space.xxs, maxWidth: "100%", minHeight: touchTarget, paddingHorizontal: space.sm },
  pressed: { transform: [{ scale: 0.97 }] },
  label: { color: colors.ink, flexShrink: 1, fontFamily: fontFamilies.medium, fontSize: 15, lineHeight: 22 },
  // The check's room is kept, or a choice would push the other chips about.
  alone: { marginHorizontal: (18 + space.xxs) / 2 },
});
