/*
 * Edits a room's list of preset intentions in a dialog with one text field per intention. The raw
 * text of the fields lives in typed, and each render derives from it the cleaned list to save,
 * whether that differs from the stored list, and how many fields to show. Saving hands the cleaned
 * list to the owner of the dialog, while cancelling and dismissing go through the guard for
 * unsaved changes.
 */
import { useState } from "react";
import { View } from "react-native";
import { TextInput } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { space } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { PRESET_INTENTION_MAX } from "@/rooms/contract/vocabulary";
import { SheetNote } from "@/rooms/people/RoomSheet";
import { sheetStyles } from "@/rooms/sheets/sheetStyles";
import type { EditorState } from "./EditorSheet";

const { manage: texts, identity, room } = focusRoomsStrings;
/** They stand in one line of the rooms sheet. */
const MAX_LENGTH = 60;

interface Props extends EditorState {
  visible: boolean;
  intentions: readonly string[];
  onSave(intentions: string[]): void;
  onDismiss(): void;
}

/** The intentions that a room's people pick from; the next field appears as the last one is filled. */
export function IntentionsDialog({ visible, intentions, isSaving, error, onSave, onDismiss }: Props) {
  const [typed, setTyped] = useState<readonly string[]>(intentions);
  const [wasVisible, setWasVisible] = useState(visible);
  // Resets the fields during the render in which the dialog opens, so text from an earlier opening
  // that was given up does not come back. While it stays open, new intentions from outside do not
  // overwrite what is being typed.
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) setTyped(intentions);
  }
  // Trims, drops blanks and removes duplicates, keeping the first of equals in its place: "Read ",
  // "", "Read", "Write" becomes "Read", "Write".
  const kept = [...new Set(typed.map((text) => text.trim()).filter(Boolean))];
  // Compares the cleaned list, so added spaces or a repeated entry do not count as a change. A
  // different order does.
  const isChanged = kept.join("\n") !== intentions.join("\n");
  const { leave, question } = useUnsavedQuestion(() => isChanged, visible);
  const dismiss = () => leave(onDismiss);
  // Looks for the last field with text, not the number of filled ones, so a gap in the middle
  // keeps the fields after it. With no text at all, findLastIndex gives -1 and this is 0.
  const filled = typed.findLastIndex((text) => text !== "") + 1;
  // One empty field follows the last filled one, up to the maximum: "a", "", "c" gives filled = 3
  // and four fields, and an empty list gives one.
  const fields = Array.from({ length: Math.min(PRESET_INTENTION_MAX, filled + 1) }, (_, index) => index);
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          {
            label: identity.save,
            tone: "primary",
            disabled: isSaving || !isChanged,
            loading: isSaving,
            onPress: () => onSave(kept),
          },
          { label: room.cancel, tone: "neutral", onPress: dismiss },
        ]}
        description={texts.intentionsHint}
        onDismiss={dismiss}
        title={texts.intentions}
        visible={visible}
      >
        <View style={{ gap: space.xs }}>
          {fields.map((index) => (
            <TextInput
              aria-label={texts.intention(index + 1)}
              dense
              key={index}
              maxLength={MAX_LENGTH}
              mode="outlined"
              onChangeText={(text) =>
                setTyped(fields.map((other) => (other === index ? text : (typed[other] ?? ""))))
              }
              outlineStyle={sheetStyles.outline}
              render={renderImeSafeInput}
              style={sheetStyles.field}
              value={typed[index] ?? ""}
            />
          ))}
          <SheetNote isError>{error}</SheetNote>
          {question}
        </View>
      </GlassDialog>
    </AppPortal>
  );
}
