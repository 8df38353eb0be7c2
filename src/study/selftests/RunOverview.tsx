/*
 * Draws the questions of a run as a wrapping grid of numbered cells and hands the position of the
 * tapped one to the caller. Answers, flags and the current place are read straight from the run,
 * so the grid has no state that could fall behind it. Moving to the question, and closing whatever
 * holds the grid, is the caller's work.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import type { SelfTestRun } from "@/cards/selftests/selfTestsRecord";
import { withTick } from "@/core/kit/withTick";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";

const texts = selfTestStrings.run;
const CELL = 46;

/** Every question as a cell: filled when answered, with a dot when flagged. */
export function RunOverview({ run, onPick }: { run: SelfTestRun; onPick: (position: number) => void }) {
  const { colors } = useTheme();
  return (
    <View style={layout.stack}>
      <View style={layout.wrap}>
        {run.order.map((id, position) => {
          // Compared with undefined and not tested for truth, so a stored answer of 0 would still
          // count as answered.
          const isAnswered = run.answers[id] !== undefined;
          const isFlagged = run.flags.includes(id);
          const edge =
            position === run.index
              ? { borderColor: colors.primary, borderWidth: 2 }
              : { borderColor: colors.outline, borderWidth: 1 };
          // The position handed on counts from 0, while the label and the visible number count
          // from 1: the cell that reads 5 picks position 4.
          return (
            <Pressable
              key={id}
              role="button"
              aria-label={texts.questionNumber(position + 1, isAnswered, isFlagged)}
              onPress={withTick(() => onPick(position))}
              style={[
                layout.centred,
                styles.cell,
                edge,
                isAnswered && { backgroundColor: colors.primaryContainer },
              ]}
            >
              <StudyText centred variant="titleMedium">
                {String(position + 1)}
              </StudyText>
              {isFlagged ? <View style={[styles.flag, { backgroundColor: colors.tertiary }]} /> : null}
            </Pressable>
          );
        })}
      </View>
      <StudyText centred tone="muted" variant="bodySmall">
        {texts.overviewKey}
      </StudyText>
    </View>
  );
}

/**
 * Half of 46 gives a radius of 23, so a cell at its smallest size is a circle. The sizes are
 * minimums, which lets a cell grow with larger text.
 */
const styles = StyleSheet.create({
  cell: { borderRadius: CELL / 2, minHeight: CELL, minWidth: CELL },
  flag: { borderRadius: 6, height: 12, left: 0, position: "absolute", top: 0, width: 12 },
});
