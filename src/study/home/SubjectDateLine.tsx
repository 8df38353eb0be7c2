/*
 * Draws a pill that shows the days to a subject's exam or invites the user to set a date, with a
 * small chip beside it when the pace calls for a warning. The number of days settles the text,
 * icon and tone together. Pressing the pill hands over to the caller, who opens the date editor.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import type { Horizon } from "@/cards/packs/examUnits";
import { withTick } from "@/core/kit/withTick";
import { paceStatusColors } from "@/core/look/colorSets";
import { radius, space } from "@/core/look/theme";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { keepNumbersWithUnits } from "@/core/texts/joining";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { useRowColors } from "@/study/rows/useRowColors";
import { paceWord } from "./rowLines";

const texts = cardSubjectsStrings;

interface Props {
  /** Until the exam; null without one ahead. */
  days: number | null;
  /**
   * Matters only while days is null, where it shapes the invitation.
   */
  horizon: Horizon | null;
  warning: "plan" | "busy" | null;
  onPress: () => void;
}

/** The countdown, or the invitation to set a date; beside it, a word on the pace where that is too slow. */
export function SubjectDateLine({ days, horizon, warning, onPress }: Props) {
  const { colors, tier } = useRowColors();
  // An unsure horizon is treated like none at all and gets the general invitation.
  const invitation = horizon && horizon !== "unsure" ? texts.setDateHorizon(horizon) : texts.setDate;
  // Null and zero must be told apart: null invites, 0 says the exam is today, and 12 goes through
  // the countdown text as 12 days.
  const text = days === null ? invitation : days === 0 ? texts.examToday : texts.dateLine(days);
  return (
    <View style={layout.wrap}>
      <Pressable
        role="button"
        aria-label={text}
        accessibilityHint={texts.editDate}
        hitSlop={8}
        onPress={withTick(onPress)}
        style={[layout.row, styles.pill, { backgroundColor: tier.iconWell }]}
      >
        <Icon source={days === null ? "calendar-plus" : "calendar-star"} size={16} color={colors.primary} />
        <StudyText variant="labelLarge" tone={days === null ? "primary" : "plain"} style={layout.shrink}>
          {keepNumbersWithUnits(text)}
        </StudyText>
        {days === null ? <Icon source="chevron-left" size={16} color={colors.primary} /> : null}
      </Pressable>
      {warning ? <PaceChip status={warning} /> : null}
    </View>
  );
}

/**
 * The status picks both the colours and the word, so a new status needs an entry in
 * paceStatusColors and an answer from paceWord.
 */
function PaceChip({ status }: { status: "plan" | "busy" }) {
  const { surface, ink, dot } = paceStatusColors[useTheme().dark ? "dark" : "light"][status];
  return (
    <View style={[layout.row, styles.pill, { backgroundColor: surface }]}>
      <View style={[styles.dot, { backgroundColor: dot }]} />
      <StudyText variant="labelLarge" numberOfLines={1} style={{ color: ink }}>
        {paceWord(status)}
      </StudyText>
    </View>
  );
}

/**
 * The pill is at least 32 high, and the hitSlop of 8 above and below brings its touch area to 48.
 * The dot's radius is half its size of 8, which makes it a circle.
 */
const styles = StyleSheet.create({
  pill: {
    borderRadius: radius.row,
    gap: 6,
    maxWidth: "100%",
    minHeight: 32,
    paddingHorizontal: space.sm,
    paddingVertical: space.xxs,
  },
  dot: { borderRadius: 4, height: 8, width: 8 },
});
