import { View } from "react-native";
import { ActionPill } from "@/chat/look/ActionPill";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { layout } from "@/study/kit/layout";
import type { CardsFlow } from "./cardsFlow";
import { isTypedSource } from "./cardsTask";
import { materialWithin } from "./cardsTerms";
import { pricedLabel } from "./pricedLabel";
import { useShownTask } from "./useShownTask";

const texts = appStrings.smartWyla;

export interface CardsActionProps {
  flow: CardsFlow;
  /** For a reason outside the task. */
  disabled: boolean;
  onSubmitted: () => void;
}

/** Starts the job: from the composer's toolbar for typed material, otherwise from a line of its own. */
export function CardsActionPill({ flow, disabled, onSubmitted }: CardsActionProps) {
  const task = useShownTask(flow);
  const busy = useSignal(flow.state, (state) => state.busy);
  const wyla = useSmartWyla();
  if (!task?.source && !task?.recoveryId) return null;
  const material = materialWithin(task, wyla);
  const isReady = typeof material !== "string";
  const { cardsLabel } = texts.attachIntents;
  // The price was agreed to before the work began, and the spinner needs its room.
  const readyLabel = isReady && busy !== "working" ? pricedLabel(cardsLabel, material, wyla) : cardsLabel;
  const isTyped = isTypedSource(task.source);
  return (
    <View style={isTyped && layout.fill}>
      <ActionPill
        label={task.recoveryId ? texts.tools.checkResult : isReady ? readyLabel : texts.tools.prepareCards}
        disabled={disabled || busy !== null || (!isReady && !task.recoveryId)}
        loading={busy === "working"}
        wide={!isTyped}
        onPress={() => {
          void flow.submit();
          onSubmitted();
        }}
      />
    </View>
  );
}
