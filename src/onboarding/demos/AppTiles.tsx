/*
 * Draws four decorative app tiles, two on each side of a centre line. AppTiles owns one clock,
 * spin, which all tiles read, and gives each tile its own phase. A Tile adds two values of its
 * own, arrive and gone, and one animated style combines them with the parent's progress. Progress
 * pushes the tiles outwards, dims and steadies them, while locked fades them out and stops the
 * clock.
 */
import { LinearGradient } from "expo-linear-gradient";
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import Animated, {
  cancelAnimation,
  type SharedValue,
  useAnimatedStyle,
  useFrameCallback,
  useSharedValue,
  withDelay,
  withSpring,
  withTiming,
} from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius } from "@/core/look/theme";
import { alwaysEaseOut } from "@/onboarding/look/easeOut";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { ownLayer } from "@/platform/view/viewStyles";

/**
 * The placement centres a tile by halving its width and height, so the styles must use the same
 * two numbers.
 */
const CARD_W = 92;
const CARD_H = 40;
/** How far the dome pushes a tile outwards. */
const CARD_PUSH = 34;
/**
 * The furthest a tile drifts up or down from its place.
 */
const FLOAT = 3;
/**
 * The time of one full turn of spin while progress is 0. The drift follows sin(3 * spin), so a
 * tile bobs once in 3000 ms.
 */
const TURN_MS = 9000;

/** `side` is 1 right of the centre; `y` is the height of a tile's middle. */
const TILES = [
  { icon: "chat", side: 1, y: 18, count: "12", delay: 0 },
  { icon: "play", side: -1, y: 36, count: "9", delay: 260 },
  { icon: "heart", side: 1, y: 116, count: "3", delay: 520 },
  { icon: "camera", side: -1, y: 128, count: "1", delay: 780 },
] as const;

interface Props {
  width: number;
  progress: SharedValue<number>;
  locked: boolean;
  reduced: boolean;
}

/** Four apps that crowd round the intention with their unread counts, until the lock sends them away. */
export function AppTiles({ width, progress, locked, reduced }: Props) {
  const spin = useSharedValue(0);
  const clock = useFrameCallback(({ timeSincePreviousFrame }) => {
    // The first frame has no previous one, so null counts as 0 and spin stays put. Using elapsed
    // time keeps the speed the same at any frame rate.
    const turns = (timeSincePreviousFrame ?? 0) / TURN_MS;
    // Adding up small steps lets progress slow the clock without a jump in the drift: at progress
    // 1 it runs at 1 - 0.8 = 0.2 of the full speed.
    spin.set(spin.get() + turns * 2 * Math.PI * (1 - 0.8 * progress.get()));
  }, false);
  // The callback is registered as inactive, so it runs only once this effect switches it on, and
  // it stops when locked or reduced becomes true.
  useEffect(() => clock.setActive(!locked && !reduced), [clock, locked, reduced]);

  return (
    <View aria-hidden style={styles.tiles}>
      {TILES.map((tile, index) => (
        <Tile
          cx={width / 2}
          key={tile.icon}
          locked={locked}
          phase={index * 1.7}
          progress={progress}
          reduced={reduced}
          spin={spin}
          tile={tile}
        />
      ))}
    </View>
  );
}

interface TileProps extends Omit<Props, "width"> {
  tile: (typeof TILES)[number];
  phase: number;
  cx: number;
  spin: SharedValue<number>;
}

