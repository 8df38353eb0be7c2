/*
 * Renders the pages for how an intention repeats and when the series ends. Both take form and
 * error from the store's signal, work out the next values and hand them to editor.change. Where a
 * change answers an error, the error's name goes along, so its message disappears without another
 * save. The pages do not validate: save looks for a fault and opens the page it belongs to.
 */
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { formatMonthTitle } from "@/core/texts/dayNames";
import { addDays, type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { listWheelValues } from "@/core/wheels/wheelValues";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { fromPlanningDayKey } from "@/planning/model/planningDays";
import {
  normalizePlanningWeekdays,
  PLANNING_RECURRENCE_COUNT_MAX,
  PLANNING_RECURRENCE_KINDS,
} from "@/planning/model/planningRecurrence";
import { EditorNote, PageButton, WheelRow, withHeldValue } from "./editorParts";
import type { EditorStore } from "./editorStore";
import { changeEndMode, changeKind, END_MODES, toDraft } from "./intentionForm";

const texts = appStrings.planning.editor;
/**
 * Days up to the 28th exist in every month; from the 29th on, a note tells which day the series is
 * set to.
 */
const SHORTEST_MONTH_DAYS = 28;
/**
 * The first day counts too: from 2025-03-10 the list reaches 2026-03-10.
 */
const OFFERED_END_DAYS = 366;
const END_HINTS = {
  never: texts.recurrenceNeverEndsHint,
  date: texts.recurrenceEndDateHint,
  count: texts.recurrenceCountHint,
};

interface Props {
  editor: EditorStore;
  occurrence: PlanningOccurrence | null;
}

export function RecurrencePage({ editor, occurrence }: Props) {
  const { form, error } = useSignal(editor.state);
  // A series on the 31st, opened on 30 April, gives 31, as toDraft hands on the stored day while
  // the date is unchanged. The fallback cuts the day from the date's key; without a date that is
  // NaN, which is not above 28, so no note appears.
  const monthDay = toDraft(form, occurrence).recurrence.monthDay ?? Number(form.date?.slice(-2));

  function toggleWeekday(weekday: number) {
    selectionFeedback();
    const others = form.weekdays.filter((chosen) => chosen !== weekday);
    // A shorter list means the weekday was chosen and is now dropped; otherwise it is added. With
    // 1 and 4 chosen, pressing 4 leaves 1, and pressing 3 joins it to both. Even the last one can
    // be dropped: findFault reports the empty weekly list on saving.
    const weekdays =
      others.length < form.weekdays.length ? others : normalizePlanningWeekdays([...others, weekday]);
    editor.change({ weekdays }, "weekdays");
  }

  return (
    <>
      <EditorChoiceGroup>
        {PLANNING_RECURRENCE_KINDS.map((kind) => (
          <EditorChoiceRow
            key={kind}
            label={texts.recurrenceKinds[kind]}
            selected={form.kind === kind}
            onPress={() => {
              selectionFeedback();
              endDoubleTap();
              editor.change(changeKind(form, kind), "weekdays");
            }}
          />
        ))}
      </EditorChoiceGroup>
      {form.kind === "monthly" && monthDay > SHORTEST_MONTH_DAYS ? (
        <EditorNote>{texts.summaryMonthly(monthDay)}</EditorNote>
      ) : null}
      {form.kind === "weekly" ? (
        <>
          <SectionLabel>{texts.weekdaysLabel}</SectionLabel>
          <EditorChoiceGroup>
            {appStrings.planning.weekDaysLong.map((name, weekday) => (
              <EditorChoiceRow
                key={name}
                multiple
                label={name}
                selected={form.weekdays.includes(weekday)}
                onPress={() => toggleWeekday(weekday)}
              />
            ))}
          </EditorChoiceGroup>
          {error === "weekdays" ? <EditorNote isError>{texts.weekdaysRequired}</EditorNote> : null}
        </>
      ) : null}
    </>
  );
}

export function EndPage({ editor, occurrence }: Props) {
  const { form, error } = useSignal(editor.state);
  // A series that ends after one occurrence would not repeat, so the wheel starts at two.
  const counts = { min: 2, max: PLANNING_RECURRENCE_COUNT_MAX };
  return (
    <>
      <EditorChoiceGroup>
        {END_MODES.map((mode) => (
          <EditorChoiceRow
            key={mode}
            label={texts.recurrenceEndModes[mode]}
            selected={form.endMode === mode}
            onPress={() => {
              selectionFeedback();
              endDoubleTap();
              // Switching to another mode also renews an end date that lies before the start: with
              // the start on 2025-04-21, an end on 2025-04-10 becomes 2025-05-21.
              editor.change(changeEndMode(form, mode), "end-date");
            }}
          />
        ))}
      </EditorChoiceGroup>
      {form.endMode === "date" ? (
        <EndDateField
          from={form.date ?? form.endDate}
          value={form.endDate}
          onChange={(endDate) => editor.change({ endDate }, "end-date")}
        />
      ) : null}
      {form.endMode === "count" ? (
        <WheelRow>
          <WheelValueField
            {...counts}
            label={texts.recurrenceCountLabel}
            accessibilityLabel={texts.recurrenceCountAccessibility}
            options={withHeldValue(listWheelValues(counts), form.count)}
            value={form.count}
            formatValue={(count) => ({ value: String(count), suffix: texts.recurrenceCountUnit(count) })}
            onChange={(count) => editor.change({ count })}
          />
        </WheelRow>
      ) : null}
      {error === "end-date" ? (
        <EditorNote isError>{texts.endDateInvalid}</EditorNote>
      ) : (
        <EditorNote>{END_HINTS[form.endMode]}</EditorNote>
      )}
      {occurrence?.isRecurring ? (
        <PageButton
          onPress={() =>
            editor.change({ endMode: "date", endDate: occurrence.occurrenceDate ?? form.endDate }, "end-date")
          }
        >
          {texts.stopAfterThisOccurrence}
        </PageButton>
      ) : null}
    </>
  );
}

interface EndDateProps {
  from: LocalDayKey;
  value: LocalDayKey;
  onChange: (day: LocalDayKey) => void;
}

/**
 * The wheel works with numbers, so days go in as timestamps and come back as day keys. Options and
 * value pass through the same noonOf, so the chosen day equals its option exactly.
 */
function EndDateField({ from, value, onChange }: EndDateProps) {
  const noonOf = (day: LocalDayKey) => fromPlanningDayKey(day).getTime();
  // addDays steps by calendar day; adding 24 hours would drift where the clocks change, since such
  // a day has 23 or 25 hours.
  const year = Array.from({ length: OFFERED_END_DAYS }, (_, index) => noonOf(addDays(from, index)));
  // The held end may lie before the first offered day once the date has moved, so it goes through
  // withHeldValue before the wheel's bounds are taken from the two ends of the list.
  const days = withHeldValue(year, noonOf(value));
  return (
    <WheelRow>
      <WheelValueField
        label={texts.recurrenceEndDateLabel}
        accessibilityLabel={texts.recurrenceEndDateAccessibility}
        min={days[0]!}
        max={days.at(-1)!}
        options={days}
        value={noonOf(value)}
        formatValue={(noon) => ({
          value: String(new Date(noon).getDate()),
          suffix: formatMonthTitle(toLocalDayKey(noon)),
        })}
        onChange={(noon) => onChange(toLocalDayKey(noon))}
      />
    </WheelRow>
  );
}
