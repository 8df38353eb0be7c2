import type { WylaPlace } from "@/chat/commands/wylaPlaces";
import type { ResultCard } from "@/chat/offers/groupResultCards";
import type { WylaAction } from "@/chat/plans/wylaAction";
import type { WylaChoices } from "@/chat/plans/wylaPlan";
import type { QuizQuestion } from "@/chat/quiz/quizQuestions";

// What stands under the lines of the conversation. Each names its line by `at`.

export interface ChoiceCard extends WylaChoices {
  at: string;
  requestId: string;
  /** Of the plan that brought it; an option is offered only while that is fresh. */
  createdAt: number;
  guards: Record<string, string>;
  /** The chosen option, or "typed" when the user wrote something else. */
  answered?: number | "typed";
}

export interface WylaLink {
  at: string;
  to: WylaPlace | null;
  kind: "result" | "suggestion" | "proposal";
  /** The staged plan of a suggestion or a proposal. */
  plan?: string;
  /** The cards say all that the receipt says. */
  complete?: boolean;
  date?: string;
  cards?: ResultCard[];
  proposal?: { action: WylaAction["kind"]; title: string; when: string; date?: string };
  /** It leads to the page that is shown. Never stored. */
  here?: boolean;
}

export interface Quiz {
  at: string;
  questions: QuizQuestion[];
}
