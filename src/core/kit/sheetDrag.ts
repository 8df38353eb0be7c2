import { Gesture } from "react-native-gesture-handler";
import { makeMutable } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { isDismissingDrag, isDownwardDrag, isScrollingDrag } from "./sheetDragRules";
import type { SheetMotion } from "./sheetMotion";

interface DragSource {
  /**
   * Whether this touch may drag the dialog. The answer comes from the script thread and carries the
   * touch's number, so that a late one never counts for a newer touch.
   */
  ask?: (touch: number, answer: (touch: number, isAllowed: boolean) => void) => void;
  /** A touch that starts upwards or sideways is left to the list to its end. */
  yieldsToScrolling?: boolean;
}

/** Drags the dialog down. The movement stays on the animation thread from the finger to the surface. */
export function createSheetDrag(sheet: SheetMotion, { ask, yieldsToScrolling = false }: DragSource) {
  const { offset, isLocked, isDragged, dismiss, restore } = sheet;
  const origin = makeMutable({ touch: 0, x: 0, y: 0, decided: false });
  const allowed = makeMutable({ touch: 0, isAllowed: false });
  const hasQuestion = ask !== undefined;

  function question(touch: number) {
    ask?.(touch, (answered, isAllowed) => allowed.set({ touch: answered, isAllowed }));
  }

  return Gesture.Pan()
    .manualActivation(true)
    .maxPointers(1)
    .onTouchesDown((event) => {
      const [finger] = event.allTouches;
      if (!finger || event.numberOfTouches > 1) return;
      const touch = origin.get().touch + 1;
      origin.set({ touch, x: finger.absoluteX, y: finger.absoluteY, decided: false });
      if (hasQuestion) scheduleOnRN(question, touch);
    })
    .onTouchesMove((event, manager) => {
      const [finger] = event.allTouches;
      const { touch, x, y, decided } = origin.get();
      if (!finger || decided) return;
      if (isLocked.get()) return manager.fail();
      const dx = finger.absoluteX - x;
      const dy = finger.absoluteY - y;
      if (isDownwardDrag(dx, dy)) {
        const answer = allowed.get();
        if (hasQuestion && answer.touch !== touch) return;
        origin.set({ touch, x, y, decided: true });
        if (hasQuestion && !answer.isAllowed) return manager.fail();
        isDragged.set(true);
        manager.activate();
      } else if (yieldsToScrolling && isScrollingDrag(dx, dy)) {
        origin.set({ touch, x, y, decided: true });
        manager.fail();
      }
    })
    .onUpdate((event) => {
      if (!isLocked.get()) offset.set(Math.max(0, event.absoluteY - origin.get().y));
    })
    .onEnd((event, isComplete) => {
      if (isLocked.get()) return;
      const distance = event.absoluteY - origin.get().y;
      scheduleOnRN(isComplete && isDismissingDrag(distance, event.velocityY / 1000) ? dismiss : restore);
    })
    .onFinalize(() => isDragged.set(false));
}
