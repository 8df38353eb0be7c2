import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { RoomChanges } from "@/rooms/client/focusRoomsApi";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { ANNOUNCEMENT_MAX } from "@/rooms/contract/vocabulary";
import { ROOM_NAME_MAX_LENGTH, ROOM_NAME_MIN_LENGTH } from "@/rooms/sheets/roomName";
import { RoomTextDialog } from "./RoomTextDialog";
import type { ManagedRoom } from "./useManagedRoom";

const { manage: texts, roomsSheet, lake } = focusRoomsStrings;

/** What only a room's owner may change. */
export function OwnerSettings({ room, act, isActing, message }: ManagedRoom) {
  const { code } = room;
  const [open, setOpen] = useState<"name" | "word" | "rotate" | "archive" | "restore" | null>(null);
  const close = () => setOpen(null);
  const update = (changes: RoomChanges) =>
    void act(() => focusRoomsApi.update(code, changes)).then((isMade) => isMade && close());
  const editor = { error: message, isSaving: isActing, onDismiss: close };
  const operations = {
    rotate: () => focusRoomsApi.rotate(code),
    archive: () => focusRoomsApi.archive(code).then(() => focusRoomsApi.get(code)),
    restore: () => focusRoomsApi.restore(code),
  };
  const question = (kind: keyof typeof operations) => (
    <GlassDialog
      actions={[
        {
          label: texts[kind].confirm,
          tone: kind === "archive" ? "danger" : "primary",
          onPress() {
            close();
            void act(operations[kind]);
          },
        },
        { label: focusRoomsStrings.room.cancel, tone: "neutral", onPress: close },
      ]}
      description={texts[kind].description}
      onDismiss={close}
      title={texts[kind].title}
      visible={open === kind}
    />
  );

  return (
    <>
      {room.archived ? (
        <SettingsGroup>
          <SettingsRow
            disabled={isActing}
            icon="archive-arrow-up-outline"
            onPress={() => setOpen("restore")}
            title={texts.restore.title}
          />
        </SettingsGroup>
      ) : (
        <>
          <SettingsGroup label={texts.settings}>
            <SettingsRow
              description={room.name}
              disabled={isActing}
              icon="pencil-outline"
              onPress={() => setOpen("name")}
              title={roomsSheet.nameLabel}
            />
            <SettingsRow
              description={room.announcement || texts.wordHint}
              disabled={isActing}
              icon="format-quote-close"
              onPress={() => setOpen("word")}
              title={lake.hostWord}
            />
            <SettingsRow
              accessory="switch"
              checked={room.access === "approval"}
              description={texts.approvalHint}
              disabled={isActing}
              icon="shield-account-outline"
              onPress={() => update({ access: room.access === "approval" ? "open" : "approval" })}
              title={texts.approval}
            />
          </SettingsGroup>
          <SettingsGroup>
            <SettingsRow
              disabled={isActing}
              icon="key-change"
              onPress={() => setOpen("rotate")}
              title={texts.rotate.title}
            />
            <SettingsRow
              disabled={isActing}
              icon="archive-outline"
              onPress={() => setOpen("archive")}
              title={texts.archive.title}
              tone="error"
            />
          </SettingsGroup>
        </>
      )}
      <RoomTextDialog
        {...editor}
        maxLength={ROOM_NAME_MAX_LENGTH}
        minLength={ROOM_NAME_MIN_LENGTH}
        onSave={(name) => update({ name })}
        title={roomsSheet.nameLabel}
        value={room.name}
        visible={open === "name"}
      />
      <RoomTextDialog
        {...editor}
        description={texts.wordHint}
        isLong
        maxLength={ANNOUNCEMENT_MAX}
        onSave={(word) => update({ announcement: word || null })}
        title={lake.hostWord}
        value={room.announcement ?? ""}
        visible={open === "word"}
      />
      <AppPortal>
        {question("rotate")}
        {question("archive")}
        {question("restore")}
      </AppPortal>
    </>
  );
}
