/*
 * Carries out the commands that create, update, check in and delete habits. Each command pairs a
 * `revision`, a text of the state it depends on, with a `run` that looks the habit up anew and
 * validates before it asks the store for a change. Create and update share one path: `habitDraft`
 * fills the gaps in the arguments, then `save` stores the draft and sees to its reminder.
 * `deletedTitles` is shared by the handlers of one `createHabitHandlers` call, so that a habit can
 * still be named once it is gone.
 */
import type { CommandArgs, CommandResult } from "@/chat/commands/commandHandler";
import type { HandlersOf } from "@/chat/commands/commandRegistry";
import { createdHabitId } from "@/chat/commands/createdIds";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { asOneOf } from "@/core/parse";
import {
  EVERY_WEEKDAY,
  findLiveHabit,
  type Habit,
  HABIT_KINDS,
  habitJourneyId,
  type HabitSetback,
  isInitialHabitTarget,
  latestWeekdays,
} from "@/habits/records/habit";
import { HabitCapacityError } from "@/habits/records/habitCapacity";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { requestHabitReminderPermission } from "@/habits/reminders/habitReminders";
import { type HabitDraft, validHabitDraft } from "@/habits/rules/habitDraft";
import { check, DONE, done, outlineOf, revisionOf, titleOf, unavailable } from "./handlerRules";

/** A habit as the companion is shown it. */
export function describeHabit(habit: Habit) {
  const { id, title, kind, target, goal, setback, reminderEnabled, reminderMinutes } = habit;
  const days = latestWeekdays(habit);
  return {
    id,
    text: title,
    kind,
    target,
    criteria: goal,
    days,
    setback,
    reminderEnabled,
    time: reminderMinutes,
  };
}

