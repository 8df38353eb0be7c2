/*
 * Edits the hours and weekdays of the daily goal and saves them as a revision that begins today.
 * The form starts from the latest revision and changes only its own copy until a button is
 * pressed. Saving and pausing share one path: report the work to the parent, store the revision,
 * then either dismiss or show the error. The parent holds the work state and passes it back, which
 * disables the controls here and blocks dismissal there.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { AppButton } from "@/core/kit/AppButton";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { confirmationFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { focusGoal as texts } from "@/core/texts/app/focusGoal";
import { GrowthBadge } from "@/garden/views/GrowthBadge";
import {
  ALL_FOCUS_GOAL_WEEKDAYS,
  FOCUS_GOAL_WEEKDAY_COUNT,
  type FocusGoalRevision,
  normalizeFocusGoalWeekdays,
  toFocusGoalDayKey,
} from "./focusGoal";
import { useFocusGoal } from "./FocusGoalProvider";
import { GoalHoursStepper } from "./GoalHoursStepper";

const DEFAULT_HOURS = 2;
/**
 * From this many hours on, the hint on intensive goals appears under the stepper.
 */
const INTENSIVE_HOURS = 6;
const DAY_MODES = [
  { value: "all", label: texts.allDaysOption },
  { value: "specific", label: texts.specificDaysOption },
] as const;

export type GoalWork = "saving" | "pausing" | null;

/**
 * The unsaved state of the sheet, together with the revision that it was filled from.
 */
interface Form {
  /**
   * Compared by identity, to notice that another revision has become the latest.
   */
  source: FocusGoalRevision | null;
  hours: number;
  dayMode: "all" | "specific";
  /** Kept while the mode is "all". */
  weekdays: readonly number[];
  /**
   * "days" means that nothing was sent, as no weekday was chosen; "save" means that the write
   * itself failed.
   */
  error: "days" | "save" | null;
}

interface Props {
  todayFocusSeconds?: number;
  work: GoalWork;
  onWork: (work: GoalWork) => void;
  onDismiss: () => void;
  onLeave?: () => void;
}

