/*
 * Edits when a room's sessions start: not at all, on weekdays, at an interval or once. The sheet
 * turns the stored schedule into a draft by the device's clock, the fields change that draft piece
 * by piece, and on saving it is turned back into a schedule with the device's time zone. Which
 * fields appear depends on the chosen kind. The wheels offer fixed steps, to which a value that is
 * already set is added if it is not among them.
 */
import { StyleSheet, View } from "react-native";
import { FilterChip } from "@/core/kit/FilterChip";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SegmentedControl } from "@/core/kit/SegmentedControl";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { formatMonthTitle } from "@/core/texts/dayNames";
import { firstStrongIsolate } from "@/core/texts/direction";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { addDays, dayAtNoon, toLocalDayKey } from "@/core/time/days";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import type { RoomPlan, RoomSchedule } from "@/rooms/contract/schedule";
import { sessionMinutes } from "@/rooms/labels/roomLines";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { type EditorProps, EditorSheet } from "./EditorSheet";
import { draftSchedule, type ScheduleDraft, scheduleFault, toSchedule } from "./scheduleDraft";

const { schedule: texts } = focusRoomsStrings.manage;
const { days: dayNames, time: clock } = focusRoomsStrings;
const KINDS = (["none", "weekly", "interval", "once"] as const).map((value) => ({
  value,
  label: texts.kinds[value],
}));
const DAY_MINUTES = 1440;
/**
 * The time wheel offers 1440 / 5 = 288 times, from 0:00 to 23:55.
 */
const STEP_MINUTES = 5;
/**
 * Today is the first of them, so the last one lies 365 days ahead.
 */
const OFFERED_DAYS = 366;
/** They divide a day, so that each day has the same hours. */
const INTERVALS = [30, 45, 60, 90, 120, 180, 240, 360, 480, 720, DAY_MINUTES];

interface Props extends EditorProps {
  schedule: RoomSchedule | null;
  /**
   * The next start in milliseconds, or null without one. It lets the draft show a schedule from
   * another time zone by the local clock.
   */
  nextAt: number | null;
  plan: RoomPlan;
  /**
   * Null stands for a room without a schedule.
   */
  onSave(schedule: RoomSchedule | null): void;
}

/** When a room's sessions start. */
export function ScheduleSheet({ schedule, nextAt, plan, onSave, ...editor }: Props) {
  // The zone is read when saving, as the hours in the draft are those of this device; any other
  // zone would move the sessions.
  return (
    <EditorSheet
      {...editor}
      begin={(now) => draftSchedule(schedule, nextAt, now)}
      faultOf={scheduleFault}
      onSave={(draft) => onSave(toSchedule(draft, Intl.DateTimeFormat().resolvedOptions().timeZone))}
      title={texts.title}
    >
      {(draft, change, now) => (
        <ScheduleFields change={change} draft={draft} now={now} shortest={sessionMinutes(plan)} />
      )}
    </EditorSheet>
  );
}

interface FieldsProps {
  draft: ScheduleDraft;
  /**
   * Takes just the fields that differ; each control passes one.
   */
  change(fields: Partial<ScheduleDraft>): void;
  now: number;
  /** A session must end before the next one starts. */
  shortest: number;
}

