/*
 * Runs one review sitting from the page address to its end. Once cards and subjects are ready, the
 * address parameters are turned into a visit, which holds the sitting's state as a signal; the
 * screen draws from that signal and sends taps back as grades, passes, undo and new batches.
 * Grading is asynchronous, so its feedback waits until the visit has accepted the grade. The card
 * area, the header and the end share one double-tap check, and notices from the screen and its
 * helpers meet in a single bar.
 */
import { useNavigation } from "expo-router";
import { useEffect, useState } from "react";
import { useCards, useCardsStore } from "@/cards/CardsProvider";
import { cardCollection } from "@/cards/content/cardCollection";
import { clozeParts } from "@/cards/content/cloze";
import type { Card } from "@/cards/content/types";
import { sessionPackCatalog } from "@/cards/packs/packSession";
import { currentCardId } from "@/cards/review/reviewSession";
import { createReviewVisit } from "@/cards/review/reviewVisit";
import type { ReviewGrade } from "@/cards/scheduling/fsrs";
import type { Cards } from "@/cards/store/cards";
import type { ExamHorizon } from "@/cards/subjects/examHorizon";
import { listedName } from "@/cards/subjects/studyPlaces";
import { ALL_SCOPE } from "@/cards/subjects/subjectIds";
import {
  resolveSubjectScope,
  scopeDeckSet,
  scopeSubject,
  type SubjectsView,
} from "@/cards/subjects/subjects";
import { chooseExamScope, currentTabState } from "@/cards/subjects/tabState";
import { useSubjects } from "@/cards/useSubjects";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import {
  confirmationFeedback,
  lightImpactFeedback,
  selectionFeedback,
  successFeedback,
  wheelTickFeedback,
} from "@/core/kit/hapticFeedback";
import { openPage, returnToTab } from "@/core/kit/pageNavigation";
import { useSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { Announcement } from "@/platform/view/Announcement";
import { useCardAssist } from "@/study/assist/useCardAssist";
import { useCardsBack, useTextParams } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { failure, FOOTER_INSET, NoticeBar, useNotice } from "@/study/kit/NoticeBar";
import { StudyPage } from "@/study/kit/StudyPage";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { requestExerciseFocusStart } from "@/timer/session/focusStartRequest";
import { CardsSessionTimer } from "./CardsSessionTimer";
import { ReviewEnd } from "./ReviewEnd";
import { HeaderProgress, SittingProgress } from "./SittingProgress";
import { StudyArea } from "./StudyArea";
import { decksOfCards, useReviewOffers } from "./useReviewOffers";

const texts = cardsStrings.review;
/**
 * Indexed by the grade itself, so a new grade value needs an entry here before submit can use it.
 */
const GRADE_FEEDBACK = { 1: wheelTickFeedback, 2: selectionFeedback, 3: lightImpactFeedback };
const FRAME = { size: "inline", oneLine: true, backIcon: "close", backLabel: texts.close } as const;

/**
 * Cloze gaps are read as texts.blank, so the announcement does not give the answer away. Other
 * kinds have no parts and fall through to the front, then to the image's alt text, then to an
 * empty string.
 */
function spokenQuestion({ kind, front, frontImage }: Card): string {
  const parts = kind === "cloze" ? clozeParts(front) : [];
  const words = parts.map(({ hidden, text }) => (hidden ? texts.blank : text)).join("");
  return words || front || (frontImage?.alt ?? "");
}

interface Props {
  chosenUnits: readonly string[];
  horizon: ExamHorizon | null;
}

export function CardsReviewScreen({ chosenUnits, horizon }: Props) {
  const params = useTextParams();
  // These two leave the address while their visit goes on.
  const { more: _more, extend: _extend, ...lasting } = params;
  const status = useCardsStatus();
  const subjects = useSubjects(sessionPackCatalog(), chosenUnits);
  // Waits for both sources, since beginVisit reads the subjects just once and would keep an
  // unready view for the whole visit.
  const isReady = useCalmRevealPresented(status === "ready" && subjects.ready);
  // Clearing more and extend at the end of a sitting leaves this key as it was, so Review keeps
  // its visit. A change to another parameter, such as deck, mounts a new Review with a new visit.
  if (isReady)
    return <Review key={JSON.stringify(lasting)} params={params} subjects={subjects} horizon={horizon} />;
  return (
    <StudyPage {...FRAME} title={texts.title}>
      <CardsPending />
    </StudyPage>
  );
}

type Params = ReturnType<typeof useTextParams>;

/**
 * Translates the address into a visit. getCards is handed on as a function, so that the visit can
 * read the cards as they are later, not only as they were at the start.
 */
function beginVisit(getCards: () => Cards, params: Params, view: SubjectsView) {
  const { deck = null, chapter = null, cards } = params;
  const isReminded = params.reminder === "1";
  // A deck, a list of cards or a reminder already says what to review, so the scope picked on the
  // tab must not narrow it.
  const scope =
    deck || cards || isReminded ? ALL_SCOPE : resolveSubjectScope(view, currentTabState()?.scope ?? null);
  // The check for deck comes first, so that a missing deck cannot match a subject without a
  // mistakes deck.
  const mistakesOf = [...view.subjects, view.free].find(
    (subject) => deck && subject?.mistakesDeckId === deck,
  );
  // With both set, more wins because it stands first. In the visit's kind below, free mode goes
  // before a reminder, and a reminder before this value.
  const asked = (["more", "extend"] as const).find((kind) => params[kind] === "1") ?? "today";
  const visit = createReviewVisit(
    getCards,
    {
      deckId: deck,
      chapterId: deck && chapter,
      scope: scopeDeckSet(view, scope),
      subjectDecks: mistakesOf ? new Set(mistakesOf.deckIds) : undefined,
    },
    {
      kind: params.mode === "free" ? "free" : isReminded ? "due" : asked,
      cardIds: cards?.split(",") ?? null,
      isFirstOfDeck: params.first === "1",
    },
  );
  const subject = scopeSubject(view, scope);
  // Uses || so that an empty deck title falls through as well, first to the subject's name and
  // then to the general title.
  const title =
    getCards().decks.find(({ id }) => id === deck)?.title ||
    (subject?.title && listedName(view, subject)) ||
    texts.title;
  // True for a reminder whose visit has ended before it began, as nothing is left to review. With
  // tabEnabled off, the end is drawn as usual.
  const leavesAtOnce = isReminded && visit.state.get().end !== null && getCards().settings.tabEnabled;
  return { visit, title, leavesAtOnce, mistakesOf };
}

function Review({
  params,
  subjects,
  horizon,
}: { params: Params; subjects: ReturnType<typeof useSubjects> } & Pick<Props, "horizon">) {
  const store = useCardsStore();
  const back = useCardsBack();
  const navigation = useNavigation<{ setParams(params: object): void }>();
  const assist = useCardAssist();
  const [notice, setNotice] = useNotice();
  const { hasSessionSummary } = useVererazuFocusDisplay();
  // The initializer runs on the first render only, so subjects that change later neither restart
  // the visit nor alter the title.
  const [{ visit, title, leavesAtOnce, mistakesOf }] = useState(() =>
    beginVisit(store.cards.get, params, subjects.view),
  );
  // One check for all: a second tap would turn the next card, or grade the one that the first has turned.
  const [isSecondTap] = useState(createDoubleTapCheck);
  const offers = useReviewOffers({
    subjects,
    horizon,
    fromReminder: params.reminder === "1",
    onNotice: setNotice,
  });
  const state = useSignal(visit.state);
  const { session, end } = state;
  const cardId = currentCardId(session);
  // Undefined both when no card is current and when the current id is no longer in the collection;
  // cardId tells the two apart.
  const card = useCards((cards) => (cardId ? cardCollection(cards.cards).byId.get(cardId) : undefined));

  useEffect(() => {
    if (leavesAtOnce) returnToTab("/cards?reminder=done");
  }, [leavesAtOnce]);
  // An id without a card would leave the page with nothing to grade, so the visit is told to move
  // on.
  useEffect(() => {
    if (cardId && !card) visit.skipMissing();
  }, [cardId, card, visit]);

  // Wrap a handler just once, or one tap could be checked twice and dropped. ReviewEnd wraps its
  // own, so undo goes there bare but is wrapped for the header.
  const once = (action: () => void) => void (isSecondTap() || action());
  const saveFailed = () => setNotice(failure(texts.saveFailed));
  const undo = () => void visit.undo().catch(saveFailed);

  // An empty result ends here without feedback. The failure handler is the second argument of
  // then, so it reports a rejected submit and not an error thrown by the steps that follow one. A
  // mastered return adds its feedback to that of the grade.
  function submit(grade: ReviewGrade) {
    visit.submit(grade).then((after) => {
      if (!after) return;
      GRADE_FEEDBACK[grade]();
      if (after.returned?.mastered) confirmationFeedback();
      assist.clearAnswers();
      if (!after.end) return;
      // Asked for once: a reload would begin still more cards beyond the day's.
      if (params.more || params.extend) navigation.setParams({ more: undefined, extend: undefined });
      successFeedback();
      offers.afterSitting(after.session.reviewed);
    }, saveFailed);
  }

  // Goes on without a grade. Nothing is awaited, so the feedback comes at once and the old card's
  // assist answers are cleared before the visit moves.
  function pass(again: boolean) {
    selectionFeedback();
    assist.clearAnswers();
    visit.pass(again);
  }

  function focusNow() {
    // Two entries are enough to tell one deck from several: a single deck gives an intention with
    // its title, none or two give null.
    const [deck, other] = decksOfCards(store.cards.get(), session.reviewed);
    const intention =
      deck && !other ? ({ kind: "text", text: texts.focusIntention(deck.title) } as const) : null;
    // With a session already there, no second one is requested, but the tap leads to "/" either
    // way.
    if (!hasSessionSummary) requestExerciseFocusStart(intention);
    returnToTab("/");
  }

  // The screen's own notice covers the assist message. Dismissing clears only the one in sight, so
  // the message can come out afterwards.
  const shownNotice = notice ?? (assist.message ? ({ text: assist.message, tone: "info" } as const) : null);
  return (
    <StudyPage
      {...FRAME}
      title={title}
      trailing={end ? null : <HeaderProgress state={state} onUndo={() => once(undo)} />}
    >
      <CardsSessionTimer />
      <SittingProgress state={state} />
      <Announcement text={card && !state.revealed ? spokenQuestion(card) : null} />
      {card ? (
        <StudyArea
          key={state.showing}
          card={card}
          state={state}
          assist={assist}
          once={once}
          onReveal={visit.reveal}
          onGrade={submit}
          onPass={pass}
          onNotice={setNotice}
        />
      ) : null}
      {end && !leavesAtOnce ? (
        <ReviewEnd
          state={state}
          end={end}
          once={once}
          onStart={visit.startBatch}
          onUndo={undo}
          onFocus={focusNow}
          onClose={() => back()}
          subject={listedName(subjects.view, mistakesOf)}
          onSubject={() => {
            // The scope is chosen before the page opens: the new address names no deck, so
            // beginVisit takes its scope from the tab state.
            if (mistakesOf) chooseExamScope(mistakesOf.id);
            openPage("/cards-review", "replace");
          }}
        />
      ) : null}
      <NoticeBar
        notice={shownNotice}
        inset={FOOTER_INSET}
        onDismiss={notice ? () => setNotice(null) : assist.clearMessage}
      />
      {assist.dialog}
      {offers.element}
    </StudyPage>
  );
}
