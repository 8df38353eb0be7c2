import { useEffect } from "react";
import { createSignal } from "@/core/state/signal";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";

type GuidedTab = "library" | "meditations";

const TAB_WAIT_MS = 3000;
const tabs = createSignal<Record<GuidedTab, boolean>>({ library: false, meditations: false });

/** Called beside the tabs: its effect runs once they are drawn for the same catalog. */
export function useGuidedTabsDrawn(): void {
  const library = useGuidedContentCatalog((view) => view.hasLibrary);
  const meditations = useGuidedContentCatalog((view) => view.hasMeditations);
  useEffect(() => tabs.set({ library, meditations }), [library, meditations]);
}

/** A tab that a refresh has only just published is unknown to the router until it is drawn. */
export function waitForGuidedTab(tab: GuidedTab): Promise<void> {
  return new Promise((resolve, reject) => {
    if (tabs.get()[tab]) return resolve();
    const timer = setTimeout(() => {
      stop();
      reject(new Error("Screen unavailable"));
    }, TAB_WAIT_MS);
    const stop = tabs.subscribe(() => {
      if (!tabs.get()[tab]) return;
      clearTimeout(timer);
      stop();
      resolve();
    });
  });
}
