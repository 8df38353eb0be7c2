import { AbsentPart, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";
import { LearningProgressProvider } from "./progress/LearningProgressProvider";

// Courses and meditations are not built yet: this module gives the shell what it asks of them.

export const GuidedContentProvider = LearningProgressProvider;

const catalog = { hasLibrary: false, hasMeditations: false, isCatalogLoading: false };
const playback = { hasMiniPlayer: false, isPlaying: false, pausePlayback() {} };

export function useGuidedContentCatalog() {
  return catalog;
}

export function useGuidedContentPlayback() {
  return playback;
}

export const GuidedContentMiniPlayer = AbsentPart;

export function LibraryScreen() {
  return <AbsentScreen title={appStrings.navigation.library} isTab />;
}

export function MeditationsScreen() {
  return <AbsentScreen title={appStrings.navigation.meditations} isTab />;
}

export function CourseScreen() {
  return <AbsentScreen title={appStrings.navigation.library} />;
}

export function GuidedContentPlayerScreen() {
  return <AbsentScreen title={appStrings.navigation.library} />;
}
