import { useIsFocused } from "expo-router";
import { useEffect, useState } from "react";
import { hasPackServer } from "@/cards/packs/packAddresses";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { usePackCatalog, useStoredPackCatalog } from "@/cards/packs/usePackCatalog";
import { useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { useLatest } from "@/study/kit/useLatest";

/** How long the page waits for the first catalog before it shows without one. */
export const FIRST_CATALOG_WAIT_MS = 3000;

/** Whether the newer catalog takes away something that the page shows. */
export function revokes(held: PackCatalog, next: PackCatalog | null): boolean {
  if (!next) return true;
  const keepsPacks = held.packs.every((pack) => next.packs.some(({ id }) => id === pack.id));
  const keepsSections = held.sections.every((section) =>
    next.sections.some(({ id, local }) => id === section.id && (local || !section.local)),
  );
  return !keepsPacks || !keepsSections;
}

/**
 * Asks for the catalog each time the page comes to the front. While it is there the page keeps the one that
 * it showed first, so that nothing moves under the finger; its dialogs read the live one.
 */
export function useHomeCatalog(isPageReady: boolean) {
  const isFocused = useIsFocused();
  const { catalog: fetched, status, reason } = usePackCatalog(isFocused);
  const stored = useStoredPackCatalog();
  // A refusal of the region stands while the page asks again, until a new catalog has come.
  const [refusal, setRefusal] = useState<{ after: PackCatalog | null } | null>(null);
  const isRefused = refusal?.after === fetched;
  if (reason === "region" && !isRefused) setRefusal({ after: fetched });
  const live = isRefused ? null : (fetched ?? stored.catalog);

  const [hasFailed, setFailed] = useState(false);
  if (status === "error" && !hasFailed) setFailed(true);

  const [hasWaited, setWaited] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setWaited(true), FIRST_CATALOG_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);
  const isReady = isPageReady && (live !== null || hasWaited || (hasFailed && stored.ready));
  const isRevealed = useCalmRevealPresented(isReady);
  const isPresented = isRevealed && isFocused;

  const [held, setHeld] = useState(live);
  if (held !== live && (!isPresented || !held || revokes(held, live))) setHeld(live);
  const getLive = useLatest(live);
  return {
    live,
    held,
    hasLibrary: hasPackServer() && !isRefused,
    /** Only the first time: placeholders that came and went at every return would move the rows. */
    isLoading: status === "loading" && !hasFailed,
    isRevealed,
    isPresented,
    /** After the user has changed the subjects: an exam that they followed may be in the live one only. */
    refresh: () => setHeld(getLive()),
  };
}
