import { createCardsStore } from "@/cards/store/cardsStore";
import type { BridgeAtmosphere, BridgeStores } from "@/chat/entry/bridgeStores";
import { createAppPreferences } from "@/core/preferences/appPreferences";
import { createSignal } from "@/core/state/signal";
import { createGuidedContent } from "@/guided/guidedContent";
import { createHabitsStore } from "@/habits/store/habitsStore";
import { createIntentionRepository } from "@/intentions/database/createIntentionRepository";
import { createIntentionsStore } from "@/intentions/store/intentionsStore";
import { createPlanningStore } from "@/planning/planningStore";
import { createPlanningRepository } from "@/planning/storage/planningRepository";
import { keyValueStore } from "@/platform/keyValue";
import { reconcilePrayerNotifications } from "@/prayer/notifications/reconcilePrayerNotifications";
import { createPrayerStore } from "@/prayer/prayerStore";
import { createRecallStore } from "@/readiness/recall/recallStore";
import { createThoughtVaultStore } from "@/readiness/vault/thoughtVaultStore";
import { createAmbientAudio } from "@/sound/mixer/ambientAudio";
import { createFocusGoalStore } from "@/statistics/goal/focusGoalStore";
import { preferencesServices } from "@/timer/alerts/preferencesServices";

/** The app's own stores on what the device holds, without its screens: no radio, no catalog, no atmosphere. */
export async function openStores() {
  const planning = createPlanningStore(createPlanningRepository());
  const habits = createHabitsStore();
  // The vault's notifications are cut off: scheduling reports false and cancelling reports true,
  // without touching the device.
  const vault = createThoughtVaultStore({
    storage: keyValueStore,
    notification: { schedule: async () => false, cancel: async () => true },
    // Looks up `Date.now` at every call, so the vault follows a clock that a test fakes or moves
    // later.
    now: () => Date.now(),
    // Fetches the planning action at the time of use rather than keeping the one that exists
    // before planning has started.
    getPlanning: () => planning.planning.get().createIntention,
  });
  const goal = createFocusGoalStore();
  const preferences = createAppPreferences(preferencesServices);
  const cards = createCardsStore();
  const prayer = createPrayerStore(reconcilePrayerNotifications);
  const recall = createRecallStore(keyValueStore);
  const intentions = createIntentionsStore(createIntentionRepository());
  // Handed over once, before anything starts. The week start is the value the preferences store
  // holds at this moment; later changes are not passed on here.
  intentions.setPreferences({
    cloudAnalysis: null,
    weekStartDay: preferences.preferences.get().weekStartDay,
  });
  // One signal serves both as the radio and as the input of the ambient audio, so both agree that
  // there is no radio.
  const radio = createSignal(null);
  const guided = createGuidedContent(async () => undefined);
  const stores: BridgeStores = {
    planning: planning.planning,
    habits: habits.habits,
    vault: vault.state,
    vaultActions: vault.actions,
    atmosphere: createSignal<BridgeAtmosphere>({
      isReady: false,
      preferredAtmosphereId: "lake",
      persistenceStatus: "idle",
      selectAtmosphere: async () => undefined,
    }),
    goal: goal.goal,
    preferences: preferences.preferences,
    cards: cards.cards,
    cardsSettings: cards.settings,
    prayer: prayer.reminders,
    audio: createAmbientAudio(radio).context,
    radio,
    content: guided.catalog,
    playback: guided.playback,
    recall: recall.recall,
    intentions: intentions.intentions,
  };

  // Each `start` answers its own stop function, and these are collected for the `stop` returned
  // below. The goal store is started apart because its start is awaited and gives nothing to this
  // list.
  const stops = [planning, habits, vault, preferences, cards, prayer, recall, intentions].map((one) =>
    one.start(),
  );
  // Not awaited here; the loop below waits for planning's `isReady` instead.
  void stores.planning.get().loadWholePlan();
  await goal.start();
  // The stores name their readiness differently: `isReady`, `ready`, `isPreferencesReady` and
  // `reminderReady`. A store added here needs its own flag in this check, or tests may run before
  // it has read its data.
  const areRead = () =>
    [stores.planning, stores.vault, stores.recall, stores.intentions].every((one) => one.get().isReady) &&
    [stores.habits, stores.prayer].every((one) => one.get().ready) &&
    stores.preferences.get().isPreferencesReady &&
    stores.cards.get().reminderReady;
  // Needs a real `setTimeout`. There is no limit of its own, so a store that never gets ready
  // keeps the caller waiting.
  while (!areRead()) await new Promise((resolve) => setTimeout(resolve, 1));
  return { stores, stop: () => stops.forEach((stop) => stop()) };
}
