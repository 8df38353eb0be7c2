/*
 * Sums up the garden for a range of days, or as a whole: the count, a few days of flowers, the
 * focus time and the ways into the dialog. What concerns the period is worked out from the
 * filtered plants, while the book's progress and the closing line use all of them. A single tab
 * state both opens the dialog and picks its page.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import { discoveredSpecies } from "@/garden/model/flowerNews";
import { FLOWER_SPECIES } from "@/garden/model/flowerSpecies";
import { gardenDate } from "@/garden/model/gardenDate";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import { gardenDays, plantsInRange } from "@/garden/model/plantDays";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { GardenDays } from "./GardenDays";
import { GardenFlowerCard } from "./GardenFlowerCard";
import { GardenNote } from "./GardenNote";
import type { GardenTab } from "./GrowthDialog";
import { LazyGrowthDialog } from "./LazyGrowthDialog";
import { useGardenNow } from "./useGardenNow";

/**
 * Limits the days drawn, not the header's count: flowers on four days still count as 4.
 */
const MOST_DAYS = 3;

interface Props {
  /** Both days are included; without it, the whole garden. */
  range?: { from: LocalDayKey; to: LocalDayKey };
  /**
   * Replaces the general subtitle, with or without a range.
   */
  periodLabel?: string;
  /** Of the period; left out while it is not known. */
  focusSeconds?: number;
  /**
   * Only chooses the sentence for a garden without plants; it is not shown as a time.
   */
  lifetimeFocusSeconds?: number;
  showFocusTime?: boolean;
}

/** The garden of a period, for the statistics. */
export function GrowthGardenCard({
  range,
  periodLabel,
  focusSeconds,
  lifetimeFocusSeconds = 0,
  showFocusTime = true,
}: Props) {
  const { colors } = useTheme();
  const { state, ready, failed } = useGrowthStore();
  const { plants, unseen } = state;
  // The inputs are joined into a string, so equal inputs compare as equal on every render, which a
  // new object would not. Without a range it reads like "4 undefined undefined 1500".
  const now = useGardenNow(`${plants.length} ${range?.from} ${range?.to} ${focusSeconds}`);
  // Null means that the dialog is closed.
  const [tab, setTab] = useState<GardenTab | null>(null);
  const [selected, setSelected] = useState<GrowthPlant | null>(null);
  // Must stay below the hooks, which have to run in the same order on every render. After a
  // failure the card is still drawn, with the error in place of the flowers.
  if (!ready && !failed) return null;

  const grown = range ? plantsInRange(plants, range) : plants;
  // Taken as the oldest, so plants must be in order of completion; undefined in an empty garden.
  const [first] = plants;
  // With a range, the total appears only if some plants lie outside it: 0 of 2 shows it, 2 of 2
  // gives false and no line. Without one, the line names the first flower's day.
  const aboutAll = range
    ? grown.length < plants.length && texts.gardenLifetimeCount(plants.length)
    : first && texts.gardenSince(gardenDate(toLocalDayKey(first.completedAt)));

  // Called only when the period has no flowers. With no plant at all, the text depends on whether
  // any focus time was ever recorded.
  function explainEmpty() {
    if (!first) return lifetimeFocusSeconds > 0 ? texts.gardenStartsNow : texts.gardenEmptyLifetime;
    // Day keys are year, month and day with leading zeros, so comparing them as text orders them
    // by date. On 2026-03-02 a range up to 2026-03-01 is past, while one ending today or later is
    // still running.
    return range && range.to < toLocalDayKey(now) ? texts.gardenEmptyPast : texts.gardenEmpty;
  }

  function open(next: GardenTab) {
    selectionFeedback();
    setTab(next);
  }

  // An undefined focusSeconds reads as loading, whereas 0 is shown as a time. The book can be
  // opened even from an empty garden; the button to the flowers needs a first plant.
  return (
    <GlassSurface style={styles.card} variant="content">
      <View accessible style={styles.header}>
        <View style={styles.fill}>
          <AppText accessibilityRole="header" variant="titleMedium">
            {texts.myGardenTitle}
          </AppText>
          <GardenNote>{periodLabel ?? (range ? texts.gardenPeriod : texts.gardenLifetime)}</GardenNote>
        </View>
        <AppText style={{ color: colors.primary }} variant="titleMedium">
          {texts.gardenCount(grown.length)}
        </AppText>
      </View>
      {showFocusTime ? (
        <View>
          <AppText variant="bodyMedium">{`${texts.timeLabel}: ${focusSeconds === undefined ? texts.loading : texts.focusTime(focusSeconds)}`}</AppText>
          <GardenNote>{texts.timeIncludesAttempts}</GardenNote>
        </View>
      ) : null}
      {failed ? (
        <GardenNote role="alert">{texts.error}</GardenNote>
      ) : grown.length > 0 ? (
        <GardenDays days={gardenDays(grown, MOST_DAYS)} now={now} onSelect={setSelected} unseen={unseen} />
      ) : (
        <GardenNote>{explainEmpty()}</GardenNote>
      )}
      {aboutAll ? <GardenNote>{aboutAll}</GardenNote> : null}
      <View style={styles.actions}>
        <AppButton compact contentStyle={styles.button} icon="book-open-variant" onPress={() => open("book")}>
          {texts.bookRow(discoveredSpecies(plants).length, FLOWER_SPECIES.length)}
        </AppButton>
        {first ? (
          <AppButton compact onPress={() => open("flowers")}>
            {texts.openGarden}
          </AppButton>
        ) : null}
      </View>
      <LazyGrowthDialog initialTab={tab ?? undefined} onDismiss={() => setTab(null)} visible={tab !== null} />
      {selected ? <GardenFlowerCard onDismiss={() => setSelected(null)} plant={selected} /> : null}
    </GlassSurface>
  );
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.card, gap: space.sm, padding: space.md, paddingBottom: space.xs },
  header: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  fill: { flex: 1 },
  actions: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "space-between" },
  button: { flexDirection: "row-reverse" },
});
