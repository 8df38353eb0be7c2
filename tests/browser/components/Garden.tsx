/*
 * Walks a plant through its stages by button and shows the same look as still flowers beside it,
 * with the growth badge and garden card below. The stage, the opening flag and the bloom count
 * together decide what the live plant is told. A separate button records a finished round in the
 * growth store, which leaves the plant above untouched.
 */
import { useState } from "react";
import { Image, StyleSheet, View } from "react-native";
import { Button } from "react-native-paper";
import { LIVE_CANVAS } from "@/companion/figure/liveWyla";
import { WYLA_POT_STILL_BOX } from "@/companion/figure/potFlower";
import { AppText } from "@/core/look/AppText";
import { FlowerSprite } from "@/garden/art/FlowerSprite";
import { GrowingPlant } from "@/garden/art/GrowingPlant";
import { recordGrowthCompletion } from "@/garden/model/growthStore";
import { PLANT_STAGES, type PlantStage } from "@/garden/model/plantStage";
import { GrowthBadge } from "@/garden/views/GrowthBadge";
import { GrowthGardenCard } from "@/garden/views/GrowthGardenCard";
import pot from "@assets/wyla3d-live/wyla-pot-light.webp";

/**
 * One factor for the canvas and the pot's box, so the pot keeps its place under the plant when the
 * size changes.
 */
const SCALE = 0.4;
const LOOK = { species: "rose", color: "light", dew: true } as const;
/**
 * Lists no species, so the sprites get a manifest without an entry for the rose they are asked to
 * draw.
 */
const NO_PICTURES = { species: {} };

export function Garden() {
  const [stage, setStage] = useState<PlantStage>(1);
  const [isOpening, setOpening] = useState(false);
  const [blooms, setBlooms] = useState(0);

  function grow() {
    // Only the step out of stage 3 opens the flower. Any other step clears the flag, even if a
    // bloom had not yet reported its end.
    setOpening(stage === 3);
    // The stage serves as the index of the next entry: stage 1 reads index 1, stage 3 reads index
    // 3, and stage 4 gives 4 % 4 = 0, back to the start.
    setStage(PLANT_STAGES[stage % 4]!);
  }

  // Ending the bloom and counting it belong together: the glint key stays null while the flower
  // opens, then becomes the new count, "1" after the first bloom. A fresh count gives each later
  // bloom a key of its own, and the ring stays on from the first one.
  function endBloom() {
    setOpening(false);
    setBlooms(blooms + 1);
  }

  function completeRound() {
    // Read once so that the seed and the completion time agree. A later press gets a new seed and
    // so records round 1 of another cycle, with 1500 seconds, or 25 minutes, each time.
    const now = Date.now();
    recordGrowthCompletion({
      cycleSeed: now,
      round: 1,
      final: false,
      completedAt: now,
      durationSeconds: 1500,
      kind: "structured",
    });
  }

  return (
    <>
      <View style={styles.stage}>
        <Image source={pot} style={styles.pot} />
        <GrowingPlant
          glintKey={stage === 4 && !isOpening ? `${blooms}` : null}
          look={LOOK}
          onBloomEnd={endBloom}
          opening={isOpening}
          paused={false}
          planting={stage === 1}
          prepareLook={stage >= 3 ? LOOK : undefined}
          ring={blooms > 0}
          stage={stage}
        />
      </View>
      <Button mode="contained" onPress={grow}>
        المرحلة التالية
      </Button>
      <AppText>{`مرات التفتح: ${blooms}`}</AppText>
      <View style={styles.row}>
        {PLANT_STAGES.map((each) => (
          <FlowerSprite {...LOOK} ground key={each} manifest={NO_PICTURES} size={64} stage={each} />
        ))}
        <FlowerSprite manifest={NO_PICTURES} silhouette="light" size={64} />
      </View>
      <Button mode="outlined" onPress={completeRound}>
        أكمل جولة
      </Button>
      <GrowthBadge />
      <GrowthGardenCard focusSeconds={5400} />
    </>
  );
}

const styles = StyleSheet.create({
  stage: { height: LIVE_CANVAS.height * SCALE, width: LIVE_CANVAS.width * SCALE },
  pot: {
    height: WYLA_POT_STILL_BOX.height * SCALE,
    left: WYLA_POT_STILL_BOX.x * SCALE,
    position: "absolute",
    top: WYLA_POT_STILL_BOX.y * SCALE,
    width: WYLA_POT_STILL_BOX.width * SCALE,
  },
  row: { flexDirection: "row-reverse", justifyContent: "center" },
});
