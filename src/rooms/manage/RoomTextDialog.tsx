/*
 * Edits one text of a room in a dialog. What is typed lives here as a draft that starts from the
 * given value at each opening; a tidied form of it decides whether there is a change, whether it
 * may be saved and what is handed to the caller. The dialog does not close itself after saving:
 * the caller does that through the visible flag, so a failed attempt leaves the draft and shows
 * the error.
 */
import { useState } from "react";
import { TextInput } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { space } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { sheetStyles } from "@/rooms/sheets/sheetStyles";
import type { EditorState } from "./EditorSheet";

interface Props extends EditorState {
  visible: boolean;
  title: string;
  description?: string;
  value: string;
  maxLength: number;
  /** Any text without it. */
  accepts?(text: string): boolean;
  isNumber?: boolean;
  /** A few sentences: the field wraps them. */
  isLong?: boolean;
  onSave(text: string): void;
  onDismiss(): void;
}

/** Changes one of a room's texts; what was typed stays when saving fails. */
export function RoomTextDialog({
  value,
  maxLength,
  accepts = () => true,
  isNumber = false,
  isLong = false,
  isSaving,
  error,
  onSave,
  ...dialog
}: Props) {
  const [typed, setTyped] = useState(value);
  // The visibility of the last render, kept to notice the moment of opening.
  const [wasVisible, setWasVisible] = useState(dialog.visible);
  // The draft is set again on opening only. A value that changes while the dialog is open does not
  // overwrite what is being typed, and a draft that was discarded is gone the next time.
  if (dialog.visible !== wasVisible) {
    setWasVisible(dialog.visible);
    if (dialog.visible) setTyped(value);
  }
  // Line breaks, with the blanks around them, become one space, as a long field lets people type
  // them: "Come in \n\n  quietly " is saved as "Come in quietly".
  const text = typed.trim().replace(/\s*\n\s*/g, " ");
  // Compared after tidying, so an added blank at the end does not count as a change.
  const isChanged = text !== value;
  const { leave, question } = useUnsavedQuestion(() => isChanged, dialog.visible);
  // The cancel button and the dialog's own way of closing both pass through here, so neither can
  // skip the question about unsaved text.
  const dismiss = () => leave(dialog.onDismiss);
  const canSave = !isSaving && isChanged && accepts(text);
  // The keyboard's submit key calls this without regard to the disabled button, so the condition
  // is checked here as well.
  const save = () => canSave && onSave(text);
  return (
    <AppPortal>
      <GlassDialog
        {...dialog}
        actions={[
          {
            label: focusRoomsStrings.identity.save,
            tone: "primary",
            disabled: !canSave,
            loading: isSaving,
            onPress: save,
          },
          { label: focusRoomsStrings.room.cancel, tone: "neutral", onPress: dismiss },
        ]}
        onDismiss={dismiss}
      >
        <TextInput
          aria-label={dialog.title}
          autoFocus
          inputMode={isNumber ? "numeric" : undefined}
          maxLength={maxLength}
          mode="outlined"
          multiline={isLong}
          numberOfLines={isLong ? 4 : undefined}
          onChangeText={setTyped}
          onSubmitEditing={save}
          outlineStyle={sheetStyles.outline}
          render={renderImeSafeInput}
          returnKeyType={isLong ? undefined : "done"}
          style={[sheetStyles.field, error !== null && { marginBottom: space.xs }]}
          value={typed}
        />
        <SheetNote isError>{error}</SheetNote>
        {question}
      </GlassDialog>
    </AppPortal>
  );
}
