/*
 * Draws a cycle's newest flowers as a row of glyphs, with a mark below those that are news, and
 * opens the garden dialog on a press. The flowers are cut from the end of the stored `plants`, so
 * the list must run from oldest to newest. Their ids feed an effect that writes them back to the
 * store as seen.
 */
import { useEffect, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import { type FlowerNews, flowerNewsOf } from "@/garden/model/flowerNews";
import { markFlowersSeen } from "@/garden/model/growthState";
import { updateGrowth } from "@/garden/model/growthStore";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { LazyGrowthDialog } from "./LazyGrowthDialog";

/**
 * Eight cells of 36 make a row at most 288 wide. The spoken value still gives the full `count`.
 */
const MOST_FLOWERS = 8;

/** The newest flowers, which a cycle has just earned. Shown here, they count as seen. */
export function CycleFlowers({ count, disabled = false }: { count: number; disabled?: boolean }) {
  const { colors } = useTheme();
  const plants = useGrowthStore(({ state }) => state.plants);
  const [isOpen, setOpen] = useState(false);
  // With `count` 12 this takes the last 8. Zero needs its own branch, because `slice(-0)` would
  // return the whole garden.
  const shown = count > 0 ? plants.slice(-Math.min(count, MOST_FLOWERS)) : [];
  // `slice` makes a new array at each render; the joined text compares by value, so the effect
  // runs again only when the ids change.
  const ids = shown.map((plant) => plant.id).join(",");
  useEffect(() => {
    if (ids !== "") updateGrowth((state) => markFlowersSeen(state, ids.split(",")));
  }, [ids]);

  // This return must stay below the hooks, which React needs in the same order at every render.
  if (count <= 0) return null;
  return (
    <>
      <Pressable
        accessibilityHint={texts.todayHint}
        accessibilityValue={{ text: `${texts.flowersLabel}: ${count}` }}
        accessible={shown.length > 0}
        aria-label={texts.gardenTitle}
        disabled={disabled || shown.length === 0}
        hitSlop={6}
        onPress={() => {
          selectionFeedback();
          setOpen(true);
        }}
        role="button"
        style={({ pressed }) => pressed && styles.pressed}
      >
        <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.row}>
          {shown.map(({ id, look }) => (
            <View key={id} style={styles.cell}>
              <PlantGlyph look={look} size={32} />
              <AppText
                maxFontSizeMultiplier={1.1}
                numberOfLines={1}
                style={[styles.mark, { color: colors.primary }]}
                variant="labelSmall"
              >
                {markOf(flowerNewsOf(plants, id))}
              </AppText>
            </View>
          ))}
        </View>
      </Pressable>
      <LazyGrowthDialog onDismiss={() => setOpen(false)} visible={isOpen} />
    </>
  );
}

/**
 * A flower that is both rare and newly discovered gets just the rare mark.
 */
function markOf(news: FlowerNews | null): string {
  if (news?.reason) return texts.cycleRare;
  return news?.discovered ? texts.cycleNew : " ";
}

const styles = StyleSheet.create({
  row: { flexDirection: "row-reverse", height: 48, justifyContent: "center" },
  cell: { alignItems: "center", width: 36 },
  mark: { height: 16, letterSpacing: 0, textAlign: "center" },
  pressed: { opacity: 0.7 },
});
