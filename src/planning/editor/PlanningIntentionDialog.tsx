import { useEffect, useRef, useState } from "react";
import { Keyboard, type ScrollView, StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { FingerGuard, useJustChanged } from "@/core/kit/DoubleTapGuard";
import { PlanningDateField } from "@/core/kit/PlanningDateField";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { useHeldBySave } from "@/core/storage/useHeldBySave";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import { IntentionTagPicker } from "@/intentions/tags/IntentionTagPicker";
import type { PlanningIntentionInput } from "@/planning/model/plannedIntention";
import { usePlanning } from "@/planning/PlanningProvider";
import { existingTagId, useTags } from "@/planning/useTags";
import { EditorFooter } from "./EditorFooter";
import { createEditorStore, type EditorPage } from "./editorStore";
import { MainForm } from "./MainForm";
import { ActivityPage, FocusPage, ReminderPage } from "./optionPages";
import { EndPage, RecurrencePage } from "./repeatPages";
import { usePathActivity } from "./usePathActivity";
import { type TagEditing, useTagEditing } from "./useTagEditing";

const texts = appStrings.planning.editor;

interface Props {
  visible: boolean;
  /** Null for a new intention. The values are taken once: give each opening its own key. */
  occurrence: PlanningOccurrence | null;
  /** Where a new intention starts. */
  day: LocalDayKey;
  onSave: (occurrence: PlanningOccurrence | null, draft: PlanningIntentionInput) => Promise<void>;
  onDelete: (occurrence: PlanningOccurrence) => void;
  onDismiss: () => void;
}

/** Adds a planned intention or changes one occurrence: one form, and a page behind each of its rows. */
export function PlanningIntentionDialog({ visible, occurrence, day, onSave, onDelete, onDismiss }: Props) {
  const requestPermission = usePlanning((planning) => planning.requestReminderPermission);
  const [editor] = useState(() => createEditorStore(occurrence, day, requestPermission));
  const { form, page, error, isSaving, isAskingPermission } = useSignal(editor.state);
  const [tags, picker] = useTagEditing();
  const tagsById = useTags([form.categoryId]);
  const categoryId = existingTagId(form.categoryId, tagsById);
  const category = (categoryId && tagsById.get(categoryId)) || null;
  const activity = usePathActivity(occurrence?.linkedPathId ?? null);
  const isStoring = isSaving && !isAskingPermission;
  const isHeld = useHeldBySave(tags.status.saving || isStoring);
  const isOnForm = page === null;

  const { leave, question } = useUnsavedQuestion(() => editor.hasUnsaved() || tags.status.dirty);

  const scroll = useRef<ScrollView>(null);
  useEffect(() => {
    // The message about the weekdays stands under the last of them.
    if (page === "recurrence" && editor.state.get().error === "weekdays") {
      const frame = requestAnimationFrame(() => scroll.current?.scrollToEnd({ animated: false }));
      return () => cancelAnimationFrame(frame);
    }
    scroll.current?.scrollTo({ y: 0, animated: false });
  }, [editor, page]);
  useEffect(() => {
    if (error === "title") scroll.current?.scrollTo({ y: 0 });
  }, [error]);

  const heading = titleOf(page, tags, occurrence);
  // One page's way back lies where the next one saves.
  const isNewPage = useJustChanged(heading);

  /** False on the main form, from where back closes the sheet. */
  function stepBack(): boolean {
    if (tags.editor) tags.cancel();
    else editor.showPage(null);
    return !isOnForm;
  }

  function close(proceed: () => void) {
    if (isHeld) return;
    function out() {
      editor.close();
      Keyboard.dismiss();
      proceed();
    }
    // A slow save goes on, so nothing is lost.
    if (isStoring) out();
    else leave(out);
  }

  function save(withoutReminder: boolean) {
    Keyboard.dismiss();
    editor.change({ categoryId });
    void editor.save((draft) => onSave(occurrence, draft), withoutReminder);
  }

  return (
    <SwipeDismissableDialog
      visible={visible}
      presentation="bottom-sheet"
      enterFromBottom
      maintainHeight
      opaque
      onBackPress={stepBack}
      onDismissRequest={close}
      onDismiss={onDismiss}
      style={styles.sheet}
    >
      {({ contentPanHandlers, dismiss }) => (
        <>
          <View {...contentPanHandlers} style={[styles.header, isOnForm && styles.closable]}>
            <IconButton
              icon={isOnForm ? "close" : "arrow-right"}
              accessibilityLabel={
                isOnForm
                  ? appStrings.common.close
                  : tags.editor
                    ? appStrings.common.back
                    : texts.backToIntention
              }
              disabled={isHeld}
              onPress={isOnForm ? dismiss : stepBack}
              style={styles.headerButton}
            />
            <AppText accessibilityRole="header" variant="titleLarge" numberOfLines={1} style={styles.title}>
              {heading}
            </AppText>
          </View>
          <KeyboardAwareScrollView ref={scroll} bounces={false} onScrollBeginDrag={Keyboard.dismiss}>
            <View style={[styles.page, !isOnForm && styles.hidden]}>
              <MainForm
                editor={editor}
                isNew={!occurrence}
                tagName={category?.name}
                hasPath={Boolean(occurrence?.linkedPathId)}
                activity={activity}
              />
            </View>
            <View style={[styles.page, page !== "tag" && styles.hidden]}>
              <IntentionTagPicker
                ref={picker}
                disabled={isSaving}
                editor={tags.editor}
                onEditorChange={tags.setEditor}
                onEditorStateChange={tags.setStatus}
                onEditorOpen={() => scroll.current?.scrollTo({ y: 0, animated: false })}
                selectedId={categoryId}
                selectedCategory={category}
                onSelect={(chosen) => editor.change({ categoryId: chosen?.id ?? null })}
                onDelete={tags.deleteTag}
              />
            </View>
            <View style={[styles.page, (isOnForm || page === "tag") && styles.hidden]}>
              {page === "date" ? (
                <PlanningDateField
                  value={form.date}
                  allowUnscheduled={!occurrence?.isRecurring}
                  disabled={isSaving}
                  onChange={editor.changeDate}
                />
              ) : null}
              {page === "recurrence" ? <RecurrencePage editor={editor} occurrence={occurrence} /> : null}
              {page === "end" ? <EndPage editor={editor} occurrence={occurrence} /> : null}
              {page === "reminder" ? <ReminderPage editor={editor} /> : null}
              {page === "focus" ? <FocusPage editor={editor} /> : null}
              {page === "activity" && activity ? <ActivityPage activity={activity} /> : null}
            </View>
          </KeyboardAwareScrollView>
          <EditorFooter
            editor={editor}
            occurrence={occurrence}
            tags={tags}
            onSave={save}
            onDelete={(deleted) => {
              Keyboard.dismiss();
              onDelete(deleted);
            }}
          />
          <WylaHelp topic="plan_add_edit_intention" active={isOnForm && !isSaving} />
          {isNewPage ? (
            // Outside the sheet, which moves under the finger when the keyboard leaves.
            <AppPortal>
              <FingerGuard key={heading} />
            </AppPortal>
          ) : null}
          {question}
        </>
      )}
    </SwipeDismissableDialog>
  );
}

function titleOf(
  page: EditorPage | null,
  { editor }: TagEditing,
  occurrence: PlanningOccurrence | null,
): string {
  const { createTitle, deleteTitle, title } = appStrings.intentions.categoryRename;
  if (editor) return editor.confirmingDelete ? deleteTitle : editor.category ? title : createTitle;
  if (page) return page === "activity" ? texts.activity.title : texts.options[page];
  return occurrence ? texts.editTitle : texts.newTitle;
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xxs,
    paddingBottom: space.xxs,
    paddingHorizontal: space.sm,
  },
  // It closes at the left, as every sheet does; the way back is at the right.
  closable: { flexDirection: "row", paddingRight: space.gutter },
  headerButton: { margin: 0 },
  title: { flex: 1 },
  page: { gap: space.sm, paddingHorizontal: space.gutter, paddingVertical: space.xs },
  hidden: { display: "none" },
});
