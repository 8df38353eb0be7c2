/*
 * Draws the line of days on which a card lands, together with the verdict that follows. The
 * component starts no card motion itself: it reads the demo's shared values, with `flight` fading
 * the rail in, `trail` stretching the golden line from the right edge to the chosen day, and
 * `pulse` swelling the lit dot. Positions come ready from the layout. The `hasLanded` flag then
 * mounts the lit dot, the halo, the verdict and the labels, which do not exist before that.
 */
import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { onboardingSceneColors as colors, sceneTextGlow } from "@/onboarding/look/sceneColors";
import { ramp } from "@/onboarding/scenes/sceneMotion";
import type { CardDemo } from "./cardDemo";
import {
  CARD_DEMO_GRADES,
  CARD_DEMO_MINI_SCALE,
  type CardDemoGrade,
  type CardDemoLayout,
} from "./cardDemoModel";

const texts = appStrings.onboarding.cards;
/**
 * Painted from right to left, so the full gold is at the end that reaches the chosen day. `as
 * const` keeps it a tuple of two colours instead of a plain array.
 */
const TRAIL = [colors.goldSoft, colors.gold] as const;

interface Props {
  demo: CardDemo;
  layout: CardDemoLayout;
  grade: CardDemoGrade;
  /**
   * Plain React state beside the shared values: its change has to render, since it mounts
   * elements, while the shared values only restyle what is there.
   */
  hasLanded: boolean;
}

/** Time runs along it from the right; the card comes to rest over the day on which it returns. */
export function ScheduleRail({ demo, layout, grade, hasLanded }: Props) {
  const { flight, trail, pulse } = demo.values;
  const { width, cardHeight, railY, restY, slotCenters, slotWidth, laterTop } = layout;
  // `slotCenters` must have the order and length of CARD_DEMO_GRADES. A grade without a centre
  // would get past the `!` as undefined and turn the positions computed from it into NaN.
  const chosenX = slotCenters[CARD_DEMO_GRADES.indexOf(grade)]!;
  const arrival = useAnimatedStyle(() => ({ opacity: ramp(flight.get(), 0.3, 0.8) }));
  // The trail is laid out at its full length and only scaled, so growing it costs no new layout.
  // With a width of 300 and a chosen centre of 100 the box is 200 long; at a trail of 0.5 it
  // covers 200 to 300.
  const growth = useAnimatedStyle(() => ({ transform: [{ scaleX: trail.get() }] }));
  // At a pulse of 1 the dot of 12 is drawn at 19.2, and at 0 it is back to its own size.
  const beat = useAnimatedStyle(() => ({ transform: [{ scale: 1 + 0.6 * pulse.get() }] }));
  // The box a card takes up when scaled about its centre. If the scale were 0.25, a card 200 high
  // would become 50 high and start 75 below `restY`, with the other 75 left free beneath it. The
  // halo lines up only while the card shrinks about that same centre.
  const miniature = {
    height: cardHeight * CARD_DEMO_MINI_SCALE,
    left: chosenX - (width * CARD_DEMO_MINI_SCALE) / 2,
    top: restY + (cardHeight * (1 - CARD_DEMO_MINI_SCALE)) / 2,
    width: width * CARD_DEMO_MINI_SCALE,
  };
  // Each mark is moved up by half its thickness to centre it on `railY`: 1 for the line, 4 for a
  // dot, 1.5 for the trail, 6 for the lit dot. The centres also serve as keys, so no two may be
  // equal. The lit dot stays outside the entrance, which leaves its scale to the pulse alone.
  return (
    <Animated.View style={[styles.layer, arrival]}>
      <View style={[styles.line, { top: railY - 1 }]} />
      {slotCenters.map((x) => (
        <View key={x} style={[styles.dot, { left: x - 4, top: railY - 4 }]} />
      ))}
      <Animated.View style={[styles.trail, { top: railY - 1.5, width: width - chosenX }, growth]}>
        <LinearGradient colors={TRAIL} end={{ x: 0, y: 0 }} start={{ x: 1, y: 0 }} style={styles.fill} />
      </Animated.View>
      {hasLanded ? (
        <>
          <Animated.View style={[styles.litDot, { left: chosenX - 6, top: railY - 6 }, beat]} />
          <Entrance duration={320} style={StyleSheet.absoluteFill}>
            <View style={[styles.halo, miniature]} />
            <View style={[styles.verdict, { height: cardHeight }]}>
              <View style={styles.mark}>
                <Icon color={colors.gold} size={24} source="calendar-check-outline" />
              </View>
              <AppText style={styles.verdictText}>{texts.verdict}</AppText>
            </View>
            <View style={[styles.slots, { top: railY + 10 }]}>
              {CARD_DEMO_GRADES.map((each) => (
                <AppText
                  key={each}
                  maxFontSizeMultiplier={1.5}
                  numberOfLines={1}
                  style={[styles.slot, { width: slotWidth }, each === grade && styles.chosen]}
                >
                  {texts.slots[each]}
                </AppText>
              ))}
            </View>
            <View style={[styles.later, { top: laterTop }]}>
              <Icon color={colors.inkDim} size={14} source="chevron-left" />
              <AppText maxFontSizeMultiplier={1.5} style={styles.laterText}>
                {texts.later}
              </AppText>
            </View>
          </Entrance>
        </>
      ) : null}
    </Animated.View>
  );
}

