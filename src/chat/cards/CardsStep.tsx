/*
 * Draws one batch from the thread, either as a preview that can be saved, reviewed and edited, or
 * as a plain result card once it is undone or has no cards left to show. The drafts come from the
 * card store by request id, while the progress of the save comes from the flow's state by event
 * id. Presses go to the flow, and the outcome decides whether the drafts are opened or the sheet
 * closes for a review. The chips for another try only prepare a new task that names this batch as
 * the one to replace.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useCards } from "@/cards/CardsProvider";
import type { CardDraft } from "@/cards/content/types";
import { Chip } from "@/chat/look/Chip";
import { ResultCard } from "@/chat/messages/ResultCard";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { StudyText } from "@/study/kit/StudyText";
import { ChipRow } from "./cardsChips";
import type { CardsEvent } from "./cardsEvents";
import type { CardsFlow } from "./cardsFlow";
import type { SavedCardsState } from "./cardsFlowState";
import { CardsPreview } from "./CardsPreview";
import { draftsOfRequest, reviewDeck, startsToday } from "./cardsShelf";
import type { CardsTaskOptions } from "./cardsTask";

const texts = appStrings.smartWyla;
/**
 * The sizes asked for by the chips for more and fewer cards. A batch of 12 can get both chips, one
 * of 20 or above only "fewer", and one of 5 or below only "more".
 */
const MORE = 20;
const FEWER = 5;

interface Props {
  event: CardsEvent;
  flow: CardsFlow;
  /** The composer is free for another task. */
  showActions: boolean;
  onOpenDrafts: () => void;
  onClose: () => void;
}

/** What a batch of cards leaves in the thread. */
export function CardsStep({ event, flow, showActions, onOpenDrafts, onClose }: Props) {
  const { id, after, material, requestId, count, note, undone } = event;
  const isBusy = useSignal(flow.state, ({ busy }) => busy !== null);
  const hasTask = useSignal(flow.state, ({ task }) => task !== null);
  // Only the newest batch may be made again. An empty thread has no last event, and the comparison
  // is then false.
  const isLast = useSignal(flow.state, ({ events }) => events.at(-1)?.id === id);
  // Undefined until a save of this batch was tried in the running app, so each use below has to
  // allow for that.
  const saved = useSignal(flow.state, (state) => state.saved[id]);
  const allDrafts = useCards((cards) => cards.drafts);
  const drafts = draftsOfRequest(allDrafts, requestId);
  // The preview draws `kept`, but whether something can still be changed is judged by `drafts`,
  // which is empty as soon as the store has let them go.
  const kept = useKeptDrafts(drafts);
  const pace = usePace(saved);
  const [isEditing, setEditing] = useState(false);
  const isSaved = saved?.status === "saved";
  // Only drafts can be taken back or replaced: cards that were approved stay.
  const canChange = drafts.length > 0 && !undone && !isBusy && saved?.status !== "saving";

  // Serves both the save and the review button. The review button also comes here for a batch that
  // is already saved, so `flow.save` has to return the saved outcome then too, or no review would
  // begin.
  async function save(reviews: boolean) {
    const outcome = await flow.save(event);
    // The drafts were approved or removed elsewhere, so the user is taken to the list of drafts
    // instead of getting an error.
    if (outcome?.status === "gone") onOpenDrafts();
    // Without a deck id there is no deck to open: the cards are saved and the sheet stays.
    if (outcome?.status !== "saved" || !reviews || !outcome.deckId) return;
    onClose();
    reviewDeck(outcome.deckId);
  }

  // Gives null unless the batch still has its material, is the last one, can be changed, and no
  // other task is open. `replacing` comes after the spread options, so it always names this batch.
  const again = (label: string, options: CardsTaskOptions) =>
    material && showActions && isLast && canChange && !hasTask ? (
      <Chip
        label={label}
        onPress={() => flow.prepare(material, after, { ...options, replacing: requestId })}
      />
    ) : null;

  const noteLine = <StudyText tone="muted">{note}</StudyText>;
  // An undone batch comes here even while `kept` still holds its drafts. A saved one without
  // drafts goes on to the preview, which draws the copies held in `saved.cards`.
  if (undone || (kept.length === 0 && !isSaved)) {
    // After a restart nothing is left to preview: the drafts are cards by now, or were thrown away.
    const outcome = event.saved ? texts.chat.cards.saved : texts.cardsReady(count);
    return (
      <View style={styles.column}>
        <ResultCard
          icon="cards-outline"
          kicker={undone ? texts.undoneCard : outcome}
          title={event.title || texts.places.cards}
          undone={undone}
        />
        {noteLine}
      </View>
    );
  }
  return (
    <View style={styles.column}>
      <CardsPreview
        cards={isSaved ? saved.cards : kept}
        total={count}
        saved={isSaved}
        pace={pace}
        busy={isBusy}
        saving={saved?.status === "saving"}
        onSave={() => void save(false)}
        onReview={() => void save(true)}
        onEdit={isSaved ? undefined : () => setEditing(!isEditing)}
      />
      <StudyText tone="error">{saved?.status === "failed" && texts.cardsSaveFailed}</StudyText>
      {noteLine}
      {isEditing && !isSaved ? (
        <ChipRow>
          {count < MORE && again(texts.tools.regenerateMore, { count: MORE })}
          {count > FEWER && again(texts.tools.regenerateFewer, { count: FEWER, note: texts.cardsFewerNote })}
          <Chip icon="cards-outline" label={texts.viewDrafts} onPress={onOpenDrafts} />
          {canChange && <Chip icon="undo-variant" label={texts.undo} onPress={() => void flow.undo(event)} />}
        </ChipRow>
      ) : null}
    </View>
  );
}

/** The drafts leave the store a moment before the batch counts as saved or undone: the preview must not blink. */
function useKeptDrafts(drafts: readonly CardDraft[]): readonly CardDraft[] {
  // Returns the last list that was not empty: after [a, b] an empty list still gives [a, b], while
  // [a, c] replaces it.
  const [kept, setKept] = useState(drafts);
  // The drafts are compared one by one, since the array may be a new one at each render although
  // its drafts are the same.
  const isSame = drafts.length === kept.length && drafts.every((draft, place) => draft === kept[place]);
  // Setting state while rendering makes React render again at once, before the children are drawn.
  // The `isSame` check ends that, and without it the component would render in an endless loop.
  if (drafts.length > 0 && !isSame) setKept(drafts);
  return kept;
}

/**
 * The line on when the review begins. Until the batch is saved the selector gives null, and
 * without a deck or a start to report the result is undefined, which leaves the line empty.
 */
function usePace(saved: SavedCardsState | undefined): string | undefined {
  const cards = useCards((all) => (saved?.status === "saved" ? all : null));
  const start =
    cards && saved?.status === "saved" && saved.deckId && startsToday(cards, saved.deckId, saved.ids);
  return start ? texts.chat.cards.pace(start.today, start.total, start.batch) : undefined;
}

const styles = StyleSheet.create({ column: { gap: space.xs } });
