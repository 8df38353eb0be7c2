/*
 * Holds the reminder's record in a signal and turns it, the cards and the timer's activity into a
 * plan for the device's notifications. A settings change runs from configureReminder through the
 * permission question and update to a pass, where synchronize builds the plan and tell shows its
 * outcome. start subscribes the follower, which asks for further passes, and then opens the
 * record. Until open has read it, update rejects and a pass returns early. An overtaken pass still
 * returns its outcome but does not show it.
 */
import type { CardsState } from "@/cards/store/cardsState";
import type { LoadOperations } from "@/cards/store/loading";
import { createLatest } from "@/core/async/latest";
import { createShared } from "@/core/async/shared";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { notifications } from "@/platform/notifications";
import { ensureTimerActivity, getTimerActivity } from "@/timer/engine/timerActivity";
import {
  type CardReminder,
  changeCardReminder,
  DEFAULT_CARD_REMINDER,
  validReminderTime,
} from "./cardReminder";
import {
  areCardRemindersAllowed,
  requestCardReminderPermission,
  synchronizeCardReminders,
} from "./cardReminderNotifications";
import { cardReminderPlan } from "./cardReminderPlan";
import type { CardRemindersState, CardReminderState } from "./cardRemindersState";
import { followForReminders } from "./followForReminders";

export type CardReminderOperations = ReturnType<typeof createCardReminders>["operations"];

/** Keeps the daily reminder's record, and the device's notifications in step with it. */
export function createCardReminders(
  cards: ReadonlySignal<CardsState>,
  loading: LoadOperations,
  now: () => number,
) {
  const state = createSignal<CardRemindersState>({
    reminder: DEFAULT_CARD_REMINDER,
    reminderReady: false,
    reminderState: notifications.supported ? "off" : "unsupported",
    reminderPaused: false,
  });
  const beginPass = createLatest();
  /** What the last pass found while the reminder was off: there is nothing to do until it is switched on. */
  let quiet: CardReminderState | null = null;
  // Set when the permission question is declined; passes then answer "denied" until permission is
  // found given or another setting is made.
  let wasRefused = false;
  let isStopped = false;

  const isOn = () => state.get().reminder.enabled && notifications.supported;
  const hasCards = () => cards.get().status === "ready";

  function tell(outcome: CardReminderState): CardReminderState {
    if (!isStopped && notifications.supported) changeFields(state, { reminderState: outcome });
    return outcome;
  }

  function show(reminder: CardReminder): void {
    if (reminder.enabled !== state.get().reminder.enabled) quiet = null;
    if (!isStopped) changeFields(state, { reminder, reminderReady: true });
  }

  // Reads the record by changing it, so the same write stamps lastOpenedAt.
  const open = createShared(async () => {
    show(await changeCardReminder((stored) => ({ ...stored, lastOpenedAt: now() })));
  });

  async function update(patch: Partial<CardReminder>, isCurrent = () => true): Promise<void> {
    const changed = await changeCardReminder((stored) => {
      // Checked inside the change, because the follower may have stopped or the caller moved on by
      // the time it runs. Throwing rejects the update, which configureReminder turns into "error".
      if (!state.get().reminderReady || isStopped || !isCurrent()) throw new Error("card_reminder_not_ready");
      return { ...stored, ...patch };
    });
    show(changed);
  }

  async function synchronize(): Promise<CardReminderState> {
    if (isOn()) await ensureTimerActivity();
    // Read after the wait, so that the plan rests on the record and cards as they are now.
    const { reminder } = state.get();
    const { planDecks: decks, cards: all, schedules } = cards.get();
    const plan = cardReminderPlan({ decks, cards: all, schedules }, reminder, getTimerActivity(), now());
    const outcome = await synchronizeCardReminders(plan, reminder.enabled);
    // The system's question ends with a return to the app, whose pass must not wipe out the answer.
    wasRefused &&= !(await areCardRemindersAllowed());
    return wasRefused ? "denied" : outcome;
  }

  async function pass(isForced: boolean): Promise<CardReminderState> {
    if (!notifications.supported) return "unsupported";
    if (!state.get().reminderReady) return "error";
    // While the reminder is off, an unforced pass repeats the last answer without planning again.
    if (!isForced && !isOn() && quiet) return tell(quiet);
    // An empty plan would cancel every reminder; the cards' arrival brings the next pass.
    if (isOn() && !hasCards()) return "error";
    const wasOn = isOn();
    const isLatest = beginPass();
    const outcome = await synchronize().catch(() => "error" as const);
    if (!isLatest()) return outcome;
    // An answer is kept if the reminder was off both before and after the work and nothing failed;
    // otherwise the next pass has to plan again.
    quiet = wasOn || isOn() || outcome === "error" ? null : outcome;
    return tell(outcome);
  }

  async function configureReminder(
    patch: Partial<Pick<CardReminder, "enabled" | "timeMinutes">>,
    isCurrent?: () => boolean,
  ): Promise<CardReminderState> {
    const { enabled, timeMinutes } = patch;
    if (timeMinutes !== undefined && !validReminderTime(timeMinutes)) return "error";
    if (enabled && !notifications.supported) return "unsupported";
    try {
      if (!state.get().reminderReady) await open();
      // The question is asked when switching on. Switching off, or changing the time alone, clears
      // an earlier refusal.
      wasRefused = enabled === true && !(await requestCardReminderPermission());
      if (wasRefused) {
        quiet = "denied";
        // Overtakes a pass still under way, whose outcome would otherwise replace "denied".
        beginPass();
        return tell("denied");
      }
      // Absent fields are left out altogether: spread as undefined, they would overwrite the
      // stored values.
      const given = {
        ...(enabled !== undefined && { enabled }),
        ...(timeMinutes !== undefined && { timeMinutes }),
      };
      await update({ ...given, offerUsed: true }, isCurrent);
      // With the reminder on, a pass without ready cards ends in "error", so they are loaded
      // first.
      if (isOn()) await loading.load();
      return await pass(true);
    } catch {
      return tell("error");
    }
  }

  return {
    state,
    operations: {
      configureReminder,
      completeReviewBatch: () => update({ lastBatchAt: now() }),
      dismissReminderOffer: () => update({ offerUsed: true }),
      refreshReminders: () => pass(true),
    },
    /** Follows the cards, the timer and the days until the returned function is called. */
    start(): () => void {
      isStopped = false;
      const fail = () => void tell("error");
      const stamp = () => update({ lastOpenedAt: now() });
      // Subscribed before the record is read, so that its arrival reaches followRecord, which sets
      // the first midnight timer and plans.
      const stop = followForReminders({ state, cards, loading, now, isOn, pass, stamp, fail });
      open().catch(fail);
      return () => {
        isStopped = true;
        stop();
      };
    },
  };
}
