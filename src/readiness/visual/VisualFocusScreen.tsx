/*
 * Builds the whole screen of the visual exercise, from the dark background to the end card.
 * useVisualMinute gives the phase, the time and the touch handlers, useLensMotion turns the phase
 * into shared animation values, and the drawing parts read both. The place of the lens is measured
 * on layout, and the tunnel behind the screen is aligned with it, so the content is presented only
 * after that measurement. Once the minute is complete or interrupted, a card takes the place of
 * lens and controls.
 */
import { StatusBar } from "expo-status-bar";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { AppButton } from "@/core/kit/AppButton";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { ExerciseFinishAction } from "@/readiness/finish/ExerciseFinishAction";
import { nightRoomColors as night, visualFocusColors } from "@/readiness/look/exerciseColors";
import { ExerciseScreenBackground } from "@/readiness/look/exerciseSurfaces";
import {
  ExerciseEntrySurface,
  useExerciseAudioEntryReady,
  useExerciseEntryReady,
} from "@/readiness/room/ExerciseEntrySurface";
import { ExerciseIntroCompanion } from "@/readiness/room/ExerciseIntroCompanion";
import { GuidanceNotices } from "@/readiness/room/GuidanceNotices";
import { NightRoom } from "@/readiness/room/NightRoom";
import { RoomButton, RoomCard } from "@/readiness/room/RoomCard";
import { RoomHeader } from "@/readiness/room/RoomHeader";
import { DriftingLights } from "./DriftingLights";
import { FocusLens } from "./FocusLens";
import { LENS_CANVAS } from "./lensGeometry";
import { TunnelVignette } from "./TunnelVignette";
import { useLensMotion } from "./useLensMotion";
import { useVisualMinute } from "./useVisualMinute";
import { VISUAL_FOCUS_DURATION_MS, VISUAL_FOCUS_INTENTION_MS } from "./visualFocus";
import { VisualFocusControls } from "./VisualFocusControls";

const shared = appStrings.mentalExercises;
const texts = shared.visualFocus;

/** One minute on one point, for as long as nobody touches the screen. Nothing of it is recorded. */
export function VisualFocusScreen() {
  return (
    <NightRoom>
      <VisualFocusRoom />
    </NightRoom>
  );
}

