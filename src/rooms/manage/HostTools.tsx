/*
 * Lists the tools of a room's host in three groups and holds the state that decides which sheet or
 * dialog is showing. A row sets either the name of a sheet or the wish for a share card, and the
 * elements at the end read that state to become visible. Members and requests report their changes
 * through refresh, while the lock goes through act. Rows whose data or server route is absent are
 * left out, so the list can differ from room to room.
 */
import { useState } from "react";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { copyText } from "@/platform/clipboard";
import { isMissingRoute } from "@/rooms/client/RoomApiError";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import { RoomShareCardDialog, type StoryWish } from "@/rooms/share/RoomShareCardDialog";
import { LockDialog } from "./LockDialog";
import { MembersSheet } from "./MembersSheet";
import { ModerationLogSheet } from "./ModerationLogSheet";
import { RequestsSheet } from "./RequestsSheet";
import { RoomQrDialog } from "./RoomQrDialog";
import type { ManagedRoom } from "./useManagedRoom";
import { WeekSheet } from "./WeekSheet";

const { manage: texts, members, lake, invites, room: roomTexts } = focusRoomsStrings;

/** What every host of a room has: its people, the ways to invite more, and what all have done. */
export function HostTools({ room, nextAt, log, summary, refresh, act, isActing: disabled }: ManagedRoom) {
  const { code, name, locked, schedule } = room;
  // Just a weekly schedule goes onto the invitation card; a room with an interval schedule, or
  // with none, hands over null.
  const daily = schedule?.kind === "weekly" ? schedule : null;
  const shareBaseUrl = useFocusRooms((rooms) => rooms.config?.shareBaseUrl ?? null);
  // One name for six sheets means that opening one closes whichever was open before. The share
  // card is kept apart in story because it needs data, not just a name.
  const [open, setOpen] = useState<"members" | "requests" | "lock" | "log" | "qr" | "week" | null>(null);
  const [story, setStory] = useState<StoryWish | null>(null);
  // Holds the code that was copied together with the outcome, so that the outcome can be matched
  // to the room's present code.
  const [copy, setCopy] = useState<{ code: string; isDone: boolean } | null>(null);
  // Once the room's code changes, the old outcome no longer counts: after copying "A" and a change
  // to "B", copied is null and the row drops its "copied" line, since "B" is not what was copied.
  const copied = copy?.code === code ? copy : null;
  // Starts as true, because a missing lock route shows itself only when a lock request fails; from
  // then on the row stays away for as long as this component is mounted.
  const [canLock, setCanLock] = useState(true);
  const close = () => setOpen(null);
  // Notes a server without the lock route and then throws the same failure again. Swallowing it
  // here would make the failed request look like a success to act.
  function noteFailedLock(failure: unknown): never {
    if (isMissingRoute(failure)) setCanLock(false);
    throw failure;
  }
  // Spread into a sheet to tie it to its name in open; with open at "qr", sheet("qr") is visible
  // and the others are not.
  const sheet = (name: typeof open) => ({ visible: open === name, onDismiss: close });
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
        {canLock ? (
          <SettingsRow
            description={locked ? texts.lock.locked : texts.lock.hint}
            descriptionTone={locked ? "primary" : "neutral"}
            disabled={disabled}
            icon={locked ? "lock-outline" : "lock-clock"}
            onPress={() => setOpen("lock")}
            title={texts.lock.title}
          />
        ) : null}
        {log?.length ? (
          <SettingsRow
            disabled={disabled}
            icon="history"
            onPress={() => setOpen("log")}
            title={texts.log.title}
          />
        ) : null}
      </SettingsGroup>
      <SettingsGroup label={texts.inviting}>
        <SettingsRow
          disabled={disabled}
          icon="share-variant-outline"
          onPress={() => setStory({ kind: "invite", code, name, daily, nextAt })}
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
      </SettingsGroup>
      <SettingsGroup label={texts.results}>
        <SettingsRow
          disabled={disabled}
          icon="image-outline"
          onPress={() => setStory({ kind: "harvest-request", code })}
          title={invites.harvestTitle}
        />
        {summary ? (
          <SettingsRow
            disabled={disabled}
            icon="calendar-week-outline"
            onPress={() => setOpen("week")}
            title={texts.week.title}
          />
        ) : null}
      </SettingsGroup>
      <MembersSheet {...sheet("members")} code={code} myRole={room.role} onChanged={refresh} />
      <RequestsSheet {...sheet("requests")} code={code} onChanged={refresh} />
      <LockDialog
        {...sheet("lock")}
        isLocked={locked}
        onLock={(minutes) => {
          close();
          // The catch sits inside the function given to act, so the row can be hidden first and
          // act still receives the rejection. Minutes of 0 take the same path and open the room
          // again.
          void act(() => focusRoomsApi.lock(code, minutes).catch(noteFailedLock));
        }}
      />
      {log ? <ModerationLogSheet {...sheet("log")} log={log} /> : null}
      {summary ? <WeekSheet {...sheet("week")} summary={summary} /> : null}
      <RoomQrDialog {...sheet("qr")} code={code} shareBaseUrl={shareBaseUrl} />
      <RoomShareCardDialog card={story} onDismiss={() => setStory(null)} shareBaseUrl={shareBaseUrl} />
    </>
  );
}
