/*
 * Fills the middle of the dial with a status line, the time and the start button, placed by
 * measures that are worked out from the dial's size. The status line shares its width with an
 * optional protection segment, and most of the code decides which of the two gives way. The time
 * has a component of its own that listens to the clock, so a tick does not redraw the rest.
 */
import { Animated, type StyleProp, StyleSheet, type TextStyle, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { companionAtmospherePalette } from "@/core/look/companionAtmospherePalette";
import { colors as brandColors, fontFamilies } from "@/core/look/theme";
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
import { useWindowSize } from "@/platform/view/window";
import { StartButton } from "./StartButton";
import { useShownTime, useTimerPresentation } from "./useTimerPresentation";

/** Alone on the line, the segment may use the margins that the line keeps to the plate's edge. */
const LINE_MARGINS = 24;

interface Props {
  dialSize: number;
  isTablet: boolean;
  onDarkSurface: boolean;
}

/** The phase, the time and the round button, on the dial's plate. */
export function TimerReadout({ dialSize, isTablet, onDarkSurface }: Props) {
  const { timer, quiet, isAwaitingRound } = useHome();
  const theme = useTheme();
  const layout = getTimerCenterLayout(dialSize, isTablet);
  const { phase, status } = timer;
  const texts = appStrings.vererazu.home.focusMode;
  const isPaused = status === "paused";
  const phaseTitle = useTimerPresentation("phaseTitle");
  // Waiting for a focus round comes before a pause, and a pause before the phase's own title. A
  // paused break therefore reads as paused, not as a break.
  const label =
    isAwaitingRound && phase === "focus" ? texts.breakEnded : isPaused ? texts.paused : phaseTitle;
  // The dark surface of a companion's scene comes before the theme, so the text is light there in
  // the light theme too.
  const color = onDarkSurface
    ? companionAtmospherePalette.onSurface
    : theme.dark
      ? theme.colors.onSurface
      : brandColors.timerReadout;
  // Null stands for plain focus, and the fitting below relies on that: any icon marks a state that
  // must keep its label.
  const phaseIcon = isPaused ? "pause" : phase === "focus" ? null : "coffee-outline";

  const protection = useSignal(protectionSlot);
  const { fontScale } = useWindowSize();
  const line = { dialSize, fontScale, isTablet, hasPhaseIcon: phaseIcon !== null, phaseLabel: label };
  // Without a protection segment the line is never crowded. The label and the font scale go into
  // the measure, so a longer title or larger text can tip it.
  const isCrowded = protection !== null && !fitsTimerStatusLine({ ...line, trailingLabel: protection.label });
  // Where only one of them fits, plain focus gives way; a pause, a break or a wait must be named.
  const isCompact = quiet.isOn || (isCrowded && (phaseIcon !== null || isAwaitingRound));
  // The most the segment may take: the measured line plus 24.
  const maxWidth = getTimerStatusLineWidth(dialSize, isTablet) + LINE_MARGINS;

  // On a crowded line in running focus, phaseIcon is null, so isCompact is false, the label is
  // hidden and the segment is drawn in full. In a pause the icon is set, so the segment turns
  // compact and the label stays. Until the timer is ready the digits are transparent but keep
  // their place.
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
        <Digits
          style={[
            styles.time,
            { color, fontSize: layout.timeFontSize, lineHeight: layout.timeLineHeight },
            !timer.isReady && styles.hidden,
          ]}
        />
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

/** With the arc, all of a running round that is drawn each second. */
function Digits({ style }: { style: StyleProp<TextStyle> }) {
  // An open timer counts up in focus, as it has no end to count down to; its breaks still show the
  // time left.
  const { isOpenTimer } = useHome();
  const seconds = useSignal(useShownTime(), ({ phase, elapsedSeconds, remainingSeconds }) =>
    isOpenTimer && phase === "focus" ? elapsedSeconds : remainingSeconds,
  );
  // Font scaling is off because the size is already fitted to the dial, and larger digits would
  // outgrow it.
  return (
    <AppText accessibilityRole="timer" allowFontScaling={false} style={style}>
      {formatTime(seconds)}
    </AppText>
  );
}

/**
 * The time is set left to right, so that minutes stay before seconds in a right-to-left language.
 */
const styles = StyleSheet.create({
  plate: { alignItems: "center", height: "100%", justifyContent: "center", width: "100%" },
  readout: { alignItems: "center" },
  time: { fontFamily: fontFamilies.timer, textAlign: "center", writingDirection: "ltr" },
  hidden: { opacity: 0 },
  action: { position: "absolute" },
});
