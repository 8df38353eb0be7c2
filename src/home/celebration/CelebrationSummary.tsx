/*
 * Draws the cycle's focus time and, when there are flowers, their number beside it and the flowers
 * themselves below. Each figure is one accessible element with its own label, made from the final
 * value, so a screen reader hears the whole time even while the drawn number is still climbing.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings } from "@/core/texts/growthStrings";
import { CycleFlowers } from "@/garden/views/CycleFlowers";
import { useCountUp } from "./useCountUp";

interface Props {
  flowers: number;
  focusSeconds: number;
  /**
   * Reaches only the flowers; the figures have nothing to press.
   */
  disabled: boolean;
  reduceMotion: boolean;
}

/** The cycle's focus time and flowers. */
export function CelebrationSummary({ flowers, focusSeconds, disabled, reduceMotion }: Props) {
  const { colors } = useTheme();
  return (
    <View style={styles.summary}>
      <View style={styles.figures}>
        {/* The dialog round it would tell of every step. */}
        <View
          accessible
          aria-label={growthStrings.focusTime(focusSeconds)}
          aria-live="off"
          style={styles.figure}
        >
          <FocusTime seconds={focusSeconds} reduceMotion={reduceMotion} />
          <Label>{appStrings.vererazu.cycleCelebration.focusTimeLabel}</Label>
        </View>
        {flowers > 0 ? (
          <>
            <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} />
            <View accessible aria-label={`${growthStrings.flowersLabel}: ${flowers}`} style={styles.figure}>
              <Value>{`${flowers}`}</Value>
              <Label>{growthStrings.flowersLabel}</Label>
            </View>
          </>
        ) : null}
      </View>
      {flowers > 0 ? <CycleFlowers count={flowers} disabled={disabled} /> : null}
    </View>
  );
}

/** Counts up by itself, so that nothing else is drawn with each step. */
function FocusTime({ seconds, reduceMotion }: { seconds: number; reduceMotion: boolean }) {
  // Only whole minutes are counted: 1500 seconds climb to 25, and 90 seconds to 1. With reduced
  // motion the hook gives the target at once.
  const minutes = useCountUp(Math.floor(seconds / 60), { delayMs: 300, enabled: !reduceMotion });
  // Below a minute the real seconds are shown, since their minutes would be 0. From a minute on,
  // the floor of 1 keeps the wait and the first steps from showing no time at all: 1500 seconds
  // start at 60 and end at 25 * 60 = 1500.
  return <Value>{growthStrings.focusTimeCompact(seconds < 60 ? seconds : Math.max(1, minutes) * 60)}</Value>;
}

function Value({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <FittedText minimumFontScale={0.5} style={[styles.value, { color: colors.onSurface }]}>
      {children}
    </FittedText>
  );
}

function Label({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <AppText variant="labelMedium" style={[styles.label, { color: colors.onSurfaceVariant }]}>
      {children}
    </AppText>
  );
}

/**
 * Both figures have `flex: 1`, so they share the row evenly on either side of the hairline;
 * without flowers the focus time has the whole width.
 */
const styles = StyleSheet.create({
  summary: { gap: 10 },
  figures: { alignItems: "center", flexDirection: "row-reverse" },
  figure: { alignItems: "center", flex: 1, gap: 2 },
  /** Quieter than the headline, which is the only one. */
  value: { fontFamily: fontFamilies.medium, fontSize: 18, lineHeight: 26, textAlign: "center" },
  label: { textAlign: "center" },
  divider: { height: 36, width: StyleSheet.hairlineWidth },
});
