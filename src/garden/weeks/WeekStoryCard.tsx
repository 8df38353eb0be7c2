/*
 * Lays out a week's shareable picture at a fixed size: the scene at the back, a pale wash over it,
 * then dates, title and saying above the islet and the figures below. The preview is shrunk by a
 * wrapper around the card, so the view behind `cardRef` keeps its full size. Titles and sayings go
 * by the story's pose. Font scaling is off for its texts, since the fixed layout has no room for
 * larger ones.
 */
import { LinearGradient } from "expo-linear-gradient";
import type { ComponentProps, Ref } from "react";
import { StyleSheet, View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius } from "@/core/look/theme";
import { growthStrings } from "@/core/texts/growthStrings";
import type { MeadowPlacement } from "@/garden/meadow/assignMeadowSlots";
import { WEEK_STORY_HEIGHT, WEEK_STORY_WIDTH } from "./weekPhotoScale";
import { WeekScene } from "./WeekScene";
import type { WeekStory } from "./weekStory";
import { WEEK_STORY_VIEW, weekViewTransform } from "./weekWylaScene";

const texts = growthStrings.weekStory;
/**
 * The window on the lake is 500 wide, so the scale is 360 / 500 = 0.72, and its height of about
 * 888.9 becomes 640, just the height of the card.
 */
const TRANSFORM = weekViewTransform(WEEK_STORY_VIEW, WEEK_STORY_WIDTH);
const INK = "#18342A";
const MUTED = "#4C6A5E";
/**
 * At opacity 0 this keeps the paper's own colour, whereas `transparent` is black at zero opacity
 * and could grey the fade.
 */
const paper = (opacity: number) => `rgba(244,241,236,${opacity})`;
/** Lightens the bands behind the texts, and leaves the islet clear. */
const WASH = {
  colors: [paper(0.6), paper(0.4), paper(0), paper(0), paper(0.75), paper(0.6)],
  locations: [0, 0.3, 0.38, 0.68, 0.76, 1],
} as const;

interface Props {
  story: WeekStory;
  placed: readonly MeadowPlacement[];
  /** Its dates in words. */
  week: string;
  moving: boolean;
  /** The view to capture: square-cornered, and at its full size. */
  cardRef: Ref<View>;
  scale: number;
  onReady(): void;
  accessibilityLabel: string;
}

/** A week as a picture for a story, the same on every device. */
export function WeekStoryCard({
  story,
  placed,
  week,
  moving,
  cardRef,
  scale,
  onReady,
  accessibilityLabel,
}: Props) {
  // Scaling works about the centre, so the full-size box is first moved until its centre meets the
  // frame's. At a scale of 0.5 the frame is 180 by 320 and the box sits at -90 and -160; once
  // shrunk, it fills the frame exactly.
  const frame = { width: WEEK_STORY_WIDTH * scale, height: WEEK_STORY_HEIGHT * scale };
  // Not on the card itself, whose picture would come out shifted.
  const shrunk = {
    left: (frame.width - WEEK_STORY_WIDTH) / 2,
    top: (frame.height - WEEK_STORY_HEIGHT) / 2,
    transform: [{ scale }],
  };
  // `collapsable={false}` keeps Android from flattening the card away, as the capture needs a
  // native view behind the ref. The rounded corners belong to the outer frame, outside what is
  // captured.
  return (
    <View style={[styles.frame, frame]}>
      <View style={[styles.shrunk, shrunk]}>
        <View
          accessible
          aria-label={accessibilityLabel}
          collapsable={false}
          ref={cardRef}
          role="img"
          style={styles.card}
        >
          <WeekScene
            moving={moving}
            onLoad={onReady}
            placed={placed}
            pose={story.pose}
            star={story.star}
            transform={TRANSFORM}
          />
          <LinearGradient {...WASH} style={styles.wash} />
          <View style={styles.top}>
            <Line style={styles.dates}>{week}</Line>
            <Line style={styles.title}>{texts.title[story.pose]}</Line>
            <Line numberOfLines={2} style={styles.saying}>
              {texts.wyla[story.pose]}
              <AppText allowFontScaling={false} style={styles.speaker}>{` — ${texts.wylaName}`}</AppText>
            </Line>
          </View>
          <View style={styles.bottom}>
            <View style={styles.figures}>
              {figuresOf(story).map(({ value, label }, index) => (
                <View key={label} style={[styles.figure, index > 0 && styles.divided]}>
                  <Line style={styles.value}>{value}</Line>
                  <Line style={styles.label}>{label}</Line>
                </View>
              ))}
            </View>
            <Line style={styles.label}>
              {texts.footerRule}
              <AppText allowFontScaling={false} style={styles.app}>{` · ${texts.footerApp}`}</AppText>
            </Line>
          </View>
        </View>
      </View>
    </View>
  );
}

