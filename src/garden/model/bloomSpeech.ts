/*
 * Turns the news of just bloomed flowers into spoken lines. A milestone comes first, followed by
 * the details of a single flower or a summary of several, and null stands for silence.
 */
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { type FlowerNews, flowerNewsOf } from "./flowerNews";
import { FLOWER_SPECIES } from "./flowerSpecies";
import type { GrowthPlant } from "./growthPlant";

/** What the companion says about flowers that have just bloomed; null when there is nothing to tell. */
export function bloomSpeech(plants: readonly GrowthPlant[], ids: readonly string[]): string[] | null {
  const news = ids.flatMap((id) => flowerNewsOf(plants, id) ?? []);
  if (!news[0]) return null;
  // The milestone may belong to a later flower: after eight flowers, two fresh ones make the ninth
  // and the tenth, and the tenth carries it.
  const milestone = news.find((flower) => flower.milestone !== null)?.milestone;
  const lines = [
    ...(milestone ? [texts.bloomMilestone(milestone)] : []),
    ...(news.length > 1 ? describeSeveral(news) : describeOne(news[0])),
  ];
  return lines.length > 0 ? lines : null;
}

function describeOne({ species, reason, discovered, dew }: FlowerNews): string[] {
  const name = texts.species[species];
  const lines: string[] = [];
  if (reason) lines.push(texts.bloomRare(name, texts.reasons[reason]));
  else if (discovered) lines.push(texts.bloomFirst(name, discovered, FLOWER_SPECIES.length));
  // The short dew sentence relies on a line before it that names the flower; alone, dew needs the
  // sentence with the name.
  if (dew === "first") lines.push(lines.length > 0 ? texts.bloomDewToo : texts.bloomFirstDew(name));
  return lines;
}

function describeSeveral(news: readonly FlowerNews[]): string[] {
  // Two jasmines count as two flowers but are named once.
  const names = new Set(news.map(({ species }) => texts.species[species]));
  const together = texts.bloomedTogether(texts.bloomedDuringFocus(news.length), [...names]);
  const rare = news.find(({ reason }) => reason !== null);
  if (rare) return [together, texts.bloomAmongRare(texts.species[rare.species])];
  const first = news.find(({ discovered }) => discovered !== null);
  return first ? [together, texts.bloomAmongFirst(texts.species[first.species])] : [together];
}
