/*
 * A chip with the count of due cards; `onShown` runs after mounting and again whenever a new
 * function is passed, so callers should keep it stable.
 */
import { useEffect } from "react";
import { Chip } from "@/chat/look/Chip";
import { appStrings } from "@/core/texts/appStrings";

interface Props {
  count: number;
  onShown: () => void;
  onPress: () => void;
}

export function DueCardsChip({ count, onShown, onPress }: Props) {
  useEffect(() => void onShown(), [onShown]);
  return <Chip icon="cards-outline" label={appStrings.smartWyla.cardsDue(count)} onPress={onPress} />;
}