/**
 * The defaults stand before the spread, so a caller can replace them, as the saying does with its
 * two lines. Texts nested inside a line do not pass through here and must turn font scaling off
 * themselves.
 */
function Line(props: ComponentProps<typeof AppText>) {
  return <AppText allowFontScaling={false} numberOfLines={1} {...props} />;
}

/**
 * Gives two or three figures. Focus time comes first and drops out when the texts have nothing to
 * say for it. The last is the rare count if there is one, or else the species: 3 flowers with 2
 * rare end in 2 under the rare label, and with none rare the number of species takes that place.
 * The labels serve as React keys, so they must differ.
 */
function figuresOf({ focusSeconds, flowers, rare, species }: WeekStory) {
  const focus = texts.focus(focusSeconds);
  return [
    ...(focus ? [focus] : []),
    { value: `${flowers}`, label: texts.flowers },
    rare > 0 ? { value: `${rare}`, label: texts.rare } : { value: `${species}`, label: texts.species },
  ];
}

/**
 * Plain numbers will do here, because the card has the same size everywhere. `figure` shares the
 * row equally, whether it holds two or three. The divider is two hairlines wide but at most 1: a
 * hairline of 1/3 gives 2/3, and a hairline of 1 stays at 1.
 */
const styles = StyleSheet.create({
  frame: { alignSelf: "center", borderRadius: radius.card, overflow: "hidden" },
  shrunk: { position: "absolute" },
  card: { backgroundColor: paper(1), height: WEEK_STORY_HEIGHT, overflow: "hidden", width: WEEK_STORY_WIDTH },
  wash: { inset: 0, pointerEvents: "none", position: "absolute" },
  top: { left: 28, position: "absolute", right: 28, top: 90 },
  dates: { color: MUTED, fontFamily: fontFamilies.medium, fontSize: 15, lineHeight: 24 },
  title: { color: INK, fontFamily: fontFamilies.extraBold, fontSize: 34, lineHeight: 48 },
  saying: { color: INK, fontFamily: fontFamilies.regular, fontSize: 17, lineHeight: 27, marginTop: -1 },
  speaker: { color: MUTED, fontFamily: fontFamilies.medium, fontSize: 14 },
  // Below the islet's dark rocks.
  bottom: { bottom: 76, gap: 10, left: 24, position: "absolute", right: 24 },
  figures: { flexDirection: "row" },
  figure: { flex: 1, paddingHorizontal: 6 },
  divided: {
    borderLeftColor: "rgba(24,52,42,0.18)",
    borderLeftWidth: Math.min(1, 2 * StyleSheet.hairlineWidth),
  },
  value: { color: INK, fontFamily: fontFamilies.bold, fontSize: 26, lineHeight: 36, textAlign: "center" },
  label: { color: MUTED, fontFamily: fontFamilies.medium, fontSize: 13, lineHeight: 20, textAlign: "center" },
  app: { color: INK, fontFamily: fontFamilies.bold },
});
