import type { GestureResponderHandlers } from "react-native";

type Answer = (touch: number, isAllowed: boolean) => void;

/** Tells the gestures whether a touch in the content may drag the dialog. */
export function createContentTouches() {
  let isWholeContent = true;
  let canStart = () => true;
  let question: { touch: number; answer: Answer } | null = null;
  let isTouchInside = false;

  /** The gesture asks and the touched area reports, in either order. */
  function settle() {
    if (!question || !(isTouchInside || isWholeContent)) return;
    question.answer(question.touch, canStart());
    question = null;
    isTouchInside = false;
  }

  const handlers: GestureResponderHandlers = {
    onStartShouldSetResponderCapture(event) {
      if (event.nativeEvent.touches.length <= 1) {
        isTouchInside = true;
        settle();
      }
      return false;
    },
  };

  return {
    handlers,
    update(next: { isWholeContent: boolean; canStart: () => boolean }) {
      ({ isWholeContent, canStart } = next);
    },
    ask(touch: number, answer: Answer) {
      question = { touch, answer };
      settle();
    },
    askForList(touch: number, answer: Answer) {
      answer(touch, canStart());
    },
  };
}
