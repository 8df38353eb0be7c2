/*
 * Pairs the companion's onboarding lines with their sounds: each entry becomes a clip from a sound
 * name under `companion/`, a length in seconds and the text that goes with it. The texts come from
 * the app's strings, partly from transcripts and partly from the titles and questions of the
 * screens themselves. The clips are built once, when the module loads, and their keys form the
 * type of the ids.
 */
import { type Clip, createClip } from "@/companion/voice/clip";
import { appStrings } from "@/core/texts/appStrings";

const { transcripts, intention, protection, cards, impact } = appStrings.onboarding;

/**
 * The length is given by hand, so a new take of a sound needs its seconds changed here too.
 */
const line = (name: string, seconds: number, transcript: string) =>
  createClip(`companion/${name}`, seconds, transcript);

/** A line has a voice once its file lies under assets/sounds/companion; until then it is only read. */
export const onboardingRecordings = {
  welcome: line("onboarding_v2_welcome", 7.65, transcripts.onboardingWelcome),
  intentionAsk: line("onboarding_v3_intention_ask", 4.2, intention.ask),
  intentionSprouted: line("onboarding_v3_intention_sprouted", 8.6, transcripts.onboardingIntentionSprouted),
  protectionAsk: line("onboarding_v3_protection_ask", 4.4, protection.title),
  cardsMemorize: line("onboarding_v3_cards_memorize", 4, cards.memorize.title),
  cardsGeneral: line("onboarding_v3_cards_general", 4.8, cards.general.title),
  protection: line("onboarding_v2_protection", 6.26, transcripts.onboardingProtection),
  cards: line("onboarding_v2_cards", 6.4, transcripts.onboardingCards),
  impact: line("onboarding_v3_impact", 7.24, impact.title),
  impactCards: line("onboarding_v4_impact_cards", 7.31, impact.cardsTitle),
  examAsk: line("onboarding_v5_exam_ask", 5.76, transcripts.onboardingExamAsk),
  planExam: line("onboarding_v5_plan_exam", 5.67, transcripts.onboardingPlanExam),
  planExams: line("onboarding_v5_plan_exams", 5.27, transcripts.onboardingPlanExams),
  planStudy: line("onboarding_v5_plan_study", 5.39, transcripts.onboardingPlanStudy),
  welcomeV6: line("onboarding_v6_welcome", 7.38, transcripts.onboardingWelcomeV6),
  cardsV6: line("onboarding_v6_cards", 5.36, transcripts.onboardingCardsV6),
  planV6: line("onboarding_v6_plan", 6.83, transcripts.onboardingPlanV6),
  firstRoundProtectionInvite: line(
    "first_round_protection_invite",
    7.66,
    transcripts.firstRoundProtectionInvite,
  ),
  welcomeBackActive: line("welcome_back_active", 12.83, transcripts.welcomeBackActive),
  welcomeBackReturning: line("welcome_back_returning", 11.68, transcripts.welcomeBackReturning),
} satisfies Record<string, Clip>;

/**
 * Because `satisfies` keeps the literal keys, a misspelt id fails to compile; annotating the
 * object as `Record<string, Clip>` would widen this to `string`.
 */
export type RecordingId = keyof typeof onboardingRecordings;
