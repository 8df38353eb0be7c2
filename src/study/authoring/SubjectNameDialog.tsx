/*
 * Asks for a subject's name, and for a new subject also for an optional exam day, then hands both
 * to `onSubmit`. Whether `initialTitle` is empty decides between creating and renaming, which
 * changes the wording, the autofocus and the row that adds a date. The calendar's state holds the
 * chosen day as well, so removing the date closes the calendar and forgets the day in one step.
 * Closing after a successful submit is left to the caller.
 */
import { useState } from "react";
import { View } from "react-native";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { EditorOptionRow } from "@/core/kit/EditorOptionRow";
import { PlanningDateField } from "@/core/kit/PlanningDateField";
import { withTick } from "@/core/kit/withTick";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { useToday } from "@/core/time/useToday";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { SubjectNameField } from "./PlaceChoices";

const texts = cardSubjectsStrings;

interface Props {
  visible: boolean;
  /** Empty for a new subject, which may get its exam day here too. */
  initialTitle?: string;
  /**
   * `examDay` is null for a rename, for a closed calendar and for an open one without a chosen
   * day.
   */
  onSubmit: (title: string, examDay: string | null) => Promise<void>;
  onDismiss: () => void;
}

function SubjectName({ initialTitle = "", onSubmit, ...dialog }: Props) {
  // Serves as the calendar's earliest day, so an exam cannot be set in the past.
  const today = useToday();
  // Takes the title once, on mount; a later `initialTitle` does not overwrite what was typed.
  const [name, setName] = useState(initialTitle);
  /** Null while the calendar is closed. */
  const [exam, setExam] = useState<{ day: string | null } | null>(null);
  const { busy, failed, run } = useAction();
  // Follows the title given at the start, not the field, so clearing the field during a rename
  // does not turn the dialog into one for a new subject.
  const isNew = initialTitle === "";
  // A closed calendar gives null through the optional chain, and `{ day: null }` gives null as
  // well; only a picked day passes through. The name field gets no submit handler here, so the
  // button is the one way in, and its `disabled` keeps blank names out.
  const submit = () => run(() => onSubmit(name.trim(), exam?.day ?? null));
  return (
    <GlassDialog
      {...dialog}
      stickyActions
      title={isNew ? texts.createCustom : texts.rename}
      actions={[
        {
          label: isNew ? texts.createSubject : texts.save,
          tone: "primary",
          disabled: busy || !name.trim(),
          loading: busy,
          onPress: submit,
        },
        { label: texts.cancel, onPress: dialog.onDismiss },
      ]}
    >
      <View style={layout.stack}>
        <SubjectNameField autoFocus={!isNew} value={name} onChangeText={setName} />
        {isNew && !exam ? (
          <EditorOptionRow
            icon="calendar-outline"
            // The row has one line otherwise, which is too short for it on a small phone.
            valueBelow
            label={texts.addDate}
            disabled={busy}
            onPress={withTick(() => setExam({ day: null }))}
          />
        ) : null}
        {exam ? (
          <View>
            <View style={layout.row}>
              <StudyText tone="muted" variant="labelLarge" style={layout.fill}>
                {texts.subjectDate}
              </StudyText>
              <StudyButton
                compact
                look="text"
                label={texts.removeDate}
                disabled={busy}
                onPress={() => setExam(null)}
              />
            </View>
            <PlanningDateField
              value={exam.day}
              onChange={(day) => setExam({ day })}
              minDay={today}
              allowUnscheduled={false}
              showShortcuts={false}
              disabled={busy}
            />
          </View>
        ) : null}
        <StudyText tone="error">{failed && texts.failed}</StudyText>
      </View>
    </GlassDialog>
  );
}

export const SubjectNameDialog = freshDialog(SubjectName);
