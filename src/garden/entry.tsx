import { Icon, useTheme } from "react-native-paper";
import { AbsentPart } from "@/core/kit/absent";

// The garden is not built yet: this module gives the home screen what it asks of it.

/** How one flower looks. */
export interface PlantLook {
  species: string;
  color: "light" | "alt" | "pearl";
  dew: boolean;
}

interface PlantGlyphProps {
  /** From a seed, 1, to a flower, 4. */
  stage?: 1 | 2 | 3 | 4;
  size?: number;
  look?: PlantLook;
}

export function PlantGlyph({ stage = 4, size = 22 }: PlantGlyphProps) {
  return <Icon source={stage === 4 ? "flower" : "sprout"} size={size} color={useTheme().colors.primary} />;
}

export const CycleFlowers: (props: { count: number; disabled?: boolean }) => null = AbsentPart;
