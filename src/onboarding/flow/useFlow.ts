/*
 * Creates one flow for the life of the component and hands it the app's stores, permissions and
 * sounds as plain functions. Catalog changes reach the flow through `setShelf`, and an effect
 * starts it.
 */
import { usePathname } from "expo-router";
import { useEffect, useEffectEvent, useState } from "react";
import { isInvitedLaunch } from "@/campaigns/invitedLaunch";
import { useCardsStore } from "@/cards/CardsProvider";
import { loadPackDemoCard } from "@/cards/packs/packSaver";
import { useExamSections } from "@/cards/packs/usePackCatalog";
import { usePackStart } from "@/cards/packs/usePackSaver";
import { systemClock } from "@/companion/figure/keyedTimers";
import { readNotificationAskState } from "@/core/notifications/notificationPermission";
import type { OnboardingGate } from "../gate/OnboardingProvider";
import { useDailyReminder } from "../reminder/useDailyReminder";
import { createFlow, type Flow } from "./createFlow";
import type { FlowServices } from "./flowCore";

/** Joins the flow to the app's stores and to the catalog. */
export function useFlow(
  gate: OnboardingGate,
  sounds: Pick<FlowServices, "stopVoice" | "fadeOutStory">,
): Flow {
  const { cards } = useCardsStore();
  const path = usePathname();
  const services: FlowServices = {
    ...sounds,
    gate,
    clock: systemClock,
    // The link to the store may have named a room.
    isOpenedByLink: () => path !== "/" || isInvitedLaunch(),
    loadDemoCard: loadPackDemoCard,
    startPack: usePackStart(),
    // The setting is written only if the tab is still off.
    showCardsTab: async () => cards.get().settings.tabEnabled || cards.get().setTabEnabled(true),
    readPermission: readNotificationAskState,
    setReminder: useDailyReminder(),
  };
  // The initializer counts on the first render only: the flow keeps that render's services, path
  // and welcome version, whatever later renders pass.
  const [flow] = useState(() => createFlow(services, gate.welcomeVersion));

  const shelf = useExamSections();
  const tellShelf = useEffectEvent(() => flow.setShelf(shelf));
  const isLoading = shelf.exams === null;
  // `exams` counts only by whether it is loaded, so a new array alone does not call `setShelf`.
  // The effect event still reads the latest shelf.
  useEffect(() => tellShelf(), [isLoading, shelf.catalog, shelf.experiments, shelf.seed]);
  useEffect(() => flow.start(), [flow]);
  return flow;
}
