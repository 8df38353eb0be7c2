import { cardCollection } from "@/cards/content/cardCollection";
import { type CardContent, normalizeCardContent } from "@/cards/content/cardContent";
import type { Card } from "@/cards/content/types";
import { cleanupCardImages } from "@/cards/database/cardWrites";
import { releaseCardImage } from "@/cards/images/cardImages";
import { pickCardImage } from "@/cards/images/pickCardImage";
import type { Cards } from "@/cards/store/cards";
import { changeFields, createSignal } from "@/core/state/signal";
import { cardsStrings } from "@/core/texts/cardsStrings";

const texts = cardsStrings.editor;

export type CardSide = "front" | "back";

export interface EditorState extends Required<CardContent> {
  note: string;
  chapterId: string | null;
  /** Why the last save did not go through. */
  feedback: string | null;
  /** Cards that were added in this visit. */
  added: number;
  saving: boolean;
  picking: CardSide | null;
  choosingChapter: boolean;
}

interface Opening {
  deckId: string;
  card: Card | null;
  chapterId: string | null;
  chapterFixed: boolean;
}

const EMPTY_SIDES = { front: "", back: "", hint: "", frontImage: null, backImage: null };

export type CardEditor = ReturnType<typeof createCardEditor>;

/** One visit of the editor: one card that is changed, or one new card after another. */
export function createCardEditor(getCards: () => Cards, { deckId, card, chapterId, chapterFixed }: Opening) {
  const state = createSignal<EditorState>({
    ...EMPTY_SIDES,
    ...(card && contentOf(card)),
    kind: card?.kind ?? "basic",
    note: card?.wylaNote ?? "",
    chapterId,
    feedback: null,
    added: 0,
    saving: false,
    picking: null,
    choosingChapter: false,
  });
  /** The sides hold nothing yet, or what is stored. */
  const printOf = ({ kind, chapterId: chapter, note, ...sides }: EditorState) =>
    JSON.stringify([contentOf({ ...sides, kind: "basic" }), note, card && [kind, chapter]]);
  const untouched = printOf(state.get());
  /** As it is stored: after an edit was saved and its move to a chapter failed, a retry starts from here. */
  let stored = card;
  /** Each holds its file against the cleanup until a card names it, or the visit ends. */
  const picked: string[] = [];
  let isOpen = true;

  function releasePictures(): void {
    if (picked.length === 0) return;
    for (const id of picked.splice(0)) releaseCardImage(id);
    void cleanupCardImages();
  }

  async function saveEdit(
    edited: Card,
    content: CardContent,
    { note, chapterId: chosen }: EditorState,
  ): Promise<boolean> {
    const isSame =
      JSON.stringify([contentOf(content), note]) === JSON.stringify([contentOf(edited), edited.wylaNote]);
    if (!isSame) {
      if ((await getCards().editCard(edited, content, note)) === "stale") return false;
      stored = cardCollection(getCards().cards).byId.get(edited.id) ?? edited;
    }
    if (!chapterFixed && chosen !== chapterId) await getCards().setCardsChapter([edited.id], chosen);
    return true;
  }

  return {
    state,
    change: (part: Partial<EditorState>) => changeFields(state, { ...part, feedback: null }),

    hasUnsaved: () => printOf(state.get()) !== untouched,

    /** False when no picture could be had; a pick that the user gave up is no failure. */
    async pickPicture(side: CardSide, source: "camera" | "library"): Promise<boolean> {
      if (state.get().picking) return true;
      changeFields(state, { picking: side });
      const image = await pickCardImage(source).catch(() => false as const);
      if (image) picked.push(image.id);
      changeFields(state, { picking: null, ...(image && { [`${side}Image`]: image, feedback: null }) });
      if (!isOpen) releasePictures();
      return image !== false;
    },

    /** Whether the card is stored now. */
    async save(): Promise<boolean> {
      const typed = state.get();
      if (typed.saving || typed.picking) return false;
      const content = normalizeCardContent(typed);
      if (!content) {
        changeFields(state, {
          feedback: typed.kind === "cloze" && typed.front.trim() ? texts.clozeMissing : texts.incomplete,
        });
        return false;
      }
      changeFields(state, { saving: true, feedback: null });
      let feedback: string | null = null;
      try {
        if (!stored) await getCards().addCard(deckId, content, typed.chapterId);
        else if (!(await saveEdit(stored, content, typed))) feedback = texts.staleEdit;
      } catch (error) {
        feedback =
          error instanceof Error && error.message === "deck_full" ? cardsStrings.deck.full : texts.saveFailed;
      }
      if (!feedback) releasePictures();
      const isReadyForNext = !feedback && !card;
      changeFields(state, {
        saving: false,
        feedback,
        ...(isReadyForNext && { ...EMPTY_SIDES, added: typed.added + 1 }),
      });
      return !feedback;
    },

    close(): void {
      isOpen = false;
      releasePictures();
    },
  };
}

function contentOf({
  kind,
  front,
  back,
  hint,
  frontImage = null,
  backImage = null,
}: CardContent): Required<CardContent> {
  return { kind, front, back, hint, frontImage, backImage };
}
