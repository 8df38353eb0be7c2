/*
 * Runs a recitation from start to finish: a list of the questions, one card at a time, then the
 * list again with grades to correct and save. The object from createRecitation holds the position,
 * answer, feedback and grades in a signal, and the components here draw that state and call its
 * methods. Grades stay unsaved until the user saves, leaves or starts another round. Leaving with
 * grades therefore goes through a save first, and unmounting closes the recitation, which saves
 * what is still left.
 */
import { useIsFocused } from "expo-router";
import { Fragment, useEffect, useState } from "react";
import { View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { useCardsStore } from "@/cards/CardsProvider";
import { cardCollection } from "@/cards/content/cardCollection";
import type { Card } from "@/cards/content/types";
import type { Cards } from "@/cards/store/cards";
import { MAX_RECITATION_CARDS } from "@/companion/cards/recitationSession";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { WylaReportAction } from "@/companion/report/WylaReportAction";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useWylaGate } from "@/companion/usage/useWylaGate";
import { RECITE_BLOCK, recitePoints } from "@/companion/wallet/pointCosts";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { FilterChip } from "@/core/kit/FilterChip";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { withTick } from "@/core/kit/withTick";
import { useSignal } from "@/core/state/signal";
import { useHeldBySave } from "@/core/storage/useHeldBySave";
import { appStrings } from "@/core/texts/appStrings";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { useCardsBack, useTextParams } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { layout } from "@/study/kit/layout";
import { carryNotice, failure, FOOTER_INSET, NoticeBar, success, useNotice } from "@/study/kit/NoticeBar";
import { Panel, Rule } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { PageMessage, PageScroll, StudyPage } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { useLatest } from "@/study/kit/useLatest";
import { usePresented } from "@/study/kit/usePresented";
import { CardsSessionTimer } from "@/study/review/CardsSessionTimer";
import { CardImageView } from "@/study/text/CardImageView";
import { CardQuestion } from "@/study/text/CardQuestion";
import { QuestionLine } from "@/study/text/CardSummary";
import { CardText } from "@/study/text/CardText";
import { CardTextField } from "@/study/text/CardTextField";
import { canBeRecited, createRecitation, MAX_RECITED_ANSWER, type Recitation } from "./recitation";

const texts = cardsStrings.recite;
const { wylaAllowance, wylaCredit } = appStrings;
/**
 * Shared by the waiting page and the recitation itself, so the header stays the same when one
 * replaces the other.
 */
const FRAME = {
  title: texts.title,
  size: "inline",
  backIcon: "close",
  backLabel: cardsStrings.review.close,
} as const;
/**
 * These numbers must agree with VERDICTS in recitation.ts, since a suggested grade and a tapped
 * one end up in the same map.
 */
const GRADES = [
  [1, cardsStrings.review.again],
  [2, cardsStrings.review.hard],
  [3, cardsStrings.review.good],
] as const;

/**
 * Picks between the recitation, a waiting page and a message that the companion is unavailable.
 * The ids serve as the key, so a link with other ids mounts a new Reciting instead of carrying old
 * answers and grades over to other cards.
 */
export function RecitationScreen() {
  const { ids = "" } = useTextParams();
  // Reciting reads its cards from the store once, when it mounts, so it must not mount before they
  // are ready.
  const isReady = useCalmRevealPresented(useCardsStatus() === "ready");
  const hasWyla = isCompanionAvailable();
  if (isReady && hasWyla) return <Reciting key={ids} ids={ids} />;
  return (
    <StudyPage {...FRAME}>
      {hasWyla ? <CardsPending /> : <PageMessage text={cardsStrings.generate.issues.unavailable} />}
    </StudyPage>
  );
}

/**
 * Turns the link's ids back into cards, in the link's order. The Set drops repeated ids, which
 * matters because grades are kept by card id. The limit is applied before that, so a repeated id
 * still uses up a place. Ids with no card, and cards that cannot be recited, are passed over, and
 * an empty parameter gives an empty list.
 */
function recitedCards({ cards }: Cards, ids: string): Card[] {
  const wanted = new Set(ids.split(",").filter(Boolean).slice(0, MAX_RECITATION_CARDS));
  return [...wanted].flatMap((id) => cardCollection(cards).byId.get(id) ?? []).filter(canBeRecited);
}

