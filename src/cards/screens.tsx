/*
 * Supplies every card screen as a placeholder that renders `AbsentScreen` under the cards title.
 * The props are typed but not read, so callers are checked against the expected shape although
 * nothing depends on the values. Only the home screen is marked as a tab.
 */
import { AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";
import type { ExamHorizon } from "@/cards/subjects/examHorizon";

// The screens of the study cards are not built yet: this module gives the shell what it asks of them.

interface ChosenUnits {
  chosenUnits: readonly string[];
}

export function CardsHomeScreen(
  _props: ChosenUnits & { sampleTried: boolean; chosenExams: readonly string[]; horizon: ExamHorizon | null },
) {
  return <AbsentScreen title={appStrings.navigation.cards} isTab />;
}

function CardsScreen() {
  return <AbsentScreen title={appStrings.navigation.cards} />;
}

/**
 * These five names are one and the same function, so React sees a single component type behind
 * them.
 */
export const DeckScreen = CardsScreen;
export const DraftsScreen = CardsScreen;
export const PackScreen = CardsScreen;
export const PasteListScreen = CardsScreen;
export const RecitationScreen = CardsScreen;

export function CardLibraryScreen(_props: { horizon: string | null }) {
  return <CardsScreen />;
}

export function CardsReviewScreen(_props: ChosenUnits & { horizon: ExamHorizon | null }) {
  return <CardsScreen />;
}

export function SelfTestHubScreen(_props: ChosenUnits) {
  return <CardsScreen />;
}

export function SelfTestRunScreen(_props: ChosenUnits) {
  return <CardsScreen />;
}
