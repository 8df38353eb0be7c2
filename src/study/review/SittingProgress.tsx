/*
 * Shows how far a sitting has come, as a short count with undo for the header and as a line with
 * notices for the page. Both read the same session progress and hold no state. A free sitting has
 * no header part, so its count moves into the page beside the notice.
 */
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { isReturnShowing, sessionProgress } from "@/cards/review/reviewSession";
import type { ReviewState } from "@/cards/review/reviewVisit";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";

const texts = cardsStrings.review;

export function HeaderProgress({
  state: { session, results },
  onUndo,
}: {
  state: ReviewState;
  onUndo: () => void;
}) {
  // Leaves out the undo button along with the count.
  if (session.mode === "free") return null;
  // The header names the card in hand, not those behind it: with 3 done of 10 it passes 4 and 10.
  // A returning card shows the quick review text instead of a number.
  const { done, total } = sessionProgress(session);
  return (
    <View style={[layout.row, styles.header]}>
      {results.length > 0 ? (
        <IconButton
          icon="undo-variant"
          accessibilityLabel={texts.undo}
          onPress={onUndo}
          style={layout.bare}
        />
      ) : null}
      <StudyText tone="muted" variant="labelLarge">
        {isReturnShowing(session) ? texts.quickReview : texts.progress(done + 1, total)}
      </StudyText>
    </View>
  );
}

/** How far the sitting has come, and what is special about it. */
export function SittingProgress({ state: { session, extended, end } }: { state: ReviewState }) {
  const { done, total } = sessionProgress(session);
  const isFree = session.mode === "free";
  // In a free sitting this text is both seen and used as the line's label; otherwise it serves as
  // the label only. At the end the count and the line go, while the free notice stays.
  const progress = isFree ? texts.freeProgress(done, total) : texts.progressAccessibility(done, total);
  return (
    <View style={[layout.tight, styles.lines]}>
      {isFree ? (
        <>
          <View style={layout.row}>
            <StudyText tone="primary" variant="labelLarge" style={layout.fill}>
              {texts.freeNotice}
            </StudyText>
            <StudyText tone="muted" variant="labelLarge">
              {!end && progress}
            </StudyText>
          </View>
          <StudyText tone="muted" variant="bodySmall">
            {cardsStrings.study.freeHint}
          </StudyText>
        </>
      ) : (
        <StudyText tone="muted" variant="bodySmall">
          {extended && !end && cardsStrings.study.extraNotice}
        </StudyText>
      )}
      {end ? null : <ProgressLine done={done} total={total} label={progress} />}
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingLeft: space.sm, paddingRight: space.xs },
  lines: { paddingHorizontal: space.gutter },
});
