import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import type { EditorError, EditorStore } from "./editorStore";
import type { TagEditing } from "./useTagEditing";

const texts = appStrings.planning.editor;
const tagTexts = appStrings.intentions.categoryRename;
/** The other errors show beside the value that they are about. */
const MESSAGES: Partial<Record<EditorError, string>> = {
  permission: texts.reminderPermissionDenied,
  settings: texts.reminderSettingsRequired,
  save: texts.saveFailed,
};

interface Props {
  editor: EditorStore;
  occurrence: PlanningOccurrence | null;
  tags: TagEditing;
  onSave: (withoutReminder: boolean) => void;
  onDelete: (occurrence: PlanningOccurrence) => void;
}

export function EditorFooter({ editor, occurrence, tags, onSave, onDelete }: Props) {
  const { colors } = useTheme();
  const { page, error, isSaving } = useSignal(editor.state);
  if (tags.editor) return <TagActions tags={tags} />;
  if (page) {
    return (
      <View style={styles.footer}>
        <AppButton mode="contained" contentStyle={styles.main} onPress={() => editor.showPage(null)}>
          {texts.backToIntention}
        </AppButton>
      </View>
    );
  }
  const message = error && MESSAGES[error];
  return (
    <View style={styles.footer}>
      {message ? (
        <View role="alert" style={[styles.alert, { backgroundColor: `${colors.error}1F` }]}>
          <AppText variant="bodyMedium">{message}</AppText>
          {error === "save" ? null : (
            <AppButton compact style={styles.alertAction} onPress={() => onSave(true)}>
              {texts.saveWithoutReminder}
            </AppButton>
          )}
        </View>
      ) : null}
      <AppButton
        mode="contained"
        contentStyle={styles.main}
        disabled={isSaving}
        loading={isSaving}
        onPress={() => onSave(false)}
      >
        {!occurrence
          ? appStrings.planning.addIntention
          : occurrence.isRecurring
            ? texts.continueToScope
            : texts.save}
      </AppButton>
      {occurrence ? (
        <AppButton
          compact
          textColor={colors.onSurfaceVariant}
          disabled={isSaving}
          onPress={() => onDelete(occurrence)}
        >
          {texts.archive}
        </AppButton>
      ) : null}
    </View>
  );
}

function TagActions({ tags: { editor, status, save, cancel } }: { tags: TagEditing }) {
  const { colors } = useTheme();
  const { saving, canSave, duplicate } = status;
  return editor?.confirmingDelete ? (
    <View style={styles.footer}>
      <AppButton mode="contained" contentStyle={styles.main} disabled={saving} onPress={cancel}>
        {appStrings.intentions.tagPicker.keep}
      </AppButton>
      <AppButton textColor={`${colors.error}D9`} disabled={saving} loading={saving} onPress={save}>
        {tagTexts.delete}
      </AppButton>
    </View>
  ) : (
    <View style={styles.footer}>
      <AppButton
        mode="contained"
        contentStyle={styles.main}
        disabled={saving || !canSave}
        loading={saving}
        onPress={save}
      >
        {duplicate ? texts.tagChooseExisting : editor?.category ? tagTexts.save : tagTexts.create}
      </AppButton>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: space.xxs, paddingHorizontal: space.gutter, paddingTop: space.xs },
  main: { flexDirection: "row-reverse", minHeight: touchTarget },
  alert: { borderRadius: radius.row, marginBottom: space.xxs, padding: space.sm },
  alertAction: { alignSelf: "flex-start" },
});
