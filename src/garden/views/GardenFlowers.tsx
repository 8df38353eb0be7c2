/*
 * Puts together the body of the garden sheet: three counts, the latest days and the islands of the
 * weeks. The stored state and the clock come from the parent, which also owns the number of
 * visible days. The days and counts render first; the islands follow in a deferred render, so that
 * they do not hold up the opening.
 */
import { Fragment, useDeferredValue } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { growthStrings as texts } from "@/core/texts/growthStrings";
import { toLocalDayKey } from "@/core/time/days";
import { weekStartDayKey } from "@/core/time/weeks";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import { type GrowthState, todayPlants } from "@/garden/model/growthState";
import { currentMeadow } from "@/garden/model/meadowWeeks";
import { dayNumberOf, gardenDays, plantsOfDays } from "@/garden/model/plantDays";
import { WeekIslands } from "@/garden/weeks/WeekIslands";
import { GardenDays } from "./GardenDays";
import { GardenNote } from "./GardenNote";

interface Props {
  state: GrowthState;
  now: number;
  width: number;
  /**
   * With 7, eight days are asked for: if eight come back, seven are shown with the button for
   * older ones; if seven come back, there is no button. `onMoreDays` has to make the parent raise
   * this number.
   */
  dayCount: number;
  onMoreDays(): void;
  onSelect(plant: GrowthPlant): void;
}

/** The counts, the latest days and the past weeks. */
export function GardenFlowers({ state, now, width, dayCount, onMoreDays, onSelect }: Props) {
  const { colors } = useTheme();
  const { plants, unseen, meadow } = state;
  const weekStartDay = useWeekStartDay();
  // `now` becomes a local day, then the first day of its week, then a day number. With weeks from
  // Monday, a Wednesday leads to the Monday two days before.
  const weekStart = dayNumberOf(weekStartDayKey(toLocalDayKey(now), weekStartDay));
  // The week is counted from its first day with no upper end, hence `Infinity`. The labels serve
  // as React keys below and must differ.
  const counts = [
    [texts.todayStatLabel, todayPlants({ plants }, now)],
    [texts.weekStatLabel, plantsOfDays(plants, weekStart, Infinity).length],
    [texts.gardenLifetime, plants.length],
  ] as const;
  // One more tells whether there are older ones.
  const days = gardenDays(plants, dayCount + 1);
  // They lie below the days and hold a hundred flowers: the sheet comes first.
  const showsIslands = useDeferredValue(true, false);

  // An empty garden gets a faded plant and a note in place of the days. `currentWeek` is null when
  // there is no current meadow.
  return (
    <>
      <View style={styles.counts}>
        {counts.map(([label, value], index) => (
          <Fragment key={label}>
            {index > 0 ? <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} /> : null}
            <Stat label={label} value={value} />
          </Fragment>
        ))}
      </View>
      {days.length > 0 ? (
        <View>
          <GardenDays days={days.slice(0, dayCount)} now={now} onSelect={onSelect} unseen={unseen} />
          {days.length > dayCount ? <AppButton onPress={onMoreDays}>{texts.olderDays}</AppButton> : null}
        </View>
      ) : (
        <View style={styles.empty}>
          <PlantGlyph faded size={30} stage={1} />
          <GardenNote style={styles.fill}>{texts.gardenEmptyLifetime}</GardenNote>
        </View>
      )}
      {showsIslands ? (
        <WeekIslands
          currentWeek={currentMeadow({ plants, memory: meadow, weekStartDay })?.week ?? null}
          plants={plants}
          weekStartDay={weekStartDay}
          width={width}
        />
      ) : null}
    </>
  );
}

/**
 * Number and label form one accessible element, read as "label: value" instead of two separate
 * texts.
 */
function Stat({ label, value }: { label: string; value: number }) {
  const { colors } = useTheme();
  return (
    <View accessible aria-label={`${label}: ${value}`} role="group" style={styles.stat}>
      <AppText style={{ color: colors.primary }} variant="headlineMedium">{`${value}`}</AppText>
      <GardenNote>{label}</GardenNote>
    </View>
  );
}

/**
 * `flex: 1` gives the three counts equal widths, whatever their digits.
 */
const styles = StyleSheet.create({
  counts: { alignItems: "center", flexDirection: "row-reverse" },
  stat: { alignItems: "center", flex: 1 },
  divider: { height: 36, width: StyleSheet.hairlineWidth },
  empty: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  fill: { flex: 1 },
});
