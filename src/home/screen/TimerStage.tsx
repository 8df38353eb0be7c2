import { Animated, StyleSheet, View } from "react-native";
import { ThemeProvider, useTheme } from "react-native-paper";
import { companionAtmospherePalette } from "@/core/look/companionAtmospherePalette";
import { darkPaperTheme, timerStateColors } from "@/core/look/theme";
import { MAX_TIMER_MINUTES } from "@/core/preferences/timerSettings";
import { useSignal } from "@/core/state/signal";
import { KeepClear } from "@/home/lake/KeepClear";
import { useHome } from "@/home/session/useHome";
import { CycleProgressMap } from "@/home/timer/CycleProgressMap";
import { TimerDial } from "@/home/timer/TimerDial";
import { getTimerPresentation } from "@/timer/engine/timerPresentation";
import { hasSeenTimerDialHint, markTimerDialHintSeen } from "@/timer/session/focusHints";
import { TimerReadout } from "./TimerReadout";
import { useOneTimeHint } from "./useOneTimeHint";
import type { StageLayout } from "./useStageLayout";

const dialHint = { hasSeen: hasSeenTimerDialHint, markSeen: markTimerDialHintSeen };
const companionDialPalette = { ...companionAtmospherePalette, useDarkSurface: true };

/** The dial and the rounds below it: all that is drawn anew with every second. */
export function TimerStage({ layout }: { layout: StageLayout }) {
  const { timer, quiet, records, isFocused, isOpenTimer, reduceMotion } = useHome();
  const theme = useTheme();
  const time = useSignal(timer.time);
  const completions = useSignal(records.completions);
  const [showsHint, hideHint] = useOneTimeHint(dialHint);
  const { runtimeSettings: settings } = timer;
  const { dialProgress, dialValue, completedRounds } = getTimerPresentation(
    time,
    settings,
    MAX_TIMER_MINUTES,
  );
  const isAdjustable = timer.isReady && !timer.isCycleInProgress && !isOpenTimer;
  const onDarkSurface = quiet.isOn && layout.hasCompanion;
  const { dialSize } = layout;
  const isRest = time.phase !== "focus" && !onDarkSurface;
  const rest = timerStateColors.rest[theme.dark ? "dark" : "light"].accentEnd;

  const moveTo = (end: number, start = 0) =>
    quiet.scene.interpolate({ inputRange: [0, 1], outputRange: [start, end] });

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
          activeProgress={dialProgress}
          disabled={!isAdjustable}
          isPaused={time.status === "paused"}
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
          <TimerReadout
            dialSize={dialSize}
            isTablet={layout.isTabletLayout}
            onDarkSurface={onDarkSurface}
            time={time}
          />
        </TimerDial>
      </Animated.View>
      {timer.isCycleInProgress && !isOpenTimer ? (
        <Animated.View
          style={[styles.rounds, { transform: [{ translateY: moveTo(layout.quiet.belowShift) }] }]}
        >
          {/* A companion's scene is dark by day, too. */}
          <ThemeProvider theme={onDarkSurface ? darkPaperTheme : theme}>
            <KeepClear staysInFocus>
              <CycleProgressMap
                completedRounds={completedRounds}
                completionSignal={completions}
                currentRound={time.currentRound}
                focusRoundProgresses={time.focusRoundProgresses}
                longBreakMinutes={settings.longBreakMinutes}
                phase={time.phase}
                phaseProgress={1 - time.remainingSeconds / Math.max(1, time.phaseDurationSeconds)}
                plain
                pulseVisible={isFocused}
                reduceMotionEnabled={reduceMotion}
                remainingSeconds={time.remainingSeconds}
                shortBreakMinutes={settings.shortBreakMinutes}
                status={time.status}
                totalRounds={settings.roundsBeforeLongBreak}
                width={Math.min(layout.width - 48, 320)}
              />
            </KeepClear>
          </ThemeProvider>
        </Animated.View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ stage: { alignItems: "center" }, rounds: { marginTop: 14 } });
