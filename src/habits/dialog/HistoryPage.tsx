/*
 * Draws one habit's history for the dialog, either the current journey or an archived one, from
 * the facts it is given. It keeps no state: the choice of day, status, note and journey goes to
 * the flow and comes back as new facts. The history below is keyed by journey, so changing journey
 * mounts it afresh, and an archived journey is read only.
 */
import { StyleSheet, View } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import { tryRecordHabitDay } from "@/habits/rules/habitEdits";
import { formatHabitDate, formatSetbackChange } from "@/habits/rules/habitWording";
import type { DialogView } from "./dialogView";
import { HabitHistory } from "./HabitHistory";

const texts = appStrings.habits;

export function HistoryPage({ facts, flow, disabled }: DialogView) {
  const { habit, journey, archived, today, selectedDay, selectedAttempt, status, hasCalendar } = facts;
  if (!habit || !journey) return null;
  const journeys = habit.archivedJourneys ?? [];
  // The current journey stands one past the archived ones: with two archived, it has position 2,
  // and the older button leads to index 1.
  const position = archived ? journeys.indexOf(archived) : journeys.length;
  // A miss that is already stored changes nothing more, so no outcome is foretold for it.
  const isNewMiss = !archived && status === "missed" && facts.storedAttempt?.status !== "missed";
  // A trial run while drawing: its result only feeds the outcome text, and saving is left to the
  // flow.
  const afterMiss = isNewMiss
    ? tryRecordHabitDay(habit, selectedDay, "missed", today, selectedAttempt)
    : undefined;
  return (
    <View>
      {hasCalendar && journeys.length > 0 ? (
        <View>
          <HabitText variant="labelLarge" centred aria-live="polite">
            {archived
              ? texts.archivedJourney(position + 1, formatHabitDate(archived.createdDay))
              : texts.currentJourney}
          </HabitText>
          <View style={styles.switcher}>
            <HabitButton compact disabled={disabled || position === 0} onPress={() => flow.browseJourney(-1)}>
              {texts.olderJourney}
            </HabitButton>
            <HabitButton compact disabled={disabled || !archived} onPress={() => flow.browseJourney(1)}>
              {texts.newerJourney}
            </HabitButton>
          </View>
        </View>
      ) : null}
      <HabitHistory
        key={archived?.id ?? "current"}
        habit={journey}
        today={facts.journeyToday}
        selected={selectedDay}
        selectedAttempt={selectedAttempt}
        status={status}
        note={facts.note}
        disabled={disabled}
        readOnly={archived !== undefined}
        calendar={hasCalendar}
        outcome={afterMiss && formatSetbackChange(habit, afterMiss, today)}
        onSelect={(day) => flow.selectDay(day)}
        onSelectAttempt={(index) => flow.selectDay(selectedDay, index)}
        onStatus={flow.chooseStatus}
        onNote={flow.changeNote}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  switcher: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "space-between" },
});
