/*
 * Draws the cards that stand beside the planning lists: an empty day, what earlier days left open,
 * and a status message. Data and actions come in as props, and the plan is changed by the
 * callbacks alone. Of the three, only the status card has state, which marks its own running
 * retry.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { rowKeyOf } from "@/planning/list/listDrag";
import { namePlanningDay } from "@/planning/planningWording";

const texts = appStrings.planning;
/**
 * How many titles the past card spells out; the rest are given as a number.
 */
const NAMED_PAST_COUNT = 3;

/**
 * Day keys have the form 2026-03-02, so comparing them as text compares the dates. A past day gets
 * another icon, no description and a quieter button, but an intention can still be added to it.
 */
export function EmptyDay({ day, today, onAdd }: { day: LocalDayKey; today: LocalDayKey; onAdd: () => void }) {
  const { colors } = useTheme();
  const { emptyDay } = texts;
  return (
    <View style={styles.section}>
      <SectionLabel tone="strong">{namePlanningDay(day, today)}</SectionLabel>
      <GlassSurface variant="content" style={[styles.card, styles.empty]}>
        <View style={[styles.badge, { backgroundColor: colors.primaryContainer }]}>
          <Icon
            source={day < today ? "calendar-blank-outline" : "sprout-outline"}
            size={26}
            color={colors.primary}
          />
        </View>
        <AppText variant="titleMedium" style={styles.centred}>
          {day === today ? emptyDay.today : day > today ? emptyDay.coming : emptyDay.past}
        </AppText>
        {day < today ? null : (
          <AppText variant="bodyMedium" style={[styles.centred, { color: colors.onSurfaceVariant }]}>
            {emptyDay.description}
          </AppText>
        )}
        <AppButton mode={day < today ? "text" : "contained"} onPress={onAdd} style={styles.action}>
          {emptyDay.add}
        </AppButton>
      </GlassSurface>
    </View>
  );
}

interface PastProps {
  /**
   * Expected with the oldest first, because the card takes its names from the end.
   */
  occurrences: readonly PlanningOccurrence[];
  today: LocalDayKey;
  /**
   * Comes from the store, which runs the move, and locks the button meanwhile.
   */
  isMoving: boolean;
  onMove: () => void;
}

/** Names the latest of those that were left open, and moves them all. */
export function PastIntentions({ occurrences, today, isMoving, onMove }: PastProps) {
  const { colors } = useTheme();
  const muted = { color: colors.onSurfaceVariant };
  // With 5 left open, the card names the fifth, fourth and third, and counts 5 − 3 = 2 others.
  // With 2 it names both, and the −1 here leaves the extra line out. The button gives the full
  // number either way, since it moves them all.
  const others = occurrences.length - NAMED_PAST_COUNT;
  // An occurrence may have no date by its type; it is then named as today.
  return (
    <View style={styles.section}>
      <SectionLabel tone="strong">{texts.past.section}</SectionLabel>
      <GlassSurface variant="content" style={styles.card}>
        {occurrences
          .slice(-NAMED_PAST_COUNT)
          .reverse()
          .map((occurrence) => (
            <View key={rowKeyOf(occurrence)} style={styles.row}>
              <AppText variant="bodyMedium" numberOfLines={1} style={styles.wide}>
                {occurrence.title}
              </AppText>
              <AppText variant="bodySmall" style={muted}>
                {namePlanningDay(occurrence.occurrenceDate ?? today, today)}
              </AppText>
            </View>
          ))}
        {others > 0 ? (
          <AppText variant="bodySmall" style={muted}>
            {texts.past.more(others)}
          </AppText>
        ) : null}
        <AppButton
          mode="contained-tonal"
          disabled={isMoving}
          loading={isMoving}
          onPress={onMove}
          style={styles.action}
        >
          {texts.past.move(occurrences.length)}
        </AppButton>
      </GlassSurface>
    </View>
  );
}

interface StatusProps {
  icon: string;
  message: string;
  /** Without it the card only tells. */
  onRetry?: () => Promise<void>;
  /**
   * Leaving it out and passing undefined both give the common retry text; the planning screen
   * relies on the latter when the storage is not damaged.
   */
  retryLabel?: string;
}

/**
 * `onRetry` decides what kind of card this is. With it the message is an alert in the error colour
 * with a button below; without it, a small muted note.
 */
export function StatusCard({ icon, message, onRetry, retryLabel = appStrings.common.retry }: StatusProps) {
  const { colors } = useTheme();
  const [isRetrying, setRetrying] = useState(false);
  async function retry() {
    setRetrying(true);
    await onRetry?.();
    setRetrying(false);
  }
  return (
    <GlassSurface variant="content" style={styles.card}>
      <View role={onRetry ? "alert" : undefined} style={styles.row}>
        <Icon source={icon} size={22} color={onRetry ? colors.error : colors.onSurfaceVariant} />
        <AppText variant={onRetry ? "bodyMedium" : "bodySmall"} style={styles.wide}>
          {message}
        </AppText>
      </View>
      {onRetry ? (
        <AppButton
          mode="contained-tonal"
          disabled={isRetrying}
          loading={isRetrying}
          onPress={() => void retry()}
        >
          {retryLabel}
        </AppButton>
      ) : null}
    </GlassSurface>
  );
}

/**
 * The badge is a circle, as its radius of 26 is half of 52. In a row `wide` takes the space that
 * is left, so a long title is cut short instead of pushing the day out.
 */
const styles = StyleSheet.create({
  section: { gap: space.xs },
  card: { borderRadius: radius.card, gap: space.xs, padding: space.md },
  empty: { alignItems: "center", paddingVertical: space.xl },
  badge: { alignItems: "center", borderRadius: 26, height: 52, justifyContent: "center", width: 52 },
  centred: { textAlign: "center" },
  action: { marginTop: space.xxs },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  wide: { flex: 1 },
});