function ScheduleFields({ draft, change, now, shortest }: FieldsProps) {
  // Times are minutes of the day: 1205 is shown as 20 hours and 5 minutes. For an interval this is
  // one of its starts, of which saving keeps only the rest: 1200 with an interval of 180 becomes
  // an offset of 120. Intervals shorter than a session are not offered, but one that is already
  // set stays on the wheel.
  const { kind, days, date, everyMinutes, minutes } = draft;
  return (
    <>
      <SegmentedControl
        accessibilityLabel={texts.title}
        onChange={(chosen) => change({ kind: chosen })}
        options={KINDS}
        value={kind}
      />
      {kind === "none" ? <SheetNote>{texts.none}</SheetNote> : null}
      {kind === "weekly" ? <DayChips days={days} onChange={(chosen) => change({ days: chosen })} /> : null}
      {kind === "once" ? (
        <DateField date={date} now={now} onChange={(chosen) => change({ date: chosen })} />
      ) : null}
      {kind === "interval" ? (
        <WheelValueField
          // The wheel writes its values from left to right.
          formatValue={(every) => ({ value: firstStrongIsolate(texts.length(every)) })}
          label={texts.every}
          max={DAY_MINUTES}
          min={INTERVALS[0]!}
          onChange={(every) => change({ everyMinutes: every })}
          options={withHeld(
            INTERVALS.filter((every) => every >= shortest),
            everyMinutes,
          )}
          value={everyMinutes}
        />
      ) : null}
      {kind === "none" ? null : (
        <WheelValueField
          formatValue={(time) => ({ value: clock(Math.floor(time / 60), time % 60) })}
          label={kind === "interval" ? texts.from : texts.time}
          max={DAY_MINUTES - 1}
          min={0}
          onChange={(time) => change({ minutes: time })}
          options={withHeld(
            Array.from({ length: DAY_MINUTES / STEP_MINUTES }, (_, index) => index * STEP_MINUTES),
            minutes,
          )}
          value={minutes}
        />
      )}
    </>
  );
}

function DayChips({ days, onChange }: { days: readonly number[]; onChange(days: number[]): void }) {
  // The numbers follow Date.getDay, with 0 for Sunday, whichever day the week begins with.
  const weekStart = useWeekStartDay();
  // Turns the order without changing the numbers: a week that starts with 6 gives 6, 0, 1, 2, 3,
  // 4, 5.
  const week = dayNames.map((_, index) => (weekStart + index) % 7);
  return (
    <View style={styles.days}>
      {week.map((day) => (
        <FilterChip
          key={day}
          label={dayNames[day]!}
          onPress={() => {
            selectionFeedback();
            // A new list is passed on instead of changing the draft's own. A chosen day goes to
            // the end, so the list is in the order of tapping until toSchedule sorts it.
            onChange(days.includes(day) ? days.filter((other) => other !== day) : [...days, day]);
          }}
          selected={days.includes(day)}
        />
      ))}
    </View>
  );
}

function DateField({ now, date, onChange }: { now: number; date: string; onChange(date: string): void }) {
  // The wheel works with numbers, so each day is represented by its noon in milliseconds. Noon
  // lies far from both midnights, so a clock change at night cannot turn it into a neighbouring
  // day on the way back.
  const noonOf = (day: string) => dayAtNoon(day)!.getTime();
  const today = toLocalDayKey(now);
  // The set date may be past or beyond the offered year. Since the list is sorted with it
  // included, its two ends serve as the wheel's limits.
  const days = withHeld(
    Array.from({ length: OFFERED_DAYS }, (_, index) => noonOf(addDays(today, index))),
    noonOf(date),
  );
  return (
    <WheelValueField
      formatValue={(noon) => ({
        value: String(new Date(noon).getDate()),
        suffix: `${dayNames[new Date(noon).getDay()]} · ${formatMonthTitle(toLocalDayKey(noon))}`,
      })}
      label={texts.day}
      max={days.at(-1)!}
      min={days[0]!}
      onChange={(noon) => onChange(toLocalDayKey(noon))}
      options={days}
      value={noonOf(date)}
    />
  );
}

/** What was set elsewhere may be none of the offered values. */
function withHeld(offered: number[], held: number): number[] {
  // With 30, 45 and 60 offered, a held 50 gives 30, 45, 50, 60. The comparison is needed because
  // sort would otherwise order numbers as text, with 120 before 30; the spread makes a copy, so
  // the offered list stays unchanged.
  return offered.includes(held) ? offered : [...offered, held].sort((a, b) => a - b);
}

const styles = StyleSheet.create({
  days: { columnGap: 8, flexDirection: "row-reverse", flexWrap: "wrap" },
});
