/*
 * Draws a habit's current journey as a day grid, alone or with its count, checkpoint, losses and
 * legend. The journey is worked out from the habit and today, and so is the one before a change;
 * the motion hook takes both and gives the count on show, the change to mark and the grid's
 * reveal. One grid element is then set into one of three layouts: `bare` is asked first, then
 * `onExplain` brings the large count, and otherwise the notes unfold in place.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import { type Habit, habitJourneyId } from "@/habits/records/habit";
import { habitDayJourney, type HabitJourneyDays } from "@/habits/rules/habitJourneyDays";
import { formatHabitCheckpoint } from "@/habits/rules/habitWording";
import { HabitGridRegion } from "./HabitGridRegion";
import { HabitLegend } from "./HabitLegend";
import { HabitSymbolLabel } from "./HabitSymbolLabel";
import { type DayLight, HabitWeekGrid } from "./HabitWeekGrid";
import { journeyNotes } from "./journeyNotes";
import { useHabitJourneyMotion } from "./useHabitJourneyMotion";

interface Props {
  habit: Habit;
  today: LocalDayKey;
  /**
   * Without `onExplain` it takes the detail from the grid and changes the last of the notes; with
   * it, it has no effect.
   */
  card?: boolean;
  /** The compact grid and nothing else. */
  bare?: boolean;
  disabled?: boolean;
  readOnly?: boolean;
  onSelect?: (day: LocalDayKey) => void;
  light?: DayLight;
  /** The habit before the change that was just made, which is then played. */
  beforeChange?: Habit;
  /** With it the count stands large and the explanation is the owner's; without, it unfolds in place. */
  onExplain?: () => void;
  /**
   * Drawn only in the layout with `onExplain`, above the losses and the grid.
   */
  gridHeader?: ReactNode;
}

const texts = appStrings.habits;

