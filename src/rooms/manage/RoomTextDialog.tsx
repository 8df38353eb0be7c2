import { useState } from "react";
import { TextInput } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { space } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { sheetStyles } from "@/rooms/sheets/sheetStyles";

interface Props {
  visible: boolean;
  title: string;
  description?: string;
  value: string;
  minLength?: number;
  maxLength: number;
  /** A few sentences: the field wraps them. */
  isLong?: boolean;
  isSaving: boolean;
  error: string | null;
  onSave(text: string): void;
  onDismiss(): void;
}

/** Changes one of a room's texts; what was typed stays when saving fails. */
export function RoomTextDialog({
  value,
  minLength = 0,
  maxLength,
  isLong = false,
  isSaving,
  error,
  onSave,
  ...dialog
}: Props) {
  const [typed, setTyped] = useState(value);
  const [wasVisible, setWasVisible] = useState(dialog.visible);
  if (dialog.visible !== wasVisible) {
    setWasVisible(dialog.visible);
    if (dialog.visible) setTyped(value);
  }
  const canSave = !isSaving && typed.trim().length >= minLength;
  const save = () => canSave && onSave(typed.trim().replace(/\s*\n\s*/g, " "));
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
          { label: focusRoomsStrings.room.cancel, tone: "neutral", onPress: dialog.onDismiss },
        ]}
      >
        <TextInput
          aria-label={dialog.title}
          autoFocus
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
      </GlassDialog>
    </AppPortal>
  );
}
