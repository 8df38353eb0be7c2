/*
 * Turns the dialog's controls into changes of its state and writes to the habits store. Steps
 * between pages are refused while a write runs, writes go through the core's `perform`, and
 * leaving a page with unsaved input goes through `leaveSafely`. What lies outside the dialog, such
 * as closing it, the timer or late messages, is handed to the host. The steps that record days
 * come from a module of their own, built on the same core.
 */
import { NATIVE_LINK_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import type { ReadonlySignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import type { HabitOption } from "@/habits/editor/habitOptions";
import { findLiveHabit, type Habit, habitJourneyId, type HabitStatus } from "@/habits/records/habit";
import { requestHabitReminderPermission } from "@/habits/reminders/habitReminders";
import {
  type HabitDraft,
  habitDraftErrors,
  type HabitDraftField,
  validHabitDraft,
} from "@/habits/rules/habitDraft";
import type { Habits } from "@/habits/store/habits";
import { openSystemPage } from "@/platform/links";
import { createDialogCore } from "./dialogCore";
import { lastRecordedDay } from "./dialogFacts";
import { type DialogState, type HabitsDialogTarget, openedDay, openedEditor } from "./dialogState";
import { createRecordingSteps } from "./recordingSteps";

export interface DialogHost {
  onDismiss(): void;
  prepareNamedFocus(key: string, title: string): Promise<unknown>;
  showTimer(): void;
  /** Today is now a miss; the habit is as it stands without today's answer. */
  onTodayMissed(habit: Habit): void;
  /** Something failed that the dialog can't tell of itself, as it is closed. */
  onLateFailure(message: string): void;
}

export type DialogFlow = ReturnType<typeof createDialogFlow>;

const texts = appStrings.habits;

/** The dialog's pages as a state machine: one operation for each control. */
export function createDialogFlow(
  target: HabitsDialogTarget,
  habits: ReadonlySignal<Habits>,
  host: DialogHost,
) {
  const core = createDialogCore(target, habits, host.onLateFailure);
  const { state, facts, store, change, perform, isBlocked, leaveSafely } = core;
  // `confirmSetback` is held back from the returned operations, so a setback is only written
  // through `confirmAction`.
  const { confirmSetback, ...recording } = createRecordingSteps(core, host.onTodayMissed);
  // Undefined for a new habit, for the review of all habits and for the reminder page.
  const habitId = target.kind === "details" ? target.id : undefined;
  const dismiss = () => host.onDismiss();
  const showDetails = () => change({ page: "details", error: "" });

  /** A step of the user's own; none is taken while a write runs. */
  function step(fields: Partial<DialogState>) {
    // The error is cleared first, so a step can still set one of its own.
    if (!isBlocked()) change({ error: "", ...fields });
  }

  // Only builds the fields and changes nothing itself. An unknown journey id falls back to the
  // current journey.
  function openHistory(day: LocalDayKey, browsedJourneyId?: string, attemptIndex?: number) {
    const { habit } = facts();
    const journey = habit?.archivedJourneys?.find(({ id }) => id === browsedJourneyId) ?? habit;
    return { page: "history", browsedJourneyId, ...openedDay(journey, day, attemptIndex) } as const;
  }

  function askObstacle(day: LocalDayKey, attemptIndex?: number) {
    const { habit, page } = facts();
    if (!habit) return;
    // The journey's id is kept with the day, so that an answer given after a restart finds no
    // attempt to attach to.
    const obstacleTarget = { habitId: habit.id, day, journeyId: habitJourneyId(habit), attemptIndex };
    step({ page: "obstacle", obstacleTarget, obstacleReturn: page });
  }

  function extend(id: string | undefined, afterwards?: () => void) {
    // The habit is looked up at the press, so one deleted meanwhile is not extended.
    const habit = id === undefined ? undefined : findLiveHabit(store().data, id);
    return habit && perform(() => store().extendJourney(habit.id, habit.target), afterwards);
  }

  /** `close` is the frame's own, which plays the way out first. */
  function goBack(close = dismiss) {
    if (isBlocked()) return;
    // Works from the top layer down: a question first, then an editor's option, then the page. An
    // obstacle page with a page to return to goes there; otherwise it closes, as the completion
    // does. The rest ask about unsaved input first, and then lead to the details or, from the
    // details or without a habit of their own, out of the dialog.
    const { confirmation, page, option, obstacleReturn } = state.get();
    if (confirmation) step({ confirmation: null });
    else if (page === "edit" && option) step({ option: null });
    else if (page === "obstacle" && obstacleReturn) step({ page: obstacleReturn });
    else if (page === "obstacle" || page === "complete") close();
    else leaveSafely(page === "details" || target.kind !== "details" ? close : showDetails);
  }

  async function confirmAction() {
    const { confirmation, page, habit, canRestart, restartTarget } = facts();
    if (isBlocked()) return;
    // The question goes before `leave` runs, so a second press can't leave twice.
    if (confirmation?.kind === "discard") {
      step({ confirmation: null });
      confirmation.leave();
    } else if (!habit) {
      dismiss();
    } else if (confirmation) {
      // Being no discard, the question is the one about deleting.
      await perform(() => store().deleteHabit(habit.id), dismiss);
    } else if (page === "setback") {
      // Setback and restart are pages rather than confirmations, so they come last. A restart
      // asked on a day that has since ended does nothing.
      await confirmSetback();
    } else if (page === "restart" && canRestart) {
      await perform(
        () => store().restartJourney(habit.id, restartTarget.journeyId, restartTarget.day),
        showDetails,
      );
    }
  }

  async function saveEditor() {
    const { draft, habit, focusRequest } = facts();
    // Stops here because the habit that was being edited no longer exists; the message goes to the
    // host as the dialog closes.
    if (habitId && !habit) {
      dismiss();
      return host.onLateFailure(texts.deletedMeanwhile);
    }
    // The order of the keys decides which field is asked for first.
    const [field] = Object.keys(habitDraftErrors(draft)) as HabitDraftField[];
    // The count makes each request a new one: saving twice with the same empty title gives
    // attempts 1 and 2.
    if (field) return step({ focusRequest: { field, attempt: (focusRequest?.attempt ?? 0) + 1 } });
    if (!validHabitDraft(draft)) return step({ error: texts.validation });
    await perform(async () => {
      // The habit is saved whatever the answer; the tab then says that no reminder will come.
      if (draft.reminderEnabled && !habit?.reminderEnabled)
        await requestHabitReminderPermission().catch(() => false);
      await store().saveHabit(draft, habitId);
    }, dismiss);
  }

  return {
    state,
    attend: core.attend,
    goBack,
    confirmAction,
    ...recording,

    openEditor() {
      const { data, habit } = facts();
      if (habit) step({ page: "edit", ...openedEditor(data, habit) });
    },
    // Input uses `change` rather than `step`, so typing neither clears an error nor is refused
    // during a write.
    changeDraft: (draft: HabitDraft) => change({ draft }),
    chooseOption: (option: HabitOption | null) => change({ option }),
    saveEditor,

    // A question that is already open stays, and is not replaced by this one.
    askDelete: () => step({ confirmation: state.get().confirmation ?? { kind: "delete" } }),
    // The day is noted when asking, so that a confirmation after midnight can be told from one in
    // time.
    askSetback: () => step({ page: "setback", setbackDay: store().today }),
    askRestart() {
      const { habit, today } = facts();
      if (habit) step({ page: "restart", restartTarget: { day: today, journeyId: habitJourneyId(habit) } });
    },
    askTodayObstacle: () => askObstacle(store().today),
    askDayObstacle: () => askObstacle(state.get().selectedDay, state.get().selectedAttempt),
    // Sets no target: it relies on the one already in the state, such as the miss just recorded in
    // the review.
    askLastObstacle: () => step({ page: "obstacle" }),
    explain: () => step({ page: "explain" }),
    extendJourney: () => extend(habitId),
    extendCompleted: () => extend(state.get().completedHabitId, dismiss),
    async focusOnHabit() {
      const { habit } = facts();
      if (!habit) return;
      // The dialog closes and the timer shows only after the preparation succeeded; a failure
      // keeps the page with its error.
      await perform(
        () => host.prepareNamedFocus(`habit-${habit.id}`, habit.title),
        () => {
          dismiss();
          host.showTimer();
        },
      );
    },

    openDay: (day: LocalDayKey) => step({ ...openHistory(day), hasCalendar: false }),
    openCalendar: () => step({ ...openHistory(store().today), hasCalendar: true }),
    // Leaves `hasCalendar` out, so the page stays as it was opened, with or without its calendar.
    selectDay: (day: LocalDayKey, attemptIndex?: number) =>
      leaveSafely(() => step(openHistory(day, state.get().browsedJourneyId, attemptIndex))),
    /** -1 is the next older journey; after the newest archived one comes the current. */
    browseJourney(direction: -1 | 1) {
      const { habit, archived, today } = facts();
      const journeys = habit?.archivedJourneys ?? [];
      // With two archived journeys the current one has position 2: -1 leads to 1, while +1 gives 3
      // and is ignored. Position 2 itself finds no archived journey, which means the current one,
      // opened on today.
      const position = (archived ? journeys.indexOf(archived) : journeys.length) + direction;
      if (position < 0 || position > journeys.length) return;
      const journey = journeys[position];
      leaveSafely(() => step(openHistory(journey ? lastRecordedDay(journey) : today, journey?.id)));
    },
    chooseStatus: (status: HabitStatus) => change({ status }),
    changeNote: (note: string) => change({ note }),

    // Clears the target of an earlier obstacle, so the review starts without one.
    openReview: () => step({ page: "review", obstacleTarget: null }),
    reviewLater: () => perform(() => store().deferReview(habitId), habitId ? showDetails : dismiss),

    enableReminders: () =>
      perform(async () => {
        // The answer isn't looked at here; the refresh afterwards runs either way.
        await requestHabitReminderPermission();
        await store().refreshReminders();
      }),
    retryReminders: () => store().refreshReminders(),
    async openSettings() {
      // The wait has a time limit. Running out of time, a rejection and a plain false all end in
      // the same message.
      const opening = waitForNativeOperation(openSystemPage("app"), { timeoutMs: NATIVE_LINK_TIMEOUT_MS });
      if (!(await opening.catch(() => false))) change({ error: texts.reminderFailed });
    },
  };
}
