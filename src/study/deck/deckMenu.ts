/*
 * Builds the list of menu entries for a deck page, which differs between a whole deck and one
 * chapter. Each entry either opens another dialog through onDialog or closes the menu and runs an
 * action, such as opening a page or sharing. Conditions on the deck, its cards and the companion
 * leave falsy gaps in the list, and the last step removes them. Entries for adding cards are built
 * once and placed in both variants.
 */
import { ownsChapters } from "@/cards/content/chapters";
import type { Card, Deck } from "@/cards/content/types";
import type { Cards } from "@/cards/store/cards";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import type { GlassDialogAction } from "@/core/dialogs/GlassDialogChoiceList";
import { openPage } from "@/core/kit/pageNavigation";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { pageHref } from "@/study/kit/cardsNavigation";
import type { Notice } from "@/study/kit/NoticeBar";
import { canBeRecited } from "@/study/recite/recitation";
import { recitationHref } from "@/study/recite/RecitationOffer";
import type { DeckDialog, DeckPage } from "./deckPage";
import { reviewHref } from "./reviewHref";
import { packLinkSharing, shareDeck } from "./sharing";

const { deck: deckTexts, chapter: chapterTexts, pack } = cardsStrings;

/** The user's own other decks. */
export function mergeTargets(deck: Deck, decks: readonly Deck[]): Deck[] {
  // A pack deck gets no targets at all, and for other decks the deck itself, packs and demo decks
  // are left out. An empty result hides the merge entry.
  return deck.pack
    ? []
    : decks.filter((other) => other.id !== deck.id && !other.pack && other.source !== "demo");
}

interface MenuInput {
  page: DeckPage;
  cards: Cards;
  isMistakes: boolean;
  onDialog: (dialog: DeckDialog | null) => void;
  onNotice: (notice: Notice) => void;
}

/** What can be done with a deck or a chapter. Each entry closes the menu first. */
export function deckMenu({ page, cards, isMistakes, onDialog, onNotice }: MenuInput): GlassDialogAction[] {
  const { deck, chapter } = page;
  // Counts the cards of the page, so an empty chapter offers no practice even when its deck has
  // cards elsewhere.
  const hasCards = page.cards.length > 0;
  const withWyla = isCompanionAvailable();
  const isOwn = ownsChapters(deck);
  // Falsy for a deck without a pack and for a pack without a link; both hide the share entry. On a
  // chapter page the title and the link are the chapter's.
  const shareLink = deck.pack && packLinkSharing(deck.pack.id, (chapter ?? deck).title, chapter?.id);
  // An object as action is the next dialog to show, while a function is something to run with no
  // dialog open.
  const entry = (
    icon: string,
    label: string,
    action: DeckDialog | (() => unknown),
    tone: "choice" | "danger" = "choice",
  ) => ({
    icon,
    label,
    tone,
    onPress: withTick(() => {
      // Null closes the menu before the function runs, so a page or share sheet doesn't open with
      // the menu still up. A dialog object replaces the menu directly.
      onDialog(typeof action === "function" ? null : action);
      if (typeof action === "function") action();
    }),
  });
  const practise = () => openPage(reviewHref(page, { mode: "free" }));
  // Holds false where a condition fails, so it may only be used spread into the entries below.
  const adding = [
    withWyla && entry("auto-fix", deckTexts.addWithWyla, { kind: "wyla" }),
    entry("clipboard-text-outline", cardsStrings.paste.title, () =>
      openPage(pageHref("/cards-paste", { deck: deck.id, chapter: chapter?.id })),
    ),
    withWyla &&
      hasCards &&
      entry("microphone-outline", cardsStrings.recite.menu, () =>
        openPage(recitationHref(recitedFirst(page, cards))),
      ),
  ];
  // Renaming and deleting a chapter need a deck that owns its chapters, whereas a deck itself can
  // be renamed and deleted in either case.
  const entries = chapter
    ? [
        hasCards && entry("cards-outline", deckTexts.freeReviewChapter, practise),
        isOwn && entry("pencil-outline", chapterTexts.rename, { kind: "renameChapter" }),
        ...adding,
        shareLink && entry("share-variant-outline", pack.shareChapter, shareLink),
        isOwn && entry("trash-can-outline", chapterTexts.delete, { kind: "delete" }, "danger"),
      ]
    : [
        hasCards && entry("cards-outline", deckTexts.freeReview, practise),
        entry("pencil-outline", deckTexts.rename, { kind: "rename" }),
        isOwn && entry("folder-plus-outline", deckTexts.addChapter, { kind: "newChapter" }),
        ...adding,
        !deck.pack && !isMistakes && entry("folder-move-outline", cardSubjectsStrings.move, { kind: "move" }),
        mergeTargets(deck, cards.decks).length > 0 &&
          entry("call-merge", deckTexts.moveToDeck, { kind: "merge" }),
        shareLink && entry("share-variant-outline", pack.share, shareLink),
        !deck.pack &&
          hasCards &&
          entry("share-variant-outline", cardsStrings.share.action, () =>
            shareDeck(deck, cards.cards, onNotice),
          ),
        entry("trash-can-outline", deckTexts.delete, { kind: "delete" }, "danger"),
      ];
  // flatMap drops an empty array, so false, null and undefined vanish and actions stay in order.
  return entries.flatMap((action) => action || []);
}

/** The cards that are due soonest; those never studied come last. */
function recitedFirst(page: DeckPage, { schedules }: Cards): string[] {
  // A card without a schedule gets the largest safe integer: due times 300, none and 100 sort as
  // 100, 300, none.
  const due = (card: Card) => schedules.get(card.id)?.due ?? Number.MAX_SAFE_INTEGER;
  // filter returns a new array, so the sort in place leaves the page's read-only cards untouched.
  return page.cards
    .filter(canBeRecited)
    .sort((a, b) => due(a) - due(b))
    .map(({ id }) => id);
}
