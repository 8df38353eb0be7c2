/*
 * Gathers what is stored about a flower and its cycle and turns it into the texts of a
 * `FlowerCard`. The news gives title, notes and badge; the cycle adds its result and, if needed,
 * its title.
 */
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { toLocalDayKey } from "@/core/time/days";
import { type FlowerNews, flowerNewsOf } from "@/garden/model/flowerNews";
import { flowerNewsLines } from "@/garden/model/flowerNewsLines";
import { gardenDate } from "@/garden/model/gardenDate";
import { type GrowthPlant, readPlantId } from "@/garden/model/growthPlant";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { FlowerCard } from "./FlowerCard";

const RESULTS = { completed: texts.completedNotice, progressed: texts.progressed, unable: texts.unable };

/** All that the garden remembers of one flower. */
export function GardenFlowerCard({ plant, onDismiss }: { plant: GrowthPlant; onDismiss(): void }) {
  const plants = useGrowthStore(({ state }) => state.plants);
  // The seed in the plant's id leads to its cycle. There may be no entry, hence the optional
  // access below.
  const cycle = useGrowthStore(({ state }) => state.cycles[readPlantId(plant.id).seed]);
  const news = flowerNewsOf(plants, plant.id);
  const { title, notes } = news ? flowerNewsLines(news) : { title: texts.detailsTitle, notes: [] };
  const result = cycle?.outcome
    ? [{ icon: "flag-checkered", text: `${texts.resultLabel}: ${RESULTS[cycle.outcome]}` }]
    : [];
  // The round's own intention comes first, then the cycle's title. If both are empty, a
  // placeholder is shown and `named` is false.
  const intention = plant.intentionText || cycle?.title;
  return (
    <FlowerCard
      badge={news && badgeOf(news)}
      description={intention || texts.unnamedRound}
      meta={[
        ...(plant.durationSeconds ? [texts.focusTime(plant.durationSeconds)] : []),
        ...(plant.tagName ? [`${texts.tagLabel}: ${plant.tagName}`] : []),
        gardenDate(toLocalDayKey(plant.completedAt)),
      ]}
      named={Boolean(intention)}
      notes={[...notes, ...result]}
      onDismiss={onDismiss}
      plant={plant}
      title={title}
    />
  );
}

/**
 * One badge at most: a rare flower that is also a new discovery is marked as rare.
 */
function badgeOf({ reason, pearl, discovered }: FlowerNews): string | null {
  if (reason) return texts.cycleRare;
  if (pearl) return texts.cyclePearl;
  return discovered ? texts.cycleNew : null;
}
