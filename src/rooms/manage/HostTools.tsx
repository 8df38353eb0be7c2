import { useState } from "react";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { copyText } from "@/platform/clipboard";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { RoomShareCardDialog, type StoryWish } from "@/rooms/share/RoomShareCardDialog";
import { MembersSheet } from "./MembersSheet";
import { RequestsSheet } from "./RequestsSheet";
import { RoomQrDialog } from "./RoomQrDialog";
import type { ManagedRoom } from "./useManagedRoom";

const { manage: texts, members, lake, invites, room: roomTexts } = focusRoomsStrings;

/** What every host of a room has: its people, and the ways to invite more. */
export function HostTools({ room, refresh, isActing: disabled }: ManagedRoom) {
  const { code, name } = room;
  const shareBaseUrl = useFocusRooms((rooms) => rooms.config?.shareBaseUrl ?? null);
  const [open, setOpen] = useState<"members" | "requests" | "qr" | null>(null);
  const [story, setStory] = useState<StoryWish | null>(null);
  const [copy, setCopy] = useState<{ code: string; isDone: boolean } | null>(null);
  const copied = copy?.code === code ? copy : null;
  const close = () => setOpen(null);
  return (
    <>
      <SettingsGroup label={texts.people}>
        <SettingsRow
          disabled={disabled}
          icon="account-group-outline"
          onPress={() => setOpen("members")}
          title={members.title}
        />
        <SettingsRow
          disabled={disabled}
          icon="account-clock-outline"
          onPress={() => setOpen("requests")}
          title={lake.requestsTitle}
          value={room.requestsCount > 0 ? String(room.requestsCount) : undefined}
        />
      </SettingsGroup>
      <SettingsGroup label={texts.inviting}>
        <SettingsRow
          disabled={disabled}
          icon="share-variant-outline"
          onPress={() => setStory({ kind: "invite", code, name })}
          title={invites.storyTitle}
        />
        <SettingsRow
          disabled={disabled}
          icon="qrcode"
          onPress={() => setOpen("qr")}
          title={roomTexts.qrTitle}
        />
        <SettingsRow
          accessory="none"
          description={copied ? (copied.isDone ? texts.codeCopied : texts.copyFailed) : undefined}
          descriptionTone={copied?.isDone ? "primary" : "error"}
          disabled={disabled}
          icon="content-copy"
          onPress={() => void copyText(code).then((isDone) => setCopy({ code, isDone }))}
          title={texts.copyCode}
          value={code}
        />
        <SettingsRow
          disabled={disabled}
          icon="image-outline"
          onPress={() => setStory({ kind: "harvest-request", code })}
          title={invites.harvestTitle}
        />
      </SettingsGroup>
      <MembersSheet
        code={code}
        myRole={room.role}
        onChanged={refresh}
        onDismiss={close}
        visible={open === "members"}
      />
      <RequestsSheet code={code} onChanged={refresh} onDismiss={close} visible={open === "requests"} />
      <RoomQrDialog code={code} onDismiss={close} shareBaseUrl={shareBaseUrl} visible={open === "qr"} />
      <RoomShareCardDialog card={story} onDismiss={() => setStory(null)} shareBaseUrl={shareBaseUrl} />
    </>
  );
}
