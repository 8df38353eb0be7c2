/*
 * Holds the dialogs over a deck's page and carries out what they confirm on the card store and the
 * subjects. The page owns `dialog`; each dialog compares its own kind with it, and a step from one
 * to the next is a call of `onDialog`. Naming, dating and moving to a place close only after the
 * write, so a rejection leaves the dialog open. Merging and deleting close first and deal with the
 * outcome afterwards. When the page's own deck or chapter is gone, `onLeave` takes the user away
 * from it.
 */
import { type Href, router } from "expo-router";
import { cardChapterId } from "@/cards/content/chapters";
import type { Deck } from "@/cards/content/types";
import { sessionPackCatalog } from "@/cards/packs/packSession";
import type { Cards } from "@/cards/store/cards";
import { studyPlaces, unfollowedUnits } from "@/cards/subjects/studyPlaces";
import { placeOfDeck } from "@/cards/subjects/subjects";
import type { useSubjects } from "@/cards/useSubjects";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { captureError } from "@/core/errors/captureError";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { moveDecks, MoveDecksDialog } from "@/study/authoring/MoveDecksDialog";
import { WayRows } from "@/study/authoring/WayRows";
import { CardSuggestionNotice } from "@/study/drafts/CardSuggestionNotice";
import { CardEditorDialog } from "@/study/editor/CardEditorDialog";
import { GENERATION_WAYS } from "@/study/generation/material";
import { useCardsGeneration } from "@/study/generation/useCardsGeneration";
import { pageHref } from "@/study/kit/cardsNavigation";
import { carryNotice, failure, type Notice, success } from "@/study/kit/NoticeBar";
import { deckMenu, mergeTargets } from "./deckMenu";
import type { DeckDialog, DeckPage } from "./deckPage";
import { ExamDateDialog } from "./ExamDateDialog";
import { ChapterNameDialog, DeckNameDialog } from "./NameDialogs";

const texts = cardsStrings.deck;

interface Props {
  page: DeckPage;
  cards: Cards;
  subjects: ReturnType<typeof useSubjects>;
  isMistakes: boolean;
  dialog: DeckDialog | null;
  onDialog: (dialog: DeckDialog | null) => void;
  onNotice: (notice: Notice) => void;
  onPlanDate: (day: string | null) => void;
  /** The deck or chapter is gone: back, or on to the page that has its cards now. */
  onLeave: (successor?: Href) => void;
}

