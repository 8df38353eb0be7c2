import { ownEntry } from "@/cards/content/ownEntry";
import { WylaError } from "@/companion/client/wylaError";
import type { AllowanceRefusal } from "@/companion/wallet/allowance";
import type { cardsStrings } from "@/core/texts/cardsStrings";

export type CardsAssistIssue = keyof typeof cardsStrings.generate.issues;

const ISSUES: Record<string, CardsAssistIssue> = {
  cancelled: "cancelled",
  pdf_pages: "pdfPages",
  pdf_text_required: "pdfTextRequired",
  too_large: "tooLarge",
  unavailable: "unavailable",
  balance: "balance",
  rate: "rate",
  busy: "busy",
  update: "update",
  video_unavailable: "videoUnavailable",
  video_too_long: "videoTooLong",
  video_no_speech: "videoNoSpeech",
  video_no_captions: "videoNoSpeech",
  request_failed: "failed",
  request_expired: "expired",
  other_wallet: "otherWallet",
};

export function cardsAssistIssue(error: unknown): CardsAssistIssue {
  if (!(error instanceof WylaError)) return "connection";
  if (error.code !== "daily_limit") return ownEntry(ISSUES, error.code) ?? "connection";
  const limit = error.details.refusal?.dailyLimit?.limit;
  return limit === "cards" ? "dailyLimit" : limit === "extra" ? "dailyExtra" : "dailyChat";
}

/** The service may finish the request all the same, and have been paid. */
export function isUncertainCardsIssue(issue: CardsAssistIssue): boolean {
  return issue === "connection";
}

/** Broke off before anything was ordered. */
export const NOT_ORDERED = "not_ordered";

/** After it the request can be forgotten. An answer in another wallet, or for a newer app, waits there. */
export function isSettledCardsFailure(error: unknown): boolean {
  if (!(error instanceof WylaError)) return false;
  const issue = cardsAssistIssue(error);
  if (isUncertainCardsIssue(issue)) return error.code === NOT_ORDERED;
  return issue !== "otherWallet" && !(issue === "update" && error.retryable);
}

export function cardsAssistRefusal(error: unknown): AllowanceRefusal | null {
  return (error instanceof WylaError && error.details.refusal) || null;
}

export function cardsAssistNeededPoints(error: unknown): number | null {
  return (error instanceof WylaError && error.details.needed) || null;
}
