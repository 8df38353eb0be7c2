import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { companionAtmospherePalette } from "@/core/look/companionAtmospherePalette";
import { colors as brandColors, fontFamilies } from "@/core/look/theme";
import { MAX_TIMER_MINUTES } from "@/core/preferences/timerSettings";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { formatTime } from "@/core/time/formatTime";
import { protectionSlot } from "@/home/protection/protectionSlot";
import { useHome } from "@/home/session/useHome";
import {
  fitsTimerStatusLine,
  getTimerCenterLayout,
  getTimerStatusLineWidth,
} from "@/home/timer/timerDialFitting";
import { TimerPhaseStatus } from "@/home/timer/TimerPhaseStatus";
import { useWindowSize } from "@/platform/window";
import { getTimerPresentation } from "@/timer/engine/timerPresentation";
import type { TimerState } from "@/timer/engine/timerState";
import { StartButton } from "./StartButton";

/** Alone on the line, the segment may use the margins that the line keeps to the plate's edge. */
const LINE_MARGINS = 24;

interface Props {
  time: TimerState;
  dialSize: number;
  isTablet: boolean;
  onDarkSurface: boolean;
}

/** The phase, the time and the round button, on the dial's plate. */
export function TimerReadout({ time, dialSize, isTablet, onDarkSurface }: Props) {
  const { timer, quiet, isOpenTimer, isAwaitingRound } = useHome();
  const theme = useTheme();
  const layout = getTimerCenterLayout(dialSize, isTablet);
  const { phase, status } = time;
  const texts = appStrings.vererazu.home.focusMode;
  const isPaused = status === "paused";
  const { phaseTitle } = getTimerPresentation(time, timer.runtimeSettings, MAX_TIMER_MINUTES);
  const label =
    isAwaitingRound && phase === "focus" ? texts.breakEnded : isPaused ? texts.paused : phaseTitle;
  const color = onDarkSurface
    ? companionAtmospherePalette.onSurface
    : theme.dark
      ? theme.colors.onSurface
      : brandColors.timerReadout;
  const seconds = isOpenTimer && phase === "focus" ? time.elapsedSeconds : time.remainingSeconds;
  const phaseIcon = isPaused ? "pause" : phase === "focus" ? null : "coffee-outline";

  const protection = useSignal(protectionSlot);
  const { fontScale } = useWindowSize();
  const line = { dialSize, fontScale, isTablet, hasPhaseIcon: phaseIcon !== null, phaseLabel: label };
  const isCrowded = protection !== null && !fitsTimerStatusLine({ ...line, trailingLabel: protection.label });
  // Where only one of them fits, plain focus gives way; a pause, a break or a wait must be named.
  const isCompact = quiet.isOn || (isCrowded && (phaseIcon !== null || isAwaitingRound));
  const maxWidth = getTimerStatusLineWidth(dialSize, isTablet) + LINE_MARGINS;

  return (
    <View style={styles.plate}>
      <View style={[styles.readout, { transform: [{ translateY: layout.readoutOffsetY }] }]}>
        <TimerPhaseStatus
          color={color}
          label={label}
          labelHidden={isCrowded && !isCompact}
          onDarkSurface={onDarkSurface || theme.dark}
          phaseIcon={phaseIcon}
          tone={isPaused ? "paused" : phase === "focus" ? "focus" : "rest"}
          trailing={protection?.draw({ compact: isCompact, maxWidth, onDarkSurface }) ?? null}
        />
        <AppText
          accessibilityRole="timer"
          allowFontScaling={false}
          style={[
            styles.time,
            { color, fontSize: layout.timeFontSize, lineHeight: layout.timeLineHeight },
            !timer.isReady && styles.hidden,
          ]}
        >
          {formatTime(seconds)}
        </AppText>
      </View>
      <Animated.View
        style={[
          styles.action,
          {
            bottom: layout.actionsBottom,
            opacity: quiet.content,
            pointerEvents: quiet.isOn ? "none" : "auto",
          },
        ]}
      >
        {quiet.isOn ? null : <StartButton haloSize={layout.haloSize} size={layout.primaryActionSize} />}
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  plate: { alignItems: "center", height: "100%", justifyContent: "center", width: "100%" },
  readout: { alignItems: "center" },
  time: { fontFamily: fontFamilies.timer, textAlign: "center", writingDirection: "ltr" },
  hidden: { opacity: 0 },
  action: { position: "absolute" },
});
