/*
 * Takes a name, creates a room with it and hands the new room to `onCreated`. The keyboard's
 * submit key and the button both lead to `create`, which checks the name, blocks a second request
 * while one is running and shows a failure above the field. The typed name stays after a failure,
 * so the user can try again.
 */
import { useEffect, useRef, useState } from "react";
import { StyleSheet } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { AppButton } from "@/core/kit/AppButton";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { AppText } from "@/core/look/AppText";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { SheetNote, useUnsavedInSheet } from "@/rooms/people/RoomSheet";
import type { NamedRoom } from "@/rooms/service/lakeMode";
import { ROOM_NAME_MAX_LENGTH, ROOM_NAME_MIN_LENGTH } from "./roomName";
import { sheetStyles } from "./sheetStyles";

const texts = focusRoomsStrings.roomsSheet;

export function CreateRoomForm({ onCreated }: { onCreated(room: NamedRoom): void }) {
  const { colors } = useTheme();
  const [name, setName] = useState("");
  const [error, setError] = useState<string | null>(null);
  const [isCreating, setCreating] = useState(false);
  // Spaces alone do not count as unsaved, and neither does a name that is already on its way.
  useUnsavedInSheet(name.trim() !== "" && !isCreating);
  // A ref changes at once, while `isCreating` changes only with the next render. Two submits
  // within one render would both find the state still false and create two rooms.
  const isBusy = useRef(false);
  const isShown = useRef(true);
  useEffect(() => {
    // Set again on mounting, because React's Strict Mode runs the effect, its cleanup and the
    // effect once more in development, and the ref keeps its value throughout.
    isShown.current = true;
    return () => void (isShown.current = false);
  }, []);

  async function create() {
    // The trimmed length counts here, whereas the counter under the field shows the length as
    // typed, so a name padded with spaces can look long enough and still be refused.
    if (name.trim().length < ROOM_NAME_MIN_LENGTH) return setError(texts.nameRequired);
    if (isBusy.current) return;
    isBusy.current = true;
    setCreating(true);
    setError(null);
    // The room's name is taken from the answer and not from the field. A failure is put into words
    // and does not reject, so the lines below run after it too.
    await focusRoomsApi.create({ name: name.trim() }).then(
      // Whoever has left meanwhile finds the room in their list.
      ({ room }) => isShown.current && onCreated({ code: room.code, name: room.name }),
      (failure) => setError(roomFailureMessage(failure)),
    );
    // Released after success and failure alike; otherwise one failed attempt would block every
    // later one.
    isBusy.current = false;
    setCreating(false);
  }

  return (
    <KeyboardRevealGroup style={sheetStyles.form}>
      <SheetNote isError>{error}</SheetNote>
      <SectionLabel style={sheetStyles.label}>{texts.nameLabel}</SectionLabel>
      <TextInput
        aria-label={texts.nameLabel}
        autoFocus
        editable={!isCreating}
        maxLength={ROOM_NAME_MAX_LENGTH}
        mode="outlined"
        onChangeText={(typed) => {
          // Typing clears the last error, since it spoke of the earlier name.
          setName(typed);
          setError(null);
        }}
        onSubmitEditing={() => void create()}
        outlineStyle={sheetStyles.outline}
        placeholder={texts.namePlaceholder}
        render={renderImeSafeInput}
        returnKeyType="done"
        style={sheetStyles.field}
        value={name}
      />
      <AppText
        aria-live="polite"
        style={[styles.counter, { color: colors.onSurfaceVariant }]}
        variant="bodySmall"
      >
        {`${name.length}/${ROOM_NAME_MAX_LENGTH}`}
      </AppText>
      <SheetNote>{texts.silentNote}</SheetNote>
      <AppButton
        contentStyle={sheetStyles.mainButton}
        disabled={isCreating}
        loading={isCreating}
        mode="contained"
        onPress={() => void create()}
      >
        {texts.createAndShare}
      </AppButton>
    </KeyboardRevealGroup>
  );
}

/**
 * The direction is fixed so that the count stays before the maximum in a right-to-left interface.
 */
const styles = StyleSheet.create({ counter: { textAlign: "left", writingDirection: "ltr" } });
