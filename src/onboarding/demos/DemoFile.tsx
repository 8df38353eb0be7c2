/*
 * Shows a file that can be dragged or tapped into the zone. The finger's movement is handled in
 * worklets that write straight to the demo's shared values, and the styles here and in the zone
 * follow those values without a render. A release inside the zone and a tap end in the same drop
 * call; another release springs the file home. Once the file is on its way, the demo's sent value
 * fades and shrinks it.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { Icon } from "react-native-paper";
import Animated, { useAnimatedStyle, useSharedValue, withSpring, withTiming } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import type { CardDemo } from "./cardDemo";
import { cardDemoDropHits, type CardDemoLayout } from "./cardDemoModel";
import { useFingerDrag } from "./useFingerDrag";
import { useNudge } from "./useNudge";

/**
 * The zone's texts are renamed because drop is also the name of the demo's action below.
 */
const { file, drop: zone } = appStrings.onboarding.cards;
/** Less than the scroller round it needs, so that the file gets the finger first. */
const DRAG_SLOP = 5;

interface Props {
  demo: CardDemo;
  layout: CardDemoLayout;
  /**
   * Turns on dragging, tapping and nudging together. The file stays mounted for a while after this
   * becomes false, so that it can be seen leaving.
   */
  isWaiting: boolean;
  reduced: boolean;
}

/** The file that is dragged into the zone above it, or sent there by a tap. */
export function DemoFile({ demo, layout, isWaiting, reduced }: Props) {
  const { drop } = demo;
  const { dragX, dragY, lift, over, sent } = demo.values;
  const nudge = useNudge(isWaiting && !reduced);
  // The last hit result. It lets move act on a crossing of the zone's edge instead of on each
  // movement.
  const hovering = useSharedValue(false);

  const pan = useFingerDrag({
    start: () => {
      "worklet";
      lift.set(withTiming(1, { duration: 140 }));
      // Haptics are called on the React Native thread, while this callback runs as a worklet on
      // the UI thread.
      scheduleOnRN(selectionFeedback);
    },
    move: (dx, dy) => {
      "worklet";
      dragX.set(dx);
      dragY.set(dy);
      const hits = cardDemoDropHits(layout, dx, dy);
      // The position is already set above, so the file keeps following the finger. Without this
      // return each movement would restart the 140 ms glow and, inside the zone, buzz again.
      if (hits === hovering.get()) return;
      hovering.set(hits);
      over.set(withTiming(hits ? 1 : 0, { duration: 140 }));
      if (hits) scheduleOnRN(selectionFeedback);
    },
    release: ({ dx, dy, vx, vy, isComplete }) => {
      "worklet";
      // Where the finger ends decides, not hovering. A gesture that was cut short goes home even
      // from inside the zone. On a hit the drag values are left as they are, so the file does not
      // jump back before drop takes over.
      if (isComplete && cardDemoDropHits(layout, dx, dy)) return scheduleOnRN(drop);
      // Must be cleared, or the next drag into the zone would look like no change and light
      // nothing up.
      hovering.set(false);
      lift.set(withTiming(0, { duration: 160 }));
      over.set(withTiming(0, { duration: 160 }));
      // The spring takes over the finger's speed, so a thrown file slows down smoothly. A damping
      // ratio below 1 lets it swing slightly past its place.
      dragX.set(withSpring(0, { duration: 420, dampingRatio: 0.78, velocity: vx }));
      dragY.set(withSpring(0, { duration: 420, dampingRatio: 0.78, velocity: vy }));
    },
  })
    .minDistance(DRAG_SLOP)
    .enabled(isWaiting);

  // A held file is 1.05 of its size, and a fully sent one that is no longer held 0.6. The two
  // factors multiply, so a file sent while lifted shrinks without a jump.
  const look = useAnimatedStyle(() => ({
    opacity: 1 - sent.get(),
    transform: [
      { translateX: dragX.get() },
      // A file that is held does not hop.
      { translateY: dragY.get() - nudge.get() * (1 - lift.get()) },
      { scale: (1 + 0.05 * lift.get()) * (1 - 0.4 * sent.get()) },
    ],
  }));
  const outline = useAnimatedStyle(() => ({ opacity: lift.get() }));
  const { width, fileWidth, fileTop, fileHeight } = layout;
  // Centred in the scene: a width of 340 and a file of 260 leave 40 at the left.
  const place = { height: fileHeight, left: (width - fileWidth) / 2, top: fileTop, width: fileWidth };

  return (
    <GestureDetector gesture={pan}>
      <Animated.View style={[styles.place, place, look]}>
        <Pressable
          accessibilityHint={zone.title}
          aria-label={`${file.name}. ${file.details}`}
          disabled={!isWaiting}
          onPress={drop}
          role="button"
          style={styles.file}
        >
          <View style={styles.tile}>
            <Icon color={colors.gold} size={22} source="file-document-outline" />
          </View>
          <View style={styles.lines}>
            <AppText maxFontSizeMultiplier={1.5} numberOfLines={1} style={styles.name}>
              {file.name}
            </AppText>
            <AppText maxFontSizeMultiplier={1.5} numberOfLines={1} style={styles.details}>
              {file.details}
            </AppText>
          </View>
          <Icon color={colors.inkDim} size={22} source="drag-vertical" />
        </Pressable>
        <Animated.View style={[styles.outline, outline]} />
      </Animated.View>
    </GestureDetector>
  );
}

/**
 * outline lies over the button, so it has to let touches through.
 */
const styles = StyleSheet.create({
  place: { position: "absolute" },
  file: {
    alignItems: "center",
    // The card's colour, but solid: the zone's words would show through a file held over them.
    backgroundColor: "#12211D",
    borderColor: colors.pillBorder,
    borderRadius: radius.row,
    borderWidth: 1,
    boxShadow: `${colors.glassHighlight}, 0 8px 20px rgba(0,0,0,0.35)`,
    flex: 1,
    flexDirection: "row-reverse",
    gap: 10,
    paddingHorizontal: 10,
  },
  tile: {
    alignItems: "center",
    backgroundColor: colors.goldSoft,
    borderRadius: 11,
    height: 38,
    justifyContent: "center",
    width: 38,
  },
  lines: { flex: 1 },
  name: { color: colors.ink, fontFamily: fontFamilies.bold, fontSize: 15, lineHeight: 22 },
  details: { color: colors.inkQuiet, fontSize: 12, lineHeight: 18 },
  outline: {
    ...StyleSheet.absoluteFill,
    borderColor: colors.goldEdge,
    borderRadius: radius.row,
    borderWidth: 1,
    boxShadow: colors.goldGlow,
    pointerEvents: "none",
  },
});
