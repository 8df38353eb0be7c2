/*
 * Draws a question card on top of two dimmer ones and moves them by shared values owned by the
 * demo, so motion runs on the UI thread without a React render. React state decides the rest:
 * which words show, whether a tap is taken and which slot is the target. Two nested animated views
 * split the work: the outer one brings the card in and flies it to its slot, the inner one turns
 * it. A press goes to the demo, and its effect comes back as new state and values.
 */
import { Pressable, StyleSheet, View } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { ramp } from "@/onboarding/scenes/sceneMotion";
import { balancedLines } from "@/platform/view/viewStyles";
import type { CardDemo, CardDemoState } from "./cardDemo";
import {
  CARD_DEMO_GRADES,
  CARD_DEMO_MINI_SCALE,
  CARD_RADIUS,
  type CardDemoLayout,
  type CardDemoPreset,
} from "./cardDemoModel";
import { useNudge } from "./useNudge";

/** The flight's arc rises this far above the straight way. */
const HOP = 26;
/** The cards come up this far as they take the zone's place. */
const RISE = 14;
/** The farther one first. */
const STACK = [
  { down: 10, inset: 18, opacity: 0.42 },
  { down: 5, inset: 9, opacity: 0.7 },
];

interface Props {
  demo: CardDemo;
  layout: CardDemoLayout;
  state: CardDemoState;
  card: CardDemoPreset & { counter?: string };
  reduced: boolean;
}

/** The top card of a small stack: a tap turns it, and a grade sends it to its slot. */
export function DemoCard({ demo, layout, state, card, reduced }: Props) {
  const { morph, turn, flight, fade } = demo.values;
  const { stage, side, answered, grade } = state;
  const { width, cardHeight, restY, slotCenters } = layout;
  // Nudging is asked for while the card waits for its first turn, and not at all under reduced
  // motion.
  const nudge = useNudge(stage === "card" && !answered && !reduced);
  // The card spans the full width, so its middle is at width / 2: with a width of 340 and a slot
  // centred at 60 the shift is 60 - 170 = -110, to the left. The slot is found by the grade's
  // index, so slotCenters and CARD_DEMO_GRADES must keep one order.
  const targetX = grade ? slotCenters[CARD_DEMO_GRADES.indexOf(grade)]! - width / 2 : 0;

  // The sine is 0 at both ends of the flight, so the hop bends the way without changing where it
  // starts or lands. Halfway the card is at restY / 2 - 26, at the end at restY and
  // CARD_DEMO_MINI_SCALE.
  const travel = useAnimatedStyle(() => {
    const way = flight.get();
    // At morph 0 the card is transparent, 14 lower and at 0.92 of its size; at 1 it is in place.
    // Reduced motion keeps the fade alone.
    const toCome = reduced ? 0 : 1 - morph.get();
    return {
      opacity: morph.get() * fade.get(),
      transform: [
        { translateX: targetX * way },
        { translateY: RISE * toCome + restY * way - HOP * Math.sin(Math.PI * way) - nudge.get() },
        { scale: (1 - 0.08 * toCome) * (1 - (1 - CARD_DEMO_MINI_SCALE) * way) },
      ],
    };
  });
  // The angle grows to 90 degrees, jumps to -90 and comes back to 0, so the words are not
  // mirrored: 0.25 gives 45deg, 0.75 gives -45deg. At the jump the card is edge-on, which is when
  // a change of side goes unseen.
  const turning = useAnimatedStyle(() => {
    const t = turn.get();
    return {
      transform: [
        { perspective: 900 },
        { rotateY: `${(t <= 0.5 ? t : t - 1) * 180}deg` },
        { scale: 1 + 0.04 * Math.sin(Math.PI * t) },
      ],
    };
  });
  const showsAnswer = side === "answer";

  return (
    <>
      {STACK.map((layer) => (
        <StackCard {...layer} demo={demo} height={cardHeight} key={layer.down} reduced={reduced} />
      ))}
      <Animated.View aria-hidden={stage === "ready"} style={[styles.place, { height: cardHeight }, travel]}>
        <Animated.View style={[styles.fill, turning]}>
          <Pressable
            accessibilityHint={answered ? undefined : appStrings.onboarding.cards.flip}
            aria-live="polite"
            disabled={stage !== "card"}
            onPress={demo.flip}
            role="button"
            style={[styles.card, showsAnswer && styles.answered]}
            testID="demo-card"
          >
            <View style={styles.topRow}>
              <AppText maxFontSizeMultiplier={1.5} numberOfLines={1} style={styles.source}>
                {card.label}
              </AppText>
              {card.counter ? (
                <AppText maxFontSizeMultiplier={1.5} style={styles.counter}>
                  {card.counter}
                </AppText>
              ) : null}
            </View>
            <View style={styles.middle}>
              <AppText
                maxFontSizeMultiplier={1.5}
                numberOfLines={showsAnswer ? 2 : 3}
                style={[styles.text, showsAnswer ? styles.answer : styles.question]}
                textBreakStrategy="balanced"
              >
                {showsAnswer ? card.answer : card.question}
              </AppText>
            </View>
            <View style={styles.balance} />
          </Pressable>
        </Animated.View>
      </Animated.View>
    </>
  );
}

