/*
 * Collects the stores once and hands them to the command handlers, whose code is fetched through
 * registerOnFirstUse. The handlers get signals rather than values, so a store can change without
 * this component being drawn again.
 */
import { useEffect, useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import { useAppPreferencesSignal } from "@/core/preferences/AppPreferencesProvider";
import { useGuidedCatalogSignal, useGuidedPlaybackSignal } from "@/guided/GuidedContentProvider";
import { useHabitsSignal } from "@/habits/HabitsProvider";
import { useIntentionsSignal } from "@/intentions/IntentionsProvider";
import { usePlanningSignal } from "@/planning/PlanningProvider";
import { usePrayerRemindersSignal } from "@/prayer/PrayerRemindersProvider";
import { useRecallSignal } from "@/readiness/recall/RecallProvider";
import { useThoughtVaultActions, useThoughtVaultSignal } from "@/readiness/vault/ThoughtVaultProvider";
import { useAmbientAudioSignal } from "@/sound/mixer/AmbientAudioProvider";
import { useQuranRadioSignal } from "@/sound/radio/QuranRadioProvider";
import { useFocusGoalSignal } from "@/statistics/goal/FocusGoalProvider";
import type { BridgeStores } from "./bridgeStores";
import { registerOnFirstUse } from "./registerOnFirstUse";

/**
 * A function, so that loading this module does not yet import the handlers.
 */
const loadHandlers = () => import("@/chat/handlers/registerStoreCommands");

/** Lets the companion's commands reach the stores. It follows none of them, so it is drawn once. */
export function WylaCommandBridge({ atmosphere }: Pick<BridgeStores, "atmosphere">) {
  const { cards, settings: cardsSettings } = useCardsStore();
  // These hooks run at every draw, as React demands, but useState keeps only the first object. A
  // lazy initializer would call them at the first draw alone and break that rule. A different
  // atmosphere passed later is not taken up.
  const [stores] = useState<BridgeStores>({
    planning: usePlanningSignal(),
    habits: useHabitsSignal(),
    vault: useThoughtVaultSignal(),
    vaultActions: useThoughtVaultActions(),
    atmosphere,
    goal: useFocusGoalSignal(),
    preferences: useAppPreferencesSignal(),
    cards,
    cardsSettings,
    prayer: usePrayerRemindersSignal(),
    audio: useAmbientAudioSignal(),
    radio: useQuranRadioSignal(),
    content: useGuidedCatalogSignal(),
    playback: useGuidedPlaybackSignal(),
    recall: useRecallSignal(),
    intentions: useIntentionsSignal(),
  });
  // The kept object never changes identity, so later draws don't register the handlers again.
  useEffect(() => registerOnFirstUse(loadHandlers, (code) => code.registerStoreCommands(stores)), [stores]);
  return null;
}
