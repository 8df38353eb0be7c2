import { type ReactNode, useState } from "react";
import { AppButton } from "@/core/kit/AppButton";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { RoomSheet, SheetFoot, SheetNote, SheetScroll, useUnsavedInSheet } from "@/rooms/people/RoomSheet";
import { sheetStyles } from "@/rooms/sheets/sheetStyles";

/** What every editor of a room's settings is told. */
export interface EditorState {
  isSaving: boolean;
  error: string | null;
}

/** What the owner of an editor hands to it. */
export interface EditorProps extends EditorState {
  visible: boolean;
  onDismiss(): void;
}

interface FormProps<Draft> extends EditorState {
  /** What each opening begins with. */
  begin(now: number): Draft;
  /** What keeps a draft from being saved, in words. */
  faultOf(draft: Draft, now: number): string | null;
  onSave(draft: Draft): void;
  /** The fields of the draft. */
  children(draft: Draft, change: (fields: Partial<Draft>) => void, now: number): ReactNode;
}

/** A sheet that changes a setting of several fields. */
export function EditorSheet<Draft extends object>({
  title,
  visible,
  onDismiss,
  ...form
}: FormProps<Draft> & EditorProps & { title: string }) {
  return (
    <RoomSheet isFramed onDismiss={onDismiss} title={title} visible={visible}>
      <EditorForm {...form} />
    </RoomSheet>
  );
}

function EditorForm<Draft extends object>({
  begin,
  faultOf,
  isSaving,
  error,
  onSave,
  children,
}: FormProps<Draft>) {
  const [now, setNow] = useState(Date.now);
  const [opened] = useState(() => begin(now));
  const [draft, setDraft] = useState(opened);
  useUnsavedInSheet(JSON.stringify(draft) !== JSON.stringify(opened));
  const fault = faultOf(draft, now);

  function save() {
    const savedAt = Date.now();
    // A time to come may have passed since it was chosen.
    if (faultOf(draft, savedAt)) setNow(savedAt);
    else onSave(draft);
  }
  return (
    <>
      <SheetScroll>{children(draft, (fields) => setDraft({ ...draft, ...fields }), now)}</SheetScroll>
      <SheetFoot>
        <SheetNote isError>{fault ?? error}</SheetNote>
        <AppButton
          contentStyle={sheetStyles.mainButton}
          disabled={isSaving || fault !== null}
          loading={isSaving}
          mode="contained"
          onPress={save}
        >
          {focusRoomsStrings.identity.save}
        </AppButton>
      </SheetFoot>
    </>
  );
}