export function FocusGoalForm({ todayFocusSeconds, work, onWork, onDismiss, onLeave }: Props) {
  const { colors } = useTheme();
  const { latestRevision, saveRevision } = useFocusGoal();
  const [form, setForm] = useState(() => formOf(latestRevision));
  // Setting state while rendering makes React render again at once, before the old values reach
  // the screen. The new form carries the new source, so the condition is false the next time and
  // the loop ends. Edits made on the earlier revision are dropped.
  if (form.source !== latestRevision) setForm(formOf(latestRevision));
  // Merges into the current state, not into the form of this render, so that a change made after
  // an await does not undo others.
  const change = (fields: Partial<Form>) => setForm((current) => ({ ...current, ...fields }));
  const isBusy = work !== null;
  const muted = { color: colors.onSurfaceVariant };

  // The sheet is dismissed first, then the one that lies beneath it is told to give way.
  function leave() {
    onDismiss();
    onLeave?.();
  }

  // The day is added last, so it also replaces the old day when pausing passes a whole revision.
  // Pausing sends the stored hours and weekdays, so unsaved edits in the form do not slip in.
  async function write(kind: GoalWork, goal: Omit<FocusGoalRevision, "effectiveFromDayKey">) {
    selectionFeedback();
    change({ error: null });
    onWork(kind);
    // The day is taken when the button is pressed: a sheet opened before midnight and saved after
    // it sets the goal for the new day.
    const isSaved = await saveRevision({ ...goal, effectiveFromDayKey: toFocusGoalDayKey(Date.now()) });
    // Cleared after success and failure alike, otherwise the buttons would stay disabled and a
    // second try would be impossible.
    onWork(null);
    // The sheet stays open with the form as it was, and only the error is added.
    if (!isSaved) return change({ error: "save" });
    // Pausing is stored without this feedback, as it sets no goal.
    if (goal.enabled) confirmationFeedback();
    onDismiss();
  }

  function save() {
    // In "all" mode the kept weekdays are ignored, but they stay in the form and return when the
    // mode is switched back.
    const activeWeekdays = form.dayMode === "all" ? ALL_FOCUS_GOAL_WEEKDAYS : form.weekdays;
    // An empty choice must stop here: a revision without weekdays is not accepted by the record,
    // which would then stay unchanged.
    if (activeWeekdays.length === 0) change({ error: "days" });
    else void write("saving", { activeWeekdays, enabled: true, goalHours: form.hours });
  }

  // Adding goes through the normalizer, which restores the ascending order: 1 and 5 with 3 added
  // give 1, 3, 5. Removing keeps the order by itself. The last day may be removed too; only saving
  // objects to an empty list.
  function toggle(weekday: number) {
    selectionFeedback();
    const weekdays = form.weekdays.includes(weekday)
      ? form.weekdays.filter((other) => other !== weekday)
      : normalizeFocusGoalWeekdays([...form.weekdays, weekday]);
    change({ weekdays, error: null });
  }

  // Three cases: no goal yet, a running goal to change, and a paused one. Saving always stores an
  // enabled goal, so for a paused one the same button resumes it.
  const saveLabel = !latestRevision
    ? texts.saveNew
    : latestRevision.enabled
      ? texts.saveChanges
      : texts.resume;
  return (
    <>
      <WylaHelp active={!isBusy} topic="focus_timer_and_goal" />
      <View style={styles.header}>
        <View style={styles.fill}>
          <AppText accessibilityRole="header" variant="titleLarge">
            {texts.title}
          </AppText>
          {todayFocusSeconds === undefined ? null : (
            <View style={styles.day}>
              <AppText style={muted} variant="bodyMedium">
                {texts.todayBalanceTitle(todayFocusSeconds)}
              </AppText>
              <GrowthBadge inline onLeave={leave} />
            </View>
          )}
        </View>
        <IconButton
          accessibilityLabel={texts.closeAccessibility}
          disabled={isBusy}
          icon="close"
          onPress={onDismiss}
          size={20}
          style={styles.close}
        />
      </View>

      <View style={styles.group}>
        <GoalHoursStepper disabled={isBusy} hours={form.hours} onChange={(hours) => change({ hours })} />
        <AppText style={[muted, styles.centred]} variant="bodySmall">
          {texts.measurementHint}
        </AppText>
        {form.hours >= INTENSIVE_HOURS ? (
          <AppText style={[{ color: colors.secondary }, styles.centred]} variant="bodySmall">
            {texts.intensiveHint}
          </AppText>
        ) : null}
      </View>

      <View style={styles.group}>
        <AppText variant="titleSmall">{texts.daysLabel}</AppText>
        <SegmentedControl
          accessibilityLabel={texts.daysLabel}
          onChange={(dayMode) => {
            endDoubleTap();
            change({ dayMode, error: null });
          }}
          options={DAY_MODES}
          value={form.dayMode}
        />
        {form.dayMode === "specific" ? (
          <>
            <AppText style={muted} variant="bodySmall">
              {texts.daysHint}
            </AppText>
            <EditorChoiceGroup>
              {ALL_FOCUS_GOAL_WEEKDAYS.map((weekday) => (
                <EditorChoiceRow
                  disabled={isBusy}
                  key={weekday}
                  label={texts.weekDays[weekday]!}
                  multiple
                  onPress={() => toggle(weekday)}
                  selected={form.weekdays.includes(weekday)}
                />
              ))}
            </EditorChoiceGroup>
          </>
        ) : null}
      </View>

      {latestRevision?.enabled ? (
        <AppText style={muted} variant="bodySmall">
          {texts.applyTodayHint}
        </AppText>
      ) : null}
      {form.error ? (
        <View
          aria-live="assertive"
          role="alert"
          style={[styles.error, { backgroundColor: colors.errorContainer }]}
        >
          <Icon color={colors.onErrorContainer} size={20} source="alert-circle-outline" />
          <AppText style={[styles.fill, { color: colors.onErrorContainer }]} variant="bodyMedium">
            {form.error === "days" ? texts.chooseAtLeastOneDay : texts.saveFailed}
          </AppText>
        </View>
      ) : null}

      <View style={styles.actions}>
        <AppButton
          contentStyle={styles.button}
          disabled={isBusy}
          loading={work === "saving"}
          mode="contained"
          onPress={save}
        >
          {work === "saving" ? texts.saving : saveLabel}
        </AppButton>
        {latestRevision?.enabled ? (
          <AppButton
            contentStyle={styles.button}
            disabled={isBusy}
            loading={work === "pausing"}
            onPress={() => void write("pausing", { ...latestRevision, enabled: false })}
          >
            {work === "pausing" ? texts.disabling : texts.disable}
          </AppButton>
        ) : null}
      </View>
    </>
  );
}

/**
 * All seven weekdays count as "all" and leave the list empty, so a switch to specific days starts
 * with none selected. A stored 1, 3, 5 opens as "specific" with these days. Without a revision the
 * form offers two hours on all days.
 */
function formOf(source: FocusGoalRevision | null): Form {
  const weekdays =
    source && source.activeWeekdays.length < FOCUS_GOAL_WEEKDAY_COUNT ? source.activeWeekdays : [];
  return {
    source,
    hours: source?.goalHours ?? DEFAULT_HOURS,
    dayMode: weekdays.length > 0 ? "specific" : "all",
    weekdays,
    error: null,
  };
}

const styles = StyleSheet.create({
  header: { alignItems: "flex-start", flexDirection: "row-reverse", gap: space.xs },
  fill: { flex: 1, gap: 2 },
  day: { alignItems: "center", flexDirection: "row-reverse", flexWrap: "wrap" },
  close: { margin: 0 },
  group: { gap: space.xs },
  centred: { textAlign: "center" },
  error: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: space.xs,
    padding: space.sm,
  },
  actions: { gap: space.xxs },
  button: { minHeight: touchTarget },
});
