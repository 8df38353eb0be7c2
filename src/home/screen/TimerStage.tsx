/*
 * Lays out the dial with its readout and, during a cycle with fixed rounds, the map of rounds
 * below it. The dial is an input before a cycle and a display during it, and its progress reaches
 * it by a different way in each case. When the quiet focus begins, the single value quiet.scene
 * moves and shrinks the dial and shifts the rounds, so they travel together.
 */
import { Animated, StyleSheet, View } from "react-native";
import { ThemeProvider, useTheme } from "react-native-paper";
import { useEased } from "@/companion/portrait/motions";
import { companionAtmospherePalette, companionAtmosphereTheme } from "@/core/look/companionAtmospherePalette";
import { motion, timerStateColors } from "@/core/look/theme";
import { MAX_TIMER_MINUTES } from "@/core/preferences/timerSettings";
import { useSignal } from "@/core/state/signal";
import { KeepClear } from "@/home/lake/KeepClear";
import { useHome } from "@/home/session/useHome";
import { CycleProgressMap } from "@/home/timer/CycleProgressMap";
import { TimerDial } from "@/home/timer/TimerDial";
import { hasSeenTimerDialHint, markTimerDialHintSeen } from "@/timer/session/focusHints";
import { TimerReadout } from "./TimerReadout";
import { useOneTimeHint } from "./useOneTimeHint";
import type { StageLayout } from "./useStageLayout";
import { useShownTime, useTimerPresentation, useTimerPresentationSignal } from "./useTimerPresentation";

/**
 * Kept outside the component, so the hint hook gets the same object on each render.
 */
const dialHint = { hasSeen: hasSeenTimerDialHint, markSeen: markTimerDialHintSeen };
const companionDialPalette = { ...companionAtmospherePalette, useDarkSurface: true };

/** The dial and the rounds below it. */
export function TimerStage({ layout }: { layout: StageLayout }) {
  const { timer, quiet, potScene, isFocused, isOpenTimer, reduceMotion } = useHome();
  const theme = useTheme();
  const [showsHint, hideHint] = useOneTimeHint(dialHint);
  // A length can be chosen just before a cycle; an open timer has none to choose.
  const isAdjustable = timer.isReady && !timer.isCycleInProgress && !isOpenTimer;
  const dialValue = useTimerPresentation("dialValue");
  const dialProgress = useTimerPresentationSignal("dialProgress");
  // While the dial cannot be set, the selector gives a constant 0, so a ticking clock does not
  // redraw this stage. The dial then follows the signal itself through its followed prop.
  const chosenProgress = useSignal(dialProgress, (progress) => (isAdjustable ? progress : 0));
  const onDarkSurface = quiet.isOn && layout.hasCompanion;
  const { dialSize } = layout;
  // On the dark surface the companion's palette colours the dial, so the accent for breaks is left
  // out there.
  const isRest = timer.phase !== "focus" && !onDarkSurface;
  const rest = timerStateColors.rest[theme.dark ? "dark" : "light"].accentEnd;

  // They make room for Wyla's words, as the intention does.
  const areRoundsCovered = useSignal(potScene.coversRounds);
  const roundsPresence = useEased(Number(!areRoundsCovered), reduceMotion ? 0 : motion.quick);

  // Ties a measure to the scene's progress. The scale runs from 1, the shifts from 0: with an end
  // of 0.8 the scale is 0.9 halfway, and with an end of -40 the shift is -20.
  const moveTo = (end: number, start = 0) =>
    quiet.scene.interpolate({ inputRange: [0, 1], outputRange: [start, end] });

  // The negative margin draws the rounds up into the empty strip under the dial. The shift is
  // listed before the scale, so the scale does not shorten it.
  return (
    <View style={[styles.stage, { paddingBottom: layout.gaps.below, paddingTop: layout.gaps.above }]}>
      <Animated.View
        style={{
          marginBottom: -layout.emptyBottom,
          transform: [
            { translateY: moveTo(layout.quiet.dialShift) },
            { scale: moveTo(layout.quiet.scale, 1) },
          ],
        }}
      >
        <TimerDial
          accentOverride={isRest ? { start: rest, end: rest } : undefined}
          activeProgress={chosenProgress}
          disabled={!isAdjustable}
          followed={isAdjustable ? undefined : dialProgress}
          isPaused={timer.status === "paused"}
          isQuietPresentation={quiet.isOn}
          isScreenVisible={isFocused}
          maxMinutes={MAX_TIMER_MINUTES}
          onChange={timer.selectFocusMinutes}
          onUserDragComplete={hideHint}
          paletteOverride={onDarkSurface ? companionDialPalette : undefined}
          reduceMotionEnabled={reduceMotion}
          showFirstUseHint={showsHint && isFocused}
          size={dialSize}
          value={dialValue}
        >
          <TimerReadout dialSize={dialSize} isTablet={layout.isTabletLayout} onDarkSurface={onDarkSurface} />
        </TimerDial>
      </Animated.View>
      {timer.isCycleInProgress && !isOpenTimer ? (
        <Animated.View
          style={[
            styles.rounds,
            { opacity: roundsPresence, transform: [{ translateY: moveTo(layout.quiet.belowShift) }] },
          ]}
        >
          {/* A companion's scene is dark by day, too. */}
          <ThemeProvider theme={onDarkSurface ? companionAtmosphereTheme : theme}>
            <KeepClear staysInFocus>
              <Rounds width={Math.min(layout.width - 48, 320)} />
            </KeepClear>
          </ThemeProvider>
        </Animated.View>
      ) : null}
    </View>
  );
}

/** Only a screen reader is told of the time, in whole minutes and percent, so the seconds draw nothing here. */
function Rounds({ width }: { width: number }) {
  // Rounds the time before it reaches the map, so that most ticks change nothing.
  const { timer, records, isFocused, reduceMotion } = useHome();
  const { runtimeSettings: settings, phase, phaseDurationSeconds } = timer;
  const time = useShownTime();
  // Rounded up: 1499 seconds count as 25 minutes and reach the map as 1500 seconds, and the value
  // reaches 0 when the time is over.
  const minutesLeft = useSignal(time, ({ remainingSeconds }) => Math.ceil(remainingSeconds / 60));
  // In a phase of 1500 seconds this changes every 15 seconds. With 1499 left it is still 100, so
  // the progress is 0; with 750 left it is 50, so the progress is 0.5. The lower limit of 1
  // prevents a division by zero for a phase without length.
  const percentLeft = useSignal(time, ({ remainingSeconds }) =>
    Math.ceil((100 * remainingSeconds) / Math.max(1, phaseDurationSeconds)),
  );
  // The hooks among the props run on each render, as the map is returned without a condition; they
  // must not be moved behind one.
  return (
    <CycleProgressMap
      completedRounds={useTimerPresentation("completedRounds")}
      completionSignal={useSignal(records.completions)}
      currentRound={timer.currentRound}
      focusRoundProgresses={timer.focusRoundProgresses}
      longBreakMinutes={settings.longBreakMinutes}
      phase={phase}
      phaseProgress={1 - percentLeft / 100}
      plain
      pulseVisible={isFocused}
      reduceMotionEnabled={reduceMotion}
      remainingSeconds={minutesLeft * 60}
      shortBreakMinutes={settings.shortBreakMinutes}
      status={timer.status}
      totalRounds={settings.roundsBeforeLongBreak}
      width={width}
    />
  );
}

const styles = StyleSheet.create({ stage: { alignItems: "center" }, rounds: { marginTop: 14 } });
