/*
 * Shows the form for reporting one answer of the companion and sends it. The user sees the text as
 * it will be sent, picks a reason, and may add a note and the question. Sending moves the status
 * from open to sending, and from there to failed if it doesn't get through. The parent hears each
 * outcome through onResult and is expected to take the sheet away after a success, since there is
 * no sent state here.
 */
import { useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton, TextInput, useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { randomId } from "@/core/hash";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { AppButton } from "@/core/kit/AppButton";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useWindowSize } from "@/platform/view/window";
import {
  isReportCut,
  REPORT_LIMITS,
  REPORT_REASONS,
  type ReportInput,
  reportPayload,
  reportPreview,
  type ReportReason,
  submitContentReport,
} from "./contentReport";

const texts = appStrings.smartWyla.reporting;

interface Props {
  input: ReportInput;
  onDismiss: () => void;
  onResult: (isSent: boolean) => void;
}

/** One report. After the first try its form is locked, so that another try sends the very same. */
export function ReportSheet({ input, onDismiss, onResult }: Props) {
  const { height } = useWindowSize();
  // Made once on the first render and kept for later tries, so a retry carries the same reportId
  // and clientTime instead of looking like a new report.
  const [opening] = useState(() => ({ reportId: randomId(), clientTime: Date.now() }));
  const [reason, setReason] = useState<ReportReason | null>(null);
  const [note, setNote] = useState("");
  // The question stays out of the report until the user switches it on, and is quoted below the
  // switch as soon as it is included.
  const [includeQuestion, setIncludeQuestion] = useState(false);
  const [status, setStatus] = useState<"open" | "sending" | "failed">("open");
  // The same trimming and cutting that reportPayload applies, so the quotations match what goes
  // out. An absent or blank question comes back undefined, which hides its switch.
  const { answer, question } = reportPreview(input);
  // Only a note with more than blanks counts as unsaved work; a chosen reason alone doesn't.
  const unsaved = useUnsavedQuestion(() => note.trim() !== "");
  const isSending = status === "sending";
  // Still true after a failure: the fields stay disabled while the button offers a retry.
  const isLocked = status !== "open";

  async function send() {
    // Needed besides the disabled button: it narrows the reason from null for the payload and
    // stops a second send while one is under way.
    if (!reason || isSending) return;
    setStatus("sending");
    const payload = reportPayload(input, { ...opening, reason, note, includeQuestion });
    // Both outcomes become a boolean, so a failed request doesn't escape as a rejected promise
    // from the press handler.
    const isSent = await submitContentReport(payload).then(
      () => true,
      () => false,
    );
    // After a success the status stays at sending, which keeps the button disabled until the
    // parent removes the sheet.
    if (!isSent) setStatus("failed");
    onResult(isSent);
  }

  // While sending, a request to dismiss is dropped; otherwise the unsaved question decides whether
  // it proceeds. Header and button stand outside the scroll view, so they stay in view when the
  // sheet reaches 86% of the window's height, 688 of 800.
  return (
    <SwipeDismissableDialog
      visible
      opaque
      enterFromBottom
      presentation="bottom-sheet"
      interactionEnabled={!isSending}
      canStartContentDrag={() => false}
      onDismissRequest={(proceed) => void (isSending || unsaved.leave(proceed))}
      onDismiss={onDismiss}
      style={[styles.sheet, { maxHeight: height * 0.86 }]}
    >
      {({ dismiss }) => (
        <>
          <View style={styles.header}>
            <AppText accessibilityRole="header" variant="titleLarge" style={styles.title}>
              {texts.title}
            </AppText>
            <IconButton
              accessibilityLabel={texts.close}
              icon="close"
              disabled={isSending}
              onPress={dismiss}
            />
          </View>
          <KeyboardAwareScrollView style={styles.scroll} contentContainerStyle={styles.content}>
            <SettingsFootnote>{texts.privacy}</SettingsFootnote>
            <SectionLabel>{texts.preview}</SectionLabel>
            <Quotation text={answer} />
            {isReportCut(input) ? <SettingsFootnote>{texts.truncated}</SettingsFootnote> : null}
            <SectionLabel>{texts.reason}</SectionLabel>
            <EditorChoiceGroup>
              {REPORT_REASONS.map((choice) => (
                <EditorChoiceRow
                  key={choice}
                  label={texts.reasons[choice]}
                  selected={choice === reason}
                  disabled={isLocked}
                  onPress={() => setReason(choice)}
                />
              ))}
            </EditorChoiceGroup>
            <TextInput
              multiline
              mode="outlined"
              accessibilityLabel={texts.note}
              placeholder={texts.note}
              maxLength={REPORT_LIMITS.note}
              disabled={isLocked}
              value={note}
              onChangeText={setNote}
              render={renderImeSafeInput}
              outlineStyle={styles.outline}
              contentStyle={styles.note}
            />
            <SettingsGroup>
              {question ? (
                <SettingsRow
                  title={texts.includeQuestion}
                  description={texts.includeQuestionHint}
                  accessory="switch"
                  checked={includeQuestion}
                  disabled={isLocked}
                  onPress={() => setIncludeQuestion(!includeQuestion)}
                />
              ) : null}
            </SettingsGroup>
            {question && includeQuestion ? <Quotation text={question} /> : null}
          </KeyboardAwareScrollView>
          <View style={styles.content}>
            {status === "failed" ? <SettingsFootnote tone="error">{texts.failed}</SettingsFootnote> : null}
            <AppButton
              mode="contained"
              loading={isSending}
              disabled={!reason || isSending}
              contentStyle={styles.button}
              onPress={send}
            >
              {status === "failed" ? texts.retry : texts.submit}
            </AppButton>
          </View>
          {unsaved.question}
        </>
      )}
    </SwipeDismissableDialog>
  );
}

/**
 * Quotes a text in a box that scrolls by itself, inside the form's own scroll view.
 */
function Quotation({ text }: { text: string }) {
  const { colors } = useTheme();
  // A quarter of the window within 96 and 240: a height of 800 gives 200, while 320 would give 80
  // and is raised to 96. Without the limit a long answer would push the reasons far down.
  const maxHeight = clamp(useWindowSize().height / 4, 96, 240);
  return (
    <ScrollView
      nestedScrollEnabled
      style={[styles.outline, styles.scroll, { backgroundColor: colors.surfaceVariant, maxHeight }]}
    >
      <AppText variant="bodyMedium" style={styles.quoted}>
        {text}
      </AppText>
    </ScrollView>
  );
}

/**
 * The scroll style doesn't grow but may shrink, so short content leaves no gap and long content
 * gives way to the header and button.
 */
const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    paddingLeft: space.xs,
    paddingRight: space.gutter,
  },
  title: { flex: 1 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { gap: space.xs, paddingBottom: space.sm, paddingHorizontal: space.gutter, paddingTop: space.xxs },
  outline: { borderRadius: radius.row },
  quoted: { lineHeight: 23, padding: space.sm },
  note: { minHeight: 72, paddingTop: space.sm, textAlign: "right", writingDirection: "rtl" },
  button: { minHeight: touchTarget },
});
