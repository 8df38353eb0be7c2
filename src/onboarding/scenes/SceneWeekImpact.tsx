/*
 * Shows in a tappable card how an intention, a daily tool and a chain of seven days build on one
 * another. `useWeekPlay` owns the timing and hands out two shared values, which the connector, the
 * steps and the day chain each map to their own stretch of 0 to 1. A tap only raises a counter,
 * and that restarts the play. The timeline is hidden from screen readers, and the button's label
 * tells its content instead.
 */
import { LinearGradient } from "expo-linear-gradient";
import { type PropsWithChildren, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { DayChain, UNLIT_TRACK } from "./DayChain";
import { sceneCard } from "./sceneCard";
import { ramp, swell } from "./sceneMotion";
import { useWeekPlay, type WeekPlay } from "./useWeekPlay";

const texts = appStrings.onboarding.impact;
/**
 * Runs from the top right corner to the bottom left. The last stop keeps the gold's hue at zero
 * alpha, so only the strength fades.
 */
const WASH = ["rgba(242,193,78,0.11)", "rgba(242,193,78,0.02)", "rgba(242,193,78,0)"] as const;
const MARKER = 26;

/** `from` is where in the build-up a step begins, `pulse` where the wave passes its marker. */
const STEPS = [
  { title: texts.step1Title, badge: texts.step1Badge, from: 0, pulse: [0, 0.16, 0.32] },
  { title: texts.step2Title, badge: texts.step2Badge, from: 0.22, pulse: [0.18, 0.34, 0.5] },
  { title: texts.step3Title, badge: texts.step3Badge, from: 0.44, pulse: [0.36, 0.54, 0.72] },
] as const;

interface Props {
  intention: string;
  /** The daily tool is the cards, not the shield. */
  memorize?: boolean;
  /** Once in each play. */
  onBloom?(): void;
}

/** What a week makes of the intention. A tap plays it again. */
export function SceneWeekImpact({ intention, memorize = false, onBloom }: Props) {
  // The number itself is never shown; a changed value is what makes `useWeekPlay` clear the
  // running timers and begin again. A play that is tapped away before its bloom therefore never
  // calls `onBloom`.
  const [plays, setPlays] = useState(0);
  const play = useWeekPlay(plays, onBloom);
  const { progress } = play;
  // Grows downwards from its top and is complete at 0.62, while the third step, which begins at
  // 0.44, is still fading in.
  const connector = useAnimatedStyle(() => ({ transform: [{ scaleY: ramp(progress.get(), 0.06, 0.62) }] }));
  // An intention of spaces alone counts as empty and gets the fallback. The same line is shown and
  // spoken.
  const intentionLine = intention.trim() ? `«${intention.trim()}»` : texts.step1Fallback;
  const tool = memorize ? texts.step2Cards : texts.step2Focus;

  function replay() {
    selectionFeedback();
    setPlays((count) => count + 1);
  }

  return (
    <Entrance duration={320}>
      <Pressable
        aria-label={`${texts.step1Title}: ${intentionLine}. ${texts.step2Title}: ${tool}. ${texts.step3Title}`}
        onPress={replay}
        role="button"
        style={styles.card}
      >
        <LinearGradient colors={WASH} end={{ x: 0, y: 1 }} start={{ x: 1, y: 0 }} style={styles.wash} />
        <View aria-hidden style={styles.timeline}>
          <View style={styles.connector}>
            <Animated.View style={[styles.connectorFill, connector]} />
          </View>
          <Step {...play} icon="sprout" step={STEPS[0]}>
            <AppText maxFontSizeMultiplier={1.3} numberOfLines={1} style={styles.intention}>
              {intentionLine}
            </AppText>
          </Step>
          <Step {...play} icon={memorize ? "cards-outline" : "shield-check"} step={STEPS[1]}>
            <AppText maxFontSizeMultiplier={1.3} numberOfLines={1} style={styles.tool}>
              {tool}
            </AppText>
          </Step>
          <Step {...play} icon="creation" isPeak step={STEPS[2]}>
            <View style={styles.week}>
              <DayChain {...play} days={texts.days} />
              <View style={styles.header}>
                <AppText style={styles.caption}>{texts.chainCaptionRight}</AppText>
                <View style={styles.labelled}>
                  <Icon color={colors.gold} size={12} source="sprout" />
                  <AppText style={[styles.caption, styles.goal]}>{texts.chainCaptionLeft}</AppText>
                </View>
              </View>
            </View>
          </Step>
        </View>
      </Pressable>
    </Entrance>
  );
}

/**
 * Takes the shared values along with its own content, so the parent can spread `play` into each
 * step.
 */
interface StepProps extends WeekPlay {
  step: (typeof STEPS)[number];
  /**
   * Kept out of `STEPS` because the second step's icon depends on `memorize`.
   */
  icon: string;
  /**
   * Marks the last step with the brighter marker, the filled badge and a slightly stronger pulse.
   */
  isPeak?: boolean;
}

function Step({ step, icon, isPeak = false, progress, wave, children }: PropsWithChildren<StepProps>) {
  const { title, badge, from, pulse } = step;
  // The fade takes 0.24 of the build-up, so each step starts just before the one above is
  // complete. For the second step, `progress` at 0.34 gives (0.34 - 0.22) / 0.24 = 0.5: half
  // visible and 3 points below its place.
  const row = useAnimatedStyle(() => {
    const opacity = ramp(progress.get(), from, from + 0.24);
    return { opacity, transform: [{ translateY: (1 - opacity) * 6 }] };
  });
  // Scales the marker alone, so the text beside it stays still. The last pulse ends at 0.72, which
  // means a wave resting at 1, as under reduced motion, leaves the markers at their normal size.
  const marker = useAnimatedStyle(() => ({
    transform: [{ scale: 1 + (isPeak ? 0.12 : 0.11) * swell(wave.get(), pulse[0], pulse[1], pulse[2]) }],
  }));
  return (
    <Animated.View style={[styles.step, row]}>
      <Animated.View style={[styles.marker, isPeak && styles.peakMarker, marker]}>
        <Icon color={colors.actionInk} size={14} source={icon} />
      </Animated.View>
      <View style={styles.content}>
        <View style={styles.header}>
          <AppText
            maxFontSizeMultiplier={1.3}
            numberOfLines={1}
            style={[styles.title, isPeak && styles.goal]}
          >
            {title}
          </AppText>
          <View style={[styles.labelled, styles.badge, isPeak && styles.peakBadge]}>
            {isPeak ? <Icon color={colors.actionInk} size={11} source="check-decagram" /> : null}
            <AppText style={[styles.badgeText, isPeak && styles.peakBadgeText]}>{badge}</AppText>
          </View>
        </View>
        {children}
      </View>
    </Animated.View>
  );
}

/**
 * The connector sits 26 / 2 - 1 = 12 from the right and is 2 wide, so its middle falls on the
 * markers' middle at 13. It is drawn before the steps, and the markers cover it where they meet.
 * `wash` repeats the card's radius because the card does not clip its children.
 */
const styles = StyleSheet.create({
  card: { ...sceneCard, paddingHorizontal: space.md, paddingVertical: 14 },
  wash: { borderRadius: radius.card, inset: 0, position: "absolute" },
  timeline: { gap: 10 },
  connector: {
    backgroundColor: UNLIT_TRACK,
    bottom: 72,
    position: "absolute",
    right: MARKER / 2 - 1,
    top: 14,
    width: 2,
  },
  connectorFill: { backgroundColor: colors.gold, flex: 1, transformOrigin: "top" },
  step: { flexDirection: "row-reverse", gap: 10 },
  marker: {
    alignItems: "center",
    backgroundColor: colors.gold,
    borderColor: colors.handleCore,
    borderRadius: MARKER / 2,
    borderWidth: 1.5,
    boxShadow: "0 0 10px rgba(242,193,78,0.4)",
    height: MARKER,
    justifyContent: "center",
    width: MARKER,
  },
  peakMarker: { backgroundColor: colors.handleCore, boxShadow: "0 0 16px rgba(242,193,78,0.75)" },
  // A hamza reaches up out of its line: without the gap, into the badge.
  content: { flex: 1, gap: 3, paddingTop: 3 },
  header: { alignItems: "center", flexDirection: "row-reverse", gap: 8, justifyContent: "space-between" },
  title: { color: colors.ink, flexShrink: 1, fontFamily: fontFamilies.bold, fontSize: 13.5, lineHeight: 19 },
  labelled: { alignItems: "center", flexDirection: "row-reverse", gap: space.xxs },
  badge: {
    backgroundColor: colors.goldSoft,
    borderColor: colors.goldEdge,
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    paddingHorizontal: space.xs,
    paddingVertical: 2,
  },
  peakBadge: { backgroundColor: colors.gold },
  badgeText: { color: colors.gold, fontFamily: fontFamilies.bold, fontSize: 10.5, lineHeight: 14 },
  peakBadgeText: { color: colors.actionInk },
  intention: { color: colors.gold, fontFamily: fontFamilies.bold, fontSize: 13, lineHeight: 18 },
  tool: { color: colors.inkSoft, fontFamily: fontFamilies.medium, fontSize: 12.5, lineHeight: 18 },
  week: { gap: 6, paddingTop: 2 },
  caption: { color: colors.inkSoft, fontFamily: fontFamilies.medium, fontSize: 11.5, lineHeight: 16 },
  goal: { color: colors.gold, fontFamily: fontFamilies.bold },
});
