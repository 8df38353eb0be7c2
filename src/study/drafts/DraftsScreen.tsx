/*
 * Shows the card drafts in batches and lets the user approve, edit, move or discard them. The
 * drafts come from the store, are grouped into batches and cut to a page, and the rows and batch
 * heads hand their presses back here. Approving, discarding and moving to a chapter go through
 * `run`, which turns a failure into a notice. Approval works batch by batch, since a batch may
 * create decks that must then be filed under the place chosen for it.
 */
import { Fragment, useState } from "react";
import { View } from "react-native";
import { useCards, useCardsStore } from "@/cards/CardsProvider";
import { cardCollection } from "@/cards/content/cardCollection";
import { deckChapters, matchingChapterId, ownsChapters } from "@/cards/content/chapters";
import type { CardDraft, Deck } from "@/cards/content/types";
import {
  type ApprovedCard,
  draftApprovalDestination,
  type DraftBatch,
  groupDraftBatches,
  pageDraftBatches,
} from "@/cards/drafts/draftBatches";
import { sessionPackCatalog } from "@/cards/packs/packSession";
import { studyPlaces } from "@/cards/subjects/studyPlaces";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { useCardsTab } from "@/cards/subjects/useTabState";
import { useSubjects } from "@/cards/useSubjects";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { successFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { openPage } from "@/core/kit/pageNavigation";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { PlaceChoices } from "@/study/authoring/PlaceChoices";
import { ChapterChoiceDialog } from "@/study/deck/ChapterChoiceDialog";
import { useCardsGeneration } from "@/study/generation/useCardsGeneration";
import { useOpenCardsHome } from "@/study/kit/cardsNavigation";
import { CardsPending, useCardsStatus } from "@/study/kit/CardsPending";
import { layout } from "@/study/kit/layout";
import { failure, FOOTER_INSET, type Notice, NoticeBar, success, useNotice } from "@/study/kit/NoticeBar";
import { Panel, Rule } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { PageMessage, PageScroll, StudyPage } from "@/study/kit/StudyPage";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { BatchHead } from "./BatchHead";
import { DraftEditorDialog } from "./DraftEditorDialog";
import { DraftRow } from "./DraftRow";

const texts = cardsStrings.drafts;
const PAGE_SIZE = 40;

export function DraftsScreen({ chosenUnits }: { chosenUnits: readonly string[] }) {
  const status = useCardsStatus();
  const store = useCardsStore();
  const wyla = store.cards.get().wyla;
  const drafts = useCards((cards) => cards.drafts);
  const cards = useCards((held) => held.cards);
  const decks = useCards((held) => held.decks);
  const subjects = useSubjects(sessionPackCatalog(), chosenUnits);
  const tab = useCardsTab();
  const openCardsHome = useOpenCardsHome();
  const action = useAction();
  const [notice, setNotice] = useNotice();
  // The push that says that the cards are ready leads here, before anyone has fetched them.
  const generation = useCardsGeneration({
    recover: status === "ready",
    // Only text and tone are taken over, so a notice from generation brings no button into the
    // bar.
    onNotice: ({ text, tone }) => setNotice({ text, tone }),
  });
  const [limit, setLimit] = useState(PAGE_SIZE);
  const [edited, setEdited] = useState<CardDraft | null>(null);
  // One state serves both choice dialogs, so the chapter and the place dialog can't be open
  // together, and the batch stays tied to the question asked about it.
  const [choice, setChoice] = useState<{ of: "chapter" | "place"; batch: DraftBatch } | null>(null);
  // Places picked so far, by batch id. A batch without an entry falls back to the usual place.
  const [chosenPlaces, setChosenPlaces] = useState<ReadonlyMap<string, string>>(new Map());

  // Nothing could be done with a draft while the companion is absent.
  const batches = isCompanionAvailable() ? groupDraftBatches(drafts) : [];
  // The limit concerns the rows alone: the approve-all button passes the full list of drafts,
  // drawn or not.
  const page = pageDraftBatches(batches, limit);
  const places = studyPlaces(subjects.view);
  // The first candidate that is still among the places wins. If the draft place is gone but the
  // scope of the tab is there, that scope is used; if both are gone, the free scope.
  const usualPlace =
    [tab.draftPlace, tab.scope].find((id) => places.some((place) => place.id === id)) ?? FREE_SCOPE;
  // The first draft speaks for the whole batch. A demo deck counts as absent, so `placeOf` still
  // names a place for such a batch.
  const deckOf = (batch: DraftBatch) =>
    decks.find(({ id, source }) => id === batch.drafts[0]?.deckId && source !== "demo");
  /** Null for a batch that goes into a deck that is there. */
  const placeOf = (batch: DraftBatch) => (deckOf(batch) ? null : (chosenPlaces.get(batch.id) ?? usualPlace));
  function run(work: () => Promise<unknown>) {
    // The next draft moves up as soon as this one is saved.
    endDoubleTap();
    action.run(() => work().catch(() => setNotice(failure(texts.failed))));
  }

  // Approves the wanted drafts one batch after another. They are matched by object identity, so
  // `wanted` must hold the very objects that `batches` was built from; copies would be skipped. If
  // a batch throws, the loop ends there, nothing here takes back the earlier ones, and `run`
  // reports the failure.
  async function approve(wanted: readonly CardDraft[]) {
    const approved: ApprovedCard[] = [];
    let keptAny = false;
    for (const batch of batches) {
      const ids = batch.drafts.filter((draft) => wanted.includes(draft)).map(({ id }) => id);
      if (ids.length === 0) continue;
      // Read from the store anew for each batch, because the `decks` of this render don't know
      // what earlier batches made. With deck A at first and B made by batch one, batch two knows A
      // and B, so B isn't filed again under the place of batch two.
      const known = new Set(store.cards.get().decks.map(({ id }) => id));
      const { approvedCards, kept } = await wyla.approve(ids);
      approved.push(...approvedCards);
      if (kept.length > 0) keptAny = true;
      // Three cards in one new deck bring its id three times; the set leaves it once.
      const made = [...new Set(approvedCards.map(({ deckId }) => deckId))].filter((id) => !known.has(id));
      // Null stands for a deck that was there before. It becomes the free scope, which skips the
      // filing below.
      const place = placeOf(batch) ?? FREE_SCOPE;
      if (made.length > 0 && place !== FREE_SCOPE) await subjects.placeDecks(made, place);
    }
    successFeedback();
    const text = [texts.approved(approved.length), keptAny && texts.keptOriginal].filter(Boolean).join(" ");
    setNotice({ ...success(text), action: viewAction(approved) });
  }

  // Offers the way to what was just approved, under the narrowest label that fits: the card, else
  // the chapter, else the deck. Without a destination there is no button, and one without params
  // leads to the cards home.
  function viewAction(approved: readonly ApprovedCard[]): Notice["action"] {
    const destination = draftApprovalDestination(approved);
    if (!destination) return undefined;
    if (!destination.params) return { label: texts.viewCards, onPress: () => openCardsHome() };
    const ofMany = destination.params.chapter ? texts.viewChapter : texts.viewDeck;
    return { label: destination.params.card ? texts.viewCard : ofMany, onPress: () => openPage(destination) };
  }

  const chosenDeck = choice && deckOf(choice.batch);
  const closeChoice = () => setChoice(null);

  // Takes a function instead of an id, since a new chapter has to be created first. That happens
  // inside `run`, so a failed creation shows as a notice and the drafts are not reassigned.
  function moveToChapter(chapterOf: (deck: Deck, batch: DraftBatch) => Promise<string | null>) {
    closeChoice();
    // `choice` is the value of this render, so it can still be read after `closeChoice` has set
    // the state to null.
    if (!choice || !chosenDeck) return;
    const ids = choice.batch.drafts.map(({ id }) => id);
    run(async () => wyla.setDraftsChapter(ids, await chapterOf(chosenDeck, choice.batch)));
  }

  // Offers a chapter named after the batch, but only in a deck that owns its chapters and has none
  // matching that title, which would otherwise be doubled.
  const newChapter =
    choice && chosenDeck && ownsChapters(chosenDeck) && !matchingChapterId(chosenDeck, choice.batch.title)
      ? {
          label: texts.newChapter(choice.batch.title),
          onPress: () =>
            moveToChapter(
              async (deck, batch) => (await store.cards.get().addChapter(deck.id, batch.title)).id,
            ),
        }
      : null;

  // Stands below the hooks, which React needs in the same order on each render.
  if (status !== "ready")
    return (
      <StudyPage title={texts.title}>
        <CardsPending />
      </StudyPage>
    );
  return (
    <StudyPage
      title={texts.title}
      footer={
        batches.length > 1 && (
          <StudyButton
            label={texts.approveAll}
            busy={action.busy}
            onPress={() => run(() => approve(drafts))}
          />
        )
      }
    >
      {batches.length === 0 ? (
        <PageMessage icon="cards-outline" text={texts.empty} />
      ) : (
        <PageScroll>
          <StudyText tone="muted">{texts.intro}</StudyText>
          {page.batches.map((batch) => (
            <View key={batch.id} style={layout.tight}>
              <BatchHead
                batch={batch}
                deck={deckOf(batch)}
                place={places.find(({ id }) => id === placeOf(batch))}
                busy={action.busy}
                onChoose={(of) => setChoice({ of, batch })}
                onApprove={() => run(() => approve(batch.drafts))}
              />
              <Panel flush>
                {batch.shown.map((draft, place) => (
                  <Fragment key={draft.id}>
                    {place > 0 ? <Rule /> : null}
                    <DraftRow
                      draft={draft}
                      replaces={
                        cardCollection(cards).byId.get(draft.replacesCardId ?? "")?.version ===
                        draft.baseVersion
                      }
                      busy={action.busy}
                      onEdit={setEdited}
                      onApprove={(one) => run(() => approve([one]))}
                      onRemove={({ id }) => run(() => wyla.discard([id]))}
                    />
                  </Fragment>
                ))}
              </Panel>
            </View>
          ))}
          {page.hidden > 0 ? (
            <StudyButton
              look="text"
              label={texts.showMore(page.hidden)}
              onPress={() => setLimit(limit + PAGE_SIZE)}
            />
          ) : null}
        </PageScroll>
      )}
      <ChapterChoiceDialog
        visible={choice?.of === "chapter"}
        title={texts.chooseChapter}
        chapters={chosenDeck ? deckChapters(chosenDeck) : []}
        value={choice?.batch.drafts[0]?.chapterId ?? null}
        extra={newChapter}
        onChoose={(chapterId) => moveToChapter(async () => chapterId)}
        onDismiss={closeChoice}
      />
      <FreshGlassDialog
        closable
        visible={choice?.of === "place"}
        title={cardSubjectsStrings.chooseSavePlace}
        onDismiss={closeChoice}
      >
        <PlaceChoices
          places={places}
          value={choice && placeOf(choice.batch)}
          onCreate={async (title) => (await subjects.createSubject(title)).id}
          onChoose={({ id }) => {
            closeChoice();
            // A new map, since React would not render again for the same one changed in place. No
            // deck is moved yet; `approve` reads the choice later.
            if (choice) setChosenPlaces(new Map(chosenPlaces).set(choice.batch.id, id));
          }}
        />
      </FreshGlassDialog>
      <DraftEditorDialog
        visible={edited !== null}
        draft={edited}
        onDismiss={() => setEdited(null)}
        onSave={(draft, content) => wyla.editDraft(draft, content).then(() => setEdited(null))}
      />
      {generation.element}
      <NoticeBar
        notice={notice}
        inset={batches.length > 1 ? FOOTER_INSET : 0}
        onDismiss={() => setNotice(null)}
      />
    </StudyPage>
  );
}
