/*
 * Turns the news of one bloomed flower into what is shown for it: a title, notes with icons, and
 * the texts of those notes once more as plain lines.
 */
import { growthStrings as texts } from "@/core/texts/growthStrings";
import type { FlowerNews } from "./flowerNews";
import { FLOWER_SPECIES } from "./flowerSpecies";

export interface FlowerNewsNote {
  icon: string;
  text: string;
}

export function flowerNewsLines(news: FlowerNews): {
  title: string;
  notes: FlowerNewsNote[];
  lines: string[];
} {
  const notes: FlowerNewsNote[] = [];
  const note = (icon: string, text: string) => notes.push({ icon, text });
  if (news.milestone) note("flag-variant-outline", texts.milestone(news.milestone));
  if (news.discovered) note("book-open-variant", texts.newSpecies(news.discovered, FLOWER_SPECIES.length));
  // One note at most speaks of the color, and pearl goes first; a color that is not new gets none.
  if (news.pearl) note("star-four-points-outline", texts.pearl);
  else if (news.newColor) note("palette-outline", texts.newColor);
  if (news.reason) note("star-four-points-outline", texts.rare(texts.reasons[news.reason]));
  if (news.dew) note("water", news.dew === "first" ? texts.firstDew : texts.dew);
  return { title: texts.species[news.species], notes, lines: notes.map(({ text }) => text) };
}
