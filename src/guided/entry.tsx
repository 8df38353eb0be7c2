import { AbsentPart, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";

// Courses and meditations are not built yet: this module gives the shell what it asks of them.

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
