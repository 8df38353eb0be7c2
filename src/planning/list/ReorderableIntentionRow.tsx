/*
 * Wraps a card in the gesture that lifts and drags it. A long press starts the drag in the shared
 * controller, movement and release are passed on to it, and its signal tells the row whether it is
 * the dragged one or the place where the card would land. The row also reports its height, from
 * which the controller works out that place.
 */
import { useEffect, useEffectEvent } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { Gesture, GestureDetector } from "react-native-gesture-handler";
import { useTheme } from "react-native-paper";
import { radius } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { DRAG_HOLD_MS, IntentionCard, type IntentionCardProps } from "./IntentionCard";
import type { ListDrag } from "./listDrag";

interface Props extends Omit<IntentionCardProps, "onMoveAccessibly"> {
  drag: ListDrag;
  /** Of the row that is being dragged. */
  dragOffset: Animated.Value;
}

export function ReorderableIntentionRow({ drag, dragOffset, ...card }: Props) {
  const { colors } = useTheme();
  const { index, occurrence, dragEnabled } = card;
  const isDragging = useSignal(drag.state, ({ source }) => source === index);
  const isTarget = useSignal(drag.state, ({ source, target }) => target === index && source !== index);

  // Asks the controller at the time of the event instead of using the rendered value. A gesture on
  // a second row, whose start was refused because a drag was under way, must not move or end the
  // first one.
  const isMine = () => drag.state.get().source === index;
  // The callbacks touch ordinary JavaScript state, hence runOnJS. Finalize also comes for a
  // cancelled gesture, with isDropped false, so the drag ends there in either case but reorders
  // only after a real drop.
  const pan = Gesture.Pan()
    .enabled(dragEnabled)
    .activateAfterLongPress(DRAG_HOLD_MS)
    .runOnJS(true)
    .onStart(() => drag.start(index))
    .onUpdate(({ translationY }) => isMine() && drag.move(translationY))
    .onFinalize(({ translationY }, isDropped) => isMine() && drag.finish(translationY, isDropped));
  // A row that goes or changes its place under the finger would hold the page for good.
  const letGo = useEffectEvent((place: number) => drag.state.get().source === place && drag.finish(0, false));
  // The cleanup runs on unmount and when the index changes, with the old index, which is the one
  // the controller still holds as source. It finishes without a drop, so no order is saved.
  useEffect(() => () => void letGo(index), [index]);

  const raised = {
    backgroundColor: colors.surface,
    borderColor: colors.primary,
    transform: [{ translateY: dragOffset }],
  };
  return (
    // Until the card is lifted, a browser may scroll the page under the finger.
    <GestureDetector gesture={pan} touchAction="pan-y">
      <View
        collapsable={false}
        onLayout={({ nativeEvent }) => drag.measure(occurrence, nativeEvent.layout.height)}
        style={isDragging && styles.onTop}
      >
        <Animated.View
          style={[
            styles.row,
            isTarget && { backgroundColor: `${colors.primary}10` },
            isDragging && [styles.shadow, raised],
          ]}
        >
          <IntentionCard {...card} onMoveAccessibly={(delta) => drag.step(index, delta)} />
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

/**
 * The transparent border is there at rest too, so that lifting a card colours it without changing
 * the row's size.
 */
const styles = StyleSheet.create({
  onTop: { zIndex: 1 },
  row: { borderColor: "transparent", borderRadius: radius.card, borderWidth: 1 },
  shadow: { boxShadow: "0 6px 16px rgba(0,0,0,0.18)" },
});
