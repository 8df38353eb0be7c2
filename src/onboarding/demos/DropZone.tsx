/*
 * Draws the dashed area that changes its content with the demo's stage. React swaps the
 * invitation, the reading count and the ready message, while shared values drive what moves
 * between those changes: the glow under a hovering file, the fading invitation and the zone's own
 * exit. The count is the one place where a shared value is brought back into React state, because
 * its text has to be rendered. The zone takes no touches itself; the drop is judged from the
 * layout by the file's drag.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import Animated, { type SharedValue, useAnimatedReaction, useAnimatedStyle } from "react-native-reanimated";
import Svg, { Rect } from "react-native-svg";
import { scheduleOnRN } from "react-native-worklets";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { onboardingSceneColors as colors, sceneTextGlow } from "@/onboarding/look/sceneColors";
import type { CardDemo, CardDemoState } from "./cardDemo";
import { CARD_RADIUS, type CardDemoLayout, cardDemoReadingStage } from "./cardDemoModel";

const texts = appStrings.onboarding.cards;

interface Props {
  demo: CardDemo;
  layout: CardDemoLayout;
  stage: CardDemoState["stage"];
  sources: string;
  reduced: boolean;
}

/** It invites the file, reads it, says that the cards are ready, and gives way to them. */
export function DropZone({ demo, layout, stage, sources, reduced }: Props) {
  const { over, sent, reading, morph } = demo.values;
  // A hovering file swells the zone to 1.025. As morph goes from 0 to 1 the zone fades out and
  // shrinks to 0.94, while the card fades in by the same value. Reduced motion drops the shrinking
  // and keeps the fade.
  const zone = useAnimatedStyle(() => ({
    opacity: 1 - morph.get(),
    transform: [{ scale: (1 + 0.025 * over.get()) * (reduced ? 1 : 1 - 0.06 * morph.get()) }],
  }));
  const lit = useAnimatedStyle(() => ({ opacity: over.get() }));
  // Follows the same value as the leaving file, so file and invitation fade together before the
  // count appears.
  const invitation = useAnimatedStyle(() => ({ opacity: 1 - sent.get() }));
  // The last branch serves the stages before reading. The two Entrance elements stand in the same
  // position, so without different keys React would keep one instance from reading to ready and
  // the second entrance would not start afresh.
  return (
    <Animated.View style={[styles.zone, { height: layout.cardHeight }, zone]}>
      <Animated.View style={[styles.lit, lit]} />
      <DashedEdge color={colors.goldEdge} height={layout.cardHeight} width={layout.width} />
      {stage === "reading" ? (
        <Entrance duration={200} key="reading" style={styles.content}>
          <ReadingCount reading={reading} />
        </Entrance>
      ) : stage === "ready" ? (
        <Entrance duration={240} key="ready" style={styles.content}>
          <View style={[styles.mark, styles.readyMark]}>
            <Icon color={colors.actionInk} size={22} source="check-bold" />
          </View>
          <AppText style={styles.ready}>{texts.ready}</AppText>
          <AppText style={styles.line}>{texts.made}</AppText>
        </Entrance>
      ) : (
        <Animated.View style={[styles.content, invitation]}>
          <View style={styles.mark}>
            <Icon color={colors.gold} size={24} source="tray-arrow-down" />
          </View>
          <AppText style={styles.title}>{texts.drop.title}</AppText>
          <AppText numberOfLines={2} style={styles.sources}>
            {sources}
          </AppText>
        </Animated.View>
      )}
    </Animated.View>
  );
}

/**
 * A stroke is centred on its path, so the rectangle is moved in by half of 1.5. At a width of 340
 * it runs from 0.75 to 339.25, and the stroke reaches 0 and 340 without being clipped.
 */
function DashedEdge({ width, height, color }: { width: number; height: number; color: string }) {
  return (
    <View style={StyleSheet.absoluteFill}>
      <Svg height={height} width={width}>
        <Rect
          fill="none"
          height={height - 1.5}
          rx={CARD_RADIUS}
          stroke={color}
          strokeDasharray="7 6"
          strokeWidth={1.5}
          width={width - 1.5}
          x={0.75}
          y={0.75}
        />
      </Svg>
    </View>
  );
}

function ReadingCount({ reading }: { reading: SharedValue<number> }) {
  // A copy of reading in whole percents, for the text alone.
  const [percent, setPercent] = useState(0);
  // reading can change with each frame, but rounding lets a render through just when the shown
  // number changes: 0.452 and 0.454 both give 45. scheduleOnRN is needed because the reaction runs
  // on the UI thread, where a React setter cannot be called directly.
  useAnimatedReaction(
    () => Math.round(reading.get() * 100),
    (now, before) => {
      if (now !== before) scheduleOnRN(setPercent, now);
    },
  );
  // The bar follows the unrounded value, so it moves smoothly between two percents.
  const fill = useAnimatedStyle(() => ({ transform: [{ scaleX: reading.get() }] }));
  // The line of text is chosen from the rounded percent, so it changes in the same render as the
  // number above it.
  return (
    <>
      <AppText style={styles.percent}>{`${percent}%`}</AppText>
      <AppText style={styles.line}>{texts.reading[cardDemoReadingStage(percent / 100)]}</AppText>
      <View style={styles.bar}>
        <Animated.View style={[styles.fill, fill]} />
      </View>
    </>
  );
}

/**
 * fill is scaled from its right edge, so the bar grows leftwards, and bar clips it to the round
 * ends. percent is set left to right to keep the sign after the digits among right-to-left text.
 */
const styles = StyleSheet.create({
  zone: {
    backgroundColor: colors.pill,
    borderRadius: CARD_RADIUS,
    justifyContent: "center",
    left: 0,
    pointerEvents: "none",
    position: "absolute",
    right: 0,
  },
  lit: {
    ...StyleSheet.absoluteFill,
    backgroundColor: colors.goldSoft,
    borderRadius: CARD_RADIUS,
    boxShadow: colors.goldGlow,
  },
  content: { alignItems: "center", paddingHorizontal: space.md },
  mark: {
    alignItems: "center",
    backgroundColor: colors.goldSoft,
    borderRadius: 22,
    height: 44,
    justifyContent: "center",
    marginBottom: space.xs,
    width: 44,
  },
  readyMark: {
    backgroundColor: colors.gold,
    boxShadow: "0 0 20px rgba(242,193,78,0.6)",
    height: 40,
    width: 40,
  },
  title: { color: colors.ink, fontFamily: fontFamilies.bold, fontSize: 17, lineHeight: 25 },
  sources: { color: colors.inkQuiet, fontSize: 12.5, lineHeight: 18, textAlign: "center" },
  ready: { color: colors.gold, fontFamily: fontFamilies.bold, fontSize: 18, lineHeight: 26 },
  line: { color: colors.inkSoft, fontFamily: fontFamilies.medium, fontSize: 13.5, lineHeight: 20 },
  percent: {
    ...sceneTextGlow(),
    color: colors.ink,
    fontFamily: fontFamilies.bold,
    fontSize: 34,
    lineHeight: 44,
    writingDirection: "ltr",
  },
  bar: {
    backgroundColor: colors.pillPressed,
    borderRadius: 2.5,
    height: 5,
    marginTop: 10,
    overflow: "hidden",
    width: "72%",
  },
  fill: { backgroundColor: colors.gold, borderRadius: 2.5, flex: 1, transformOrigin: "right" },
});
