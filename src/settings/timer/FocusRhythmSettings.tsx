/*
 * Draws the rows for the daily goal, the first day of the week and the timer. The first two open
 * dialogs that are rendered beside the rows, while the third leads to the timer's own page and
 * takes the cycle flags along as route parameters. The displayed values come from the hooks of the
 * goal, the preferences and the shown timer; only the choice of the open dialog is kept here.
 */
import { useState } from "react";
import { View } from "react-native";
import { openPage } from "@/core/kit/pageNavigation";
import { SettingsBadge } from "@/core/kit/SettingsBadge";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import {
  getVererazuModeName,
  getVererazuModeSummary,
  type VererazuSettings,
} from "@/core/preferences/timerSettings";
import { appStrings } from "@/core/texts/appStrings";
import { useToday } from "@/core/time/useToday";
import { toCycleParams } from "@/settings/settingsRoute";
import { useFocusGoal } from "@/statistics/goal/FocusGoalProvider";
import { LazyFocusGoalDialog } from "@/statistics/goal/LazyFocusGoalDialog";
import { describeFocusGoal } from "./describeFocusGoal";
import { useShownTimerSettings } from "./useShownTimerSettings";
import { WeekStartDialog } from "./WeekStartDialog";

const texts = appStrings.preferences;

interface Props {
  cycleActive: boolean;
  firstCycle: boolean;
  /**
   * Receives the top edge of the rows relative to their parent view. React Native reports it after
   * layout, and again when the layout changes.
   */
  onVererazuModesLayout?: (y: number) => void;
}

/** The daily goal, the week's first day and the timer. */
export function FocusRhythmSettings({ cycleActive, firstCycle, onVererazuModesLayout }: Props) {
  const goal = useFocusGoal((focusGoal) => focusGoal.preferences);
  const today = useToday();
  const weekStartDay = useAppPreferences((preferences) => preferences.weekStartDay);
  const setWeekStartDay = useAppPreferences((preferences) => preferences.setWeekStartDay);
  // The hook answers with its own isFirstCycle, and that value, not the prop, travels on in the
  // parameters below.
  const { settings, isFirstCycle } = useShownTimerSettings({ cycleActive, firstCycle });
  // One value serves both dialogs, so they can't be open together, and null closes whichever was
  // showing.
  const [dialog, setDialog] = useState<"goal" | "weekStart" | null>(null);
  const close = () => setDialog(null);
  // The flags become the strings "true" and "false", which parseCycleFlags turns back into
  // booleans.
  const params = toCycleParams({ cycleActive, firstCycle: isFirstCycle });
  return (
    <>
      <View onLayout={({ nativeEvent }) => onVererazuModesLayout?.(nativeEvent.layout.y)}>
        <SettingsGroup>
          <SettingsRow
            description={describeFocusGoal(goal, today)}
            icon="target"
            onPress={withTick(() => setDialog("goal"))}
            title={appStrings.focusGoal.title}
          />
          <SettingsRow
            icon="calendar-week-begin"
            onPress={withTick(() => setDialog("weekStart"))}
            title={texts.weekStartTitle}
            value={texts.weekStartDays[weekStartDay]}
          />
          <SettingsRow
            badge={cycleActive ? <SettingsBadge label={texts.settingsNavigation.activeCycleBadge} /> : null}
            description={describeTimer(settings)}
            icon="timer-cog-outline"
            onPress={withTick(() => openPage({ pathname: "/settings-custom-timer", params }))}
            title={appStrings.vererazu.settings.timerEditor.title}
          />
        </SettingsGroup>
      </View>
      <LazyFocusGoalDialog onDismiss={close} visible={dialog === "goal"} />
      <WeekStartDialog
        onChange={setWeekStartDay}
        onDismiss={close}
        value={weekStartDay}
        visible={dialog === "weekStart"}
      />
    </>
  );
}

/**
 * The open kind is described by its name and longBreakMinutes alone; for the other kinds the name
 * is joined with the mode's summary.
 */
function describeTimer(settings: VererazuSettings): string {
  const name = getVererazuModeName(settings);
  return settings.timerKind === "open"
    ? appStrings.vererazu.home.openSessionPlan(name, settings.longBreakMinutes)
    : `${name} · ${getVererazuModeSummary(settings)}`;
}
