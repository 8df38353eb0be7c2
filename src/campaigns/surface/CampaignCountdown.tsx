/*
 * Shows the time left until a campaign ends and refreshes it every second while mounted. The
 * current time is the only state; the parts, the boxes and the spoken label are all derived from
 * it on each render. When the end has passed, the parts stay at zero, and removing the countdown
 * is left to whoever mounted it.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { campaignNow } from "@/campaigns/store/campaignClock";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { campaignCountdown } from "./countdownParts";

const texts = appStrings.campaigns;

export function CampaignCountdown({ endsAt }: { endsAt: number }) {
  const { colors } = useTheme();
  // The function itself is passed, so the clock is read once on mounting and not on every render.
  const [now, setNow] = useState(campaignNow);
  useEffect(() => {
    // Each tick reads the clock again and does not add a second, so late or missed ticks cause no
    // drift. The cleanup stops the timer on unmounting.
    const timer = setInterval(() => setNow(campaignNow()), 1000);
    return () => clearInterval(timer);
  }, []);

  // With 90,061,000 ms left, 90,061 seconds give 1 day, 1 hour, 1 minute and 1 second: 25 whole
  // hours leave 1 after the day is taken off.
  const { days, hours, minutes, seconds } = campaignCountdown(endsAt, now);
  // The days box disappears on the last day, while the other three stay even at zero. The labels
  // serve as keys below, so they must differ from one another.
  const units = [
    ...(days > 0 ? [{ value: days, label: texts.countdownDays }] : []),
    { value: hours, label: texts.countdownHours },
    { value: minutes, label: texts.countdownMinutes },
    { value: seconds, label: texts.countdownSeconds },
  ];
  // Spoken values are not padded: a 7 is read as 7 though its box shows "07".
  const spoken = `${texts.countdownTitle}: ${units.map(({ value, label }) => `${value} ${label}`).join(" · ")}`;
  return (
    <View style={styles.countdown}>
      <AppText style={styles.centred} variant="labelLarge">
        {texts.countdownTitle}
      </AppText>
      {/* The dialog round it announces every change. */}
      <View accessible aria-label={spoken} aria-live="off" role="timer" style={styles.units}>
        {units.map(({ value, label }) => (
          <View key={label} style={[styles.unit, { backgroundColor: `${colors.primary}1A` }]}>
            <AppText
              style={[styles.centred, styles.value, { color: colors.primary }]}
              variant="headlineSmall"
            >
              {String(value).padStart(2, "0")}
            </AppText>
            <AppText style={[styles.centred, { color: colors.onSurfaceVariant }]} variant="labelSmall">
              {label}
            </AppText>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Digits of equal width keep the boxes from twitching as the seconds change.
 */
const styles = StyleSheet.create({
  countdown: { gap: space.xs, marginTop: space.xxs },
  centred: { textAlign: "center" },
  units: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs, justifyContent: "center" },
  unit: { borderRadius: 14, flexBasis: 52, flexGrow: 1, paddingVertical: space.xs },
  value: { fontFamily: fontFamilies.bold, fontVariant: ["tabular-nums"], writingDirection: "ltr" },
});
