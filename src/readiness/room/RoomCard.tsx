/*
 * Supplies the closing card of a night room and the button that goes with it. RoomCard sets a
 * centred title and body on glass and puts its children below them, which is where an exercise
 * places its next steps. Both take the night colours directly instead of from the theme.
 */
import type { PropsWithChildren } from "react";
import { StyleSheet } from "react-native";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { nightButtonEdge, nightRoomColors as night } from "@/readiness/look/exerciseColors";

/** How an exercise in a night room has ended, and what can be done next. */
export function RoomCard({ title, body, children }: PropsWithChildren<{ title: string; body: string }>) {
  return (
    <GlassSurface intensity={60} style={styles.card}>
      <AppText accessibilityRole="header" style={styles.title} variant="titleLarge">
        {title}
      </AppText>
      <AppText style={styles.body} variant="bodyMedium">
        {body}
      </AppText>
      {children}
    </GlassSurface>
  );
}

interface ButtonProps {
  label: string;
  icon?: string;
  disabled?: boolean;
  onPress(): void;
}

/**
 * The caller decides label, icon, state and action. The look is set after the spread, so it would
 * win even if a wider object were passed in.
 */
export function RoomButton({ label, ...button }: ButtonProps) {
  return (
    <AppButton
      {...button}
      buttonColor={night.pine}
      contentStyle={styles.button}
      mode="contained"
      style={nightButtonEdge}
      textColor={night.buttonText}
    >
      {label}
    </AppButton>
  );
}

/**
 * `row-reverse` swaps the usual order of icon and label, and `minHeight` keeps the button a full
 * touch target.
 */
const styles = StyleSheet.create({
  card: {
    backgroundColor: night.sheet,
    borderColor: night.border,
    borderRadius: radius.sheet,
    gap: space.xs,
    padding: space.lg,
  },
  title: { color: night.text, fontFamily: fontFamilies.bold, textAlign: "center" },
  body: { color: night.secondary, marginBottom: space.xs, textAlign: "center" },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
});
