import { cardPictureSides, cardPictureText } from "@/cards/content/cardMedia";
import { deckChapters, rawChapterId } from "@/cards/content/chapters";
import type { Card, Deck } from "@/cards/content/types";
import { MAX_TRAP } from "@/cards/mistakes/mistakesRecord";
import type { CardsAssistReply } from "@/companion/cards/cardRequests";
import type { CardsAssistIssue } from "@/companion/cards/cardsAssistIssue";
import { asFields, asString } from "@/core/parse";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cutText } from "@/core/texts/cutText";

const MAX_CONTEXT_TITLE = 80;
const MAX_PREVIOUS = 600;

export function cardMaterial({ front, back, hint }: Card): string {
  return [front, back, hint].filter((text) => text.trim()).join("\n");
}

export function hasPictureOnlySide(card: Card): boolean {
  return Boolean((card.frontImage && !card.front.trim()) || (card.backImage && !card.back.trim()));
}

/** The companion sees no pictures; he is told that they are there, and what they show. */
export function pictureFields(card: Card) {
  const pictures = cardPictureSides(card);
  const pictureText = cardPictureText(card);
  return { ...(pictures && { pictures }), ...(pictureText && { pictureText }) };
}

export function cardExplainText({ front, back, hint }: Card): string {
  const labels = cardsStrings.assist.explainParts;
  const sides = [
    [labels.question, front],
    [labels.answer, back],
    [labels.hint, hint],
  ] as const;
  return sides.flatMap(([label, text]) => (text.trim() ? `${label}: ${text.trim()}` : [])).join("\n");
}

export function contextTitle(title = ""): string {
  return cutText(title.replace(/\s+/g, " ").trim(), MAX_CONTEXT_TITLE);
}

export function cardExplainContext(card: Card, owner: Deck | undefined) {
  if (!owner) return {};
  const deck = contextTitle(owner.title);
  const chapter = contextTitle(deckChapters(owner).find(({ id }) => id === rawChapterId(card))?.title);
  const isAsPublished = card.pack && !card.pack.retired && card.pack.syncedVersion === card.version;
  return { ...(deck && { deck }), ...(chapter && { chapter }), ...(isAsPublished && { pack: true }) };
}

export function similarFields(card: Card, trap: string | undefined, previous: string | undefined) {
  return {
    card: { front: card.front, back: card.back },
    ...pictureFields(card),
    ...(trap && { trap: cutText(trap, MAX_TRAP) }),
    ...(previous && { previous: cutText(previous, MAX_PREVIOUS) }),
  };
}

export function explanationOf({ result }: CardsAssistReply): string {
  return asString(asFields(result)?.explanation)?.trim() ?? "";
}

/** Whoever cancels needs no message. */
export function issueText(issue: CardsAssistIssue): string | null {
  return issue === "cancelled" ? null : cardsStrings.generate.issues[issue];
}