function Tile({ tile, phase, cx, spin, progress, locked, reduced }: TileProps) {
  const { icon, side, y, count, delay } = tile;
  const arrive = useSharedValue(0);
  // Starts at 1 when mounted locked, so the tile is not seen fading out.
  const gone = useSharedValue(locked ? 1 : 0);
  useEffect(() => {
    // The tiles arrive one after another, the last at 400 + 780 = 1180 ms. A damping ratio below 1
    // lets the spring overshoot its target.
    arrive.set(reduced ? 1 : withDelay(400 + delay, withSpring(1, { duration: 520, dampingRatio: 0.62 })));
    // Stops a spring that is still waiting or running when the tile unmounts or the effect runs
    // again.
    return () => cancelAnimation(arrive);
  }, [arrive, delay, reduced]);
  useEffect(() => {
    if (locked) gone.set(withTiming(1, alwaysEaseOut(reduced ? 120 : 420)));
  }, [gone, locked, reduced]);

  const look = useAnimatedStyle(() => {
    const pushed = progress.get();
    // arrive can pass 1, so the opacity is capped, while the scale is not and shows the bounce. At
    // progress 1 an arrived tile has opacity 0.45, sits 34 further out and neither drifts nor
    // tilts.
    return {
      opacity: Math.min(1, arrive.get()) * (1 - 0.55 * pushed) * (1 - gone.get()),
      transform: [
        { translateX: side * CARD_PUSH * pushed },
        { translateY: Math.sin(3 * spin.get() + phase) * FLOAT * (1 - pushed) },
        { scale: (0.86 + 0.14 * arrive.get()) * (1 - 0.1 * gone.get()) },
        { rotate: `${side * 1.5 * (1 - pushed)}deg` },
      ],
    };
  });
  // Keeps the tile within the width: at a width of 300, cx is 150 and reach is min(114, 104) =
  // 104, so the right tile ends at 150 + 104 + 46 = 300.
  const reach = Math.min(114, cx - CARD_W / 2);
  const place = { left: cx + side * reach - CARD_W / 2, top: y - CARD_H / 2 };
  // Puts the glyph and the badge at the end away from the centre, and the lines on the inner side.
  const outer = side > 0 ? right : left;
  return (
    <Animated.View style={[styles.tile, outer.tile, place, look]}>
      <LinearGradient colors={[colors.tileHues[icon][1], colors.tileBase]} style={styles.glass} />
      <LinearGradient
        colors={colors.tileHues[icon]}
        end={{ x: 1, y: 1 }}
        start={{ x: 0, y: 0 }}
        style={styles.glyph}
      >
        <Icon color="#FFFFFF" size={15} source={icon} />
      </LinearGradient>
      <View style={[styles.lines, outer.lines]}>
        <View style={[styles.line, styles.firstLine]} />
        <View style={[styles.line, styles.secondLine]} />
      </View>
      <View style={[styles.badge, outer.badge]}>
        <AppText allowFontScaling={false} style={styles.count}>
          {count}
        </AppText>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  tiles: { ...StyleSheet.absoluteFill, pointerEvents: "none" },
  tile: {
    ...ownLayer,
    alignItems: "center",
    backgroundColor: colors.tileBase,
    borderColor: colors.tileEdge,
    borderRadius: radius.control,
    borderWidth: 1,
    boxShadow: colors.tileGlow,
    gap: 7,
    height: CARD_H,
    paddingHorizontal: 7,
    position: "absolute",
    width: CARD_W,
  },
  // Dense enough that the ticket's edge does not run through the tile.
  glass: {
    ...StyleSheet.absoluteFill,
    backgroundColor: colors.storyBase,
    borderRadius: radius.control - 1,
    opacity: 0.85,
  },
  glyph: { alignItems: "center", borderRadius: 7, height: 24, justifyContent: "center", width: 24 },
  lines: { flex: 1, gap: 5 },
  line: { borderRadius: 2, height: 4 },
  firstLine: { backgroundColor: "rgba(215,235,255,0.7)", width: "82%" },
  secondLine: { backgroundColor: "rgba(215,235,255,0.36)", width: "56%" },
  badge: {
    backgroundColor: colors.count,
    borderRadius: 10,
    boxShadow: colors.countRing,
    height: 20,
    justifyContent: "center",
    minWidth: 20,
    paddingHorizontal: 4,
    position: "absolute",
    top: -7,
  },
  count: {
    color: "#FFFFFF",
    fontFamily: fontFamilies.bold,
    fontSize: 12,
    lineHeight: 16,
    paddingTop: 2,
    textAlign: "center",
    writingDirection: "ltr",
  },
});

const right = StyleSheet.create({
  tile: { flexDirection: "row-reverse" },
  lines: { alignItems: "flex-end" },
  badge: { right: -7 },
});

const left = StyleSheet.create({
  tile: { flexDirection: "row" },
  lines: { alignItems: "flex-start" },
  badge: { left: -7 },
});
