/*
 * Shows a line of text about the chosen material and, unless it is typed, the job's button below
 * it. Typed material gets no button here, since its button sits in the composer's toolbar.
 */
import { StyleSheet } from "react-native";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { space } from "@/core/look/theme";
import { wylaTools } from "@/core/texts/app/wylaTools";
import { StudyText } from "@/study/kit/StudyText";
import { CardsActionPill, type CardsActionProps } from "./CardsActionPill";
import { isTypedSource } from "./cardsTask";
import { materialWithin } from "./cardsTerms";
import { useShownTask } from "./useShownTask";

/** What the material still lacks; under it, for a photo or a file, the button that starts the job. */
export function CardsMaterialLine(props: CardsActionProps) {
  const task = useShownTask(props.flow);
  const wyla = useSmartWyla();
  if (!task?.source && !task?.recoveryId) return null;
  const isTyped = isTypedSource(task.source);
  // A string is the text of what is lacking; anything else means the material will do.
  const material = materialWithin(task, wyla);
  // An empty clipboard is no refusal, so the hint stays beside it.
  const hasRefusal = task.error !== undefined && task.error !== wylaTools.emptyClipboard;
  // Quiet during recovery, after a refusal, and for typed material until something other than
  // spaces is entered.
  const isQuiet = task.recoveryId || hasRefusal || (isTyped && !task.text.trim());
  return (
    <>
      <StudyText tone="muted" style={styles.line}>
        {!isQuiet && typeof material === "string" && material}
      </StudyText>
      {isTyped ? null : <CardsActionPill {...props} />}
    </>
  );
}

const styles = StyleSheet.create({ line: { fontSize: 13, lineHeight: 20, paddingHorizontal: space.xxs } });
