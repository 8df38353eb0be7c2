import { cardsStrings } from "@/core/texts/cardsStrings";

/** One memory for all three lists. */
let lastPlace: number | null = null;

/** The companion's closing words; never from the same place of a list twice in a row. */
export function wylaEndLine(
  { mastered, forgotten }: { mastered: number; forgotten: number },
  random: () => number = Math.random,
): string {
  const { wylaEnd } = cardsStrings;
  const recalled = forgotten === 0 ? wylaEnd.allRecalled : wylaEnd.someForgotten;
  const wordings = mastered > 0 ? wylaEnd.mastered : recalled;
  const drawn = Math.floor(random() * wordings.length) % wordings.length;
  lastPlace = drawn === lastPlace ? (drawn + 1) % wordings.length : drawn;
  const wording = wordings[lastPlace]!;
  return typeof wording === "string" ? wording : wording(mastered);
}
