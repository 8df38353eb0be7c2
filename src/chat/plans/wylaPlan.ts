import type { WylaAction } from "./wylaAction";

export const PLAN_INTENTS = ["request", "suggestion", "clarify", "cancel", "undo", "lookup"] as const;
export const LOOKUP_DOMAINS = ["cities", "planning", "habits", "vault", "content", "stats"] as const;

export type PlanIntent = (typeof PLAN_INTENTS)[number];
export type LookupDomain = (typeof LOOKUP_DOMAINS)[number];

/** Something that the app looks up on the device before the service answers. */
export interface WylaLookupRequest {
  domain: LookupDomain;
  query: string;
  id: string | null;
  date: string | null;
}

export type WylaChoiceOption =
  | { label: string; reply: string; action?: undefined }
  | { label: string; action: WylaAction; reply?: undefined };

export interface WylaChoices {
  question: string;
  options: readonly WylaChoiceOption[];
}

export interface WylaPlan {
  id: string;
  /** By the service's clock. */
  createdAt: number;
  message: string;
  actions: readonly WylaAction[];
  intent?: PlanIntent;
  /** The user's words that ask for the actions. Like `task` and `lookups`, only beside an `intent`. */
  evidence?: string;
  task?: string;
  lookups?: readonly WylaLookupRequest[];
  choices?: WylaChoices;
  /** The app's own mark: the request had lost its answer, so the user is asked before any of it runs. */
  recovered?: true;
}