/** Where a habit stands in its current journey. */
export function HabitDayJourney({
  habit,
  today,
  card = false,
  bare = false,
  disabled = false,
  readOnly = false,
  onSelect,
  light,
  beforeChange,
  onExplain,
  gridHeader,
}: Props) {
  const { colors } = useTheme();
  // Only the layout without `onExplain` reads this; the other leaves the explanation to its owner.
  const [isExplained, setExplained] = useState(false);
  const journey = habitDayJourney(habit, today);
  // Counts of two different journeys can't be played from one to the other, so both the habit and
  // its journey must match. Without `beforeChange` the first comparison already fails, and nothing
  // is worked out for it.
  const isSameJourney =
    beforeChange?.id === habit.id && habitJourneyId(beforeChange) === habitJourneyId(habit);
  const before = isSameJourney ? habitDayJourney(beforeChange, today) : undefined;
  const { progress, change, reveal } = useHabitJourneyMotion(habit, today, journey, before);
  // The detail is left out of a bare grid and of a card that has no `onExplain`; a card that has
  // one keeps it.
  const grid = (
    <HabitWeekGrid
      habit={habit}
      today={today}
      journey={journey}
      detail={!bare && (onExplain !== undefined || !card)}
      disabled={disabled}
      readOnly={readOnly}
      onSelect={onSelect}
      light={light}
      addedFrom={change?.from}
      reveal={reveal}
    />
  );
  // This return must stay below the hooks: React needs them called in the same order at each
  // render, even if `bare` changes.
  if (bare) return <HabitGridRegion>{grid}</HabitGridRegion>;

  const { target } = habit;
  // A count past the target is held at it: 43 of 40 is shown as 40.
  const shown = Math.min(progress, target);
  // This reads the journey's own count and not the one from the motion hook, so the text doesn't
  // depend on how far the motion has come.
  const checkpoint = formatHabitCheckpoint(journey.progress, target);
  // No change and a change with a loss of zero both leave this empty; only a loss is noted beside
  // the count.
  const changeNote = change?.loss ? (
    <HabitSymbolLabel icon="minus-circle-outline" label={texts.creditChange(change.loss)} />
  ) : null;
  // Both layouts spread this and add their own `aria-valuenow`, held at the target so that it
  // can't pass `aria-valuemax`. The label takes the journey's count as it is, without that limit.
  const progressBar = {
    accessible: true,
    role: "progressbar",
    "aria-label": texts.progress(journey.progress, target),
    "aria-valuemin": 0,
    "aria-valuemax": target,
  } as const;

  if (onExplain) {
    return (
      <HabitGridRegion style={styles.blocks}>
        <View style={styles.hero}>
          <View style={styles.ends}>
            <View {...progressBar} aria-valuenow={shown} style={styles.figure}>
              <HabitText variant="displayMedium" tone="primary" style={typeRoles.heading}>
                {shown}
              </HabitText>
              <HabitText variant="labelLarge" tone="muted">
                {texts.progressOfDays(target)}
              </HabitText>
            </View>
            <IconButton
              icon="information-outline"
              size={22}
              iconColor={colors.onSurfaceVariant}
              accessibilityLabel={texts.explainTitle}
              disabled={disabled}
              onPress={onExplain}
              style={styles.explain}
            />
          </View>
          {/* Beside the checkpoint, so that the grid stays where it is when the note goes. */}
          <View style={[styles.ends, styles.wrapping]}>
            {checkpoint ? <HabitText tone="muted">{checkpoint}</HabitText> : null}
            {changeNote}
          </View>
        </View>
        <View style={styles.stack}>
          {gridHeader}
          <Losses journey={journey} />
          {grid}
          <HabitLegend looks={journey.legend()} />
          {readOnly ? null : (
            <View style={styles.centred}>
              <HabitSymbolLabel icon="gesture-tap" label={texts.dayGridTapHint} />
            </View>
          )}
        </View>
      </HabitGridRegion>
    );
  }

  const { span, past, setback } = journeyNotes(habit, journey);
  // The tap hint must stay last, because a read-only grid drops it with `slice(0, -1)`. The labels
  // serve as React keys in the list, so no two notes may share one.
  const notes = [
    ...span,
    ...past,
    setback,
    { icon: "calendar-clock", label: readOnly ? texts.dayGridReadOnlyHint : texts.dayGridForecast },
    { icon: "gesture-tap", label: card ? texts.openCalendarHint : texts.dayGridHint },
  ];
  return (
    <HabitGridRegion style={styles.stack}>
      <View style={[styles.ends, styles.wrapping]}>
        <View {...progressBar} aria-valuenow={Math.min(journey.progress, target)}>
          <View style={styles.figure}>
            <HabitText variant="headlineMedium" tone="primary">
              {shown}
            </HabitText>
            <HabitText tone="muted">{texts.progressOf(target)}</HabitText>
          </View>
          {checkpoint ? (
            <HabitText variant="bodySmall" tone="muted">
              {checkpoint}
            </HabitText>
          ) : null}
        </View>
        {changeNote}
        <HabitButton
          compact
          icon="information-outline"
          aria-expanded={isExplained}
          disabled={disabled}
          onPress={() => setExplained(!isExplained)}
        >
          {texts.gridDetails}
        </HabitButton>
      </View>
      <Losses journey={journey} />
      {isExplained ? (
        <View style={styles.notes}>
          {/* A grid that takes no presses doesn't ask for one. */}
          {(readOnly ? notes.slice(0, -1) : notes).map((note) => (
            <HabitSymbolLabel key={note.label} {...note} />
          ))}
        </View>
      ) : null}
      {grid}
      <HabitLegend looks={journey.legend()} />
    </HabitGridRegion>
  );
}

/**
 * Tells of lost credit and of a reset, each on its own terms: a reset is shown even when the
 * losses are zero. Both layouts with a count place it above the grid.
 */
function Losses({ journey: { losses, lastReset } }: { journey: HabitJourneyDays }) {
  // With nothing to tell there is no view at all, since an empty one would still take up a gap in
  // the parent's stack.
  if (losses === 0 && !lastReset) return null;
  return (
    <View aria-live="polite" style={[styles.losses, styles.wrapping]}>
      {losses > 0 ? <HabitSymbolLabel icon="minus-circle-outline" label={texts.creditLoss(losses)} /> : null}
      {lastReset ? <HabitSymbolLabel icon="restart" label={texts.resetShort} /> : null}
    </View>
  );
}

/**
 * `row-reverse` sets the first child written at the right end of a left-to-right layout, so the
 * order in the markup is the reading order from the right.
 */
const styles = StyleSheet.create({
  blocks: { gap: space.sm },
  hero: { gap: space.xxs },
  stack: { gap: space.sm },
  notes: { gap: space.xs },
  ends: { alignItems: "center", flexDirection: "row-reverse", justifyContent: "space-between" },
  wrapping: { columnGap: space.sm, flexWrap: "wrap", rowGap: space.xxs },
  losses: { flexDirection: "row-reverse" },
  centred: { flexDirection: "row", justifyContent: "center" },
  figure: { alignItems: "baseline", flexDirection: "row-reverse", gap: space.xs },
  explain: { margin: 0 },
});
