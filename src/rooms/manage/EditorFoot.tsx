import { AppButton } from "@/core/kit/AppButton";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { SheetFoot, SheetNote } from "@/rooms/people/RoomSheet";
import { sheetStyles } from "@/rooms/sheets/sheetStyles";

/** What every editor of a room's settings is told. */
export interface EditorState {
  isSaving: boolean;
  error: string | null;
}

/** The end of a sheet that changes a setting: why it cannot be saved, and the button. */
export function EditorFoot({
  isSaving,
  error,
  fault = null,
  onSave,
}: EditorState & { fault?: string | null; onSave(): void }) {
  return (
    <SheetFoot>
      <SheetNote isError>{fault ?? error}</SheetNote>
      <AppButton
        contentStyle={sheetStyles.mainButton}
        disabled={isSaving || fault !== null}
        loading={isSaving}
        mode="contained"
        onPress={onSave}
      >
        {focusRoomsStrings.identity.save}
      </AppButton>
    </SheetFoot>
  );
}