type StackCardProps = (typeof STACK)[number] & Pick<Props, "demo" | "reduced"> & { height: number };

function StackCard({ demo, reduced, down, inset, opacity, height }: StackCardProps) {
  const { morph, flight } = demo.values;
  // The layer's own opacity is multiplied by morph, so the stack comes in with the card. It starts
  // RISE low and settles at down: for down 10 and morph 0.5 that is 5 + 7 = 12.
  const look = useAnimatedStyle(() => ({
    // The stack leaves with the card, and the verdict takes its place.
    opacity: opacity * morph.get() * ramp(flight.get(), 0.3, 0),
    transform: [{ translateY: reduced ? down : down * morph.get() + RISE * (1 - morph.get()) }],
  }));
  return <Animated.View style={[styles.stackCard, { height, left: inset, right: inset }, look]} />;
}

/**
 * balance is as high as topRow at its least, 20, which keeps middle centred in the card; it may
 * shrink when large text needs the room.
 */
const styles = StyleSheet.create({
  place: { left: 0, position: "absolute", right: 0 },
  fill: { flex: 1 },
  card: {
    backgroundColor: colors.card,
    borderColor: colors.pillBorder,
    borderRadius: CARD_RADIUS,
    borderWidth: 1,
    boxShadow: `${colors.glassHighlight}, 0 6px 16px rgba(0,0,0,0.3)`,
    flex: 1,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  answered: {
    backgroundColor: colors.glassLocked,
    borderColor: colors.goldEdge,
    boxShadow: `${colors.glassHighlight}, 0 0 22px ${colors.goldHighlight}`,
  },
  topRow: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs, minHeight: 20 },
  source: { color: colors.inkQuiet, flex: 1, fontFamily: fontFamilies.medium, fontSize: 13, lineHeight: 20 },
  counter: { color: colors.gold, fontFamily: fontFamilies.medium, fontSize: 12.5, lineHeight: 18 },
  middle: { flexGrow: 1, justifyContent: "center" },
  text: { ...balancedLines, color: colors.ink, fontFamily: fontFamilies.bold, textAlign: "center" },
  question: { fontSize: 19, lineHeight: 29 },
  answer: { fontSize: 24, lineHeight: 34 },
  balance: { flexShrink: 1, height: 20 },
  stackCard: {
    backgroundColor: colors.card,
    borderColor: colors.pillBorder,
    borderRadius: CARD_RADIUS,
    borderWidth: 1,
    pointerEvents: "none",
    position: "absolute",
  },
});
