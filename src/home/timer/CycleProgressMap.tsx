/*
 * Draws the focus cycle as a row of numbered stations with a caption beneath, and offers the whole
 * to screen readers as a single progress bar. The incoming state is clamped and passed through
 * `useCycleChange`, whose `drawn` snapshot then decides stations, caption and spoken label alike,
 * so these agree with each other. The settling and the completion flash follow the incoming props
 * instead. Motion is computed by the hooks of `cycleMotions` and handed down as styles or animated
 * values, while the small components below turn a station into colours and shapes.
 */
import { Animated, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, sceneTextHalo } from "@/core/look/colorSets";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { fontFamilies, timerStateColors } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import type { MovingStyle } from "@/platform/view/endlessMotion";
import {
  useCompletionFlash,
  useCycleChange,
  useCycleSettle,
  useRestPulse,
  useRingPulse,
} from "./cycleMotions";
import {
  clampProgress,
  type CyclePlan,
  type CycleSnapshot,
  getCycleProgress,
  getRhythm,
  getShortRhythm,
  getStation,
  type Station,
} from "./cycleStations";

/**
 * Width of one station's place and height of the track. `Ring` also compares its size with this
 * value to choose its border.
 */
const SLOT = 30;
/**
 * A connector starts at `max` and may be squeezed down to `min` when the map is given little
 * width.
 */
const CONNECTOR = { min: 10, max: 26 };

/**
 * A null means that the colour comes from the current theme; `useStationColors` fills it in.
 */
const stationColors = {
  light: {
    primary: "#285F4A",
    current: "#FFFFFF",
    partial: "rgba(40,95,74,0.32)",
    future: "#285F4A",
    futureFill: "rgba(255,255,255,0.55)",
    check: "#FFFFFF",
  },
  dark: {
    primary: null,
    current: "#15231D",
    partial: null,
    future: "rgba(210,232,221,0.48)",
    futureFill: "transparent",
    check: "#073829",
  },
} as const;

interface Props extends CycleSnapshot, CyclePlan {
  remainingSeconds: number;
  /** Changes with every round that has just been completed; 0 for none. */
  completionSignal: number;
  width: number;
  plain?: boolean;
  pulseVisible?: boolean;
  reduceMotionEnabled: boolean;
}

