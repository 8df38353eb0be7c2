/*
 * Lists the garden's days under each other, each with its date, its number of flowers and the
 * flowers themselves. It keeps no state: the parent passes the days and the unseen ids, and a
 * press hands the whole plant back through `onSelect`.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import { gardenDayLabel } from "@/garden/model/gardenDate";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import type { GardenDay } from "@/garden/model/plantDays";
import { GardenNote } from "./GardenNote";

interface Props {
  /**
   * Shown in the given order. `day` is the React key, so a day may occur once only.
   */
  days: readonly GardenDay[];
  now: number;
  /** These are still buds, and keep their species to themselves. */
  unseen: readonly string[];
  onSelect(plant: GrowthPlant): void;
}

/**
 * The count in a day's heading includes its buds.
 */
export function GardenDays({ days, now, unseen, onSelect }: Props) {
  const { colors } = useTheme();
  return (
    <View>
      {days.map(({ day, plants }, index) => (
        <View
          key={day}
          style={[styles.day, index > 0 && styles.divided, { borderColor: colors.outlineVariant }]}
        >
          <View style={styles.heading}>
            <AppText variant="titleSmall">{gardenDayLabel(day, now)}</AppText>
            <GardenNote>{texts.gardenCount(plants.length)}</GardenNote>
          </View>
          <View style={styles.flowers}>
            {plants.map((plant) => (
              <Flower isBud={unseen.includes(plant.id)} key={plant.id} onSelect={onSelect} plant={plant} />
            ))}
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * A bud is drawn at stage 3, cannot be pressed and is read out by its stage, so its label does not
 * give the species away. The stage texts are indexed from zero, which makes stage 3 `stages[2]`.
 */
function Flower({
  plant,
  isBud,
  onSelect,
}: { plant: GrowthPlant; isBud: boolean } & Pick<Props, "onSelect">) {
  // `||` also replaces an empty intention, so the label never ends after the dot.
  const name = `${texts.species[plant.look.species]} · ${plant.intentionText || texts.unnamedRound}`;
  return (
    <Pressable
      aria-label={isBud ? texts.stages[2] : name}
      disabled={isBud}
      onPress={() => {
        selectionFeedback();
        onSelect(plant);
      }}
      role="button"
      style={({ pressed }) => [styles.flower, pressed && styles.pressed]}
    >
      <PlantGlyph look={plant.look} size={38} stage={isBud ? 3 : 4} />
    </Pressable>
  );
}

/**
 * The pressable area has the full `touchTarget` size, though the glyph inside is 38.
 */
const styles = StyleSheet.create({
  day: { gap: space.xxs, paddingBottom: space.xs },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: space.sm },
  heading: { alignItems: "baseline", flexDirection: "row-reverse", justifyContent: "space-between" },
  flowers: { flexDirection: "row-reverse", flexWrap: "wrap" },
  flower: {
    alignItems: "center",
    borderRadius: radius.control,
    height: touchTarget,
    justifyContent: "center",
    width: touchTarget,
  },
  pressed: { opacity: 0.7 },
});
