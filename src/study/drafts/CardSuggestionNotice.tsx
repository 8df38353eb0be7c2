/*
 * Shows a suggested rewrite of a card, with one button to take it and one to keep the card as it
 * is. The suggestion comes from the cards store by card id, and nothing is drawn when there is
 * none or the companion is unavailable. Both buttons run through one useAction, so either disables
 * both while it is busy, and a failure shows under them.
 */
import { StyleSheet, View } from "react-native";
import { useCards, useCardsStore } from "@/cards/CardsProvider";
import type { Card } from "@/cards/content/types";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { StripSurface } from "@/study/rows/StripSurface";
import { CardQuestion } from "@/study/text/CardQuestion";
import { CardText } from "@/study/text/CardText";

const texts = cardsStrings.assist;

interface Props {
  card: Card;
  /** Asks first when the user has typed something else. */
  leave: (proceed: () => void) => void;
  /**
   * Called once the suggestion has been applied, not after a failure and not when the user keeps
   * their own text.
   */
  onApplied: () => void;
}

/** The companion's rewrite of a card that the user had changed before it arrived. */
export function CardSuggestionNotice({ card, leave, onApplied }: Props) {
  // Read straight from the store without subscribing, as it is only needed for the two actions.
  const wyla = useCardsStore().cards.get().wyla;
  // Several suggestions can exist for one card; findLast takes the one latest in the list.
  const suggestion = useCards(({ suggestions }) => suggestions.findLast(({ cardId }) => cardId === card.id));
  const { busy, failed, run } = useAction();
  // Has to stay below the hooks, because React needs the same hooks in the same order on each
  // render, also when there is nothing to show.
  if (!suggestion || !isCompanionAvailable()) return null;
  return (
    <StripSurface style={[layout.tight, styles.notice]}>
      <StudyText tone="primary" variant="titleSmall">
        {texts.suggestionTitle}
      </StudyText>
      <StudyText tone="muted">{texts.suggestionBody}</StudyText>
      <CardQuestion revealed variant="bodyLarge" card={suggestion} />
      {suggestion.back ? <CardText muted variant="bodyMedium" text={suggestion.back} /> : null}
      <View style={layout.wrap}>
        <StudyButton
          compact
          look="tonal"
          label={texts.useSuggestion}
          disabled={busy}
          onPress={() => leave(() => run(() => wyla.applySuggestion(suggestion).then(onApplied)))}
        />
        <StudyButton
          compact
          look="text"
          label={texts.keepMine}
          disabled={busy}
          onPress={() => run(() => wyla.dismissSuggestion(suggestion.id))}
        />
      </View>
      <StudyText tone="error">{failed && cardsStrings.drafts.failed}</StudyText>
    </StripSurface>
  );
}

const styles = StyleSheet.create({ notice: { padding: space.sm } });