/** Where the user stands in the cycle: a station for each round, from right to left. */
export function CycleProgressMap({
  totalRounds,
  shortBreakMinutes,
  longBreakMinutes,
  remainingSeconds,
  completionSignal,
  width,
  plain = false,
  pulseVisible = true,
  reduceMotionEnabled,
  ...state
}: Props) {
  const { colors, dark } = useTheme();
  const powerSaving = usePowerSaving();
  const { isTabletLayout } = useResponsiveLayout();
  const { completedRounds, currentRound, focusRoundProgresses, phase, phaseProgress, status } = state;
  // Built field by field so that the progress is clamped before any motion or station is derived
  // from it.
  const current: CycleSnapshot = {
    completedRounds,
    currentRound,
    focusRoundProgresses,
    phase,
    phaseProgress: clampProgress(phaseProgress),
    status,
  };
  const { opacity, drawn } = useCycleChange(current, reduceMotionEnabled);
  const isRunning = drawn.status === "running";
  // Stops the movement only: while the cycle runs, the ring and the rest bar's second layer stay
  // on screen, at rest, under reduced motion or power saving.
  const isPulsing = isRunning && pulseVisible && !reduceMotionEnabled && !powerSaving;
  // The key changes with the phase or the round, for example from "focus:2" to "shortBreak:2", and
  // not with each passing second.
  const settle = useCycleSettle(`${phase}:${currentRound}`, reduceMotionEnabled);
  const { flash, glow, flashingRound } = useCompletionFlash(
    completionSignal,
    currentRound,
    totalRounds,
    reduceMotionEnabled,
  );

  const plan = { totalRounds, shortBreakMinutes, longBreakMinutes };
  const mode = dark ? "dark" : "light";
  const capsule = capsuleSurfaceColors[mode];
  const label = getSpokenRhythm(getRhythm(drawn, plan), remainingSeconds);
  // Width at which no connector is squeezed: 4 rounds need 4 * 30 + 3 * 26 = 198. Given 300, the
  // track stays at 198; given 180, the three connectors share the missing 18 and shrink to 20
  // each. With no rounds the inner maximum keeps the sum at 0, and the track falls back to one
  // slot.
  const natural = totalRounds * SLOT + Math.max(0, totalRounds - 1) * CONNECTOR.max;

  return (
    <Animated.View
      accessible
      aria-label={label}
      aria-valuemax={100}
      aria-valuemin={0}
      aria-valuenow={Math.round(100 * getCycleProgress(drawn, totalRounds))}
      aria-valuetext={label}
      role="progressbar"
      style={[
        styles.capsule,
        plain
          ? styles.plain
          : [styles.framed, { backgroundColor: capsule.surface, borderColor: capsule.border }],
        { opacity, width },
      ]}
    >
      <View style={{ width: Math.min(width, Math.max(SLOT, natural)) }}>
        <Animated.View
          style={[
            styles.glow,
            {
              backgroundColor: colors.primaryContainer,
              opacity: glow.interpolate({ inputRange: [0, 0.35, 1], outputRange: [0, 0.34, 0] }),
            },
          ]}
        />
        <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.track}>
          {Array.from({ length: totalRounds }, (_, index) => {
            // Rounds count from 1, as `currentRound` does, while the index starts at 0.
            const round = index + 1;
            const station = getStation(round, drawn);
            // Chooses the station that plays the settling motion. The current one does so unless
            // the timer is idle. In a break, the station of `currentRound` takes it even though it
            // is not marked as current, so a short break after round 2 moves station 2.
            const isEmphasised =
              station === "current"
                ? drawn.status !== "idle"
                : drawn.phase !== "focus" && round === drawn.currentRound;
            return (
              <View key={round} style={[styles.step, round < totalRounds && styles.stepWithConnector]}>
                <View style={styles.slot}>
                  {station === "current" && isRunning ? <PulsingRing isPulsing={isPulsing} /> : null}
                  {round === flashingRound ? (
                    <Ring
                      size={28}
                      look={{
                        opacity: flash.interpolate({ inputRange: [0, 0.32, 1], outputRange: [0, 0.72, 0] }),
                        transform: [
                          { scale: flash.interpolate({ inputRange: [0, 1], outputRange: [0.82, 1.52] }) },
                        ],
                      }}
                    />
                  ) : null}
                  <Animated.View style={isEmphasised && getSettleStyle(settle)}>
                    <StationMark round={round} station={station} />
                  </Animated.View>
                </View>
                {round < totalRounds ? (
                  <View style={styles.connector}>
                    {drawn.phase === "shortBreak" && round === drawn.currentRound ? (
                      <RestBar isPulsing={isPulsing} isRunning={isRunning} />
                    ) : null}
                  </View>
                ) : null}
              </View>
            );
          })}
        </View>
      </View>
      <AppText
        aria-hidden
        importantForAccessibility="no"
        maxFontSizeMultiplier={1.3}
        numberOfLines={1}
        style={[
          styles.caption,
          // Without its capsule it stands on the scene itself.
          plain ? [sceneTextHalo[mode], { color: capsule.sceneInk }] : { color: capsule.mutedInk },
        ]}
        variant={isTabletLayout ? "labelLarge" : "labelMedium"}
      >
        {plain ? getShortRhythm(drawn, plan) : getRhythm(drawn, plan)}
      </AppText>
    </Animated.View>
  );
}

/**
 * Minutes are rounded up, so 61 seconds are spoken as 2 minutes and 1 second as 1 minute. Zero or
 * a negative remainder gives the wording for less than a minute.
 */
function getSpokenRhythm(rhythm: string, remainingSeconds: number): string {
  const { rhythmAccessibility, minutes, lessThanMinute } = appStrings.vererazu.cycle;
  const left = Math.ceil(Math.max(0, remainingSeconds) / 60);
  return rhythmAccessibility(rhythm, left > 0 ? minutes(left) : lessThanMinute);
}

/**
 * Grows past the full size and comes back: the scale runs from 0.78 to 1.09 at 0.76 of the way and
 * ends at 1, while the opacity rises evenly from 0.42.
 */
function getSettleStyle(settle: Animated.Value) {
  return {
    opacity: settle.interpolate({ inputRange: [0, 1], outputRange: [0.42, 1] }),
    transform: [{ scale: settle.interpolate({ inputRange: [0, 0.76, 1], outputRange: [0.78, 1.09, 1] }) }],
  };
}

