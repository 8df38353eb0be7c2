/*
 * Derives three selections from the plan data and wires their cards to the screen store. A tap
 * makes the store change the plan, the new data comes back through `usePlanning`, and the
 * selections are made again, so no copy of the plan is kept here. Starting a focus round goes past
 * the store: it is prepared on the planning value and then leaves the tab.
 */
import { useIsFocused } from "expo-router";
import { useMemo, useState } from "react";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { returnToTab } from "@/core/kit/pageNavigation";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { ReorderableIntentionList } from "@/planning/list/ReorderableIntentionList";
import {
  getPlanningDaySummary,
  listPastOpenOccurrences,
  listPlanningOccurrences,
  listUnscheduledPlanningOccurrences,
} from "@/planning/model/occurrences";
import { usePlanning } from "@/planning/PlanningProvider";
import { formatShortPlanningDate, namePlanningDay } from "@/planning/planningWording";
import { existingTagId, useTags } from "@/planning/useTags";
import { EmptyDay, PastIntentions, StatusCard } from "./planningCards";
import type { ScreenStore } from "./screenStore";
import { useIsFocusBlocked } from "./useIsFocusBlocked";

const texts = appStrings.planning;
/** What was left open before these is no longer brought up. */
const PAST_DAYS = 14;

interface Props {
  screen: ScreenStore;
  today: LocalDayKey;
  day: LocalDayKey;
  onDragActiveChange: (isActive: boolean) => void;
}

/** The selected day, what earlier days left open, and what has no day. */
export function PlanningLists({ screen, today, day, onDragActiveChange }: Props) {
  const { data, prepareFocus, hasReminderError, remindersTrimmed, retryReminders } = usePlanning();
  const focusBlocked = useIsFocusBlocked();
  const isFocused = useIsFocused();
  const isMovingPast = useSignal(screen.state, (state) => state.isMovingPast);
  const isEditorOpen = useSignal(screen.state, (state) => state.isEditorOpen);
  // Each goes through years of plans, which a change of tab or the start of a round must not repeat.
  const ofDay = useMemo(() => listPlanningOccurrences(data, day, day), [data, day]);
  // Hangs on the data alone, so choosing another day does not search the plan again.
  const undated = useMemo(() => listUnscheduledPlanningOccurrences(data), [data]);
  // Counted back from today and not from the chosen day, so browsing the calendar leaves this list
  // as it is.
  const past = useMemo(() => listPastOpenOccurrences(data, today, PAST_DAYS), [data, today]);
  // `total` also decides between the day's list and the empty card.
  const { completed, total } = getPlanningDaySummary(ofDay);
  // The past ones are left out, as their card shows titles and days but no tags.
  const tagsById = useTags([...ofDay, ...undated].map((occurrence) => occurrence.categoryId));
  // A ticked or moved card leaves its place, and another slides under the finger.
  const [isSecondTap] = useState(createDoubleTapCheck);

  // Shared by the dated and the undated list, so a card behaves alike in both.
  const list = {
    tagsById,
    focusBlocked,
    onDragActiveChange,
    onReorder: screen.reorder,
    // Both lists and the scheduling button use the same check, so a tick followed at once by a tap
    // in the other list also counts as a double tap.
    onToggle(occurrence: PlanningOccurrence) {
      if (!isSecondTap()) void screen.toggleIntention(occurrence);
    },
    // The editor gets a copy whose tag has been checked against the loaded tags. The other fields
    // stay as they are, which the store needs: on saving it compares the draft's day with
    // `occurrenceDate`.
    onEdit: (occurrence: PlanningOccurrence) =>
      screen.openEditor({ ...occurrence, categoryId: existingTagId(occurrence.categoryId, tagsById) }),
    // The occurrence is handed over before the tab changes, so it is already prepared when the tab
    // at "/" comes up.
    onFocus(occurrence: PlanningOccurrence) {
      lightImpactFeedback();
      prepareFocus(occurrence);
      returnToTab("/");
    },
  };

  // The trimmed notice gives way to the reminder error, so the two never show together. The day's
  // list is keyed by the day, so what it holds inside does not carry over to another day.
  return (
    <>
      {hasReminderError ? (
        <StatusCard icon="bell-off-outline" message={texts.status.remindersFailed} onRetry={retryReminders} />
      ) : null}
      {total > 0 ? (
        <ReorderableIntentionList
          key={day}
          {...list}
          label={texts.daySection(namePlanningDay(day, today), completed, total)}
          occurrences={ofDay}
        />
      ) : (
        <EmptyDay day={day} today={today} onAdd={() => screen.openEditor(null)} />
      )}
      {past.length > 0 ? (
        <PastIntentions
          occurrences={past}
          today={today}
          isMoving={isMovingPast}
          onMove={() => void screen.movePastIntentionsToToday(past, today)}
        />
      ) : null}
      {undated.length > 0 ? (
        <ReorderableIntentionList
          {...list}
          label={texts.unscheduledSection}
          occurrences={undated}
          onSchedule={(occurrence) => {
            // Goes to the day chosen in the calendar, which need not be today.
            if (!isSecondTap()) void screen.scheduleUnscheduled(occurrence, day);
          }}
          getScheduleAccessibilityLabel={({ title }) =>
            texts.scheduleAccessibility(title, formatShortPlanningDate(day))
          }
        />
      ) : null}
      {remindersTrimmed && !hasReminderError ? (
        <StatusCard icon="bell-outline" message={texts.status.remindersTrimmed} />
      ) : null}
      <WylaHelp
        topic={past.length > 0 ? "plan_past_incomplete" : "plan_daily_overview"}
        active={isFocused && !isEditorOpen}
      />
    </>
  );
}
