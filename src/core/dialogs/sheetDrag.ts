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

interface TouchOrigin {
  touch: number;
  x: number;
  y: number;
  /** Whose the movement is, once its direction is clear. */
  owner: "sheet" | "content" | null;
}

/** Drags the dialog down. The movement stays on the animation thread from the finger to the surface. */
export function createSheetDrag(sheet: SheetMotion, { ask, yieldsToScrolling = false }: DragSource) {
  const { offset, isLocked, isDragged, dismiss, restore } = sheet;
  const origin = makeMutable<TouchOrigin>({ touch: 0, x: 0, y: 0, owner: null });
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
      origin.set({ touch, x: finger.absoluteX, y: finger.absoluteY, owner: null });
      if (hasQuestion) scheduleOnRN(question, touch);
    })
    .onTouchesMove((event, manager) => {
      const [finger] = event.allTouches;
      const { touch, x, y, owner } = origin.get();
      if (!finger || owner) return;
      if (isLocked.get()) return manager.fail();
      const dx = finger.absoluteX - x;
      const dy = finger.absoluteY - y;
      if (isDownwardDrag(dx, dy)) {
        const answer = allowed.get();
        if (hasQuestion && answer.touch !== touch) return;
        const isAllowed = !hasQuestion || answer.isAllowed;
        origin.set({ touch, x, y, owner: isAllowed ? "sheet" : "content" });
        if (!isAllowed) return manager.fail();
        isDragged.set(true);
        manager.activate();
      } else if (yieldsToScrolling && isScrollingDrag(dx, dy)) {
        origin.set({ touch, x, y, owner: "content" });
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
    .onFinalize(() => {
      // Several of these watch one touch; only the one that moved the dialog ends the movement.
      if (origin.get().owner === "sheet") isDragged.set(false);
    });
}
