/*
 * Draws a scene's main button as a gradient with a glow, and answers a press with a light haptic
 * before it calls the handler. While `loading`, a spinner covers the label and presses are
 * ignored. The parent owns both `loading` and `disabled`; the button keeps no state apart from
 * being pressed.
 */
import { LinearGradient } from "expo-linear-gradient";
import { Pressable, StyleSheet, View } from "react-native";
import { ActivityIndicator } from "react-native-paper";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { onboardingSceneColors as colors } from "./sceneColors";

export interface SceneActionProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  /**
   * Blocks presses like `disabled`, but without dimming the button.
   */
  loading?: boolean;
  /** "none" where the action has a stronger feedback of its own. */
  haptic?: "light" | "none";
}

/** The one golden button of a scene. */
export function SceneAction({
  label,
  onPress,
  disabled = false,
  loading = false,
  haptic = "light",
}: SceneActionProps) {
  // The feedback comes first, so it is not held up by what `onPress` does. The press event is not
  // passed on.
  function press() {
    if (haptic === "light") lightImpactFeedback();
    onPress();
  }
  // While loading, the label turns transparent but stays in the layout, so the button keeps its
  // width under the spinner. `disabled` is checked before `pressed`, so a disabled button loses
  // its glow and does not shrink.
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={loading}
      disabled={disabled || loading}
      onPress={press}
      pressRetentionOffset={16}
      style={({ pressed }) => [
        styles.button,
        disabled ? styles.disabled : pressed ? styles.pressed : styles.lit,
      ]}
    >
      {({ pressed }) => (
        <>
          <LinearGradient colors={pressed ? colors.actionPressed : colors.action} style={styles.fill} />
          <AppText style={[styles.label, loading && styles.unseen]}>{label}</AppText>
          {loading ? (
            <View aria-hidden style={[styles.fill, styles.middle]}>
              <ActivityIndicator color={colors.actionInk} size={20} />
            </View>
          ) : null}
        </>
      )}
    </Pressable>
  );
}

/**
 * `fill` repeats the pill radius because the button itself does not clip its children, and it lets
 * touches through to the button.
 */
const styles = StyleSheet.create({
  button: {
    alignItems: "center",
    alignSelf: "center",
    borderCurve: "continuous",
    borderRadius: radius.pill,
    justifyContent: "center",
    maxWidth: "100%",
    minHeight: 54,
    minWidth: 240,
    paddingHorizontal: space.xxl,
  },
  lit: { boxShadow: colors.actionGlow },
  pressed: { boxShadow: colors.actionGlowPressed, transform: [{ scale: 0.97 }] },
  disabled: { opacity: 0.5 },
  fill: { ...StyleSheet.absoluteFill, borderRadius: radius.pill, pointerEvents: "none" },
  middle: { alignItems: "center", justifyContent: "center" },
  label: {
    color: colors.actionInk,
    fontFamily: fontFamilies.bold,
    fontSize: 17,
    lineHeight: 24,
    textAlign: "center",
  },
  unseen: { opacity: 0 },
});
