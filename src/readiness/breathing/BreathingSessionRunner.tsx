/*
 * Shows one breathing session: the figure with the cue and countdown inside it, and a card with
 * advice, the cycle and one button below. The course of the session lives in useBreathingSession;
 * this component reads its state and sends back only toggle. Once the status is "completed", a
 * check mark replaces the cue and the card holds the completionAction given by the owner.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space, touchTarget } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import { ExerciseGlassSurface } from "@/readiness/look/exerciseSurfaces";
import { BreathFigure } from "./BreathFigure";
import { breathingStep } from "./breathingExercises";
import { type BreathingSessionOptions, useBreathingSession } from "./useBreathingSession";

const texts = appStrings.breathing.session;

/**
 * Keyed by status. "completed" has no entry, so the lookup belongs in the branch for a session
 * that is not complete.
 */
const CONTROLS = {
  idle: { icon: "play", label: texts.start },
  running: { icon: "pause", label: texts.pause },
  paused: { icon: "play", label: texts.resume },
};

/** Its owner gives it a new key for another exercise or a fresh start. */
export function BreathingSessionRunner({
  completionAction,
  ...options
}: BreathingSessionOptions & { completionAction: ReactNode }) {
  // completionAction was split off above because it is only for display; the remaining options go
  // to the hook as they came.
  const { exercise } = options;
  const { state, toggle } = useBreathingSession(options);
  const { status, cycle, stepIndex, secondsRemaining } = state;
  const step = breathingStep(exercise, stepIndex);
  const { title } = exerciseColors(useTheme().dark);
  const { width, height } = useResponsiveLayout();
  const isComplete = status === "completed";
  // The figure takes the smaller of the free width and height, within 170 to 460. A window of 390
  // by 800 gives min(358, 460) = 358 during the session and min(358, 330) = 330 at the end, when
  // more height is left for the card. At a height of 480 the result would be 140, so the lower
  // bound of 170 applies.
  const size = clamp(Math.min(width - 32, height - (isComplete ? 470 : 340)), 170, 460);
  // Where some step has an instruction, all have one, so the card keeps its height.
  const advice = step.instruction ?? exercise.hint;

  // The step label is a live region and the seconds are not, so a screen reader announces a new
  // step without reading out the countdown. The limited font scaling helps both texts stay inside
  // the circle. Before the start, the ready text stands in place of the label and no seconds
  // appear.
  return (
    <View style={styles.scene}>
      <View style={styles.middle}>
        <BreathFigure exercise={exercise} session={state} size={size}>
          {isComplete ? (
            <Icon color={title} size={size / 5} source="check" />
          ) : (
            <>
              <AppText
                aria-live="polite"
                maxFontSizeMultiplier={1.3}
                style={[styles.label, { color: title }]}
                variant="titleLarge"
              >
                {status === "idle" ? texts.ready : step.label}
              </AppText>
              {status === "idle" ? null : (
                <AppText maxFontSizeMultiplier={1.3} style={[styles.count, { color: title }]}>
                  {secondsRemaining}
                </AppText>
              )}
            </>
          )}
        </BreathFigure>
      </View>
      <ExerciseGlassSurface style={styles.card}>
        {isComplete ? (
          <>
            <AppText aria-live="polite" style={[styles.label, { color: title }]} variant="titleMedium">
              {texts.complete}
            </AppText>
            {completionAction}
          </>
        ) : (
          <>
            {advice ? (
              <AppText style={[styles.line, { color: title }]} variant="titleMedium">
                {advice}
              </AppText>
            ) : null}
            <AppText style={[styles.line, { color: title }]} variant="bodyMedium">
              {texts.cycle(cycle, exercise.cycles)}
            </AppText>
            <AppButton
              accessibilityLabel={CONTROLS[status].label}
              contentStyle={styles.button}
              icon={CONTROLS[status].icon}
              mode="contained"
              onPress={toggle}
            >
              {CONTROLS[status].label}
            </AppButton>
          </>
        )}
      </ExerciseGlassSurface>
    </View>
  );
}

/**
 * The scene and its middle part both grow, so spare height goes to the figure and the card stays
 * at the bottom.
 */
const styles = StyleSheet.create({
  scene: { flexGrow: 1, gap: space.xs },
  middle: { alignItems: "center", flexGrow: 1, justifyContent: "center" },
  label: { fontFamily: fontFamilies.bold, textAlign: "center" },
  count: { fontFamily: fontFamilies.timer, fontSize: 52, lineHeight: 60, textAlign: "center" },
  card: { alignSelf: "center", gap: space.xs, maxWidth: 440, padding: space.md, width: "100%" },
  line: { textAlign: "center" },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
});