function Reciting({ ids }: { ids: string }) {
  const store = useCardsStore();
  const back = useCardsBack();
  const gate = useWylaGate();
  const getGate = useLatest(gate);
  const saving = useAction();
  const isHeld = useHeldBySave(saving.busy);
  const isPresented = usePresented();
  const [notice, setNotice] = useNotice();
  // Taken once, so a change in the store during the recitation cannot shift the cards under the
  // current position.
  const [cards] = useState(() => recitedCards(store.cards.get(), ids));
  // The store and the gate are passed as getters, because this object outlives the render that
  // creates it and needs their current values when it grades or saves.
  const [recitation] = useState(() => createRecitation(cards, store.cards.get, getGate, setNotice));
  const { position, answer, grading, feedback, grades } = useSignal(recitation.state);
  // Undefined both before the start, when the position is null, and after the end, when it equals
  // the number of cards. With 3 cards, positions 0 to 2 show a card and 3 shows the closing list.
  const card = cards[position ?? -1];
  // After the last card, the button that starts over comes up under the finger.
  const [isSecondTap] = useState(createDoubleTapCheck);
  // The footer's next, save and start buttons share one check, so the second tap of a double tap
  // is ignored even if another button has taken the first one's place.
  const once = (action: () => void) => () => void (isSecondTap() || action());

  useEffect(() => {
    getGate().know();
    // Who has found the recitation needs no offer of it.
    const { settings, updateSettings } = store.cards.get();
    if (settings.recitation !== "dismissed") void updateSettings({ recitation: "dismissed" });
    // Closing marks the recitation as left, stops dictation and saves remaining grades. The
    // dependencies must stay the same for the life of the component, since a change would close a
    // recitation that is still in use.
    return recitation.close;
  }, [getGate, store, recitation]);

  // Saves the grades and returns to the page before. Cards already recorded are skipped by the
  // recitation, so trying again after a partial failure is possible.
  const save = () =>
    recitation.save().then(
      (count) => {
        successFeedback();
        // The user may have gone elsewhere while the save ran, and going back then would close a
        // different page.
        if (!isPresented()) return;
        // This page is about to disappear, so the notice is handed on instead of being set here.
        if (count > 0) carryNotice(success(texts.saved(count)));
        back();
      },
      (error: unknown) => {
        setNotice(failure(cardsStrings.review.saveFailed));
        // Thrown again so that useAction sees a failed save. Swallowing the error would make it
        // look like a success, and leave would keep trying to save instead of letting the user go.
        throw error;
      },
    );

  /** Nobody is held here by a save that fails or takes long. */
  const isStuck = saving.failed || (saving.busy && !isHeld);
  // Without grades there is nothing to save, so leaving is immediate. When a save is stuck the
  // user goes back too, and the close on unmount tries once more to record what is missing.
  const leave = () => (grades.size > 0 && !isStuck ? saving.run(save) : back());
  // The system's back action takes the same way as the close button, but only while this page is
  // focused and has grades to lose.
  useBackAction(useIsFocused() && grades.size > 0, leave);

  function footer() {
    // The order of these cases matters: feedback on the current card comes first, then a card
    // still to be answered, then the closing list. An empty string is feedback too, hence the
    // comparison with null.
    if (card && feedback !== null)
      return (
        <StudyButton
          label={card === cards.at(-1) ? texts.finish : texts.next}
          onPress={once(recitation.next)}
        />
      );
    if (card)
      return (
        <StudyButton
          label={grading ? texts.grading : texts.send}
          busy={grading}
          disabled={!answer.trim()}
          onPress={recitation.send}
        />
      );
    // No card is current here, and grades exist only once a round has begun, so this is the end of
    // a round. Starting over from here also saves these grades before it clears them.
    if (grades.size > 0) {
      return (
        <>
          <StudyButton
            label={texts.save(grades.size)}
            busy={saving.busy}
            onPress={once(() => saving.run(save))}
          />
          <StudyButton
            compact
            look="text"
            label={texts.restart}
            disabled={saving.busy}
            onPress={once(recitation.begin)}
          />
        </>
      );
    }
    // The price depends on how many cards will be recited, not on how many were asked for in the
    // link.
    const start = gate.priced ? texts.startWithCost(recitePoints(cards.length, gate.points)) : texts.start;
    return (
      <StudyButton
        icon="microphone-outline"
        label={position === null ? start : texts.restart}
        busy={gate.checking !== null}
        disabled={cards.length === 0}
        onPress={once(recitation.begin)}
      />
    );
  }

  // The position is the key of the scroll view, so each card starts at the top and not where the
  // last one was scrolled to. The list after the last card offers grades for cards that got none,
  // too.
  return (
    <StudyPage {...FRAME} onBack={leave} footer={footer()}>
      <CardsSessionTimer />
      <PageScroll key={position}>
        {card ? (
          <>
            <StudyText tone="muted" variant="labelLarge">
              {texts.progress(cards.indexOf(card) + 1, cards.length)}
            </StudyText>
            <RecitedCard card={card} recitation={recitation} />
          </>
        ) : (
          <>
            <StudyText tone="muted">
              {cards.length > 0 ? texts.intro : cardsStrings.assist.needsText}
            </StudyText>
            <StudyText tone="muted" variant="bodySmall">
              {position === null
                ? gate.priced && texts.cost(gate.points.recite, RECITE_BLOCK)
                : grades.size === 0 && texts.nothingToSave}
            </StudyText>
            {cards.map((listed) => (
              <Fragment key={listed.id}>
                <Rule />
                <QuestionLine card={listed} numberOfLines={3} />
                {position === null ? null : <GradeChoices cardId={listed.id} recitation={recitation} />}
              </Fragment>
            ))}
          </>
        )}
      </PageScroll>
      {gate.dialog}
      <NoticeBar notice={notice} inset={FOOTER_INSET} onDismiss={() => setNotice(null)} />
    </StudyPage>
  );
}

