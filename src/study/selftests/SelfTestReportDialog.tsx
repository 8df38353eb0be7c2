/*
 * Collects a reason and an optional note about one question of a test and sends them as a report.
 * The reason unlocks the send button, the sending goes through an action that supplies the busy
 * and failed states, and the caller hears of it once the report has gone out. Closing the dialog
 * passes through a check for an unsaved note.
 */
import { useState } from "react";
import { View } from "react-native";
import {
  QUESTION_REPORT_NOTE_LIMIT,
  QUESTION_REPORT_REASONS,
  type QuestionReport,
  reportSelfTestQuestion,
} from "@/cards/selftests/selfTestClient";
import { freshDialog } from "@/core/dialogs/freshDialog";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { withTick } from "@/core/kit/withTick";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { useAction } from "@/study/kit/useAction";
import { CardTextField } from "@/study/text/CardTextField";

const texts = selfTestStrings.run;

interface Props {
  visible: boolean;
  testId: string;
  revision: string;
  /**
   * May be null while no question is chosen; sending then does nothing.
   */
  questionId: string | null;
  onDismiss: () => void;
  onSent: () => void;
}

function Report({ visible, testId, revision, questionId, onDismiss, onSent }: Props) {
  const [reason, setReason] = useState<QuestionReport["reason"] | null>(null);
  const [note, setNote] = useState("");
  const { busy, failed, run } = useAction();
  // Only a written note counts as unsaved. A chosen reason alone, or a note of nothing but spaces,
  // doesn't hold the dialog back.
  const { leave, question } = useUnsavedQuestion(() => note.trim() !== "");

  // The caller's onSent is chained to the request, so it runs only after success. If the request
  // is rejected it is skipped, and the reason and note stay in state for another try.
  function send() {
    if (reason && questionId)
      run(() =>
        reportSelfTestQuestion(testId, { question: questionId, revision, reason, note }).then(onSent),
      );
  }

  // The button is disabled without a reason, and the same condition in the send function lets the
  // compiler treat the reason as present. The question about the unsaved note is rendered inside
  // this dialog, as its last child.
  return (
    <GlassDialog
      visible={visible}
      onDismiss={() => leave(onDismiss)}
      closable
      stickyActions
      icon="alert-circle-outline"
      title={texts.reportTitle}
      stickyFooter={failed && <StudyText tone="error">{texts.reportFailed}</StudyText>}
      actions={[
        { label: texts.reportSend, tone: "primary", disabled: !reason, loading: busy, onPress: send },
      ]}
    >
      <View style={layout.stack}>
        <EditorChoiceGroup>
          {QUESTION_REPORT_REASONS.map((choice) => (
            <EditorChoiceRow
              key={choice}
              label={texts.reasons[choice]}
              selected={choice === reason}
              onPress={withTick(() => setReason(choice))}
            />
          ))}
        </EditorChoiceGroup>
        <CardTextField
          multiline
          label={texts.reportNote}
          maxLength={QUESTION_REPORT_NOTE_LIMIT}
          value={note}
          onChangeText={setNote}
        />
      </View>
      {question}
    </GlassDialog>
  );
}

/** Tells the makers of a test about a faulty question. */
export const SelfTestReportDialog = freshDialog(Report);
