/*
 * Shows the user's intention as a small labelled ticket in one of two looks. The panel takes its
 * colours from the app's theme and keeps to one row; the scene ticket has fixed stage colours, a
 * glow that can follow an animation, and two rows of room. The scene look comes in two sizes,
 * whose style sheets share the same keys, so one choice of sheet sets the whole layout.
 */
import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import Animated, { type SharedValue, useAnimatedStyle } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { balancedLines, withoutTipsBelow } from "@/platform/view/viewStyles";

const LABEL = appStrings.onboarding.protection.ticketLabel;
/** About as many characters as fit on one row of the large ticket. */
const LARGE_ROW = 18;

interface Props {
  intention: string;
  /** "panel" follows the app's theme; "scene" glows on the dark stage. */
  tone?: "panel" | "scene";
  /** From 0 to 1: a scene's ticket glows brighter with it. */
  progress?: SharedValue<number>;
  /**
   * Like `progress`, this has an effect only in the "scene" tone.
   */
  large?: boolean;
}

export function IntentionTicket({ tone = "panel", ...props }: Props) {
  return tone === "scene" ? <SceneTicket {...props} /> : <PanelTicket intention={props.intention} />;
}

/**
 * A longer intention is cut at the end of its single row.
 */
function PanelTicket({ intention }: Props) {
  const { primary, primaryContainer, onPrimaryContainer: color } = useTheme().colors;
  return (
    <View style={[styles.panel, { backgroundColor: primaryContainer, borderColor: primary }]}>
      <View style={styles.labelRow}>
        <Icon color={color} size={14} source="sprout-outline" />
        <AppText style={[styles.panelLabel, { color }]} variant="labelSmall">
          {LABEL}
        </AppText>
      </View>
      <AppText numberOfLines={1} style={[styles.panelIntention, { color }]}>
        {intention}
      </AppText>
    </View>
  );
}

function SceneTicket({ intention, progress, large = false }: Props) {
  // `normal` and `hero` must both keep the keys slot, glow, body, label and intention, since they
  // are read through `size`. The two "long" styles exist in `hero` alone and are therefore named
  // directly.
  const size = large ? hero : normal;
  // Two large rows would reach under the tiles that crowd round the ticket.
  const isLong = large && intention.length > LARGE_ROW;
  // Without `progress` the glow stays at 0.45; at 0.5 it is 0.725 and at 1 it is full. The shadow
  // has a view of its own behind the body, so fading it does not dim the text.
  const glow = useAnimatedStyle(() => ({ opacity: 0.45 + 0.55 * (progress?.get() ?? 0) }));
  return (
    <View style={[styles.slot, size.slot]}>
      <Animated.View style={[StyleSheet.absoluteFill, size.glow, glow]} />
      <View style={[styles.body, size.body, isLong && hero.longBody]}>
        <LinearGradient
          colors={large ? colors.heroTicketLight : colors.ticketLight}
          style={StyleSheet.absoluteFill}
        />
        <View style={[styles.labelRow, large && styles.centred]}>
          <Icon color={colors.gold} size={large ? 16 : 14} source="sprout-outline" />
          <AppText maxFontSizeMultiplier={1.3} style={[styles.label, size.label]}>
            {LABEL}
          </AppText>
        </View>
        <AppText
          maxFontSizeMultiplier={1.3}
          numberOfLines={2}
          style={[styles.intention, size.intention, isLong && hero.longIntention]}
          textBreakStrategy="balanced"
        >
          {intention}
        </AppText>
      </View>
    </View>
  );
}

/**
 * `slot` lets touches through to whatever lies beneath. `body` hides its overflow because the
 * gradient inside has square corners that must not show past the rounded border.
 */
const styles = StyleSheet.create({
  panel: {
    borderRadius: radius.row,
    borderWidth: StyleSheet.hairlineWidth,
    maxWidth: "100%",
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
  },
  panelLabel: { opacity: 0.8 },
  panelIntention: { ...typeRoles.heading, fontSize: 16, lineHeight: 22, minHeight: 22 },
  labelRow: { alignItems: "center", flexDirection: "row-reverse", gap: space.xxs },
  centred: { justifyContent: "center" },
  slot: { alignSelf: "center", pointerEvents: "none" },
  body: { borderColor: colors.goldEdge, borderWidth: 1, justifyContent: "center", overflow: "hidden" },
  label: { color: colors.gold, fontFamily: fontFamilies.medium },
  intention: { ...balancedLines, ...withoutTipsBelow, color: colors.ink, fontFamily: fontFamilies.bold },
});

/**
 * This size grows with its text up to 220 wide, while the large one is always 216. In both, the
 * intention's `minHeight` equals its line height, which holds one row open even for an empty text.
 */
const normal = StyleSheet.create({
  slot: { maxWidth: 220 },
  glow: { borderRadius: 16, boxShadow: "0 0 32px rgba(242,193,78,0.56)" },
  body: {
    backgroundColor: "rgba(14,27,24,0.72)",
    borderRadius: 16,
    gap: 2,
    paddingHorizontal: space.md,
    paddingVertical: 10,
  },
  label: { fontSize: 13, lineHeight: 18 },
  intention: { fontSize: 16, lineHeight: 24, minHeight: 24 },
});

/**
 * An intention of 18 characters keeps the 21-point type; one of 19 takes `longIntention`, where
 * two rows need 48 instead of 62. That style must come after `intention` in the array to win.
 * `longBody` raises the bottom padding from 10 to 26, which keeps the text up from the lower edge.
 */
const hero = StyleSheet.create({
  slot: { width: 216 },
  glow: { borderRadius: 22, boxShadow: "0 0 40px rgba(242,193,78,0.58), 0 16px 34px -14px rgba(0,0,0,0.6)" },
  body: {
    backgroundColor: "rgba(14,27,24,0.82)",
    borderRadius: 22,
    gap: 4,
    minHeight: 108,
    paddingHorizontal: space.xs,
    paddingVertical: 10,
  },
  label: { fontSize: 14, lineHeight: 20 },
  // A browser hangs the "…" of a centred line out at its end, and cuts it off where the text's view ends.
  intention: {
    fontSize: 21,
    lineHeight: 31,
    minHeight: 31,
    paddingHorizontal: space.xs,
    textAlign: "center",
  },
  longBody: { paddingBottom: 26 },
  longIntention: { fontSize: 16, lineHeight: 24 },
});
