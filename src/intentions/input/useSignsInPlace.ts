import { useState } from "react";
import { keepSigns } from "@/core/look/displayText";

const MARK = "\u200E";
const withoutMarks = (text: string) => text.replaceAll(MARK, "");

/** Shows "C++" the right way round in an Arabic field, by an unseen mark that the field's owner never gets. */
export function useSignsInPlace(value: string, onChangeText: (text: string) => void) {
  const [typed, setTyped] = useState("");
  const shown = withoutMarks(typed) === value ? typed : keepSigns(value);
  return {
    value: shown,
    onChangeText(text: string) {
      const next = placeMarks(shown, text);
      setTyped(next);
      onChangeText(withoutMarks(next));
    },
  };
}

/** Only for typing at the end: setting another text would take the cursor there. */
function placeMarks(before: string, text: string): string {
  if (text.startsWith(before)) return keepSigns(withoutMarks(text));
  // Deleting the mark means the sign before it.
  if (before === text + MARK) return keepSigns(withoutMarks(text).slice(0, -1));
  return text;
}
