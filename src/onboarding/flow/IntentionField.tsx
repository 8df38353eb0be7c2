/*
 * A single line of text with a round button beside it that plants it. The text belongs to the
 * caller, comes in as value and goes out by onChange; the focus is the one thing kept here. The
 * done key and the button both end in onSubmit, while a lost focus is reported apart, since it
 * need not mean that the user has finished.
 */
import { LinearGradient } from "expo-linear-gradient";
import { useState } from "react";
import { Pressable, StyleSheet } from "react-native";
import { Icon } from "react-native-paper";
import { ImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { fontFamilies, motion, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { INTENTION_MAX_LENGTH } from "@/intentions/speech/voiceText";
import { Entrance } from "../look/Entrance";
import { onboardingSceneColors as colors } from "../look/sceneColors";

const texts = appStrings.onboarding.intention;

interface Props {
  value: string;
  onChange: (text: string) => void;
  /**
   * The done key calls this whatever the value is; the button asks for text first.
   */
  onSubmit: () => void;
  /**
   * Kept apart from onSubmit because a lost focus does not plant: the flow goes back to the ready
   * intentions if the text is blank, and otherwise stays in writing.
   */
  onBlur: () => void;
}

/** The user's own intention, with the button that plants it. */
export function IntentionField({ value, onChange, onSubmit, onBlur }: Props) {
  const [isFocused, setFocused] = useState(false);
  // Spaces do not count: two of them trim to an empty string and the button stays disabled. The
  // value itself is passed on untrimmed.
  const hasText = value.trim() !== "";
  return (
    <Entrance duration={motion.standard} style={[styles.row, isFocused && styles.focused]}>
      <ImeSafeInput
        aria-label={texts.label}
        autoFocus
        cursorColor={colors.gold}
        keyboardAppearance="dark"
        maxLength={INTENTION_MAX_LENGTH}
        onBlur={() => {
          setFocused(false);
          onBlur();
        }}
        onChangeText={onChange}
        onFocus={() => setFocused(true)}
        onSubmitEditing={() => onSubmit()}
        placeholder={texts.placeholder}
        placeholderTextColor={colors.inkDim}
        returnKeyType="done"
        selectionColor={colors.goldHighlight}
        style={styles.entry}
        value={value}
      />
      <Pressable
        role="button"
        aria-label={texts.plant}
        disabled={!hasText}
        onPress={() => onSubmit()}
        style={({ pressed }) => [
          styles.plant,
          hasText ? styles.ready : styles.empty,
          pressed && styles.pressed,
        ]}
      >
        {hasText ? <LinearGradient colors={colors.action} style={styles.fill} /> : null}
        <Icon color={hasText ? colors.actionInk : colors.inkDim} size={22} source="sprout" />
      </Pressable>
    </Entrance>
  );
}

/**
 * The row is 58 high with a border of 1, so 56 remain inside and the button of 46 has 5 above and
 * below. Its radius of 23 is half its size, which makes a circle. The gradient is a layer of its
 * own and repeats that radius; it takes no touches, so they reach the button.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    backgroundColor: colors.field,
    borderColor: colors.pillBorder,
    borderRadius: radius.pill,
    borderWidth: 1,
    boxShadow: colors.glassHighlight,
    flexDirection: "row-reverse",
    gap: space.xs,
    minHeight: 58,
    paddingLeft: 6,
    paddingRight: 18,
  },
  focused: { borderColor: colors.fieldEdge, boxShadow: colors.fieldGlow },
  entry: {
    color: colors.ink,
    flex: 1,
    fontFamily: fontFamilies.medium,
    fontSize: 17,
    minHeight: 52,
    minWidth: 0,
    // The row shows the focus.
    outlineStyle: "solid",
    outlineWidth: 0,
    textAlign: "right",
    writingDirection: "rtl",
  },
  plant: { alignItems: "center", borderRadius: 23, height: 46, justifyContent: "center", width: 46 },
  ready: { boxShadow: colors.goldGlow },
  empty: { borderColor: colors.plantEdge, borderWidth: 1 },
  pressed: { transform: [{ scale: 0.95 }] },
  fill: { ...StyleSheet.absoluteFill, borderRadius: 23, pointerEvents: "none" },
});
