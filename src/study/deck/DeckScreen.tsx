/*
 * Finds the deck and chapter that the route names and shows their page, a pending or not-found
 * message, or a blank page after a removal. The outer component makes that choice. The inner one
 * owns the dialog, the notice and the chosen exam date, and hands them to the overview, the cards
 * and the dialogs, so one dialog state serves them all. A removal runs upwards: the inner
 * component first reports it to the outer one, and navigates only if the user is still on the
 * page.
 */
import { type Href, router, useNavigation } from "expo-router";
import { useEffect, useMemo, useState } from "react";
import { IconButton } from "react-native-paper";
import { cardChapterId, defaultChapterId } from "@/cards/content/chapters";
import { sessionPackCatalog } from "@/cards/packs/packSession";
import { usePackDeckSync } from "@/cards/packs/usePackSaver";
import type { Cards } from "@/cards/store/cards";
import { examDateSiblings } from "@/cards/store/subjectChanges";
import { useSubjects } from "@/cards/useSubjects";
import { withTick } from "@/core/kit/withTick";
import { asFields } from "@/core/parse";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { pageHref, useCardsBack, useTextParams } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { layout } from "@/study/kit/layout";
import { NoticeBar, success, useNotice } from "@/study/kit/NoticeBar";
import { PageMessage, StudyPage } from "@/study/kit/StudyPage";
import { usePresented } from "@/study/kit/usePresented";
import { useHeldStudyView } from "@/study/kit/useShownCards";
import { MistakesDeckHeader } from "@/study/mistakes/mistakesRows";
import { DeckCards } from "./DeckCards";
import { DeckDialogs } from "./DeckDialogs";
import { DeckOverview } from "./DeckOverview";
import { type DeckDialog, deckPage, type DeckPage } from "./deckPage";
import { StudyOptionsDialog } from "./StudyOptionsDialog";
import { usePackStudyAction } from "./usePackStudyAction";

interface Props {
  chosenUnits: readonly string[];
}

export function DeckScreen({ chosenUnits }: Props) {
  const { id, chapter } = useTextParams();
  useCardsStatus();
  const { cards, now } = useHeldStudyView();
  // Used twice: as the React key, so that another deck or chapter starts with fresh state, and as
  // the mark of what was removed, so that only that page is left blank.
  const key = `${id}/${chapter}`;
  /** What the user has just deleted or merged away is not reported missing while its page slides off. */
  const [removed, setRemoved] = useState<string>();
  const isPresented = usePresented();
  const deck = cards.decks.find((entry) => entry.id === id);
  // Also empty when the deck exists but deckPage gives nothing for the chapter. The message below
  // tells the two cases apart by looking at the deck.
  const page = useMemo(() => deck && deckPage(deck, cards.cards, chapter), [deck, cards.cards, chapter]);
  if (page)
    return (
      <ShownDeck
        chosenUnits={chosenUnits}
        key={key}
        page={page}
        cards={cards}
        now={now}
        onRemoved={() => {
          // If the user has already gone elsewhere, nothing is marked and the answer is false,
          // which stops leaveRemoved from moving the page they are on now.
          if (isPresented()) setRemoved(key);
          return isPresented();
        }}
      />
    );
  if (removed === key) return <StudyPage title="" />;
  // A deck counts as not found only once the cards are ready. Until then it may simply not have
  // been loaded.
  return (
    <StudyPage longTitle title={deck?.title ?? cardsStrings.title}>
      {cards.status === "ready" ? (
        <PageMessage text={(deck ? cardsStrings.chapter : cardsStrings.deck).notFound} />
      ) : (
        <CardsPending />
      )}
    </StudyPage>
  );
}

interface ShownProps extends Props {
  page: DeckPage;
  cards: Cards;
  now: number;
  /** Answers whether the user is still here. */
  onRemoved: () => boolean;
}

