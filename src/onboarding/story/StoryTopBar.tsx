/*
 * Draws the progress of the story and, under it, the mute button and an optional restore link. The
 * beat alone decides which segments are filled, and each segment animates its own change. Screen
 * readers get the row of segments as a single image with a spoken position.
 */
import { useEffect } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { easeOut } from "@/onboarding/look/easeOut";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { SceneMuteButton } from "@/onboarding/look/SceneIconButton";
import { SceneLink } from "@/onboarding/look/SceneLink";
import { STORY_BEAT_COUNT } from "./storyModel";

const texts = appStrings.onboarding;

interface Props {
  beat: number;
  muted: boolean;
  onToggleMuted(): void;
  /**
   * Without it the link is left out, and the mute button stands alone.
   */
  onRestore?(): void;
}

/** Between its controls a touch goes through to the story. */
export function StoryTopBar({ beat, muted, onToggleMuted, onRestore }: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { top: top + space.xs }]}>
      <View
        accessible
        aria-label={texts.story.moment(beat + 1, STORY_BEAT_COUNT)}
        role="img"
        style={styles.progress}
      >
        {Array.from({ length: STORY_BEAT_COUNT }, (_, index) => (
          <Segment filled={index <= beat} key={index} />
        ))}
      </View>
      <View style={styles.controls}>
        <SceneMuteButton muted={muted} onPress={onToggleMuted} />
        {onRestore ? <SceneLink label={texts.goals.restore} onPress={onRestore} /> : null}
      </View>
    </View>
  );
}

function Segment({ filled }: { filled: boolean }) {
  // Starts at its target, so a story opened at its last beat shows full segments at once; later
  // changes run over 420 ms.
  const fill = useSharedValue(filled ? 1 : 0);
  useEffect(() => fill.set(withTiming(filled ? 1 : 0, easeOut(420))), [fill, filled]);
  const look = useAnimatedStyle(() => ({ transform: [{ scaleX: fill.get() }] }));
  return (
    <View style={styles.segment}>
      <Animated.View style={[styles.fill, look]} />
    </View>
  );
}

/**
 * `row-reverse` and the fill's right-hand `transformOrigin` belong together: in a left-to-right
 * layout the first segment stands at the right and each grows from there.
 */
const styles = StyleSheet.create({
  bar: { left: space.gutter, pointerEvents: "box-none", position: "absolute", right: space.gutter },
  progress: { flexDirection: "row-reverse", gap: space.xs, paddingTop: space.xs },
  segment: { backgroundColor: colors.segmentTrack, borderRadius: radius.pill, flex: 1, height: 3 },
  fill: { backgroundColor: colors.ink, borderRadius: radius.pill, flex: 1, transformOrigin: "right" },
  controls: {
    alignItems: "center",
    flexDirection: "row",
    justifyContent: "space-between",
    // The icon and the words, not their targets, stand under the ends of the progress.
    marginLeft: -space.sm,
    marginRight: -space.md,
    pointerEvents: "box-none",
  },
});
