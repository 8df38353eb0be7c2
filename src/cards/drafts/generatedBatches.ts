/*
 * Turns the companion's unchecked reply into batches of cards that the app can use. Unknown values
 * pass through the parse helpers, `parseCard` drops a card whose content doesn't hold up, and the
 * rest is cut to a limit shared by the batches. Bad input shortens the result and isn't reported.
 */
import { CARD_LIMITS, normalizeCardContent } from "@/cards/content/cardContent";
import type { CardKind } from "@/cards/content/types";
import { cleanValue } from "@/cards/mistakes/photoMistake";
import { asArray, asFields, asInteger, asString } from "@/core/parse";

export const MAX_KEPT_CARDS = 200;
/** A card that the companion rewrites may become a few. */
export const MAX_REFINED_CARDS = 4;
const MAX_GENERATED_CARDS = 30;
export const MAX_BATCH_TITLE = 60;

/** The material that a card can point back to. */
export type GenerationOrigin = { kind: "pdf"; label: string } | { kind: "youtube"; videoId: string };

export interface GeneratedCard {
  kind: CardKind;
  front: string;
  back: string;
  hint: string | null;
  wylaNote: string | null;
  sourcePage: number | null;
  sourceSeconds: number | null;
}

export interface GeneratedBatch {
  title: string;
  cards: readonly GeneratedCard[];
}

/** The companion's cards as far as they can be used, at most `limit` in all. */
export function sanitizeGeneratedBatches(value: unknown, limit = MAX_GENERATED_CARDS): GeneratedBatch[] {
  // Shared by the batches in their order. With a limit of 30, batches of 20 and 15 usable cards
  // give 20 and 10, and a third is left out.
  let room = limit;
  return (asArray(value) ?? []).flatMap((batch) => {
    const fields = asFields(batch) ?? {};
    // Cards are parsed before the cut, so unusable ones take up no room.
    const cards = (asArray(fields.cards) ?? []).flatMap((card) => parseCard(card) ?? []).slice(0, room);
    room -= cards.length;
    return cards.length > 0 ? [{ title: cleanValue(fields.title, MAX_BATCH_TITLE), cards }] : [];
  });
}

function parseCard(value: unknown): GeneratedCard | null {
  const fields = asFields(value) ?? {};
  // A missing or non-text field becomes empty text, which leaves the verdict to
  // `normalizeCardContent`.
  const text = (name: string) => asString(fields[name]) ?? "";
  const content = normalizeCardContent({
    kind: fields.kind,
    front: text("front"),
    back: text("back"),
    hint: text("hint"),
  });
  // Without usable content there is no card. Empty hints and notes become null, and the seconds
  // may reach one full day.
  return (
    content && {
      ...content,
      hint: content.hint || null,
      wylaNote: cleanValue(fields.wylaNote, CARD_LIMITS.wylaNote) || null,
      sourcePage: asInteger(fields.sourcePage, 1, 10_000),
      sourceSeconds: asInteger(fields.sourceSeconds, 0, 86_400),
    }
  );
}
