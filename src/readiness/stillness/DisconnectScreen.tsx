/*
 * Runs the exercise of putting the phone away, in a dark room with an orb stage. useStillness
 * holds phase, time and guidance; the room turns them into layout, showing the overlay before and
 * after a run and a progress line during it. Measured sizes flow from the layout callbacks into
 * state and on to the stage, so it can draw around what covers it. Touches during a run become a
 * ripple and leave the exercise alone.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { useAnimatedStyle, withTiming } from "react-native-reanimated";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { KeyboardAvoidingArea } from "@/core/keyboard/KeyboardAvoidingArea";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { useTouchWatcher } from "@/platform/view/useTouchWatcher";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { ExerciseScreenBackground } from "@/readiness/look/exerciseSurfaces";
import {
  ExerciseEntrySurface,
  useExerciseAudioEntryReady,
  useExerciseEntryReady,
} from "@/readiness/room/ExerciseEntrySurface";
import { ExerciseIntroCompanion } from "@/readiness/room/ExerciseIntroCompanion";
import { GuidanceNotices, GuidanceSaveFailure } from "@/readiness/room/GuidanceNotices";
import { NightRoom } from "@/readiness/room/NightRoom";
import { RoomHeader } from "@/readiness/room/RoomHeader";
import { RIPPLE_MS } from "./StillnessOrb";
import { StillnessOverlay } from "./StillnessOverlay";
import { StillnessProgress } from "./StillnessProgress";
import { StillnessStage } from "./StillnessStage";
import { useStillness } from "./useStillness";

const texts = appStrings.mentalExercises;
const EDGE = 18;

/** One, three or five minutes without the phone. Nothing of it is recorded. */
export function DisconnectScreen() {
  return (
    <NightRoom>
      <DisconnectRoom />
    </NightRoom>
  );
}

function DisconnectRoom() {
  const stillness = useStillness();
  // `isUnderWay` and `phase` are asked separately: the overlay needs the first to be false, the
  // progress line needs the phase "running". A moment that is under way but not running shows
  // neither.
  const { phase, durationSeconds, elapsedSeconds, guidance, isUnderWay } = stillness;
  const isRunning = phase === "running";
  // Slow audio delays the reveal for a moment at most. The one answer serves both the surface and
  // the companion, so the introduction cannot begin before the room may show.
  const isRevealed = useExerciseEntryReady(useExerciseAudioEntryReady(guidance.preparationState));

  // A touch breaks nothing off: the water only shows that it was felt.
  const [touchedAt, setTouchedAt] = useState<number | null>(null);
  // Releases are ignored, and the time stamp makes a later touch a new value, which restarts the
  // effect below.
  const touches = useTouchWatcher(isRunning, (active) => active && setTouchedAt(Date.now()));
  // The cleanup drops the timer of the previous touch, so the ripple lasts RIPPLE_MS from the
  // latest one. Without it, an older timer would end a newer ripple early.
  useEffect(() => {
    if (touchedAt === null) return;
    // The third argument is what `setTouchedAt` receives, so the timer sets the touch back to
    // null.
    const timer = setTimeout(setTouchedAt, RIPPLE_MS, null);
    return () => clearTimeout(timer);
  }, [touchedAt]);

  const { contentMaxWidth } = useResponsiveLayout();
  const inset = useTabContentInset();
  // With an inset of 80 the overlay keeps 80 below it, but 18 while the keyboard is up, as the
  // keyboard then takes that place.
  const bottom = useKeyboardVisible() ? EDGE : Math.max(EDGE, inset);
  // The frame leaves out the bottom edge, so it is added here: a safe area of 34 gives 34 + 36 =
  // 70.
  const lineBottom = useSafeAreaInsets().bottom + 2 * EDGE;
  // Zero until the first layout; the stage is not drawn before its height is known.
  const [stage, setStage] = useState({ width: 0, height: 0 });
  // Counted from the bottom of the shortened stage, not of the screen. With a view 600 high and
  // `lineBottom` 70, the stage gets 530, and an overlay of 300 covers 230 of it. The last value
  // stays when the overlay goes.
  const [covered, setCovered] = useState(0);
  // The room darkens slowly over four seconds when a run starts and brightens again in under one
  // when it ends.
  const dim = useAnimatedStyle(() => ({
    opacity: withTiming(isRunning ? 0.96 : 0.62, { duration: isRunning ? 4000 : 900 }),
  }));

  // The touch handlers sit on the frame, so touches on header and stage are both felt. For the
  // progress line, 45 of 180 seconds give 0.25, while `anchorProgress` 0 and `remainingMs` 180000
  // describe the whole run from its start.
  return (
    <ExerciseScreenBackground>
      <Animated.View style={[styles.dim, dim]} />
      <ExerciseEntrySurface visible={isRevealed}>
        <SafeAreaFrame {...touches} edges={["top", "left", "right"]} style={styles.fill}>
          <KeyboardAvoidingArea style={[styles.column, { maxWidth: contentMaxWidth }]}>
            <RoomHeader guidance={guidance} title={texts.items.disconnect.title} />
            <GuidanceNotices lowVolume={guidance.lowVolume} playbackFailed={guidance.playbackFailed} />
            <View onLayout={({ nativeEvent }) => setStage(nativeEvent.layout)} style={styles.stage}>
              {stage.height > 0 ? (
                <StillnessStage
                  covered={covered}
                  height={stage.height - lineBottom}
                  isRippled={touchedAt !== null}
                  stillness={stillness}
                  width={stage.width}
                />
              ) : null}
              {isUnderWay ? null : (
                <View
                  onLayout={({ nativeEvent }) => setCovered(nativeEvent.layout.height - lineBottom)}
                  style={[styles.overlay, { paddingBottom: bottom }]}
                >
                  <StillnessOverlay {...stillness} />
                  <GuidanceSaveFailure guidance={guidance} />
                </View>
              )}
              {isRunning ? (
                <View style={[styles.line, { paddingBottom: lineBottom }]}>
                  <GuidanceSaveFailure guidance={guidance} />
                  <StillnessProgress
                    anchorProgress={0}
                    progress={elapsedSeconds / durationSeconds}
                    remainingMs={durationSeconds * 1000}
                  />
                </View>
              ) : null}
            </View>
          </KeyboardAvoidingArea>
        </SafeAreaFrame>
      </ExerciseEntrySurface>
      <ExerciseIntroCompanion
        available={isRevealed && phase === "setup" && !isUnderWay}
        cue="introDisconnect"
      />
    </ExerciseScreenBackground>
  );
}

/**
 * `dim` lies over the background and behind the room's content, and lets touches through.
 * `overlay` may shrink, so it stays within the stage when the keyboard takes height away.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  dim: { backgroundColor: night.top, inset: 0, pointerEvents: "none", position: "absolute" },
  column: { alignSelf: "center", flex: 1, width: "100%" },
  stage: { flex: 1, justifyContent: "flex-end" },
  overlay: { flexShrink: 1, gap: space.sm, paddingHorizontal: EDGE },
  line: { paddingHorizontal: 2 * EDGE },
});
