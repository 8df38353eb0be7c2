/*
 * Turns a finished run's report into the score block of the results: a large percentage with its
 * wording, a progress line, a sentence for the result band and muted lines about the attempts.
 * Everything is worked out from the report on each render, and no state is held. The row of icon
 * and text that carries the time-out notice is exported as well, and the results page uses it for
 * its own notes.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { attemptPercent, percent, resultBand } from "@/cards/selftests/runOutcome";
import type { SelfTestReport } from "@/cards/selftests/selfTestRun";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { fontFamilies, space } from "@/core/look/theme";
import { keepLastWordsTogether, keepNumbersWithUnits } from "@/core/texts/joining";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";

const texts = selfTestStrings.results;

/** The score, how it reads, and how it compares with the first attempt. */
export function ResultScore({ report: { outcome, previous, sameDay, timeUp } }: { report: SelfTestReport }) {
  const { score, total, skipped } = outcome;
  // The figure and the words are drawn as two texts in different sizes, and the heading's label
  // joins them again so that they are read out as one.
  const figure = texts.percent(percent(score, total));
  const words = keepNumbersWithUnits(texts.scoreWords(score, total));
  const band = resultBand(outcome);
  // Only the partial band needs numbers: with 10 questions and 3 skipped it is given 7 and 10. The
  // other bands look their sentence up by name.
  const line = band === "partial" ? texts.partial(total - skipped.length, total) : texts.band[band];
  return (
    <View aria-live="polite" style={layout.stack}>
      {timeUp ? <IconNote icon="timer-off-outline" text={selfTestStrings.run.timeUp} /> : null}
      <View accessible role="heading" aria-label={`${figure} ${words}`} style={[layout.wrap, styles.score]}>
        <StudyText tone="primary" style={styles.figure}>
          {figure}
        </StudyText>
        <StudyText variant="titleMedium">{words}</StudyText>
      </View>
      <ProgressLine done={score} total={total} />
      <StudyText>{keepLastWordsTogether(keepNumbersWithUnits(line))}</StudyText>
      <StudyText tone="muted">{previous && texts.firstLast(attemptPercent(previous.first))}</StudyText>
      <StudyText tone="muted" variant="bodySmall">
        {sameDay && keepLastWordsTogether(texts.sameDay)}
      </StudyText>
    </View>
  );
}

export function IconNote({ icon, text }: { icon: string; text: string }) {
  return (
    <View style={layout.row}>
      <Icon source={icon} size={20} color={useTheme().colors.primary} />
      <StudyText live style={layout.fill}>
        {text}
      </StudyText>
    </View>
  );
}

/**
 * Baseline alignment puts the small words on the same line as the large digits. The fixed
 * direction keeps the percentage in order inside right-to-left text.
 */
const styles = StyleSheet.create({
  score: { alignItems: "baseline", gap: space.sm },
  figure: { fontFamily: fontFamilies.extraBold, fontSize: 44, lineHeight: 56, writingDirection: "ltr" },
});