function ShownDeck({ page, cards, now, chosenUnits, onRemoved }: ShownProps) {
  const { deck, chapter } = page;
  const params = useTextParams();
  const back = useCardsBack();
  const stack = useNavigation();
  const catalog = sessionPackCatalog();
  const subjects = useSubjects(catalog, chosenUnits);
  const [notice, setNotice] = useNotice();
  // Starts as null with each mount, so a date set on an earlier visit is not announced as just
  // chosen.
  const [planDate, setPlanDate] = useState<string | null>(null);
  // A function, so that the default chapter is worked out from the cards as they are when the
  // editor opens. On a chapter's page the new card goes into that chapter.
  const newCard = (): DeckDialog => ({
    kind: "editor",
    card: null,
    chapterId: chapter?.id ?? defaultChapterId(deck, cards.cards),
  });
  const [dialog, setDialog] = useState<DeckDialog | null>(null);
  const download = usePackStudyAction(deck, setNotice);
  const isSyncing = usePackDeckSync(deck, (added, retired, completed) =>
    setNotice(
      success(completed ? cardsStrings.study.contentReady : cardsStrings.pack.updated(added, retired)),
    ),
  );

  // If the link asks for both, composing wins.
  const asked = params.compose === "1" ? "compose" : params.study === "1" ? "study" : null;
  const [answered, setAnswered] = useState<typeof asked>(null);
  // State is set during rendering on purpose: React renders again at once, so the page is not
  // first shown without its dialog. Recording the request in answered ends the repetition.
  if (asked !== answered) {
    setAnswered(asked);
    if (asked) setDialog(asked === "compose" ? newCard() : { kind: "options" });
  }
  // Once the parameters are cleared, asked and answered both return to null. The open dialog
  // stays, and a later link with the same parameter is seen as a new request.
  useEffect(() => {
    if (asked) router.setParams({ compose: undefined, study: undefined });
  }, [asked]);

  const isMistakes = Object.values(subjects.record.mistakes).includes(deck.id);
  const leave = () => back(chapter ? pageHref("/cards-deck", { id: deck.id }) : undefined);

  // The report through onRemoved has to come first, because it marks the page as removed before
  // any navigation starts.
  function leaveRemoved(successor?: Href) {
    if (!onRemoved()) return;
    // An earlier page of it may lie below, and between them what was opened from there.
    const pages = stack.getState()?.routes ?? [];
    // Finds the lowest matching page. When a whole deck is removed, its chapter pages match too;
    // when a chapter is removed, only that chapter's pages do, so the deck's page below survives.
    const first = pages.findIndex(({ params: given }) => {
      const { id, chapter: part } = asFields(given) ?? {};
      return id === deck.id && (!chapter || part === chapter.id);
    });
    // With 5 pages and the first match at index 2, 5 - 1 - 2 = 2 pages are dismissed and the match
    // ends up on top. Without a match, first is -1 and nothing is dismissed.
    const others = pages.length - 1 - first;
    if (first >= 0 && others > 0) router.dismiss(others);
    // Replacing takes the removed page out of the history, so going back from the successor does
    // not lead to it.
    if (successor) router.replace(successor);
    else leave();
  }

  const menu = (
    <IconButton
      icon="dots-vertical"
      accessibilityLabel={(chapter ? cardsStrings.chapter : cardsStrings.deck).more}
      onPress={withTick(() => setDialog({ kind: "menu" }))}
      style={layout.bare}
    />
  );
  // The options dialog is drawn here and opens for its own kind only. DeckDialogs receives the
  // same dialog state, so setting a new kind replaces the one before.
  return (
    <StudyPage
      longTitle
      title={mixedTitle((chapter ?? deck).title)}
      subtitle={chapter ? mixedTitle(deck.title) : undefined}
      trailing={menu}
      onBack={leave}
    >
      <DeckCards
        page={page}
        suggestions={cards.suggestions}
        featuredId={params.card}
        hidesEmpty={isMistakes}
        onOpen={(card) => setDialog({ kind: "editor", card, chapterId: cardChapterId(card, deck) })}
      >
        {isMistakes && !chapter ? <MistakesDeckHeader deck={deck} view={cards} now={now} /> : null}
        <DeckOverview
          page={page}
          cards={cards}
          now={now}
          isMistakes={isMistakes}
          planDate={planDate}
          siblings={examDateSiblings(subjects.view, cards.decks, deck, catalog)}
          download={{ ...download, isSyncing }}
          onAddCard={() => setDialog(newCard())}
          onDialog={setDialog}
        />
      </DeckCards>
      <DeckDialogs
        page={page}
        cards={cards}
        subjects={subjects}
        isMistakes={isMistakes}
        dialog={dialog}
        onDialog={setDialog}
        onNotice={setNotice}
        onPlanDate={setPlanDate}
        onLeave={leaveRemoved}
      />
      <StudyOptionsDialog
        visible={dialog?.kind === "options"}
        deck={deck}
        opening={download.busy}
        packSyncing={isSyncing}
        onDismiss={() => setDialog(null)}
      />
      <NoticeBar notice={notice} onDismiss={() => setNotice(null)} />
    </StudyPage>
  );
}
