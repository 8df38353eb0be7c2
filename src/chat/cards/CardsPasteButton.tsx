/*
 * An icon button that hands the tap to `flow.paste` and is disabled for as long as `isLocked`
 * holds for the flow's state, so no paste starts here then.
 */
import { IconButton } from "react-native-paper";
import { useSignal } from "@/core/state/signal";
import { wylaTools } from "@/core/texts/app/wylaTools";
import { layout } from "@/study/kit/layout";
import type { CardsFlow } from "./cardsFlow";
import { isLocked } from "./cardsTask";

export function CardsPasteButton({ flow }: { flow: CardsFlow }) {
  return (
    <IconButton
      icon="content-paste"
      size={20}
      accessibilityLabel={wylaTools.paste}
      disabled={useSignal(flow.state, isLocked)}
      onPress={() => void flow.paste()}
      style={layout.bare}
    />
  );
}
