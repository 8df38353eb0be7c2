import { Keyboard, StyleSheet } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { EditorOptionGroup, EditorOptionRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { twelveHourClock } from "@/core/texts/durations";
import type { LocalDayKey } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import type { IntentionPathActivity } from "@/intentions/records/path";
import { PLANNING_NOTES_MAX_LENGTH, PLANNING_TITLE_MAX_LENGTH } from "@/planning/model/plannedIntention";
import { formatPlanningDate } from "@/planning/planningWording";
import { notifications } from "@/platform/notifications";
import { growsWithText } from "@/platform/view/viewStyles";
import { EditorNote } from "./editorParts";
import type { EditorPage, EditorStore } from "./editorStore";
import type { IntentionForm } from "./intentionForm";

const texts = appStrings.planning.editor;

interface Props {
  editor: EditorStore;
  isNew: boolean;
  tagName: string | undefined;
  hasPath: boolean;
  /** Undefined while it is read. */
  activity: IntentionPathActivity | null | undefined;
}

/** The title, the notes, and a row for each page. */
export function MainForm({ editor, isNew, tagName, hasPath, activity }: Props) {
  const { colors } = useTheme();
  const today = useToday();
  const { form, error, isSaving, isReminderLost } = useSignal(editor.state);
  const { date, focusPlan } = form;
  const mutedInk = { color: colors.onSurfaceVariant };
  const input = {
    mode: "outlined",
    dense: true,
    editable: !isSaving,
    outlineStyle: styles.outline,
    contentStyle: styles.input,
    render: renderImeSafeInput,
  } as const;

  function open(page: EditorPage) {
    Keyboard.dismiss();
    selectionFeedback();
    editor.showPage(page);
  }

  const row = (page: keyof typeof texts.options, icon: string, value: string) => (
    <EditorOptionRow
      key={page}
      label={texts.options[page]}
      icon={icon}
      value={value}
      disabled={isSaving}
      onPress={() => open(page)}
    />
  );

  return (
    <>
      <KeyboardRevealGroup style={styles.field}>
        <AppText variant="labelMedium" style={mutedInk}>
          {texts.intentionLabel}
        </AppText>
        <TextInput
          {...input}
          accessibilityLabel={texts.intentionLabel}
          autoFocus={isNew}
          error={error === "title"}
          maxLength={PLANNING_TITLE_MAX_LENGTH}
          placeholder={texts.intentionPlaceholder}
          returnKeyType="done"
          value={form.title}
          onChangeText={(title) => editor.change({ title }, "title")}
        />
        {error === "title" ? <EditorNote isError>{texts.titleRequired}</EditorNote> : null}
      </KeyboardRevealGroup>
      <KeyboardRevealGroup style={styles.field}>
        <AppText variant="labelMedium" style={mutedInk}>
          {texts.notesLabel}
        </AppText>
        <TextInput
          {...input}
          accessibilityLabel={texts.notesLabel}
          contentStyle={[styles.input, styles.notes]}
          maxLength={PLANNING_NOTES_MAX_LENGTH}
          multiline
          placeholder={texts.notesPlaceholder}
          value={form.notes}
          onChangeText={(notes) => editor.change({ notes })}
        />
      </KeyboardRevealGroup>
      <EditorOptionGroup>
        {row("date", "calendar-outline", date ? formatPlanningDate(date, today) : texts.withoutDate)}
        {date && row("recurrence", "repeat", describeRepeat(form))}
        {date && form.kind !== "none" && row("end", "calendar-end", describeEnd(form, today))}
        {date &&
          (form.hasReminder || notifications.supported) &&
          row(
            "reminder",
            "bell-outline",
            form.hasReminder
              ? texts.reminderAt(twelveHourClock(form.reminderMinutes), isReminderLost)
              : texts.noReminder,
          )}
        {row("tag", "tag-outline", tagName ?? texts.tagRemove)}
        {row(
          "focus",
          "timer-cog-outline",
          focusPlan
            ? texts.focusPlanSummary(focusPlan.rounds, focusPlan.focusMinutes)
            : texts.focusPlanCurrent,
        )}
      </EditorOptionGroup>
      {hasPath ? (
        <EditorOptionGroup>
          <EditorOptionRow
            label={texts.activity.title}
            icon="chart-timeline-variant-shimmer"
            value={
              activity
                ? texts.activity.duration(activity.totalFocusSeconds)
                : activity === null
                  ? texts.activity.none
                  : ""
            }
            disabled={isSaving}
            onPress={activity ? () => open("activity") : undefined}
          />
        </EditorOptionGroup>
      ) : null}
    </>
  );
}

function describeRepeat({ kind, weekdays }: IntentionForm): string {
  const name = texts.recurrenceKinds[kind];
  if (kind !== "weekly" || weekdays.length === 0) return name;
  const { weekDaysLong, weekDaysShort } = appStrings.planning;
  const names = weekdays.length > 2 ? weekDaysShort : weekDaysLong;
  return `${name} · ${weekdays.map((weekday) => names[weekday]).join("، ")}`;
}

function describeEnd({ endMode, endDate, count }: IntentionForm, today: LocalDayKey): string {
  if (endMode === "date") return formatPlanningDate(endDate, today);
  return endMode === "count" ? texts.endsAfter(count) : texts.recurrenceEndModes.never;
}

const styles = StyleSheet.create({
  field: { gap: space.xxs },
  outline: { borderRadius: radius.control },
  input: { textAlign: "right", writingDirection: "rtl" },
  notes: { ...growsWithText, maxHeight: 180 },
});
