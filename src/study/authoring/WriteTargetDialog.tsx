/*
 * Asks where cards that are about to be written should go: into a new deck, to the mistakes or
 * into a deck that exists. A new deck takes two steps, making it and then placing it, and the
 * dialog remembers the result of the first between tries. Making a deck and going to the mistakes
 * share one `useAction`, so each blocks the other while it runs and both use the same error line.
 * An existing deck is only reported by its id.
 */
import { useRef, useState } from "react";
import { View } from "react-native";
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { isValidDeckTitle } from "@/cards/content/titles";
import type { Deck } from "@/cards/content/types";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { layout } from "@/study/kit/layout";
import { RowsGroup } from "@/study/kit/RowsGroup";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { CardTextField } from "@/study/text/CardTextField";

const texts = cardSubjectsStrings;

interface Props {
  visible: boolean;
  /** None for free study. */
  placeTitle: string | null;
  /**
   * When this is empty the row that unfolds the list is left out, so the list cannot be opened.
   */
  ownDecks: readonly Deck[];
  onNewDeck: (title: string) => Promise<Deck>;
  /** Puts a new deck into its place, and opens it. */
  onDeckMade: (deck: Deck) => Promise<void>;
  onMistakes: () => Promise<void>;
  /**
   * Answers nothing to wait for, so it bypasses `run` and leaves the busy state and the error line
   * alone.
   */
  onExisting: (deckId: string) => void;
  onBack: () => void;
  onDismiss: () => void;
}

function WriteTarget({
  placeTitle,
  ownDecks,
  onNewDeck,
  onDeckMade,
  onMistakes,
  onExisting,
  onBack,
  ...dialog
}: Props) {
  const [title, setTitle] = useState("");
  const [showsDecks, setShowsDecks] = useState(false);
  /** When the deck was made but not placed, another try must not make a second one. */
  const made = useRef<Deck>(null);
  const { busy, failed, run } = useAction();
  // Worked out anew on each render; it holds back both the button and the done key.
  const isValid = isValidDeckTitle(title);

  // Suppose `onNewDeck` gives a deck and `onDeckMade` then rejects: the next try finds the deck in
  // `made` and goes straight to placing it. `onDeckMade` must therefore bear being called again
  // with the same deck. When `onNewDeck` itself rejects, `made` stays null and the next try starts
  // from the beginning.
  async function create() {
    made.current = made.current ?? (await onNewDeck(title));
    await onDeckMade(made.current);
  }

  // The done key calls this without regard to the button's `disabled`, so the title is tested here
  // again.
  const submit = () => isValid && run(create);
  const mistakesRow = (
    <SettingsRow
      icon="alert-circle-check-outline"
      title={texts.toMistakes(placeTitle)}
      disabled={busy}
      onPress={withTick(() => run(onMistakes))}
    />
  );
  // Going back is withheld while an action runs, so that its result, or its error line, still
  // finds this dialog.
  return (
    <GlassDialog
      {...dialog}
      stickyActions
      title={texts.saveTitle}
      backLabel={cardsStrings.generate.backToMenu}
      onBack={busy ? undefined : onBack}
      actions={[
        {
          label: cardsStrings.deck.create,
          tone: "primary",
          disabled: busy || !isValid,
          loading: busy,
          onPress: submit,
        },
      ]}
    >
      <View style={layout.stack}>
        <CardTextField
          autoFocus
          label={texts.newDeck}
          placeholder={cardsStrings.deck.namePlaceholder}
          maxLength={CARD_LIMITS.title}
          returnKeyType="done"
          value={title}
          onChangeText={setTitle}
          onSubmitEditing={submit}
        />
        <RowsGroup flush>
          {mistakesRow}
          {ownDecks.length > 0 && (
            <SettingsRow
              icon="cards-outline"
              title={texts.toExisting}
              expanded={showsDecks}
              disabled={busy}
              onPress={withTick(() => {
                endDoubleTap();
                setShowsDecks(!showsDecks);
              })}
            />
          )}
        </RowsGroup>
        {showsDecks ? (
          <EditorChoiceGroup>
            {ownDecks.map((deck) => (
              <EditorChoiceRow
                key={deck.id}
                label={mixedTitle(deck.title)}
                onPress={withTick(() => onExisting(deck.id))}
              />
            ))}
          </EditorChoiceGroup>
        ) : null}
        <StudyText tone="error">{failed && cardsStrings.editor.saveFailed}</StudyText>
      </View>
    </GlassDialog>
  );
}

export const WriteTargetDialog = freshDialog(WriteTarget);
