import { useState } from "react";
import { ControlTile } from "@/core/kit/ControlTile";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { useToday } from "@/core/time/useToday";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import { plantsInRange } from "@/garden/model/plantDays";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { LazyGrowthDialog } from "./LazyGrowthDialog";

/** The garden's door in a control sheet, with the count of today's flowers. */
export function GrowthBadge() {
  const { state, ready, failed } = useGrowthStore();
  const day = useToday();
  const [isOpen, setOpen] = useState(false);
  const count = plantsInRange(state.plants, { from: day, to: day }).length;

  function describe() {
    if (failed) return texts.shortError;
    if (!ready) return " ";
    return count > 0 ? texts.todayCount(count) : texts.rowEmpty;
  }

  return (
    <>
      <ControlTile
        accessibilityHint={texts.todayHint}
        icon={failed ? "alert-circle-outline" : drawFlower}
        onPress={() => setOpen(true)}
        title={texts.gardenTitle}
        tone={failed ? "attention" : "neutral"}
        value={describe()}
      />
      <LazyGrowthDialog onDismiss={() => setOpen(false)} visible={isOpen} />
    </>
  );
}

function drawFlower() {
  return <PlantGlyph size={28} />;
}
