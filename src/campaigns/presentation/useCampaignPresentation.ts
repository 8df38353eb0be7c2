/*
 * Ties one campaign presentation to the life of a React component. It is built at the first
 * render, fed the host's inputs after each commit, and its view is returned together with the
 * methods that the host calls.
 */
import { useEffect, useLayoutEffect, useState } from "react";
import type { CampaignStore } from "@/campaigns/store/campaignStore";
import { useSignal } from "@/core/state/signal";
import { useGuidedCatalogSignal } from "@/guided/GuidedContentProvider";
import { createCampaignPresentation } from "./campaignPresentation";
import type { PresentationInputs } from "./presentationState";

export interface HostOptions extends PresentationInputs {
  /** Takes the link's parameters out of the route. Read once. */
  clearLink?: () => void;
}

export type CampaignController = ReturnType<typeof useCampaignPresentation>;

export function useCampaignPresentation(store: CampaignStore, { clearLink, ...inputs }: HostOptions) {
  const guided = useGuidedCatalogSignal();
  const [presentation] = useState(() => createCampaignPresentation(store, guided, () => clearLink?.()));
  useEffect(() => presentation.start(), [presentation]);
  // Has no dependency list, so it follows each commit. Layout effects run before passive ones, so
  // the first update precedes start.
  useLayoutEffect(() => presentation.update(inputs));
  const { dismiss, closeNotice, act, prepareVideo, setVideoFullscreen } = presentation;
  return { ...useSignal(presentation.view), dismiss, closeNotice, act, prepareVideo, setVideoFullscreen };
}
