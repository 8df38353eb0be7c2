/*
 * Shows a card with the buttons beneath it and turns presses into calls to the owner. Until the
 * reveal, the single button and a press on the card both start the flip; `useFlip` calls
 * `onReveal` at its halfway point, and the buttons change when `state` comes back revealed. From
 * then on a press goes out through `onGrade` or `onPass`, depending on the session's mode. The
 * parts of the card report where they lie, and the scroll view jumps there.
 */
import { useRef, useState } from "react";
import { Animated, Pressable, ScrollView, StyleSheet, View } from "react-native";
import type { Card } from "@/cards/content/types";
import type { ReviewState } from "@/cards/review/reviewVisit";
import type { ReviewGrade } from "@/cards/scheduling/fsrs";
import { radius, space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import type { CardAssist } from "@/study/assist/useCardAssist";
import { layout } from "@/study/kit/layout";
import type { Notice } from "@/study/kit/NoticeBar";
import { StudyButton } from "@/study/kit/StudyButton";
import { useRowColors } from "@/study/rows/useRowColors";
import { CardHelp } from "./CardHelp";
import { CardSides } from "./CardSides";
import { UnderCard } from "./UnderCard";
import { useFlip } from "./useFlip";

const texts = cardsStrings.review;
/** The end of a long question stays in sight above its answer. */
const ABOVE_ANSWER = 96;

interface Props {
  card: Card;
  state: ReviewState;
  assist: CardAssist;
  /** Runs the action unless the press is the second half of a double tap. */
  once: (action: () => void) => void;
  onReveal: () => void;
  onGrade: (grade: ReviewGrade) => void;
  /**
   * `again` is true from the left of the two free-mode choices in the code below, `freeAgain`, and
   * false from `freeNext`.
   */
  onPass: (again: boolean) => void;
  onNotice: (notice: Notice) => void;
}

/** One showing of one card. A long card scrolls; its buttons never move. */
export function StudyArea({ card, state, assist, once, onReveal, onGrade, onPass, onNotice }: Props) {
  const { colors, tier } = useRowColors();
  const { flip, turning } = useFlip(onReveal);
  // Set when the card's help reports a miss, and nothing here sets it back. The next card
  // therefore needs a fresh mount, as it does for the latch inside `useFlip`.
  const [hasMissed, setMissed] = useState(false);
  const scroll = useRef<ScrollView>(null);
  const { revealed, session } = state;
  // `once` drops the second half of a double tap, which could otherwise land on a grade button
  // that has just taken the place of the reveal button.
  const turn = () => once(flip);
  const grade = (value: ReviewGrade) => () => once(() => onGrade(value));
  const pass = (again: boolean) => () => once(() => onPass(again));
  // Spread first into the buttons that share the row, so that each can add its own label and
  // colours. The cap on font scaling keeps two or three labels fitting side by side, and `as
  // const` keeps "tonal" a literal type.
  const half = { look: "tonal", silent: true, style: layout.fill, maxFontSizeMultiplier: 1.3 } as const;

  /** Otherwise a long card would look the same when turned, and be graded with its answer unseen. */
  function showAt(top: number, above: number) {
    // Leaves `above` points of what comes before in sight, and never asks for a negative offset:
    // an answer at 500 with 96 above scrolls to 404, one at 40 scrolls to 0.
    const y = Math.max(0, top - above);
    // Waits for the next frame, so that the scroll does not run in the middle of the layout report
    // that asked for it. The ref may be empty by then if the card has gone.
    requestAnimationFrame(() => scroll.current?.scrollTo({ y, animated: false }));
  }

  function buttons() {
    if (!revealed) return <StudyButton silent label={texts.showAnswer} onPress={turn} style={layout.fill} />;
    if (session.mode === "free") {
      return (
        <>
          <StudyButton
            {...half}
            label={texts.freeAgain}
            colors={{ surface: colors.secondaryContainer, ink: colors.onSecondaryContainer }}
            onPress={pass(true)}
          />
          <StudyButton {...half} label={texts.freeNext} onPress={pass(false)} />
        </>
      );
    }
    // After a miss the choice of grades gives way to one button, which stores 1, the same grade as
    // `again`. Free mode has returned before this, so a miss changes nothing there.
    if (hasMissed)
      return <StudyButton {...half} label={cardsStrings.assist.continueAfterMiss} onPress={grade(1)} />;
    // They are not greyed while a grade is stored: that takes milliseconds, and would only flicker.
    return (
      <>
        <StudyButton
          {...half}
          label={texts.again}
          colors={{ surface: colors.tertiaryContainer, ink: colors.onTertiaryContainer }}
          onPress={grade(1)}
        />
        <StudyButton
          {...half}
          label={texts.hard}
          colors={{ surface: colors.secondaryContainer, ink: colors.onSecondaryContainer }}
          onPress={grade(2)}
        />
        <StudyButton {...half} label={texts.good} onPress={grade(3)} />
      </>
    );
  }

  return (
    <View style={styles.area}>
      <Animated.View
        style={[styles.card, { backgroundColor: tier.hero, borderColor: tier.heroBorder }, turning]}
        testID="review-card"
      >
        <ScrollView ref={scroll} contentContainerStyle={styles.scroll}>
          <Pressable
            accessible={false}
            focusable={false}
            tabIndex={-1}
            onPress={revealed ? undefined : turn}
            style={styles.face}
          >
            <CardSides card={card} revealed={revealed} onAnswerAt={(top) => showAt(top, ABOVE_ANSWER)} />
            {revealed && assist.available ? (
              <CardHelp
                card={card}
                assist={assist}
                onMiss={() => setMissed(true)}
                onNotice={onNotice}
                onQuestionAt={(top) => showAt(top, space.md)}
                onVerdictAt={(top) => showAt(top, ABOVE_ANSWER)}
              />
            ) : null}
          </Pressable>
        </ScrollView>
      </Animated.View>
      <UnderCard returned={state.returned} />
      <View style={layout.row}>{buttons()}</View>
    </View>
  );
}

/**
 * `flexGrow` on the scroll content and the face lets a short card fill the whole area, centred and
 * pressable everywhere, while a long one can still grow past it and scroll.
 */
const styles = StyleSheet.create({
  area: { flex: 1, paddingBottom: space.md, paddingHorizontal: space.gutter, paddingTop: space.sm },
  card: { borderRadius: radius.sheet, borderWidth: 1, flex: 1, overflow: "hidden" },
  scroll: { flexGrow: 1 },
  face: { flexGrow: 1, gap: space.md, justifyContent: "center", padding: space.xl },
});
