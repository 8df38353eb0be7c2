import { StyleSheet, View } from "react-native";
import type { FlowerLook } from "@/garden/model/flowerSpecies";
import { FlowerSprite, type FlowerSpriteProps } from "./FlowerSprite";

interface Props extends Partial<Pick<FlowerSpriteProps, "stage" | "size" | "faded" | "silhouette">> {
  look?: FlowerLook;
}

/** A young plant takes up little of its square, and would be a speck at the size of an icon. */
const ZOOM = { 1: 2, 2: 1.7, 3: 1, 4: 1 };

/** The app's plant icon. */
export function PlantGlyph({ stage = 4, size = 22, faded, silhouette, look }: Props) {
  return (
    <View style={[styles.glyph, { transform: [{ scale: ZOOM[stage] }] }]}>
      <FlowerSprite
        color={look?.color}
        dew={look?.dew}
        faded={faded}
        ground
        portrait
        silhouette={silhouette}
        size={size}
        species={look?.species}
        stage={stage}
      />
    </View>
  );
}

const styles = StyleSheet.create({ glyph: { pointerEvents: "none", transformOrigin: "50% 96%" } });
