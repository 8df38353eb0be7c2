/*
 * Draws the head of a batch of card drafts: its title with the number of drafts, a button that
 * approves the batch, and where the cards will go. The destination is a button if the deck has
 * chapters to choose from and plain text otherwise. A second button appears when a place is given.
 * The component keeps no state and reports choices and approval to its parent.
 */
import { View } from "react-native";
import { deckChapters } from "@/cards/content/chapters";
import type { Deck } from "@/cards/content/types";
import type { DraftBatch } from "@/cards/drafts/draftBatches";
import type { StudyPlace } from "@/cards/subjects/studyPlaces";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";

const texts = cardsStrings.drafts;

interface Props {
  batch: DraftBatch;
  /** Where its cards go: a deck that is there, or a new one in a place. */
  deck: Deck | undefined;
  place: StudyPlace | undefined;
  busy: boolean;
  onChoose: (of: "chapter" | "place") => void;
  onApprove: () => void;
}

export function BatchHead({ batch, deck, place, busy, onChoose, onApprove }: Props) {
  // The first draft speaks for the whole batch: its chapter and its new deck title are the ones
  // shown. It is undefined for an empty batch, hence the optional access below.
  const [first] = batch.drafts;
  // A deck that doesn't exist yet has no chapters, so its name appears as text.
  const chapters = deck ? deckChapters(deck) : [];
  // An existing deck's title wins over the title planned for a new one.
  const deckName = deck?.title ?? first?.newDeckTitle;
  // Shared by both destination buttons; as const keeps "text" a literal type, which a plain object
  // would widen to string.
  const chooser = {
    compact: true,
    look: "text",
    icon: "folder-outline",
    disabled: busy,
    style: layout.start,
  } as const;
  return (
    <View>
      <View style={layout.row}>
        <StudyText role="heading" variant="titleMedium" style={layout.fill}>
          {texts.batchTitle(batch.title, batch.drafts.length)}
        </StudyText>
        <StudyButton compact look="tonal" label={texts.approveBatch} disabled={busy} onPress={onApprove} />
      </View>
      {deck && chapters.length > 0 ? (
        <StudyButton
          {...chooser}
          label={texts.toChapter(
            deck.title,
            chapters.find(({ id }) => id === first?.chapterId)?.title ?? null,
          )}
          onPress={() => onChoose("chapter")}
        />
      ) : (
        <StudyText tone="muted">{deckName && texts.toDeck(deckName)}</StudyText>
      )}
      {place ? (
        <StudyButton
          {...chooser}
          label={cardSubjectsStrings.saveTo(place.title)}
          onPress={() => onChoose("place")}
        />
      ) : null}
    </View>
  );
}
