/*
 * Renders the floating bar that offers commitment mode, with a message and one button. The motion
 * object owns the animated values, the swipe handlers and the timeout, while the component feeds
 * it fresh props and ties it to mount and unmount. A press goes through claim() first, so
 * onActivate runs only while the bar has not begun to leave.
 */
import { useEffect, useLayoutEffect, useState } from "react";
import { Animated, Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { createSnackbarMotion } from "./snackbarMotion";

const texts = appStrings.focusProtection.commitment;

interface Props {
  bottomOffset: number;
  reduceMotion: boolean;
  onActivate: () => void;
  onDismiss: () => void;
}

export function CommitmentDiscoverySnackbar({ bottomOffset, reduceMotion, onActivate, onDismiss }: Props) {
  const { colors } = useTheme();
  const [motion] = useState(() => createSnackbarMotion({ reduceMotion, onDismiss }));
  // Without a dependency list this runs after every render, so a timeout or swipe that ends later
  // calls the current onDismiss and not that of the first render.
  useLayoutEffect(() => motion.update({ reduceMotion, onDismiss }));
  // The returned cleanup reports a dismissal if there was none and the button was not pressed, so
  // unmounting counts as one.
  useEffect(() => motion.show(), [motion]);
  return (
    <View style={[styles.place, { bottom: bottomOffset }]}>
      <Animated.View
        {...motion.handlers}
        style={[styles.bar, { backgroundColor: colors.inverseSurface }, motion.style]}
      >
        <Icon color={colors.inversePrimary} size={21} source="shield-lock-outline" />
        <AppText
          aria-live="polite"
          style={[styles.message, { color: colors.inverseOnSurface }]}
          variant="bodyMedium"
        >
          {texts.discoveryMessage}
        </AppText>
        <Pressable
          onPress={() => motion.claim() && onActivate()}
          role="button"
          style={({ pressed }) => [styles.action, pressed && styles.pressed]}
        >
          <AppText style={[styles.label, { color: colors.inversePrimary }]} variant="labelLarge">
            {texts.discoveryEnable}
          </AppText>
        </Pressable>
      </Animated.View>
    </View>
  );
}

/**
 * The holder spans the width, but box-none lets touches beside the bar reach what lies behind it.
 */
const styles = StyleSheet.create({
  place: { alignItems: "center", left: 22, pointerEvents: "box-none", position: "absolute", right: 22 },
  bar: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: space.sm,
    maxWidth: 480,
    minHeight: 64,
    paddingLeft: space.xs,
    paddingRight: space.md,
    paddingVertical: space.xs,
    width: "100%",
  },
  message: { flex: 1, userSelect: "none" },
  action: { alignItems: "center", justifyContent: "center", minHeight: touchTarget, minWidth: 54 },
  pressed: { opacity: 0.65 },
  label: { fontFamily: fontFamilies.bold },
});
