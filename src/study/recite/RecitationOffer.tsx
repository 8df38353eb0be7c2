/*
 * Offers to recite the given cards aloud, as a button with a cross beside it. The ids are looked
 * up in the card collection and narrowed to cards that can be recited, and the button opens the
 * recitation page with those ids in its link. The cross stores a setting that hides the offer from
 * then on.
 */
import type { Href } from "expo-router";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { useCards, useCardsSettings } from "@/cards/CardsProvider";
import { cardCollection } from "@/cards/content/cardCollection";
import { MAX_RECITATION_CARDS } from "@/companion/cards/recitationSession";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { openPage } from "@/core/kit/pageNavigation";
import { radius } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { pageHref } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { canBeRecited } from "./recitation";

const texts = cardsStrings.recite;

/**
 * The ids travel as one comma-separated parameter, which RecitationScreen splits again. Ids beyond
 * the limit are dropped from the end.
 */
export function recitationHref(cardIds: readonly string[]): Href {
  return pageHref("/cards-recite", { ids: cardIds.slice(0, MAX_RECITATION_CARDS).join(",") });
}

/** Until the user has tried a recitation, or has said no to it. */
export function RecitationOffer({ cardIds }: { cardIds: readonly string[] }) {
  const { colors } = useTheme();
  const { settings, updateSettings } = useCardsSettings();
  const { byId } = cardCollection(useCards(({ cards }) => cards));
  // Ids without a card fall out here, and so do cards that cannot be recited. Doing this before
  // the link is cut to its limit keeps them from taking places: of a, b and c with b unsuitable,
  // the link carries a,c.
  const recited = cardIds.flatMap((id) => byId.get(id) ?? []).filter(canBeRecited);
  // This return has to stay below the hooks, which React needs to run in the same order on each
  // render.
  if (!isCompanionAvailable() || settings.recitation === "dismissed" || recited.length === 0) return null;
  return (
    <View style={[layout.row, styles.offer, { backgroundColor: colors.primaryContainer }]}>
      <StudyButton
        compact
        look="tonal"
        icon="microphone-outline"
        label={texts.offer}
        onPress={() => openPage(recitationHref(recited.map(({ id }) => id)))}
        style={layout.fill}
      />
      <IconButton
        icon="close"
        size={18}
        accessibilityLabel={texts.offerLater}
        onPress={() => void updateSettings({ recitation: "dismissed" })}
      />
    </View>
  );
}

const styles = StyleSheet.create({ offer: { borderRadius: radius.pill, gap: 0 } });