export function createHabitHandlers({ habits }: BridgeStores): HandlersOf<"habit"> {
  const deletedTitles = new Map<string, string>();
  // Reads the store on each call, so a step after an `await` sees the habit as it is by then. A
  // missing or empty id finds nothing.
  const find = (id: string | null | undefined) => (id ? findLiveHabit(habits.get().data, id) : undefined);
  const targetTitle = (id: string) => find(id)?.title ?? deletedTitles.get(id);

  function requireHabit({ id }: CommandArgs): Habit {
    const habit = find(id);
    check(habit);
    return habit;
  }

  // Readiness is part of the text, so a revision taken before the habits were loaded differs from
  // one taken after. `read` is not called for a habit that is gone.
  const revisionBy = (read: (habit: Habit, args: CommandArgs) => unknown) => (args: CommandArgs) => {
    const habit = find(args.id);
    return revisionOf(habits.get().ready, habit && read(habit, args));
  };
  // With a date only that day's entry counts, so a check-in on another day leaves the revision
  // alone. Without one, entries stamped 10, 20 and 30 give [3, 60], and rewriting the last at 35
  // gives [3, 65].
  const recordOf = (habit: Habit, date?: string | null) => [
    habitJourneyId(habit),
    habit.schedules.at(-1),
    date ? [date, habit.entries.find(({ day }) => day === date)] : outlineOf(habit.entries),
  ];

  async function save(draft: HabitDraft, id: string): Promise<CommandResult> {
    // Read before the save: afterwards the store could already hold the draft's setting, and a new
    // reminder would pass for an old one.
    const isReminded = find(id)?.reminderEnabled === true;
    check(habits.get().ready && validHabitDraft(draft));
    try {
      await habits.get().saveHabit(draft, id);
    } catch (error) {
      // A full list becomes a refusal with its own detail. `check` throws it, so the line below
      // passes on only other errors.
      check(!(error instanceof HabitCapacityError), "habit_capacity");
      throw error;
    }
    if (!draft.reminderEnabled) return DONE;
    // As in the editor, a new reminder asks for the permission that it needs.
    if (!isReminded) await requestHabitReminderPermission().catch(() => false);
    // The habit is stored by now, so trouble with the reminder changes only the detail, not the
    // status. The state is read after the refresh, through a new `get()`.
    await habits.get().refreshReminders();
    return done(habits.get().reminderState === "ready" ? "reminder_scheduled" : "reminder_failed");
  }

  return {
    "habit.create": {
      // Not the list: a plan's first habit would stop its second.
      revision: () => revisionOf(habits.get().ready),
      // With no habit passed along, arguments left out take the defaults: kind "build", target 30,
      // every weekday, no reminder.
      run: (args, id) => save(habitDraft(args), createdHabitId(id)),
    },
    "habit.update": {
      revision: revisionBy(describeHabit),
      targetTitle,
      run(args) {
        const habit = requireHabit(args);
        // Repeating the present target is accepted, another initial target is not. A value that is
        // no initial target gets past here, and `habitDraft` then keeps the habit's own.
        if (isInitialHabitTarget(args.target) && args.target !== habit.target)
          return unavailable("unsupported");
        return save(habitDraft(args, habit), habit.id);
      },
      inverse(args) {
        const habit = find(args.id);
        // No edit takes a habit's own time away again.
        if (!habit || (args.time != null && habit.reminderMinutes === undefined)) return null;
        // Must be taken before `run`, as it copies the present values. The fields go back into the
        // shape of arguments: a setback of kind "deduct" with 2 days becomes `setback: "deduct"`
        // and `setbackDays: 2`, which `setbackOf` joins again.
        const { setback, reminderEnabled: enabled, time, ...rest } = describeHabit(habit);
        const setbackDays = setback.kind === "deduct" ? setback.days : null;
        return {
          kind: "habit.update",
          args: { ...rest, enabled, time: time ?? null, setback: setback.kind, setbackDays },
        };
      },
    },
    "habit.checkin": {
      // Only the one day, once it is named: a plan may record several.
      revision: revisionBy((habit, { date }) => recordOf(habit, date)),
      targetTitle,
      async run(args) {
        const habit = requireHabit(args);
        const { date, value } = args;
        const { today, setEntry } = habits.get();
        // Day keys such as 2026-04-01 sort as text in the order of time, so `<=` is enough to keep
        // out days to come.
        check(date && date <= today && (value === "done" || value === "missed") && isHabitDue(habit, date));
        const status = value === "done" ? "success" : "missed";
        // The day's note is the user's own, and the command says nothing about it.
        const note = habit.entries.find(({ day }) => day === date)?.note;
        await setEntry(habit.id, date, status, note, undefined, habitJourneyId(habit));
        return DONE;
      },
    },
    "habit.delete": {
      revision: revisionBy((habit) => [describeHabit(habit), recordOf(habit)]),
      targetTitle,
      async run(args) {
        const { id, title } = requireHabit(args);
        // Noted before the deletion, after which `find` has no title to give. Should the deletion
        // fail, `targetTitle` still prefers the live title.
        deletedTitles.set(id, title);
        await habits.get().deleteHabit(id);
        return DONE;
      },
    },
  };
}

/**
 * Arguments win over the habit, and the habit over the defaults. `??` passes over only null and
 * undefined, so `enabled: false`, a time of 0 and an empty `criteria` count as given. The title
 * differs: an empty text keeps the present one, while blanks alone are refused by `titleOf`.
 */
function habitDraft(args: CommandArgs, existing?: Habit): HabitDraft {
  return {
    title: !args.text && existing ? existing.title : titleOf(args.text),
    goal: args.criteria ?? existing?.goal ?? "",
    kind: asOneOf(args.kind, HABIT_KINDS) ?? existing?.kind ?? "build",
    target: isInitialHabitTarget(args.target) ? args.target : (existing?.target ?? 30),
    weekdays: args.days ?? (existing ? latestWeekdays(existing) : EVERY_WEEKDAY),
    setback: setbackOf(args) ?? existing?.setback ?? { kind: "keep" },
    reminderEnabled: args.enabled ?? existing?.reminderEnabled ?? false,
    privateReminderMinutes: args.time ?? existing?.reminderMinutes ?? null,
  };
}

/**
 * Null means that no known setback was named, and lets `habitDraft` fall back. A deduction without
 * a number becomes 0 days, and `validHabitDraft` has the say on that.
 */
function setbackOf({ setback, setbackDays }: CommandArgs): HabitSetback | null {
  if (setback === "deduct") return { kind: setback, days: setbackDays ?? 0 };
  return setback === "keep" || setback === "reset" ? { kind: setback } : null;
}
