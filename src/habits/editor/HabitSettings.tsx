/*
 * Draws the one option page that the editor has open and turns each choice into a new draft for
 * the owner. PAGES picks the component, and choose, made here and passed to it, merges a partial
 * change into the current draft. Some choices change two fields at once, because target and
 * setback, or kind and weekdays, have to agree with each other. The time picker goes past choose
 * and calls onChange directly.
 */
import { type ComponentType, useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { space } from "@/core/look/theme";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { orderedWeekdays } from "@/core/time/weeks";
import { HabitDayJourney } from "@/habits/journey/HabitDayJourney";
import { HabitFieldError, HabitHint, HabitText } from "@/habits/parts/HabitText";
import {
  EVERY_WEEKDAY,
  type Habit,
  HABIT_KINDS,
  HABIT_TARGETS,
  MAX_HABIT_BACKFILL_DAYS,
} from "@/habits/records/habit";
import { estimatedHabitFinish, firstHabitJourney, type HabitDraft } from "@/habits/rules/habitDraft";
import { formatHabitDate } from "@/habits/rules/habitWording";
import { draftReminderMinutes, type HabitOption } from "./habitOptions";
import { HabitTimePicker } from "./HabitTimePicker";
import { Stepper } from "./Stepper";

interface Props {
  option: HabitOption;
  draft: HabitDraft;
  editing: boolean;
  disabled: boolean;
  today: LocalDayKey;
  onChange: (draft: HabitDraft) => void;
  onTimeInteractionChange?: (isTouched: boolean) => void;
}

interface PageProps extends Props {
  /**
   * Takes only the fields that change; the rest of the draft is carried over.
   */
  choose: (change: Partial<HabitDraft>) => void;
}

const texts = appStrings.habits;

/**
 * The Record type demands a page for every option, so a new HabitOption does not compile until it
 * has one here.
 */
const PAGES: Record<HabitOption, ComponentType<PageProps>> = {
  target: TargetPage,
  days: DaysPage,
  kind: KindPage,
  setback: SetbackPage,
  backfill: BackfillPage,
  reminder: ReminderPage,
};

/** One option page of the editor. It keeps nothing: every choice goes back at once as a new draft. */
export function HabitSettings(props: Props) {
  const { option, draft, disabled, onChange } = props;
  const Page = PAGES[option];
  function choose(change: Partial<HabitDraft>) {
    // Checked here as well as on the rows, so that no choice gets through while the editor is
    // disabled, and none gives haptic feedback.
    if (disabled) return;
    selectionFeedback();
    onChange({ ...draft, ...change });
  }
  return (
    <View style={styles.page}>
      <Page {...props} choose={choose} />
    </View>
  );
}

/** With every day due, the target itself says how long it takes. */
function FinishEstimate({ draft, today, editing }: Pick<Props, "draft" | "today" | "editing">) {
  // An existing habit gets no estimate either, whatever its weekdays.
  const day = editing || draft.weekdays.length === 7 ? undefined : estimatedHabitFinish(draft, today);
  return day ? <HabitHint>{texts.estimatedFinish(draft.target, formatHabitDate(day))}</HabitHint> : null;
}

function TargetPage({ draft, today, editing, disabled, choose }: PageProps) {
  const { setback } = draft;
  // A deduction may not exceed the target: with 30 days deducted and a new target of 21, the
  // setback becomes 21 days. The other setback kinds pass through unchanged.
  const within = (target: number) =>
    setback.kind === "deduct" ? { ...setback, days: Math.min(setback.days, target) } : setback;
  return (
    <>
      <EditorChoiceGroup>
        {HABIT_TARGETS.map((target) => (
          <EditorChoiceRow
            key={target}
            label={texts.targetOption(target)}
            selected={target === draft.target}
            disabled={disabled}
            onPress={() => choose({ target, setback: within(target) })}
          />
        ))}
      </EditorChoiceGroup>
      <HabitHint>{texts.targetUnit}</HabitHint>
      <FinishEstimate draft={draft} today={today} editing={editing} />
    </>
  );
}

function DaysPage({ draft, today, editing, disabled, choose }: PageProps) {
  const { weekdays, kind } = draft;
  // Adds a weekday at the end, so the list follows the order of the taps and not that of the week.
  // Removing the last one is allowed; the draft is then empty and the page shows the error.
  const toggled = (weekday: number) =>
    weekdays.includes(weekday) ? weekdays.filter((other) => other !== weekday) : [...weekdays, weekday];
  return (
    <>
      <EditorChoiceGroup>
        {orderedWeekdays(useWeekStartDay()).map((weekday) => (
          <EditorChoiceRow
            key={weekday}
            multiple
            label={texts.weekdays[weekday]!}
            selected={weekdays.includes(weekday)}
            disabled={disabled || kind === "abstain"}
            onPress={() => choose({ weekdays: toggled(weekday) })}
          />
        ))}
      </EditorChoiceGroup>
      {weekdays.length === 0 ? (
        <HabitFieldError>{texts.fieldErrors.weekdays}</HabitFieldError>
      ) : kind === "abstain" ? (
        <HabitHint>{texts.abstainHint}</HabitHint>
      ) : editing ? (
        <HabitHint>{texts.scheduleEditHint}</HabitHint>
      ) : (
        <FinishEstimate draft={draft} today={today} editing={editing} />
      )}
    </>
  );
}

/**
 * Abstaining is due every day, so choosing it fills in all weekdays, and DaysPage locks them.
 * Going back to another kind keeps all seven: a former choice of Monday and Friday is not
 * restored.
 */
function KindPage({ draft, disabled, choose }: PageProps) {
  return (
    <EditorChoiceGroup>
      {HABIT_KINDS.map((kind) => (
        <EditorChoiceRow
          key={kind}
          label={texts.kinds[kind]}
          description={texts.kindHints[kind]}
          selected={kind === draft.kind}
          disabled={disabled}
          onPress={() => choose({ kind, weekdays: kind === "abstain" ? EVERY_WEEKDAY : draft.weekdays })}
        />
      ))}
    </EditorChoiceGroup>
  );
}

/**
 * Choosing deduct starts at one day. A tap on the kind already chosen does nothing, as it would
 * otherwise set a deduction of 5 back to 1.
 */
function SetbackPage({ draft: { setback, target }, editing, disabled, choose }: PageProps) {
  function deduct(days: number) {
    Keyboard.dismiss();
    choose({ setback: { kind: "deduct", days } });
  }
  return (
    <>
      <EditorChoiceGroup>
        {(["keep", "reset", "deduct"] as const).map((kind) => (
          <EditorChoiceRow
            key={kind}
            label={texts.setbackOptions[kind]}
            selected={kind === setback.kind}
            disabled={disabled}
            onPress={() =>
              kind !== setback.kind && choose({ setback: kind === "deduct" ? { kind, days: 1 } : { kind } })
            }
          />
        ))}
      </EditorChoiceGroup>
      {setback.kind === "deduct" ? (
        <Stepper
          label={`${texts.deductionLabel} ${setback.days}`}
          caption={texts.deductionLabel}
          value={setback.days}
          disabled={disabled}
          decrease={{
            label: texts.deductionDecrease,
            disabled: setback.days <= 1,
            // The buttons keep the deduction between 1 and the target: at 1 this one is disabled,
            // and at the target the other one is.
            onPress: () => deduct(setback.days - 1),
          }}
          increase={{
            label: texts.deductionIncrease,
            disabled: setback.days >= target,
            onPress: () => deduct(setback.days + 1),
          }}
        />
      ) : null}
      <HabitHint>{editing ? texts.setbackEditHint : texts.setbackHint}</HabitHint>
    </>
  );
}

function BackfillPage({ draft, today, disabled, choose }: PageProps) {
  // Whether the last step tried to go past the limit. It belongs to this page alone and is gone
  // when the page closes.
  const [isAtLimit, setAtLimit] = useState(false);
  // The draft of an existing habit carries no backfillDays, hence the default.
  const { title, goal, backfillDays: count = 0 } = draft;
  // A habit made up from the draft, used only for the read-only journey below and for the number
  // of entries in the note. The id, times and reminder are there to satisfy the type; the journey
  // itself comes from firstHabitJourney.
  const preview: Habit = {
    id: "preview",
    title,
    goal,
    updatedAt: 0,
    deletedAt: null,
    reminderEnabled: false,
    ...firstHabitJourney(draft, today, 0),
  };
  function stepTo(backfillDays: number) {
    // The increase button stays enabled at the limit, so that one more tap can explain it: the
    // message appears and the draft keeps its count. The next step down is within the limit again
    // and clears the message.
    setAtLimit(backfillDays > MAX_HABIT_BACKFILL_DAYS);
    if (backfillDays <= MAX_HABIT_BACKFILL_DAYS) choose({ backfillDays });
  }
  return (
    <>
      <Stepper
        label={texts.backfillCount(count)}
        caption={count > 0 ? texts.backfillSince(count) : texts.backfillStartToday}
        value={count}
        disabled={disabled}
        decrease={{ label: texts.backfillDecrease, disabled: count === 0, onPress: () => stepTo(count - 1) }}
        increase={{ label: texts.backfillIncrease, onPress: () => stepTo(count + 1) }}
      />
      {isAtLimit ? (
        <HabitText variant="bodySmall" tone="muted" centred aria-live="polite">
          {texts.backfillLimit}
        </HabitText>
      ) : null}
      {count > 0 && draft.weekdays.length > 0 ? (
        <HabitDayJourney card bare disabled readOnly habit={preview} today={today} />
      ) : null}
      {count > 0 ? (
        <HabitText tone="muted" aria-live="polite">
          {texts.backfillPreviewNote(preview.entries.length)}
        </HabitText>
      ) : null}
    </>
  );
}

function ReminderPage({ draft, disabled, choose, onChange, onTimeInteractionChange }: PageProps) {
  const { reminderEnabled } = draft;
  // The time the picker shows, and also the starting value when the user switches from the shared
  // to a private reminder, so the switch alone does not move the time.
  const minutes = draftReminderMinutes(draft);
  // Tests for a number and not for truth, because 0 is a valid count of minutes and must still be
  // private. Null means the shared time; choosing that drops the private one. The picker writes to
  // whichever of the two is in use, and a change of reminderMinutes concerns the value that the
  // editor takes from the common habits data, not from this habit.
  const isPrivate = typeof draft.privateReminderMinutes === "number";
  return (
    <>
      <SettingsGroup style={styles.first}>
        <SettingsRow
          title={texts.reminderEnabled}
          accessory="switch"
          checked={reminderEnabled}
          disabled={disabled}
          onPress={() => choose({ reminderEnabled: !reminderEnabled })}
        />
      </SettingsGroup>
      {reminderEnabled ? (
        <>
          <EditorChoiceGroup>
            <EditorChoiceRow
              label={texts.sharedReminder}
              description={texts.reminderDescription}
              selected={!isPrivate}
              disabled={disabled}
              onPress={() => isPrivate && choose({ privateReminderMinutes: null })}
            />
            <EditorChoiceRow
              label={texts.privateReminder}
              selected={isPrivate}
              disabled={disabled}
              onPress={() => isPrivate || choose({ privateReminderMinutes: minutes })}
            />
          </EditorChoiceGroup>
          <HabitTimePicker
            minutes={minutes}
            disabled={disabled}
            onChange={(time) =>
              onChange({ ...draft, [isPrivate ? "privateReminderMinutes" : "reminderMinutes"]: time })
            }
            onInteractionChange={onTimeInteractionChange}
          />
        </>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({ page: { gap: space.sm }, first: { marginTop: 0 } });
