/*
 * Turns changes of the record, the cards, the timer, the app's activity and the local day into
 * reminder passes. Most changes lead to plan, which asks for an unforced pass; a return to the app
 * stamps, reloads and forces one. The new day plans nothing itself: its stamp and reload change
 * the record and the cards, and their followers do the rest.
 */
import { endOfLocalDay } from "@/cards/content/cardDays";
import type { CardsState } from "@/cards/store/cardsState";
import type { LoadOperations } from "@/cards/store/loading";
import { createRerun } from "@/core/async/rerun";
import { changeFields, type ReadonlySignal, type Signal } from "@/core/state/signal";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { getTimerActivity, subscribeTimerActivity } from "@/timer/engine/timerActivity";
import type { CardRemindersState } from "./cardRemindersState";

/** A plan walks through all cards: the next card is drawn and the answers of this time are gathered first. */
export const CARD_CHANGES_WAIT_MS = 1000;
/**
 * The timer fires this long after the day's end, so that now() already falls on the new day. Set
 * one second before the end, it waits 1050 ms.
 */
const AFTER_MIDNIGHT_MS = 50;

interface Reminders {
  state: Signal<CardRemindersState>;
  cards: ReadonlySignal<CardsState>;
  loading: LoadOperations;
  now: () => number;
  isOn: () => boolean;
  pass: (isForced: boolean) => Promise<unknown>;
  /** Notes that the app is open now. */
  stamp: () => Promise<void>;
  fail: () => void;
}

/** Decides when the reminders are planned anew, until the returned function is called. */
export function followForReminders({ state, cards, loading, now, isOn, pass, stamp, fail }: Reminders) {
  let seenRecord = state.get().reminder;
  let seenCards = cards.get();
  let waiting: ReturnType<typeof setTimeout> | undefined;
  let midnight: ReturnType<typeof setTimeout> | undefined;
  const rerun = createRerun(() => pass(false));

  function plan() {
    // This pass covers the gathered card changes too, so their timer is dropped.
    clearTimeout(waiting);
    waiting = undefined;
    void rerun();
  }

  function followTimer() {
    const { ready, active, until } = getTimerActivity();
    changeFields(state, { reminderPaused: isOn() && ready && active && until === null });
    plan();
  }

  function followRecord() {
    const { reminder } = state.get();
    // The state also changes when its outcome or pause is written, by followTimer among others.
    // Without this check, and without noting the record before that call, each such write would
    // plan again.
    if (reminder === seenRecord) return;
    seenRecord = reminder;
    awaitMidnight();
    if (isOn()) loading.load().catch(fail);
    followTimer();
  }

  function followCards() {
    const before = seenCards;
    seenCards = cards.get();
    const fields = ["status", "planDecks", "cards", "schedules"] as const;
    // Other fields of the cards' state do not touch the plan. seenCards moves on even while the
    // reminder is off.
    if (!isOn() || fields.every((field) => before[field] === seenCards[field])) return;
    // In the background no timer runs.
    if (before.status !== "ready" || getAppActivity() !== "active") plan();
    else waiting ??= setTimeout(plan, CARD_CHANGES_WAIT_MS);
  }

  // The pass is forced because an answer remembered while the reminder was off may be outdated
  // after time away.
  async function comeBack() {
    await stamp();
    if (isOn()) await loading.reload();
    await pass(true);
  }

  async function beginDay() {
    await stamp();
    if (isOn() || cards.get().status === "ready") await loading.reload();
  }

  // Replaces the previous timer. followRecord calls this after each stamp, which is how one
  // midnight leads to the next.
  function awaitMidnight() {
    clearTimeout(midnight);
    const time = now();
    midnight = setTimeout(
      () => void (getAppActivity() === "active" && beginDay().catch(fail)),
      endOfLocalDay(time) + AFTER_MIDNIGHT_MS - time,
    );
  }

  const stops = [
    state.subscribe(followRecord),
    cards.subscribe(followCards),
    subscribeTimerActivity(followTimer),
    onAppActivityChange((activity) => {
      // Leaving the app plans the gathered changes at once, since their timer would not run in the
      // background.
      if (activity === "active" && state.get().reminderReady) comeBack().catch(fail);
      else if (waiting !== undefined) plan();
    }),
  ];
  return () => {
    stops.forEach((stop) => stop());
    clearTimeout(waiting);
    clearTimeout(midnight);
  };
}
