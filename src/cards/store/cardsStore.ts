/*
 * Builds the cards store from its parts and joins their states and operations into one signal. The
 * parts share a single core, so a change made by one operation is seen by the others. Whenever the
 * core, the settings or the reminders change, a new snapshot goes out through `cards`.
 */
import { createCardReminders } from "@/cards/reminders/cardReminders";
import { readSubjectsRecord, subscribeSubjectsRecord } from "@/cards/subjects/subjectsRecord";
import { readTabState, subscribeTabState } from "@/cards/subjects/tabState";
import { createSignal } from "@/core/state/signal";
import { createBackupOperations } from "./backupOperations";
import { createCardOperations } from "./cardOperations";
import type { Cards, CardsOperations } from "./cards";
import { createChapterOperations } from "./chapterOperations";
import { createCardsSettings } from "./createCardsSettings";
import { createDayPlan } from "./dayPlan";
import { createDeckOperations } from "./deckOperations";
import { createGradingOperations } from "./grading";
import { createLoading } from "./loading";
import { createPackOperations } from "./packOperations";
import { createStoreCore } from "./storeCore";
import { createStudyOperations } from "./studyOperations";
import { createWylaCardOperations } from "./wylaOperations";

export type CardsStore = ReturnType<typeof createCardsStore>;

/** Owns the study cards. Nothing is read from their database before someone asks for them. */
export function createCardsStore(now: () => number = Date.now) {
  const settings = createCardsSettings();
  // The order matters: the plan works on the core, loading on both of them and the settings, and
  // the reminders on the operations of loading.
  const core = createStoreCore(now);
  const plan = createDayPlan(core);
  const loading = createLoading(core, plan, settings);
  const reminders = createCardReminders(core.state, loading.operations, now);
  const parts = { core, plan, settings, loading };
  // Built once, so the functions stay the same from snapshot to snapshot. With these spreads a
  // later part would silently replace an operation of the same name.
  const operations: CardsOperations = {
    ...loading.operations,
    ...createDeckOperations(parts),
    ...createChapterOperations(parts),
    ...createCardOperations(parts),
    ...createGradingOperations(parts),
    ...createStudyOperations(parts),
    ...createPackOperations(parts),
    ...createBackupOperations(parts),
    ...reminders.operations,
    wyla: createWylaCardOperations(parts),
    setTabEnabled: settings.setTabEnabled,
    updateSettings: settings.updateSettings,
  };
  const all = (): Cards => ({
    ...core.state.get(),
    ...reminders.state.get(),
    settings: settings.state.get().settings,
    ...operations,
  });
  // Starts with a full snapshot, so readers have a value before anything is loaded.
  const cards = createSignal(all());
  const show = () => cards.set(all());
  core.state.subscribe(show);
  settings.state.subscribe(show);
  reminders.state.subscribe(show);

  return {
    cards,
    settings,
    /** Follows the subjects and keeps the reminder until the returned function is called. */
    start() {
      // None of the three reads is awaited, so start returns at once and their results arrive
      // through the signals and subscriptions.
      void settings.read();
      void readSubjectsRecord();
      void readTabState();
      // The wrapper keeps a subscription's arguments away from followSubjects, whose first
      // parameter is a time.
      const follow = () => plan.followSubjects();
      const stops = [subscribeSubjectsRecord(follow), subscribeTabState(follow), reminders.start()];
      // Ends these three only; `cards` goes on following its sources.
      return () => stops.forEach((stop) => stop());
    },
  };
}