/**
 * Completes the set for the current theme. The suffix 61 is a hexadecimal alpha of about 0.38, so
 * the theme's primary colour has to be a six-digit hex string for the result to be a valid colour.
 */
function useStationColors() {
  const { colors, dark } = useTheme();
  const set = stationColors[dark ? "dark" : "light"];
  return {
    ...set,
    primary: set.primary ?? colors.primary,
    partial: set.partial ?? `${colors.primary}61`,
  };
}

/**
 * Fill and border tell the four stations apart; a done one adds a check and the current one its
 * number. That number ignores the system's font scale because its circle has a fixed size of 26.
 */
function StationMark({ round, station }: { round: number; station: Station }) {
  const { primary, current, partial, future, futureFill, check } = useStationColors();
  const looks = {
    done: { backgroundColor: primary, borderColor: primary },
    current: { backgroundColor: current, borderColor: primary },
    partial: { backgroundColor: partial, borderColor: primary },
    future: { backgroundColor: futureFill, borderColor: future },
  };
  return (
    <View style={[styles.station, station === "current" && styles.currentStation, looks[station]]}>
      {station === "done" ? <Icon color={check} size={13} source="check-bold" /> : null}
      {station === "current" ? (
        <AppText allowFontScaling={false} style={[styles.number, { color: primary }]}>
          {round}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * A component of its own, because the pulse hook may not be called conditionally in the map; the
 * pulse thus lives as long as the ring is mounted.
 */
function PulsingRing({ isPulsing }: { isPulsing: boolean }) {
  return <Ring look={useRingPulse(isPulsing)} size={SLOT} />;
}

/**
 * Placed absolutely, so it takes no room from the station in the same slot. `look` comes last in
 * the styles and can override what stands before it.
 */
function Ring({ size, look }: { size: number; look: MovingStyle }) {
  const { primary } = useStationColors();
  return (
    <Animated.View
      style={[
        styles.ring,
        {
          borderColor: primary,
          borderRadius: size / 2,
          borderWidth: size === SLOT ? 2 : 1.5,
          height: size,
          width: size,
        },
        look,
      ]}
    />
  );
}

/**
 * The wider layer is drawn first and placed absolutely, which puts it behind the solid bar without
 * adding to the connector's height. A paused break shows the bar alone.
 */
function RestBar({ isPulsing, isRunning }: { isPulsing: boolean; isRunning: boolean }) {
  const { dark } = useTheme();
  const pulsing = useRestPulse(isPulsing);
  const backgroundColor = timerStateColors.rest[dark ? "dark" : "light"].accentEnd;
  return (
    <>
      {isRunning ? <Animated.View style={[styles.restPulse, { backgroundColor }, pulsing]} /> : null}
      <View style={[styles.restBar, { backgroundColor }]} />
    </>
  );
}

/**
 * Both `track` and `step` are reversed: the first orders the rounds, the second puts each
 * connector on the side of the following round.
 */
const styles = StyleSheet.create({
  capsule: { alignItems: "center", alignSelf: "center", borderRadius: 22, borderWidth: 1, gap: 4 },
  framed: { paddingHorizontal: 12, paddingVertical: 10 },
  plain: { backgroundColor: "transparent", borderColor: "transparent", paddingVertical: 2 },
  glow: { borderRadius: 18, bottom: -7, left: -8, position: "absolute", right: -8, top: -7 },
  track: { flexDirection: "row-reverse", height: SLOT, justifyContent: "center" },
  step: { flexDirection: "row-reverse" },
  stepWithConnector: { flexShrink: 1, width: SLOT + CONNECTOR.max },
  slot: { alignItems: "center", height: SLOT, justifyContent: "center", width: SLOT },
  connector: { flex: 1, justifyContent: "center", minWidth: CONNECTOR.min },
  station: {
    alignItems: "center",
    borderRadius: 10,
    borderWidth: 1.5,
    height: 20,
    justifyContent: "center",
    width: 20,
  },
  currentStation: { borderRadius: 13, borderWidth: 2.5, height: 26, width: 26 },
  number: { fontFamily: fontFamilies.bold, fontSize: 12, lineHeight: 16, textAlign: "center" },
  ring: { position: "absolute" },
  restBar: { borderRadius: 3, height: 6 },
  restPulse: { borderRadius: 6, height: 12, left: 0, position: "absolute", right: 0 },
  caption: { fontFamily: fontFamilies.medium, maxWidth: "94%", textAlign: "center" },
});
