/*
 * Small chips that each pass a press on to the caller, and the row that holds them. Three of them
 * bring a `ChipRow` of their own. Where a price is shown, the label is worked out inside the
 * store's selector, so it follows the wallet without the caller passing anything.
 */
import type { PropsWithChildren } from "react";
import { StyleSheet, View } from "react-native";
import { Chip } from "@/chat/look/Chip";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { pricedLabel } from "./pricedLabel";

// The offers that lead into the cards mode.

const texts = appStrings.smartWyla;

interface Props {
  onPress: () => void;
}

export function ChipRow({ children }: PropsWithChildren) {
  return <View style={styles.row}>{children}</View>;
}

export function LinkCardsChip({ onPress }: Props) {
  // The selector returns the finished label and not the parts of the price, so the chip has a
  // plain string to draw.
  const label = useSmartWyla((wyla) => pricedLabel(texts.linkCards, { kind: "video", videoId: "" }, wyla));
  return (
    <ChipRow>
      <Chip icon="play-box-outline" label={label} onPress={onPress} />
    </ChipRow>
  );
}

export function ResumeCardsChip({ onPress }: Props) {
  return (
    <ChipRow>
      <Chip icon="cards-outline" label={texts.tools.resumeCards} onPress={onPress} />
    </ChipRow>
  );
}

export function AnotherLessonChip({ onPress }: Props) {
  return (
    <ChipRow>
      <Chip icon="plus" label={texts.tools.anotherLesson} onPress={onPress} />
    </ChipRow>
  );
}

/** It stands in the row of the quick replies. */
export function CardsFromReplyChip({ onPress }: Props) {
  // The cost is named only where the wallet is priced in points; under other pricing the text says
  // that the cards are covered.
  const label = useSmartWyla(({ pricing, points }) =>
    pricing === "points" ? texts.cardsFromReply(points.cardsText) : texts.cardsFromReplyCovered,
  );
  return <Chip icon="cards-outline" label={label} onPress={onPress} />;
}

/**
 * Chips that do not fit wrap onto a new line. Only `columnGap` is set, so the row adds no space
 * between such lines.
 */
const styles = StyleSheet.create({
  row: { columnGap: space.xs, flexDirection: "row-reverse", flexWrap: "wrap" },
});
