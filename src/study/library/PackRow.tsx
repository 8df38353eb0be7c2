/*
 * Draws one pack of the library as a pressable row: cover, title, a line of counts and, for a pack
 * that is already among the decks, a check mark. The row does not look through the decks itself.
 * Its caller passes `added`, which addedPackIds can answer for a whole list from one pass over the
 * decks. A press goes through openPack to the pack's page.
 */
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import type { Deck } from "@/cards/content/types";
import type { PackSummary } from "@/cards/packs/packCatalog";
import { openPage } from "@/core/kit/pageNavigation";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { mixedTitle } from "@/core/texts/direction";
import { pageHref } from "@/study/kit/cardsNavigation";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { PackCover } from "@/study/packs/PackCover";
import { RowEnd } from "@/study/rows/RowEnd";

const texts = cardsStrings.library;
export const PACK_ROW_COVER = 56;

export function openPack({ id }: { id: string }): void {
  openPage(pageHref("/cards-pack", { id }));
}

export function addedPackIds(decks: readonly Deck[]): ReadonlySet<string> {
  // A deck without a pack yields an empty array, which flatMap drops, so no undefined gets into
  // the set. Two decks of one pack leave a single id.
  return new Set(decks.flatMap((deck) => deck.pack?.id ?? []));
}

export function PackRow({ pack, added }: { pack: PackSummary; added: boolean }) {
  // The ripple appends 14 to primary as hex alpha, about 8% opaque, which needs primary to be a
  // six-digit hex colour.
  const { colors } = useTheme();
  const { title, cardCount, chapters } = pack;
  // undefined lifts the line limit, so a long title is not cut at two lines when the text is
  // large.
  const titleLines = useHasLargeText() ? undefined : 2;
  return (
    <TouchableRipple
      role="button"
      aria-label={texts.packLabel(title, cardCount, chapters.length, added)}
      rippleColor={`${colors.primary}14`}
      onPress={withTick(() => openPack(pack))}
    >
      <View style={[layout.row, styles.row]}>
        <PackCover packId={pack.id} title={title} cover={pack.cover} width={PACK_ROW_COVER} />
        <View style={layout.fill}>
          <StudyText variant="titleMedium" numberOfLines={titleLines} textBreakStrategy="balanced">
            {mixedTitle(title)}
          </StudyText>
          <StudyText tone="muted">{texts.packLine(cardCount, chapters.length)}</StudyText>
          {added ? (
            <View style={[layout.row, layout.tight]}>
              <Icon source="check" size={16} color={colors.onSurfaceVariant} />
              <StudyText tone="muted" variant="labelMedium">
                {texts.inYourCards}
              </StudyText>
            </View>
          ) : null}
        </View>
        <RowEnd />
      </View>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  row: { gap: space.sm, paddingHorizontal: space.md, paddingVertical: space.sm },
});
