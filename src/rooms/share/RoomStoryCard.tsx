/*
 * Draws a story at the fixed size of `STORY_CARD` and shows it smaller as a preview. An outer
 * frame takes the scaled size, rounds the corners and clips; inside it lies the full-size card
 * that `cardRef` points to, so the preview's scale and corners are not part of that view. The card
 * is layered from the back: photograph, pale veil with a light and its reflection, then the words.
 */
import { Image } from "expo-image";
import { type Ref, useId } from "react";
import { type StyleProp, StyleSheet, type TextStyle, View } from "react-native";
import Svg, { Circle, Defs, Ellipse, LinearGradient, RadialGradient, Rect, Stop } from "react-native-svg";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import lakePoster from "@assets/images/mobile-background-loop-v2-poster.jpg";
import { STORY_CARD } from "./roomShareLayout";
import type { StoryCardContent } from "./storyCard";

/**
 * Serves both as the card's ground and as the veil, so the dark words stay readable when the
 * photograph fails to load.
 */
const CREAM = "#F4F1EC";
const GLOW = "#FFE6B0";
const INK = "#18342A";
const SOFT_INK = "#4C6A5E";
/**
 * Pairs of offset and opacity from top to bottom. The veil is dense behind the heading and the
 * footer and fully clear from 0.6 to 0.82, which on a height of 640 is from 384 to about 525; the
 * light's centre at 403.2 falls inside that gap. The offsets are also used as React keys, so they
 * must differ.
 */
const VEIL = [
  [0, 0.72],
  [0.46, 0.18],
  [0.6, 0],
  [0.82, 0],
  [1, 0.86],
] as const;

interface Props {
  content: StoryCardContent;
  scale: number;
  /** The plain card, which is what gets captured. */
  cardRef: Ref<View>;
  /** The photograph has loaded, or failed to. */
  onReady(): void;
}

/** The picture that is shared. No text follows the device's font scale: it is the same everywhere. */
export function RoomStoryCard({ content, scale, cardRef, onReady }: Props) {
  const { brand, preview } = focusRoomsStrings.invites;
  const { width, height } = STORY_CARD;
  // The gradients are looked up by id, so each card needs its own names. React's ids can hold
  // characters such as colons, which do not belong in a `url(#...)` reference, so they are
  // stripped.
  const id = useId().replace(/\W/g, "");
  // The cap on lines keeps a long name from growing without end towards the footer, which is
  // positioned separately. The key matters where `content.lines` is mapped.
  const text = (words: string, style: StyleProp<TextStyle>, lines: number) => (
    <AppText allowFontScaling={false} key={words} numberOfLines={lines} style={style}>
      {words}
    </AppText>
  );
  // A transform changes neither the layout size nor the centre of a view, so the frame sets the
  // scaled size itself and the offsets pull the card back into its corner. At a scale of 0.5 the
  // 360 wide card would be drawn from 90 to 270; a left of 360 * -0.5 / 2 = -90 moves it to 0, and
  // a top of -160 does the same for the height. `collapsable` is off so that Android keeps a
  // native view for the ref to capture.
  return (
    <View
      accessible
      aria-label={preview(content.title)}
      role="img"
      style={[styles.frame, { borderRadius: 28 * scale, height: height * scale, width: width * scale }]}
    >
      <View
        style={[
          styles.scaled,
          { left: (width * (scale - 1)) / 2, top: (height * (scale - 1)) / 2, transform: [{ scale }] },
        ]}
      >
        <View collapsable={false} ref={cardRef} style={styles.card}>
          <Image
            contentFit="cover"
            onError={onReady}
            onLoad={onReady}
            source={lakePoster}
            style={StyleSheet.absoluteFill}
            transition={0}
          />
          <Svg height={height} style={StyleSheet.absoluteFill} width={width}>
            <Defs>
              <LinearGradient id={`${id}veil`} x1="0" x2="0" y1="0" y2="1">
                {VEIL.map(([offset, opacity]) => (
                  <Stop key={offset} offset={offset} stopColor={CREAM} stopOpacity={opacity} />
                ))}
              </LinearGradient>
              <LinearGradient id={`${id}reflection`} x1="0" x2="0" y1="0" y2="1">
                <Stop offset={0} stopColor={GLOW} stopOpacity={0.55} />
                <Stop offset={1} stopColor={GLOW} stopOpacity={0} />
              </LinearGradient>
              <RadialGradient id={`${id}light`}>
                <Stop offset={0} stopColor="#FFFAF0" />
                <Stop offset={0.3} stopColor={GLOW} stopOpacity={0.9} />
                <Stop offset={1} stopColor={GLOW} stopOpacity={0} />
              </RadialGradient>
            </Defs>
            <Rect fill={`url(#${id}veil)`} height={height} width={width} />
            <Ellipse cx={180} cy={437.2} fill={`url(#${id}reflection)`} rx={4} ry={30} />
            <Circle cx={180} cy={403.2} fill={`url(#${id}light)`} r={34} />
          </Svg>
          <View style={styles.top}>
            {text(brand, styles.brand, 1)}
            {text(content.eyebrow, styles.eyebrow, 2)}
            {text(content.title, styles.title, 3)}
            {content.lines.map((line) => text(line, styles.line, 2))}
            <View style={styles.figures}>
              {content.figures.map(({ label, value }, index) => (
                <View key={label} style={[styles.figure, index > 0 && styles.divided]}>
                  {text(value, styles.value, 2)}
                  {text(label, styles.label, 1)}
                </View>
              ))}
            </View>
          </View>
          {text(content.footer, styles.footer, 2)}
        </View>
      </View>
    </View>
  );
}

/**
 * The figures run in reverse, so a later one stands to the left of the one before it in a
 * left-to-right layout, and its divider is therefore on its right edge. The negative margin of 12
 * cancels the outer padding of the figures and lines them up with the words above.
 */
const styles = StyleSheet.create({
  // The corners are the preview's: a story fills its screen.
  frame: { alignSelf: "center", overflow: "hidden" },
  scaled: { ...STORY_CARD, position: "absolute" },
  card: { ...STORY_CARD, backgroundColor: CREAM, overflow: "hidden" },
  top: { left: 32, position: "absolute", right: 32, top: 40 },
  brand: { color: SOFT_INK, fontFamily: fontFamilies.bold, fontSize: 15, lineHeight: 22 },
  eyebrow: { color: SOFT_INK, fontFamily: fontFamilies.medium, fontSize: 15, lineHeight: 24, marginTop: 28 },
  title: { color: INK, fontFamily: fontFamilies.extraBold, fontSize: 34, lineHeight: 48, marginTop: 6 },
  line: { color: INK, fontFamily: fontFamilies.regular, fontSize: 18, lineHeight: 28, marginTop: 6 },
  figures: { flexDirection: "row-reverse", marginHorizontal: -12, marginTop: 20 },
  figure: { flex: 1, paddingHorizontal: 12 },
  divided: { borderColor: "rgba(24,52,42,0.18)", borderRightWidth: StyleSheet.hairlineWidth },
  value: { color: INK, fontFamily: fontFamilies.bold, fontSize: 21, lineHeight: 30 },
  label: { color: SOFT_INK, fontFamily: fontFamilies.regular, fontSize: 14, lineHeight: 21, marginTop: 2 },
  footer: {
    bottom: 32,
    color: INK,
    fontFamily: fontFamilies.medium,
    fontSize: 15,
    left: 32,
    lineHeight: 24,
    position: "absolute",
    right: 32,
    textAlign: "center",
  },
});