/** All that opens over a deck's page, one at a time. */
export function DeckDialogs({
  page,
  cards,
  subjects,
  isMistakes,
  dialog,
  onDialog,
  onNotice,
  onPlanDate,
  onLeave,
}: Props) {
  const { deck, chapter, chapters } = page;
  // Kept at this level because the "wyla" dialog closes before the generation opens; its element
  // is drawn beside the dialogs at the end.
  const generation = useCardsGeneration({ keepsFor: deck.id, recover: false, onNotice });
  const close = () => onDialog(null);
  // Several kinds can share one dialog: `shown("editor", "deleteCard")` is visible for either. A
  // null `dialog` hides them all.
  const shown = (...kinds: DeckDialog["kind"][]) => ({
    visible: dialog !== null && kinds.includes(dialog.kind),
    onDismiss: close,
  });
  // Covers both kinds so that the editor keeps its card while the question about deleting it lies
  // on top.
  const editing = dialog?.kind === "editor" || dialog?.kind === "deleteCard" ? dialog : null;
  // Tells the two uses of the chapter name dialog apart: a chapter here means renaming it, null
  // means adding one.
  const renamed = dialog?.kind === "renameChapter" ? chapter : null;

  async function nameChapter(title: string, adoptLoose: boolean) {
    // A rename stays on the page and has no use for `adoptLoose`, which matters only for a new
    // chapter.
    if (renamed) return cards.renameChapter(deck.id, renamed.id, title).then(close);
    // The route below needs the new chapter's id, so the store has to answer first.
    const added = await cards.addChapter(deck.id, title, { adoptLoose });
    // Closed before the push, so that no dialog is open on this page when the user comes back to
    // it.
    close();
    router.push(pageHref("/cards-deck", { id: deck.id, chapter: added.id }));
  }

  // The chosen day goes on to the plan only when the dialog was opened for the plan; otherwise
  // `onPlanDate` gets null.
  async function saveExamDate(day: string | null) {
    const others = await subjects.setDeckDate(deck.id, day);
    // The answer counts other decks that took the date as well; at 0 there is nothing to tell.
    if (others > 0) onNotice(success(texts.examUnitApplied(others)));
    onPlanDate(dialog?.kind === "exam" && dialog.forPlan ? day : null);
    close();
  }

  // The dialog is gone before the store answers, so a notice has to tell how it ended. The second
  // handler sits in the same `then`, so it hears of a failed move but not of an error thrown while
  // leaving.
  function merge(target: Deck) {
    close();
    cards.moveDeckInto(deck.id, target.id).then(
      () => {
        // This page is about to be left, so the notice is carried along instead of being shown
        // here through `onNotice`.
        carryNotice(success(texts.moveDone(target.title)));
        onLeave(pageHref("/cards-deck", { id: target.id }));
      },
      (error: Error) => onNotice(failure(error.message === "deck_full" ? texts.moveFull : texts.moveFailed)),
    );
  }

  // Which actions appear depends on the card and the deck: a card from a pack gets no delete
  // action, and the editor offers generation only when it is available. The list of places to move
  // to leaves out the one the deck is in now.
  return (
    <>
      <FreshGlassDialog
        {...shown("menu")}
        closable
        title={mixedTitle((chapter ?? deck).title)}
        actions={deckMenu({ page, cards, isMistakes, onDialog, onNotice })}
      />
      <CardEditorDialog
        {...shown("editor", "deleteCard")}
        covered={dialog?.kind === "deleteCard"}
        deckId={deck.id}
        card={editing?.card ?? null}
        chapters={chapters}
        chapterId={editing?.chapterId ?? null}
        // The store moves nothing between a pack's chapters, not the user's own cards either.
        chapterFixed={Boolean(editing?.card && deck.pack)}
        header={(leave) =>
          editing?.card && <CardSuggestionNotice card={editing.card} leave={leave} onApplied={close} />
        }
        onDelete={
          editing?.card?.pack
            ? undefined
            : (card) => onDialog({ kind: "deleteCard", card, chapterId: cardChapterId(card, deck) })
        }
        onTryWyla={generation.available ? () => onDialog({ kind: "wyla" }) : undefined}
      />
      <DeckNameDialog
        {...shown("rename")}
        initialTitle={deck.title}
        onSubmit={(title) => cards.updateDeck(deck.id, { title }).then(close)}
      />
      <ChapterNameDialog
        {...shown("newChapter", "renameChapter")}
        initialTitle={renamed?.title}
        firstChapter={chapters.length === 0}
        looseCount={page.byChapter.get(null)?.length ?? 0}
        onSubmit={nameChapter}
      />
      <ExamDateDialog {...shown("exam")} value={deck.examDate} onSubmit={saveExamDate} />
      <DeleteConfirmation page={page} cards={cards} dialog={dialog} onDialog={onDialog} onLeave={onLeave} />
      <FreshGlassDialog
        {...shown("merge")}
        closable
        title={texts.moveTitle}
        description={texts.moveDescription(deck.title)}
      >
        <EditorChoiceGroup>
          {mergeTargets(deck, cards.decks).map((target) => (
            <EditorChoiceRow
              key={target.id}
              label={mixedTitle(target.title)}
              onPress={withTick(() => merge(target))}
            />
          ))}
        </EditorChoiceGroup>
      </FreshGlassDialog>
      <MoveDecksDialog
        {...shown("move")}
        fixed={[deck.id]}
        places={studyPlaces(subjects.view).filter(({ id }) => id !== placeOfDeck(subjects.view, deck.id))}
        units={unfollowedUnits(sessionPackCatalog(), subjects.view)}
        onCreate={async (title) => (await subjects.createSubject(title)).id}
        onMove={async (deckIds, target) => {
          // Awaited before closing, so a rejection skips the success notice and goes back to the
          // move dialog, which shows its own error line.
          await moveDecks(subjects, deckIds, target);
          close();
          onNotice(success(cardSubjectsStrings.moveDone(target.title)));
        }}
      />
      <FreshGlassDialog {...shown("wyla")} closable title={texts.addWithWyla}>
        <WayRows
          ways={GENERATION_WAYS}
          captionEnd={cardsStrings.home.withWyla}
          onWay={(way) => {
            // Closing comes first so that the generation does not open over this dialog. On a
            // deck's own page there is no chapter, and the new cards are asked for with a null
            // `chapterId`.
            close();
            generation.open(way, { deckId: deck.id, chapterId: chapter?.id ?? null, mistake: false });
          }}
        />
      </FreshGlassDialog>
      {generation.element}
    </>
  );
}

/**
 * One dialog asks about three things. A card takes precedence over the page, and on the page a
 * chapter takes precedence over its deck, both in the wording and in `remove`.
 */
function DeleteConfirmation({
  page: { deck, chapter },
  cards,
  dialog,
  onDialog,
  onLeave,
}: Pick<Props, "page" | "cards" | "dialog" | "onDialog" | "onLeave">) {
  const ofCard = dialog?.kind === "deleteCard" ? dialog : null;
  // Turning the kind back to "editor" keeps the card and its chapter, so the user returns to the
  // same editor. For a page `ofCard` is null, and the same call simply closes.
  const cancel = () => onDialog(ofCard && { ...ofCard, kind: "editor" });
  const ofPage = chapter
    ? {
        title: cardsStrings.chapter.deleteTitle(chapter.title),
        description: cardsStrings.chapter.deleteMessage,
        icon: "folder-remove-outline",
      }
    : { title: texts.deleteTitle(deck.title), description: texts.deleteMessage, icon: "delete-outline" };
  const wording = ofCard
    ? {
        title: cardsStrings.editor.deleteTitle,
        description: cardsStrings.editor.deleteMessage,
        icon: "delete-outline",
      }
    : ofPage;

  function remove() {
    // Clears the editor beneath along with the question, so it does not stay open on a card that
    // is being removed.
    onDialog(null);
    // Wrapped in a function so that nothing is removed from the page when the question was about a
    // card.
    const removePage = () => (chapter ? cards.removeChapter(deck.id, chapter.id) : cards.removeDeck(deck.id));
    // The page is left only after the store has removed its deck or chapter; removing a card stays
    // on the page. A rejection skips `onLeave` and is captured, and the dialog does not open
    // again.
    (ofCard ? cards.removeCard(ofCard.card.id) : removePage().then(() => onLeave())).catch((error) =>
      captureError(error, {
        operation: "cards.delete",
        safeMessage: "A deck, a chapter or a card was not deleted.",
      }),
    );
  }

  return (
    <FreshGlassDialog
      {...wording}
      visible={ofCard !== null || dialog?.kind === "delete"}
      onDismiss={cancel}
      actions={[
        { label: texts.cancel, tone: "primary", onPress: cancel },
        { label: texts.deleteConfirm, tone: "danger", onPress: remove },
      ]}
    />
  );
}
