/*
 * Describes the stores that WylaCommandBridge collects and the command handlers receive; there are
 * only types here, and nothing runs. Adding a store means adding it both here and in the object
 * the bridge builds, or the types no longer agree.
 */
import type { CardsStore } from "@/cards/store/cardsStore";
import type { FocusAtmosphereId } from "@/core/background/atmosphereId";
import type { AppPreferences } from "@/core/preferences/appPreferences";
import type { ReadonlySignal } from "@/core/state/signal";
import type { CatalogView, PlaybackView } from "@/guided/guidedViews";
import type { Habits } from "@/habits/store/habits";
import type { Intentions } from "@/intentions/store/intentions";
import type { Planning } from "@/planning/planningStore";
import type { PrayerReminders } from "@/prayer/prayerStore";
import type { Recall } from "@/readiness/recall/recallStore";
import type { ThoughtVaultActions, ThoughtVaultState } from "@/readiness/vault/thoughtVaultStore";
import type { AmbientAudioContext } from "@/sound/mixer/ambientAudioContext";
import type { QuranRadioContext } from "@/sound/radio/quranRadio";
import type { FocusGoal } from "@/statistics/goal/focusGoalStore";

/**
 * Names only what the commands need of the atmosphere, so any object with these members fits.
 */
export interface BridgeAtmosphere {
  isReady: boolean;
  preferredAtmosphereId: FocusAtmosphereId;
  persistenceStatus: "idle" | "saving" | "saved" | "error";
  selectAtmosphere(id: FocusAtmosphereId): Promise<void>;
}

/** What the companion's commands act on. They read each store when they run, never a drawing's copy. */
export interface BridgeStores {
  planning: ReadonlySignal<Planning>;
  habits: ReadonlySignal<Habits>;
  vault: ReadonlySignal<ThoughtVaultState>;
  /**
   * Not a signal, like the two for the cards below: the bridge passes on the object from its first
   * draw, and there is no get() to ask for a newer one.
   */
  vaultActions: ThoughtVaultActions;
  atmosphere: ReadonlySignal<BridgeAtmosphere>;
  goal: ReadonlySignal<FocusGoal>;
  preferences: ReadonlySignal<AppPreferences>;
  cards: CardsStore["cards"];
  cardsSettings: CardsStore["settings"];
  prayer: ReadonlySignal<PrayerReminders>;
  audio: ReadonlySignal<AmbientAudioContext>;
  /**
   * May hold null, as playback may, so a command has to check the value before using it.
   */
  radio: ReadonlySignal<QuranRadioContext | null>;
  content: ReadonlySignal<CatalogView>;
  playback: ReadonlySignal<PlaybackView | null>;
  recall: ReadonlySignal<Recall>;
  intentions: ReadonlySignal<Intentions>;
}
