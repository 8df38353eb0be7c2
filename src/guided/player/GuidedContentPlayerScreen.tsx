/*
 * Looks up the route's item in the catalog and shows it as a lesson or a meditation, or shows a
 * notice when it is missing or not available. The kind is kept in state beside the lookup for the
 * sake of that notice.
 */
import { useLocalSearchParams } from "expo-router";
import { useState } from "react";
import { findItem, isContentAvailable } from "@/guided/catalog/guidedCatalog";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";
import { ContentUnavailable } from "@/guided/kit/ContentUnavailable";
import { LessonScreen } from "@/guided/lesson/LessonScreen";
import { MeditationPlayer } from "./MeditationPlayer";

export function GuidedContentPlayerScreen() {
  const { contentId } = useLocalSearchParams();
  const catalog = useGuidedContentCatalog((view) => view.catalog);
  const item = findItem(catalog, contentId);
  // Once it is withdrawn, nothing else tells what it was.
  const [kind, setKind] = useState(item?.kind);
  // Setting state during a render makes React render again at once; the comparison keeps that from
  // going round forever.
  if (item && item.kind !== kind) setKind(item.kind);
  if (!item || !isContentAvailable(catalog, item))
    return (
      <ContentUnavailable
        kind={kind}
        regional={catalog.unavailableRegionIds?.some((id) => id === contentId)}
      />
    );
  const Screen = item.kind === "lesson" ? LessonScreen : MeditationPlayer;
  // The key gives another item a fresh screen, so no state of the former one is carried over.
  return <Screen item={item} key={item.id} />;
}
