/*
 * Lets the user pick, change or clear an exam day, and keeps the choice local until it is
 * submitted. Saving and clearing share one path, in which null stands for no date and useAction
 * supplies the busy and failed states.
 */
import { useState } from "react";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { PlanningDateField } from "@/core/kit/PlanningDateField";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { useToday } from "@/core/time/useToday";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";

const texts = cardsStrings.deck;

interface Props {
  visible: boolean;
  value: string | null;
  onDismiss: () => void;
  onSubmit: (day: string | null) => Promise<void>;
}

function ExamDate({ value, onSubmit, ...dialog }: Props) {
  const today = useToday();
  // Only the starting value is taken from the prop; picking a day does not touch the deck.
  const [day, setDay] = useState(value);
  const { busy, failed, run } = useAction();
  const submit = (chosen: string | null) => () => run(() => onSubmit(chosen));
  // An exam day that has passed disables the main button until a new one is picked, yet it can
  // still be cleared. The clear action depends on the saved value, not on the day being picked.
  return (
    <GlassDialog
      {...dialog}
      closable
      stickyActions
      title={texts.chooseExam}
      description={texts.chooseExamHint}
      actions={[
        {
          label: texts.done,
          tone: "primary",
          disabled: busy || (day !== null && day < today),
          loading: busy,
          onPress: submit(day),
        },
        ...(value ? [{ label: texts.clearExam, onPress: submit(null) }] : []),
      ]}
    >
      <PlanningDateField
        value={day}
        onChange={setDay}
        minDay={today}
        allowUnscheduled={false}
        showShortcuts={false}
        disabled={busy}
      />
      <StudyText tone="error">{failed && cardsStrings.scopes.sheet.failed}</StudyText>
    </GlassDialog>
  );
}

export const ExamDateDialog = freshDialog(ExamDate);
