/*
 * Works out what things cost in points and how far a balance reaches. walletPoints builds the
 * price table from a wallet's fields, with defaults in the gaps, and extraPoints puts an
 * allowance's prices over it. The table is then passed to the functions that price drafts,
 * recitations and messages; PDF terms carry their own prices.
 */
import { asFields, asInteger, type Fields } from "@/core/parse";
import type { Allowance } from "./allowance";

export const DEFAULT_POINTS = {
  text: 1,
  image: 2,
  voicePerMinute: 10,
  cardsText: 5,
  cardsPdf: 10,
  cardsPdfLarge: 20,
  videoShort: 20,
  videoLong: 50,
  recite: 2,
};
export type PointCosts = typeof DEFAULT_POINTS;

export const LOW_MESSAGES = 10;
export const VIDEO_SHORT_SECONDS = 1200;
/** Recitation is priced by so many cards. */
export const RECITE_BLOCK = 5;

export interface PdfTerms {
  maxPages: number;
  points: number;
  /** The pages' pictures are not read. */
  textOnly?: boolean;
  /**
   * A second, dearer or cheaper step for documents beyond the first maxPages.
   */
  large?: { maxPages: number; points: number };
}

export const TRIAL_PDF: PdfTerms = { maxPages: 5, points: 5, textOnly: true };

export interface WalletCardLimits {
  text: number;
  cards: number;
}

/**
 * Goes through the default names, so unknown ones in the reply are ignored. A price below 1 gives
 * the default, which keeps messagesLeft from dividing by zero.
 */
export function walletPoints(wallet: Fields | null): PointCosts {
  const given = asFields(wallet?.points) ?? {};
  const costs = Object.entries(DEFAULT_POINTS).map(([name, usual]) => [
    name,
    asInteger(given[name], 1) ?? usual,
  ]);
  return Object.fromEntries(costs) as PointCosts;
}

/** With an allowance, points are spent only beyond it, and at its prices. */
export function extraPoints(costs: PointCosts, allowance: Allowance | null): PointCosts {
  if (!allowance) return costs;
  const { message, image, cardSet } = allowance.prices;
  // Large PDFs, videos, voice and recitation keep the wallet's own prices.
  return { ...costs, text: message, image, cardsText: cardSet, cardsPdf: cardSet };
}

export function cardsDraftPoints(
  kind: string,
  costs: PointCosts,
  videoSeconds: number | null = null,
): number {
  if (kind === "pdf") return costs.cardsPdf;
  if (kind !== "video") return costs.cardsText;
  // An unknown length is priced as short. 1200 seconds are still short, 1201 are long.
  return (videoSeconds ?? 0) <= VIDEO_SHORT_SECONDS ? costs.videoShort : costs.videoLong;
}

export function recitePoints(cards: number, costs: PointCosts): number {
  // A started block is paid in full: 11 cards make 3 blocks, at 2 points each 6. No cards cost
  // nothing.
  return Math.ceil(Math.max(0, cards) / RECITE_BLOCK) * costs.recite;
}

export function pdfPageLimit(terms: PdfTerms): number {
  return (terms.large ?? terms).maxPages;
}

export function pdfPoints(terms: PdfTerms, pages: number): number {
  // The length is not checked against the larger step's end; pdfPageLimit tells that bound.
  return terms.large && pages > terms.maxPages ? terms.large.points : terms.points;
}

export function messagesLeft(balance: number, costs = DEFAULT_POINTS): number {
  // Part of a price buys no message, and a negative balance gives 0.
  return Math.max(0, Math.floor(balance / costs.text));
}

export function isLowPoints(balance: number, costs = DEFAULT_POINTS): boolean {
  // At 1 point a message, 10 points are low and 11 are not.
  return balance <= LOW_MESSAGES * costs.text;
}

export function walletCardLimits(wallet: Fields | null): WalletCardLimits | null {
  const limits = asFields(wallet?.cardLimits);
  const text = asInteger(limits?.text, 1);
  const cards = asInteger(limits?.cards, 1);
  // Both limits or none: a single readable one gives null.
  return text && cards ? { text, cards } : null;
}
