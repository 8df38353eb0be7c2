/*
 * Shows either a list of tags to choose from or an editor for one tag, in the same place,
 * depending on whether the owner passes an editor. Editor and selection belong to the owner; the
 * picker keeps the loaded pages, the saving flag, the error and the hint. The owner's buttons act
 * through the ref, and onEditorStateChange tells the owner what those buttons can offer. Saving
 * and deleting an existing tag go through run, one at a time, and settle the selection before the
 * editor closes.
 */
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from "react";
import { Keyboard, View } from "react-native";
import { mediumImpactFeedback, selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useIntentions } from "@/intentions/IntentionsProvider";
import {
  categoryNameKey,
  getNextUserCategoryColor,
  type IntentionCategory,
  isValidCategoryName,
  normalizeCategoryName,
} from "@/intentions/records/categories";
import { createCategoryPages } from "./categoryPages";
import { TagChooser } from "./TagChooser";
import { hasSeenIntentionTagEditHint, markIntentionTagEditHintSeen } from "./tagEditHint";
import { TagEditorForm, type IntentionTagEditor } from "./TagEditorForm";
import { type IntentionTag, sortIntentionTags } from "./tagOrder";
import { tagRefusal } from "./tagRefusal";

const texts = appStrings.intentions.categoryRename;

/** For the buttons that the owner shows below. */
export interface IntentionTagEditorStatus {
  dirty: boolean;
  saving: boolean;
  /**
   * During the delete question this means that there is a tag to delete, whatever the name field
   * holds. A running operation does not lower it; that is told by saving.
   */
  canSave: boolean;
  /** Saving chooses the tag of that name that exists already. */
  duplicate: boolean;
}

export interface IntentionTagPickerHandle {
  /** Saves the tag, or deletes it where that is being confirmed. */
  save(): void;
  /**
   * Goes back from the delete question to the form, or from the form to the list. Does nothing
   * while an operation runs.
   */
  cancel(): void;
}

interface Props {
  disabled?: boolean;
  /**
   * Null shows the list. An editor whose category is null is making a new tag.
   */
  editor: IntentionTagEditor | null;
  onEditorChange: (editor: IntentionTagEditor | null) => void;
  selectedId: string | null;
  /** The chosen tag as the owner knows it, for one that the list does not hold. */
  selectedCategory: IntentionCategory | null;
  onSelect: (category: IntentionCategory | null) => void;
  /**
   * Only success or rejection counts, not the value. A rejection leaves the editor open with an
   * error.
   */
  onDelete: (id: string) => Promise<unknown>;
  onEditorStateChange: (status: IntentionTagEditorStatus) => void;
  /** Where the editor begins inside the picker. */
  onEditorOpen: (offset: number) => void;
  ref?: Ref<IntentionTagPickerHandle>;
}

