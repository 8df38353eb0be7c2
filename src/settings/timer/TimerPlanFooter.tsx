/*
 * Tells how long the planned cycle lasts and when it would end, with a start button below, or a
 * notice in its place while a cycle is active. The plan is worked out on each render from the
 * settings and the clock value, so no result is stored that could grow stale.
 */
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { returnToTab } from "@/core/kit/pageNavigation";
import { withTick } from "@/core/kit/withTick";
import { AppText } from "@/core/look/AppText";
import { touchTarget } from "@/core/look/theme";
import type { VererazuSettings } from "@/core/preferences/timerSettings";
import { useAppActive } from "@/core/state/useAppActive";
import { appStrings } from "@/core/texts/appStrings";
import { ActiveCycleNotice } from "@/settings/frame/ActiveCycleNotice";
import { useMinuteClock } from "@/settings/frame/useMinuteClock";
import { requestFocusStart } from "@/timer/session/focusStartRequest";
import { getTimerPlanSummary } from "./timerPlan";

const texts = appStrings.vererazu.settings;

/** How long the cycle lasts and when it would end, and the way into it. */
export function TimerPlanFooter({
  settings,
  cycleActive,
}: {
  settings: VererazuSettings;
  cycleActive: boolean;
}) {
  const { colors } = useTheme();
  // The end time moves on with the clock, so the clock is asked to run only while the app is
  // active and the timer isn't of the open kind.
  const now = useMinuteClock(useAppActive() && settings.timerKind !== "open");
  // Without a plan the calm preset's description is shown instead. With one, the end is passed on
  // as minutes since midnight: 14:25 becomes 14 * 60 + 25 = 865.
  const plan = getTimerPlanSummary(settings, now);
  const { planLength, planEnd } = texts.timerEditor;
  return (
    <>
      <AppText
        aria-live="polite"
        style={[styles.plan, { color: colors.onSurfaceVariant }]}
        variant="bodyMedium"
      >
        {plan
          ? `${planLength(plan.durationMinutes)} · ${planEnd(plan.endHour * 60 + plan.endMinute, plan.endsTomorrow)}`
          : texts.presetDescriptions.calm}
      </AppText>
      {cycleActive ? (
        <ActiveCycleNotice style={styles.notice} />
      ) : (
        <AppButton contentStyle={styles.start} mode="contained" onPress={withTick(startFocus)}>
          {appStrings.vererazu.home.controls.start}
        </AppButton>
      )}
    </>
  );
}

/**
 * Leaves the request first and then goes to the home tab; the timer isn't started from here
 * directly.
 */
function startFocus() {
  requestFocusStart();
  returnToTab("/");
}

const styles = StyleSheet.create({
  plan: { textAlign: "center" },
  notice: { marginTop: 0 },
  start: { minHeight: touchTarget },
});
