/*
 * Closes a sitting with a headline, a line of counts, a progress ring and the buttons that lead
 * on. All of it is derived from the finished session and from the counts in ways, with no state
 * kept here. The headline is chosen first, and the counts below it are then fitted so that they do
 * not repeat it. One main button is picked by priority, while the others appear next to it as
 * their counts allow. Taps go through once before they reach the caller's handlers.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import type { BatchKind, WaysOn } from "@/cards/review/reviewBatch";
import { hadSuccessfulRecall, isSessionFinished, type ReviewSession } from "@/cards/review/reviewSession";
import type { ReviewState } from "@/cards/review/reviewVisit";
import { progressRing, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { ArrivalFade } from "@/study/kit/ArrivalFade";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { PageScroll } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { RecitationOffer } from "@/study/recite/RecitationOffer";
import { ProgressRing } from "@/study/rows/ProgressRing";
import { UnderCard } from "./UnderCard";
import { WylaEndLine } from "./WylaEndLine";

const texts = cardsStrings.review;

interface Props {
  state: ReviewState;
  end: NonNullable<ReviewState["end"]>;
  /** The buttons come up under the thumb that gave the last grade. */
  once: (action: () => void) => void;
  onStart: (kind: BatchKind) => void;
  onUndo: () => void;
  onFocus: () => void;
  onClose: () => void;
  /** The one whose mistakes were reviewed, to go on with. */
  subject: string;
  onSubject: () => void;
}

/** After a sitting, or in the place of one without cards: what was done, and the ways on. */
export function ReviewEnd({
  state,
  end: { line, ways },
  once,
  onStart,
  onUndo,
  onFocus,
  onClose,
  subject,
  onSubject,
}: Props) {
  const { colors } = useTheme();
  const { session, results } = state;
  // Also feeds the ring, as a share of done, open and waiting cards: 8 reviewed, 0 for today and 2
  // waiting give 8 / 10 = 0.8. The Math.max there keeps an empty sitting from dividing 0 by 0.
  const count = session.reviewed.length;
  // Returns a handler instead of starting anything, so start("more") can be given to onPress as it
  // stands.
  const start = (kind: BatchKind) => () => once(() => onStart(kind));
  const next = ways.next && cardsStrings.counts.nextDue(ways.next.daysAhead, ways.next.count);
  // Has to be known before the counts, as both lines below compare with it.
  const title = headline(session, ways, subject);
  // Cards left for today come first. Those elsewhere are counted only under the batchDone
  // headline: with 0 for today, 0 waiting, 0 in the subject and 5 elsewhere, the line speaks of 5
  // left.
  const leftCount = ways.today || (title === texts.batchDone ? ways.elsewhere : 0);
  const left = leftCount > 0 && texts.leftToday(leftCount);
  // Parts that do not apply are falsy and are filtered out before joining. In a sitting without
  // cards and 4 left for today, the title already says so, and the same sentence is dropped here.
  const words = [
    count > 0 && texts.reviewed(count),
    left !== title && left,
    ways.waiting > 0 && texts.backSoon(ways.waiting),
    next,
  ];

  // Today's cards go before the rest of the subject, and closing is the main way only when both
  // counts are 0.
  function mainWay() {
    if (ways.today > 0)
      return <StudyButton label={cardSubjectsStrings.continueToday} onPress={start("today")} />;
    if (ways.inSubject > 0)
      return (
        <StudyButton
          label={selfTestStrings.mistakes.continueSubject(subject, ways.inSubject)}
          onPress={() => once(onSubject)}
        />
      );
    return <StudyButton label={appStrings.common.done} onPress={() => once(onClose)} />;
  }

  return (
    <PageScroll contentContainerStyle={styles.page}>
      <ArrivalFade style={styles.summary}>
        <View style={layout.centred}>
          <ProgressRing
            size={progressRing.heroDone}
            stroke={progressRing.heroStroke}
            complete={count > 0 && isDayDone(ways)}
            value={count / Math.max(1, count + ways.today + ways.waiting)}
          >
            <Icon source={count > 0 ? "check-bold" : "cards-outline"} size={42} color={colors.primary} />
          </ProgressRing>
        </View>
        <StudyText centred live role="heading" variant="headlineSmall">
          {title}
        </StudyText>
        <StudyText centred tone="muted">
          {words.filter(Boolean).join(" ")}
        </StudyText>
        {line ? <WylaEndLine text={line} /> : null}
        {hadSuccessfulRecall(session) ? <RecitationOffer cardIds={session.reviewed} /> : null}
        {results.length > 0 ? (
          <View>
            <UnderCard returned={state.returned} />
            <StudyButton
              compact
              look="quiet"
              icon="undo-variant"
              label={texts.undo}
              onPress={() => once(onUndo)}
              style={styles.undo}
            />
          </View>
        ) : null}
      </ArrivalFade>
      <View style={styles.ways}>
        {mainWay()}
        <StudyButton look="tonal" icon="timer-outline" label={texts.focusNow} onPress={() => once(onFocus)} />
        {ways.more > 0 ? (
          <StudyButton compact look="text" label={texts.learnMore(ways.more)} onPress={start("more")} />
        ) : null}
        {ways.beyond ? (
          <StudyButton
            compact
            look="text"
            label={cardsStrings.study.continueBeyond}
            onPress={start("extend")}
          />
        ) : null}
        {ways.free ? (
          <StudyButton compact look="text" label={cardsStrings.deck.freeReview} onPress={start("free")} />
        ) : null}
      </View>
    </PageScroll>
  );
}

/**
 * Waiting cards still come back, so a day with 0 left for today and 3 waiting is not done.
 */
const isDayDone = ({ today, waiting }: WaysOn) => today === 0 && waiting === 0;

/**
 * The order of the checks matters. An unfinished session is told what is left or that there is
 * nothing, and a free one ends the same way whatever the counts. With 3 cards waiting and 5 in the
 * subject the result is batchDone, as the subject is named only once the day is done. allDone
 * needs every one of these counts at 0, elsewhere included.
 */
function headline(session: ReviewSession, ways: WaysOn, subject: string): string {
  if (!isSessionFinished(session))
    return ways.today > 0 ? texts.leftToday(ways.today) : cardsStrings.deck.nothingToday;
  if (session.mode === "free") return texts.freeDone;
  if (!isDayDone(ways)) return texts.batchDone;
  if (ways.inSubject > 0) return selfTestStrings.mistakes.doneSubjectLeft(subject, ways.inSubject);
  return ways.elsewhere > 0 ? texts.batchDone : texts.allDone;
}

/**
 * Both page and summary grow, so a short summary is centred in the free space and the buttons are
 * pushed to the bottom.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingBottom: space.md },
  summary: { flexGrow: 1, gap: space.sm, justifyContent: "center" },
  undo: { alignSelf: "center" },
  ways: { gap: space.xs },
});