/**
 * The trail hangs from the right edge while the dots count from the left, so they meet only if the
 * layer is exactly `width` wide. The labels run in reverse, first grade on the right, and
 * `slotCenters` has to run the same way for a label to sit under its dot. The verdict is in normal
 * flow with the card's height, which centres it where a card of that height would be.
 */
const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
  line: {
    backgroundColor: colors.pillBorder,
    borderRadius: 1,
    height: 2,
    left: 0,
    position: "absolute",
    right: 0,
  },
  dot: { backgroundColor: colors.inkDim, borderRadius: 4, height: 8, position: "absolute", width: 8 },
  trail: { height: 3, position: "absolute", right: 0, transformOrigin: "right" },
  fill: { borderRadius: 1.5, flex: 1 },
  litDot: {
    backgroundColor: colors.gold,
    borderRadius: 6,
    boxShadow: "0 0 12px rgba(242,193,78,0.85)",
    height: 12,
    position: "absolute",
    width: 12,
  },
  // The card's own edge and glow have shrunk with it.
  halo: {
    borderRadius: 4,
    boxShadow: `0 0 0 1px ${colors.goldEdge}, 0 0 16px ${colors.goldHighlight}`,
    position: "absolute",
  },
  verdict: { alignItems: "center", gap: space.xs, justifyContent: "center" },
  mark: {
    alignItems: "center",
    backgroundColor: colors.goldSoft,
    borderRadius: 22,
    boxShadow: colors.goldGlow,
    height: 44,
    justifyContent: "center",
    width: 44,
  },
  verdictText: {
    ...sceneTextGlow(),
    color: colors.ink,
    fontFamily: fontFamilies.bold,
    fontSize: 17,
    lineHeight: 26,
    textAlign: "center",
  },
  slots: {
    flexDirection: "row-reverse",
    justifyContent: "space-between",
    left: 0,
    position: "absolute",
    right: 0,
  },
  slot: {
    color: colors.inkQuiet,
    fontFamily: fontFamilies.medium,
    fontSize: 13,
    lineHeight: 18,
    textAlign: "center",
  },
  chosen: { color: colors.gold, fontFamily: fontFamilies.bold },
  later: { alignItems: "center", flexDirection: "row", left: 0, position: "absolute" },
  laterText: { color: colors.inkQuiet, fontSize: 12.5, lineHeight: 18 },
});