/** Chooses the tag of an intention, and makes, changes and deletes tags in the same place. */
export function IntentionTagPicker(props: Props) {
  const { editor, onEditorChange, selectedId, onSelect, onDelete, onEditorStateChange, ref } = props;
  const getCategoryPage = useIntentions((intentions) => intentions.getCategoryPage);
  const createCategory = useIntentions((intentions) => intentions.createCategory);
  const renameCategory = useIntentions((intentions) => intentions.renameCategory);
  const catalogRevision = useIntentions((intentions) => intentions.categoryCatalogRevision);
  // The function is passed as an initialiser, so each mounted picker makes one pages object and
  // keeps it.
  const [pages] = useState(createCategoryPages);
  const { categories, cursor, isLoading, failed } = useSignal(pages.state);
  const [isSaving, setSaving] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [showsHint, hideHint] = useEditHint();
  /** A second touch in the same frame comes before the next drawing. */
  const isBusy = useRef(false);
  /** What ends after the picker is gone must not reach the intention that its owner shows by then. */
  const isGone = useRef(false);
  useEffect(() => {
    // React may clean up an effect and run it again on the same refs, as its strict mode does, so
    // the flag has to be lowered here and not only at its creation.
    isGone.current = false;
    return () => void (isGone.current = true);
  }, []);

  useEffect(() => {
    // Without a cursor this begins at the first page, and a new catalog revision begins it again.
    // saveTag does not touch the list itself.
    void pages.load(getCategoryPage, { includeUsage: true });
    return pages.stop;
  }, [pages, getCategoryPage, catalogRevision]);

  const tags = sortIntentionTags(categories);
  const disabled = (props.disabled ?? false) || isSaving;
  // Looked for only while making a new tag, among the tags loaded so far, and by name key instead
  // of exact spelling. A clash in renaming shows only in the status that renameCategory returns.
  const duplicate =
    editor && !editor.category
      ? (tags.find(({ name }) => categoryNameKey(name) === categoryNameKey(editor.name)) ?? null)
      : null;
  const status = statusOf(editor, isSaving, duplicate !== null);
  // statusOf returns a new object at each drawing, so the effect below depends on the values in it
  // and not on the object.
  const { dirty, canSave } = status;
  useEffect(() => {
    onEditorStateChange({ dirty, canSave, saving: isSaving, duplicate: duplicate !== null });
  }, [dirty, canSave, isSaving, duplicate, editor, onEditorStateChange]);

  function changeEditor(next: IntentionTagEditor | null) {
    // An error speaks of the last attempt, so any change to the editor, typing included, removes
    // it.
    setError(null);
    onEditorChange(next);
  }

  function closeEditor() {
    Keyboard.dismiss();
    changeEditor(null);
  }

  function openEditor(tag: IntentionTag | null) {
    // An open editor is not replaced by another one, which keeps its unsaved input.
    if (disabled || editor) return;
    if (tag) {
      mediumImpactFeedback();
      // Opening a tag for editing is what the hint teaches, so it has done its work.
      hideHint();
    } else {
      selectionFeedback();
    }
    changeEditor({
      category: tag,
      name: tag?.name ?? "",
      color: tag?.color ?? getNextUserCategoryColor(tags.map(({ color }) => color)),
      confirmingDelete: false,
    });
  }

  /** One operation at a time; what it throws is told with the given text. */
  async function run(operation: () => Promise<void>, failure: string) {
    if (isBusy.current) return;
    isBusy.current = true;
    setSaving(true);
    setError(null);
    try {
      await operation();
    } catch {
      setError(failure);
    } finally {
      // Runs after a refusal and after an early return as well; otherwise no further operation
      // could start.
      isBusy.current = false;
      setSaving(false);
    }
  }

  function saveTag({ category, name, color }: IntentionTagEditor) {
    if (!isValidCategoryName(name)) return;
    // Nothing is written in this case. The tag that already has this name is chosen, and the
    // colour picked in the editor is dropped.
    if (duplicate) {
      onSelect(duplicate);
      successFeedback();
      closeEditor();
      return;
    }
    void run(async () => {
      const normalized = normalizeCategoryName(name);
      const result = category
        ? await renameCategory(category.id, normalized, color)
        : await createCategory(normalized, color);
      // The store has already answered by now, so a tag it made remains. Only choosing it and
      // closing the editor are left out.
      if (isGone.current) return;
      if (result.status !== "created" && result.status !== "updated") {
        setError(tagRefusal(result.status));
        return;
      }
      // A new tag is chosen at once. An edited tag is passed on only if it is the chosen one, so
      // that the owner gets its new name and colour; editing another tag must not move the
      // selection.
      if (!category || category.id === selectedId) onSelect(result.category);
      successFeedback();
      closeEditor();
    }, texts.saveFailed);
  }

  function deleteTag({ id }: IntentionCategory) {
    void run(async () => {
      await onDelete(id);
      if (isGone.current) return;
      // The owner has to let go of the tag as well as the list, because withSelected would add it
      // again for as long as it is passed as the chosen one.
      if (id === selectedId) onSelect(null);
      pages.remove(id);
      successFeedback();
      changeEditor(null);
    }, texts.deleteFailed);
  }

  function save() {
    // The form's submit comes here as well as the owner's button, so the conditions are checked
    // here for both.
    if (!editor || disabled) return;
    if (!editor.confirmingDelete) saveTag(editor);
    else if (editor.category) deleteTag(editor.category);
  }

  function cancel() {
    // Asks for a running operation and not for disabled, so an editor can still be left when the
    // owner has disabled the picker.
    if (!editor || isBusy.current) return;
    if (editor.confirmingDelete) changeEditor({ ...editor, confirmingDelete: false });
    else closeEditor();
  }

  // Has no dependency list, so the handle is renewed at each drawing and its methods see the
  // current editor and selection.
  useImperativeHandle(ref, () => ({ save, cancel }));

  return editor ? (
    <View onLayout={({ nativeEvent }) => props.onEditorOpen(nativeEvent.layout.y)}>
      <TagEditorForm
        editor={editor}
        onChange={changeEditor}
        onSubmit={save}
        isDuplicate={duplicate !== null}
        disabled={disabled}
        error={error}
      />
    </View>
  ) : (
    <TagChooser
      tags={withSelected(tags, props.selectedCategory)}
      selectedId={selectedId}
      onSelect={onSelect}
      onEdit={openEditor}
      onAdd={() => openEditor(null)}
      hasMore={cursor !== null}
      isLoading={isLoading}
      hasFailed={failed !== null}
      onLoad={() => void pages.load(getCategoryPage, { cursor, includeUsage: true })}
      showsHint={showsHint}
      disabled={disabled}
    />
  );
}

/**
 * Compares the text as typed. Adding a blank to the end of a stored name makes the editor dirty,
 * while a new tag whose name is only blanks does not. A new colour makes an existing tag dirty,
 * but not a new one.
 */
function statusOf(
  editor: IntentionTagEditor | null,
  saving: boolean,
  duplicate: boolean,
): IntentionTagEditorStatus {
  if (!editor) return { dirty: false, saving, canSave: false, duplicate };
  const { category, name, color, confirmingDelete } = editor;
  return {
    dirty: category ? name !== category.name || color !== category.color : name.trim() !== "",
    saving,
    canSave: confirmingDelete ? category !== null : isValidCategoryName(name),
    duplicate,
  };
}

function withSelected(
  tags: readonly IntentionTag[],
  selected: IntentionCategory | null,
): readonly IntentionTag[] {
  // The page with the chosen tag may not be loaded yet, so the tag is put after the sorted ones.
  // Once the list holds its id, it is no longer added and appears once.
  return selected && !tags.some(({ id }) => id === selected.id) ? [...tags, selected] : tags;
}

/** That a long press edits a tag is said until the user has done it once. */
function useEditHint(): [isShown: boolean, hide: () => void] {
  const [isShown, setShown] = useState(false);
  const isUsed = useRef(false);
  useEffect(() => {
    let isGone = false;
    // A failed read counts as not seen, so in doubt the hint is shown.
    void hasSeenIntentionTagEditHint()
      .catch(() => false)
      .then((isSeen) => {
        // The answer can arrive after the user has already opened a tag by a long press, and must
        // not bring the hint back then.
        if (!isGone && !isUsed.current) setShown(!isSeen);
      });
    return () => {
      isGone = true;
    };
  }, []);
  function hide() {
    isUsed.current = true;
    setShown(false);
    // A failed write is let pass, because the hint is already hidden for as long as this picker is
    // mounted.
    markIntentionTagEditHintSeen().catch(() => undefined);
  }
  return [isShown, hide];
}
