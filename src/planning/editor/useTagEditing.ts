import { useRef, useState } from "react";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type {
  IntentionTagEditorStatus,
  IntentionTagPickerHandle,
} from "@/intentions/tags/IntentionTagPicker";
import type { IntentionTagEditor } from "@/intentions/tags/TagEditorForm";
import { usePlanning } from "@/planning/PlanningProvider";

const IDLE: IntentionTagEditorStatus = { dirty: false, saving: false, canSave: false, duplicate: false };

export type TagEditing = ReturnType<typeof useTagEditing>[0];

/** The tag that is being written or deleted in the picker; the sheet's own buttons act on it. */
export function useTagEditing() {
  const deleteCategory = useIntentions((intentions) => intentions.deleteCategory);
  const clearReferences = usePlanning((planning) => planning.clearCategoryReferences);
  const picker = useRef<IntentionTagPickerHandle>(null);
  const [editor, setEditor] = useState<IntentionTagEditor | null>(null);
  const [status, setStatus] = useState(IDLE);

  async function deleteTag(id: string) {
    const { status: outcome } = await deleteCategory(id);
    if (outcome === "protected") throw new Error("This tag cannot be deleted");
    // The tag is gone either way, and an id without a tag counts as none.
    await clearReferences(id).catch(() => undefined);
  }

  const editing = {
    editor,
    status,
    setEditor,
    setStatus,
    deleteTag,
    save: () => picker.current?.save(),
    cancel: () => picker.current?.cancel(),
  };
  return [editing, picker] as const;
}
