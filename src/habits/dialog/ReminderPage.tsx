/*
 * Shows where reminders stand: the times at which they ring when all is ready, otherwise a line on
 * why none come with the buttons that may help. The state comes from the habits store and the
 * times from the dialog's facts. Presses go to the flow, and the page redraws when the store's
 * reminder state changes.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useHabits } from "@/habits/HabitsProvider";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitHint, HabitText } from "@/habits/parts/HabitText";
import { remindingHabits } from "@/habits/reminders/habitReminderPlan";
import { formatHabitTime } from "@/habits/rules/habitWording";
import { hasSystemPages } from "@/platform/links";
import { notifications } from "@/platform/notifications";
import type { DialogView } from "./dialogView";

const texts = appStrings.habits;
/**
 * Must have a line for each state but "ready", which returns before the lookup.
 */
const LINES = { denied: texts.reminderDenied, error: texts.reminderFailed, off: texts.noReminders };

export function ReminderPage({ facts, flow, disabled }: DialogView) {
  // Stands before the early returns, as hooks must run in the same order on each render.
  const state = useHabits((habits) => habits.reminderState);
  if (!notifications.supported) return <HabitText>{texts.reminderUnsupported}</HabitText>;
  if (state === "ready") {
    const habits = remindingHabits(facts.data, facts.today);
    // Habits without a time of their own share one row. Two such habits and one set to 420 minutes
    // give two rows: the shared time, then 420 with that habit's title.
    return (
      <View style={styles.times}>
        {/* The shared time is not promised when nothing rings at it. */}
        {habits.some((habit) => habit.reminderMinutes === undefined) ? (
          <ReminderTime minutes={facts.data.reminderMinutes} description={texts.reminderDescription} />
        ) : null}
        {habits.map(({ id, title, reminderMinutes }) =>
          reminderMinutes === undefined ? null : (
            <ReminderTime key={id} minutes={reminderMinutes} description={texts.reminderOwnTime(title)} />
          ),
        )}
        <HabitHint>{texts.reminderEditHint}</HabitHint>
      </View>
    );
  }
  // A refusal can be answered by asking again; the settings button joins it where system pages
  // exist, and a browser hint stands in for it elsewhere. The "off" state has no button.
  return (
    <View style={styles.page}>
      <HabitText>{LINES[state]}</HabitText>
      {state === "denied" && !hasSystemPages ? <HabitHint>{texts.reminderAllowInBrowser}</HabitHint> : null}
      {state === "denied" ? (
        <HabitButton disabled={disabled} onPress={flow.enableReminders}>
          {texts.enableReminders}
        </HabitButton>
      ) : null}
      {state === "denied" && hasSystemPages ? (
        <HabitButton disabled={disabled} onPress={flow.openSettings}>
          {texts.settings}
        </HabitButton>
      ) : null}
      {state === "error" ? (
        <HabitButton disabled={disabled} onPress={flow.retryReminders}>
          {texts.retry}
        </HabitButton>
      ) : null}
    </View>
  );
}

/**
 * `accessible` makes the row one element for screen readers, so time and description are read
 * together.
 */
function ReminderTime({ minutes, description }: { minutes: number; description: string }) {
  const { colors } = useTheme();
  return (
    <View accessible style={styles.page}>
      <View style={styles.time}>
        <Icon source="bell-ring-outline" size={22} color={colors.primary} />
        <HabitText variant="headlineSmall">{formatHabitTime(minutes)}</HabitText>
      </View>
      <HabitText>{description}</HabitText>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.xs },
  times: { gap: space.md },
  time: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
});