function VisualFocusRoom() {
  const minute = useVisualMinute();
  const { state, elapsedMs, immersive, focused, intention, guidance } = minute;
  const { phase } = state;
  // Both endings leave the exercise, and the card tells them apart. A paused minute is not over
  // and keeps its lens.
  const isOver = phase === "complete" || phase === "interrupted";
  const reduceMotion = useReduceMotion();
  const motion = useLensMotion(state, reduceMotion);
  // Null until the first layout. The end card does not reset it, so after a restart the tunnel is
  // drawn at once from the last measurement.
  const [zone, setZone] = useState<{ y: number; width: number; height: number } | null>(null);
  // Waits for the audio's preparation and for the zone. Without the zone the first frame would
  // show the lens with no tunnel behind it.
  const isPresented = useExerciseEntryReady(
    useExerciseAudioEntryReady(guidance.preparationState) && zone !== null,
  );
  const { width, height } = useResponsiveLayout();
  const insets = useSafeAreaInsets();
  // The largest of the three, not their sum, since they cover the same strip. A bottom inset of 34
  // and a tab inset of 80 give 80, if space.md is smaller.
  const paddingBottom = Math.max(space.md, insets.bottom, useTabContentInset());

  // The tunnel is laid out over the whole screen but centred on the zone, whose y counts from
  // below the top inset. Its far value reaches to the farther end of the screen: with a width of
  // 400, a height of 800 and a zone of 400 at y 100, it is the hypotenuse of 200 and 300 + 200,
  // about 539. The drifting lights stay within the zone, so for them half its diagonal is enough;
  // a zone of 300 by 400 gives 250.
  return (
    <ExerciseScreenBackground>
      {focused ? <StatusBar animated hidden /> : null}
      <View style={styles.night} />
      <ExerciseEntrySurface visible={isPresented}>
        {zone && !isOver ? (
          // Behind the whole screen, not the zone alone, whose border would show.
          <View style={styles.whole}>
            <View style={{ height: zone.height, top: insets.top + zone.y }}>
              <TunnelVignette
                far={Math.hypot(width / 2, Math.max(zone.y, height - zone.y - zone.height) + zone.height / 2)}
                progress={motion.progress}
              />
            </View>
          </View>
        ) : null}
        <SafeAreaFrame {...minute.touches} edges={["top", "left", "right"]} style={styles.fill}>
          <KeyboardAwareScrollView
            bounces={false}
            contentContainerStyle={[styles.content, { paddingBottom }]}
            showsVerticalScrollIndicator={false}
          >
            <RoomHeader guidance={guidance} size="inline" title={shared.items.visualFocus.title} />
            <GuidanceNotices lowVolume={guidance.lowVolume} playbackFailed={guidance.playbackFailed} />
            {isOver ? (
              <View style={styles.card}>
                <EndCard isComplete={phase === "complete"} onRestart={minute.restart} />
              </View>
            ) : (
              <>
                <View onLayout={({ nativeEvent }) => setZone(nativeEvent.layout)} style={styles.zone}>
                  {zone && immersive && !reduceMotion ? (
                    <DriftingLights
                      far={Math.hypot(zone.width, zone.height) / 2}
                      progress={motion.progress}
                    />
                  ) : null}
                  <FocusLens
                    intention={
                      intention
                        ? { text: intention, revealed: immersive && elapsedMs >= VISUAL_FOCUS_INTENTION_MS }
                        : null
                    }
                    motion={motion}
                    passed={immersive ? elapsedMs / VISUAL_FOCUS_DURATION_MS : null}
                    pulseEnabled={immersive}
                    reduceMotion={reduceMotion}
                  />
                </View>
                <VisualFocusControls minute={minute} />
              </>
            )}
          </KeyboardAwareScrollView>
        </SafeAreaFrame>
      </ExerciseEntrySurface>
      <ExerciseIntroCompanion
        available={isPresented && phase === "ready" && !minute.isRoundRunning}
        cue="introVisualFocus"
      />
    </ExerciseScreenBackground>
  );
}

/**
 * Either ending offers a new round through the same onRestart. Only a completed minute also offers
 * the finish action; an interrupted one has the retry alone.
 */
function EndCard({ isComplete, onRestart }: { isComplete: boolean; onRestart(): void }) {
  if (!isComplete)
    return (
      <RoomCard body={texts.interruptedBody} title={texts.interruptedTitle}>
        <RoomButton icon="refresh" label={texts.retry} onPress={onRestart} />
      </RoomCard>
    );
  return (
    <RoomCard body={texts.scoreHint} title={texts.score}>
      <KeyboardRevealGroup>
        <ExerciseFinishAction label={texts.startFocus} tone="night" />
      </KeyboardRevealGroup>
      <AppButton onPress={onRestart} textColor={night.secondary}>
        {texts.again}
      </AppButton>
    </RoomCard>
  );
}

/**
 * The background layers take no touches, so these reach the frame that carries the handlers of the
 * minute. The zone grows with the free space but is never lower than the lens canvas; on a small
 * window the content scrolls instead of cutting the lens.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  night: {
    backgroundColor: visualFocusColors.background,
    inset: 0,
    pointerEvents: "none",
    position: "absolute",
  },
  whole: { inset: 0, overflow: "hidden", pointerEvents: "none", position: "absolute" },
  content: { flexGrow: 1 },
  zone: { alignItems: "center", flexGrow: 1, justifyContent: "center", minHeight: LENS_CANVAS },
  card: {
    alignSelf: "center",
    flexGrow: 1,
    justifyContent: "center",
    maxWidth: 480,
    padding: space.gutter,
    width: "100%",
  },
});
