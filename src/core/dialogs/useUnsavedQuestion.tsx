import { useState } from "react";
import { Keyboard } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { FreshGlassDialog } from "./freshDialog";

const texts = appStrings.common.unsavedChanges;

/** Its words, also for a dialog that asks within itself. */
export const unsavedQuestion = {
  icon: "pencil-outline",
  title: texts.title,
  description: texts.body,
  label: texts.discard,
  safeLabel: texts.keep,
};

export type UnsavedQuestion = ReturnType<typeof useUnsavedQuestion>;

/**
 * For a dialog in which the user writes. Every way out goes through `leave`, which asks first when something would
 * be lost; `question` stands beside the dialog. A dialog that stays mounted while hidden tells whether it `isOpen`:
 * it may close by itself while the question stands, as after a slow saving.
 */
export function useUnsavedQuestion(hasUnsaved: () => boolean, isOpen = true) {
  const [way, setWay] = useState<{ out: () => void } | null>(null);
  const stay = () => setWay(null);
  if (way && !isOpen) stay();

  function leave(out: () => void): void {
    if (!hasUnsaved()) return out();
    Keyboard.dismiss();
    setWay({ out });
  }

  function discard(): void {
    stay();
    way?.out();
  }

  const { label, safeLabel, ...words } = unsavedQuestion;
  const question = (
    <FreshGlassDialog
      {...words}
      visible={way !== null}
      onDismiss={stay}
      actions={[
        { label: safeLabel, tone: "primary", onPress: stay },
        { label, tone: "danger", onPress: discard },
      ]}
    />
  );
  return { leave, question };
}