/**
 * Draws the current card's question, the answer field and, once there is feedback, the grade.
 * Feedback is null until the card is graded; an empty string means it was graded without an
 * explanation, as happens in a call, and then a standard text stands in and there is nothing to
 * report.
 */
function RecitedCard({ card, recitation }: { card: Card; recitation: Recitation }) {
  const { colors } = useTheme();
  const { answer, grading, feedback, dictation } = useSignal(recitation.state);
  const isListening = dictation === "listening";
  // While listening, the same button stops the dictation. It is disabled in the phases between,
  // and once grading begins, so that no new dictation changes an answer already sent.
  const microphone = (
    <IconButton
      icon={isListening ? "stop" : "microphone-outline"}
      iconColor={colors.primary}
      accessibilityLabel={isListening ? texts.stopDictation : texts.dictate}
      disabled={grading || feedback !== null || dictation === "preparing" || dictation === "finishing"}
      onPress={withTick(recitation.dictate)}
      style={layout.bare}
    />
  );
  return (
    <>
      <Panel>
        {card.frontImage ? <CardImageView image={card.frontImage} /> : null}
        {card.front ? <CardQuestion card={card} /> : null}
      </Panel>
      <CardTextField
        multiline
        label={texts.answer}
        labelAction={microphone}
        maxLength={MAX_RECITED_ANSWER}
        value={answer}
        onChangeText={recitation.type}
      />
      {feedback === null ? (
        <CallButton onPress={recitation.endDictation} disabled={grading} />
      ) : (
        <Panel aria-live="polite" style={{ backgroundColor: colors.primaryContainer }}>
          <CardText text={feedback || texts.wylaGrade} style={{ color: colors.onPrimaryContainer }} />
          {feedback ? <WylaReportAction answer={feedback} source="recitation" /> : null}
          <GradeChoices cardId={card.id} recitation={recitation} />
        </Panel>
      )}
    </>
  );
}

/** Opens a call over the recitation, in which the companion hears the answers and suggests the grades. */
function CallButton({ onPress, disabled }: { onPress: () => void; disabled: boolean }) {
  // The button is missing where voice is not offered and while a conversation is active. A price
  // is added only when usage is paid in points; otherwise the label stands alone.
  const request = useSmartWyla((wyla) => wyla.request);
  const canCall = useSmartWyla((wyla) => wyla.voice && !wyla.active);
  const price = useSmartWyla(({ pricing, points }) =>
    pricing === "points" ? wylaCredit.costs.perMinute(points.voicePerMinute) : null,
  );
  if (!canCall) return null;
  return (
    <StudyButton
      compact
      look="text"
      icon="phone-outline"
      disabled={disabled}
      label={price === null ? texts.call : wylaAllowance.joined(texts.call, price)}
      onPress={() => {
        // Dictation ends before the call is requested, so that both do not listen at once.
        onPress();
        request("voice");
      }}
      style={layout.start}
    />
  );
}

/**
 * Shows the grade chosen for one card and lets the user replace it. It serves both the feedback
 * panel and the closing list, so a correction in either reaches the same map. Tapping the selected
 * chip sets the same grade again; a grade cannot be taken away.
 */
function GradeChoices({ cardId, recitation }: { cardId: string; recitation: Recitation }) {
  const chosen = useSignal(recitation.state, ({ grades }) => grades.get(cardId));
  return (
    <View style={layout.wrap}>
      {GRADES.map(([grade, label]) => (
        <FilterChip
          key={grade}
          label={label}
          accessibilityLabel={texts.gradeLabel(label, grade === chosen)}
          selected={grade === chosen}
          onPress={withTick(() => recitation.choose(cardId, grade))}
        />
      ))}
    </View>
  );
}
