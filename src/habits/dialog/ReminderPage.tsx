import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { space } from "@/core/kit/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useHabits } from "@/habits/HabitsProvider";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitHint, HabitText } from "@/habits/parts/HabitText";
import { formatHabitTime } from "@/habits/rules/habitWording";
import { hasSystemPages } from "@/platform/links";
import { notifications } from "@/platform/notifications";
import type { DialogView } from "./dialogView";

const texts = appStrings.habits;
const LINES = { denied: texts.reminderDenied, error: texts.reminderFailed, off: texts.noReminders };

export function ReminderPage({ facts, flow, disabled }: DialogView) {
  const { colors } = useTheme();
  const state = useHabits((habits) => habits.reminderState);
  if (!notifications.supported) return <HabitText>{texts.reminderUnsupported}</HabitText>;
  if (state === "ready") {
    return (
      <View style={styles.page}>
        <View style={styles.time}>
          <Icon source="bell-ring-outline" size={22} color={colors.primary} />
          <HabitText variant="headlineSmall">{formatHabitTime(facts.data.reminderMinutes)}</HabitText>
        </View>
        <HabitText>{texts.reminderDescription}</HabitText>
        <HabitHint>{texts.reminderEditHint}</HabitHint>
      </View>
    );
  }
  return (
    <View style={styles.page}>
      <HabitText>{LINES[state]}</HabitText>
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

const styles = StyleSheet.create({
  page: { gap: space.xs },
  time: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
});
