/*
 * Creates the store for guided content, starts it with the provider and offers its catalog,
 * playback and position through hooks. The context carries the store itself, and each hook
 * subscribes to one of its signals, so a change of position does not redraw those who read only
 * the catalog. Beside its children the provider shows a notice when an activity could not be
 * saved.
 */
import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { createSignal, type ReadonlySignal, useSignal } from "@/core/state/signal";
import { createSignalHook } from "@/core/state/storeContext";
import { appStrings } from "@/core/texts/appStrings";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { createGuidedContent, type GuidedContent } from "./guidedContent";
import type { CatalogView, PlaybackView, PositionView } from "./guidedViews";
import { LearningProgressProvider } from "./progress/LearningProgressProvider";

const GuidedContext = createContext<GuidedContent | null>(null);
/**
 * Read by those outside the provider. Being one shared signal that nothing here sets, it gives
 * them a steady null.
 */
const noPlayback = createSignal<PlaybackView | null>(null);

export function GuidedContentProvider({ children }: PropsWithChildren) {
  const recordMeditation = useIntentions((intentions) => intentions.recordMeditationActivity);
  // The initialiser runs for the first render only, so the store lives as long as the provider and
  // keeps the callback it was given then.
  const [content] = useState(() => createGuidedContent(recordMeditation));
  // What `start` returns is handed to React as the cleanup for unmounting.
  useEffect(() => content.start(), [content]);
  return (
    <LearningProgressProvider>
      <GuidedContext value={content}>{children}</GuidedContext>
      <ActivitySaveFailure content={content} />
    </LearningProgressProvider>
  );
}

/**
 * Follows the store's notice and has no state of its own. With an infinite duration the snackbar
 * does not time out, so it stays until the notice is cleared.
 */
function ActivitySaveFailure({ content }: { content: GuidedContent }) {
  const notice = useSignal(content.activityNotice);
  const { activitySaveFailed, retryActivitySave } = appStrings.guidedContent;
  if (!notice) return null;
  return (
    <AppPortal>
      <AppSnackbar
        action={{ label: retryActivitySave, onPress: notice.retrySave }}
        duration={Infinity}
        onDismiss={notice.dismissNotice}
        tone="error"
        visible
      >
        {activitySaveFailed}
      </AppSnackbar>
    </AppPortal>
  );
}

/**
 * The context is null only outside the provider; `caller` puts the hook's name into the error.
 */
function useContent(caller: string): GuidedContent {
  const content = use(GuidedContext);
  if (!content) throw new Error(`${caller} must be used inside GuidedContentProvider`);
  return content;
}

/**
 * The getter reads the context, so it may run only where hooks are allowed.
 */
export const useGuidedContentCatalog = createSignalHook(() => useContent("useGuidedContentCatalog").catalog);
export const useGuidedContentPlayback = createSignalHook(
  () => useContent("useGuidedContentPlayback").playback,
);

/** Changes twice a second while something plays. */
export function useGuidedContentProgress(): PositionView {
  return useSignal(useContent("useGuidedContentProgress").position);
}

/** For a store that gives way to guided audio without being drawn; holds null outside the provider. */
export function useGuidedPlaybackSignal(): ReadonlySignal<PlaybackView | null> {
  return use(GuidedContext)?.playback ?? noPlayback;
}

/**
 * Gives null outside the provider, where `useGuidedContentPlayback` throws.
 */
export const useOptionalGuidedContentPlayback = createSignalHook(useGuidedPlaybackSignal);

/** For work that must see the newest catalog after each of its waits. */
export function useGuidedCatalogSignal(): ReadonlySignal<CatalogView> {
  return useContent("useGuidedCatalogSignal").catalog;
}
