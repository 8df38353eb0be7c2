import type { SmartWylaState } from "@/companion/store/smartWyla";
import { cardsDraftPoints, pdfPageLimit, pdfPoints } from "@/companion/wallet/pointCosts";
import { type CardsMaterial, type CardsTask, cardsTaskMaterial } from "./cardsTask";

/** What the wallet allows for cards, and what it asks for them. */
export type CardsTerms = Pick<SmartWylaState, "points" | "pdf" | "cardLimits">;

export function materialWithin(task: CardsTask, { pdf, cardLimits }: CardsTerms): CardsMaterial | string {
  return cardsTaskMaterial(task, pdfPageLimit(pdf), cardLimits?.text);
}

/** A video counts as a short one: its length is learnt only from the request. */
export function priceOf(material: CardsMaterial, { points, pdf }: CardsTerms): number {
  if (material.kind === "pdf") return pdfPoints(pdf, material.to - material.from + 1);
  return cardsDraftPoints(material.kind, points);
}
