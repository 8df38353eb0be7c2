/*
 * Draws a run as a scrolled list. The ids come from the report's order, the question of each is
 * looked up in the report's sheet, and its verdict is worked out from the outcome. The heading, a
 * number and a mark in the verdict's ink, is built here and handed to MarkedQuestion. No state is
 * held, so the report decides what is shown.
 */
import { FlatList, StyleSheet, View } from "react-native";
import { type Verdict, verdictOf } from "@/cards/selftests/runOutcome";
import type { SelfTestReport } from "@/cards/selftests/selfTestRun";
import { findQuestion } from "@/cards/selftests/selfTestSheet";
import { space } from "@/core/look/theme";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { MarkedQuestion, useVerdictColors } from "./MarkedQuestion";

const texts = selfTestStrings.results;

interface Props {
  report: SelfTestReport;
  onReport?: (questionId: string) => void;
}

/** Every question of the run, in its order. A long test is drawn as it is scrolled. */
export function SelfTestReview({ report, onReport }: Props) {
  return (
    <FlatList
      data={report.order}
      keyExtractor={(id) => id}
      contentContainerStyle={styles.list}
      renderItem={({ item, index }) => {
        // A question that the sheet lacks draws nothing, but its number is still spent, since that
        // comes from the place in the order: with the second of three absent, the headings read 1
        // and 3.
        const question = findQuestion(report.sheet, item);
        const head = <ReviewHead number={index + 1} verdict={verdictOf(report.outcome, item)} />;
        return question ? (
          <MarkedQuestion
            report={report}
            question={question}
            head={head}
            showsGap={false}
            onReport={onReport}
          />
        ) : null;
      }}
    />
  );
}

function ReviewHead({ number, verdict }: { number: number; verdict: Verdict }) {
  const { ink } = useVerdictColors(verdict);
  return (
    <View style={layout.row}>
      <StudyText tone="muted" variant="labelLarge" style={layout.fill}>
        {texts.questionLabel(number)}
      </StudyText>
      <StudyText variant="labelLarge" style={{ color: ink }}>
        {{ right: texts.rightMark, wrong: texts.missedMark, skipped: texts.skipped }[verdict]}
      </StudyText>
    </View>
  );
}

const styles = StyleSheet.create({ list: { gap: space.stack, padding: space.gutter, paddingTop: space.xs } });
