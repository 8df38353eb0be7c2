/*
 * Lists the rooms the user can go to and starts what a press asks for. `useRoomLists` brings the
 * official, own and found rooms; each render merges them with the room on the lake, so that a room
 * appears under one heading only. A press on an open room looks it up and passes the result to the
 * parent, and a share ends in a notice. Both report through the foot below the list.
 */
import { type ReactNode, useEffect, useRef, useState } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { CalmLoadingState } from "@/core/waiting/CalmLoadingState";
import type { LakeRoom } from "@/rooms/contract/lake";
import { roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { isHost } from "@/rooms/people/personWords";
import { SheetFoot, SheetNote, SheetScroll } from "@/rooms/people/RoomSheet";
import { TonalButton } from "@/rooms/people/TonalButton";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";
import type { NamedRoom } from "@/rooms/service/lakeMode";
import { AppealOffer } from "@/rooms/share/AppealOffer";
import { shareLiveRoom, shareRoom } from "@/rooms/share/shareRoomText";
import { FoundRooms } from "./FoundRooms";
import { resolveRoomEntry } from "./resolveRoomEntry";
import { CheckMark, RoomChoiceRow } from "./RoomChoiceRow";
import { type ListedRoom, useRoomLists } from "./useRoomLists";

const texts = focusRoomsStrings.roomsSheet;

export interface RoomListWishes {
  /** The room that the lake shows now. */
  currentRoom: LakeRoom | null;
  /** How many others focus there while the user does; null while the user does not. */
  focusingWith: number | null;
  /**
   * An index into the current room's preset intentions, null for none. Pressing the chosen preset
   * again reports null.
   */
  presetChoice: number | null;
  onChoosePreset(index: number | null): void;
  onOpenHostOptions(code: string): void;
}

interface Props extends RoomListWishes {
  notice: string | null;
  /** The sheet is on its way out. */
  isCancelled: boolean;
  /**
   * Receives the room as looked up on the press, not the listed one, which may be older.
   */
  onChoose(room: NamedRoom): void;
  onOpenPage(page: "create" | "code"): void;
  /** The end of the list. */
  children: ReactNode;
}

export function RoomList(props: Props) {
  const { currentRoom, focusingWith, presetChoice, isCancelled, onOpenHostOptions } = props;
  const { colors } = useTheme();
  const { hasIdentity, lakeRoom, config } = useFocusRooms();
  // Entering a room may make an identity; the list need not load again for that.
  const [isKnown, setKnown] = useState(hasIdentity);
  // Setting `isKnown` asks for the lists anew. Until they arrive it differs from `lists.isKnown`,
  // which is how the found rooms show that they are loading.
  const [lists, reload] = useRoomLists(isKnown);
  // The parent's notice is just the first value; choosing a room clears it and sharing replaces
  // it.
  const [notice, setNotice] = useState(props.notice);
  const [error, setError] = useState<string | null>(null);
  // The code of the last room pressed, kept so that an appeal offered beside the error refers to
  // that room.
  const [tried, setTried] = useState<string | null>(null);
  const [disabled, setDisabled] = useState(false);
  // Doubles as the lock: it is set while a lookup runs and null otherwise. Unlike `disabled`, it
  // changes before the next render.
  const choice = useRef<AbortController | null>(null);
  const isSharing = useRef(false);
  // The cleanup runs when `isCancelled` changes and at unmount. It reads the ref at that time, so
  // it aborts the lookup running then.
  useEffect(() => () => choice.current?.abort(), [isCancelled]);

  async function choose({ code, archived }: ListedRoom) {
    // An archived room cannot be entered, so its row leads to the host options without any lookup.
    if (archived) return onOpenHostOptions(code);
    if (choice.current) return;
    const { signal } = (choice.current = new AbortController());
    setTried(code);
    setDisabled(true);
    setError(null);
    setNotice(null);
    // After an abort neither the room nor the failure is reported, so a sheet on its way out
    // enters nothing. The lock and the rows are released in either case.
    await resolveRoomEntry(code, signal).then(
      (room) => signal.aborted || props.onChoose(room),
      (failure) => signal.aborted || setError(roomFailureMessage(failure)),
    );
    choice.current = null;
    setDisabled(false);
  }
  async function share(room: NamedRoom) {
    // Further presses are ignored while a share is still open.
    if (isSharing.current) return;
    isSharing.current = true;
    selectionFeedback();
    setError(null);
    const shareBase = config?.shareBaseUrl ?? null;
    // Zero counts as inside: the user may be focusing there alone. Null, or a room other than the
    // one on the lake, gets the ordinary invitation.
    const isInside = focusingWith !== null && room.code === lakeRoom?.code;
    setNotice(await (isInside ? shareLiveRoom(room, shareBase, focusingWith) : shareRoom(room, shareBase)));
    isSharing.current = false;
  }
  const ticking = (act: () => void) => () => {
    selectionFeedback();
    act();
  };

  // All hooks stand above this return, and a new one must too, or their order would change once
  // the lists arrive.
  if (!lists)
    return (
      <CalmLoadingState
        color={colors.primary}
        message={focusRoomsStrings.loading}
        style={styles.loading}
        textColor={colors.onSurfaceVariant}
      />
    );
  // A list that failed to load is treated as empty from here on; the notes and the retry button
  // below still tell the difference.
  const official = lists.official ?? [];
  const has = (rooms: ListedRoom[], code: string) => rooms.some((room) => room.code === code);
  // A room that is both official and the user's own is listed as official.
  const listed = (lists.own ?? []).filter((room) => !has(official, room.code));
  const open = listed.filter((room) => !room.archived);
  // The room on display may differ from the one on the lake; its live count, role and presets are
  // used only when the codes match.
  const shown = currentRoom?.code === lakeRoom?.code ? currentRoom : null;
  const isUnlisted = lakeRoom && !has(official, lakeRoom.code) && !has(listed, lakeRoom.code);
  // With A official, the user's own being A, B, C (closed, owned) and D (closed, joined), and the
  // lake showing E, this gives E, B, C.
  const own = [
    ...(isUnlisted ? [{ ...lakeRoom, lakeCount: shown?.liveCount ?? null }] : []),
    ...open,
    // Its owner has no other way to a closed room, to open it again.
    ...listed.filter((room) => room.archived && room.role === "owner"),
  ];
  // Leaves out rooms that ban the user and those already listed above. Without found rooms it
  // stays empty-handed, and the whole section is omitted.
  const found = lists.found?.filter(
    ({ code, role: mine }) => mine !== "banned" && !has([...official, ...own], code),
  );
  // The displayed room's role comes first; the list's is the fallback while that room is not
  // there.
  const role = shown?.role ?? open.find((room) => room.code === lakeRoom?.code)?.role;
  // Also handed to `FoundRooms`, so that found rooms react to presses just like the others.
  const row = (room: ListedRoom) => ({
    disabled,
    onPress: () => void choose(room),
    onShare: () => void share(room),
    room,
    selected: room.code === lakeRoom?.code,
  });
  const rows = (rooms: ListedRoom[], icon: string) =>
    rooms.map((room) => <RoomChoiceRow {...row(room)} icon={icon} key={room.code} />);

  return (
    <>
      <SheetScroll>
        <SheetNote isError>{lists.own ? null : texts.loadFailed}</SheetNote>
        <SheetNote>{texts.alwaysOpen}</SheetNote>
        <SheetNote isError>{lists.official ? null : texts.officialLoadFailed}</SheetNote>
        {lists.official && lists.own ? null : (
          <TonalButton disabled={disabled} onPress={reload}>
            {focusRoomsStrings.retry}
          </TonalButton>
        )}
        <SettingsGroup label={texts.officialRooms}>{rows(official, "door-open")}</SettingsGroup>
        <SettingsGroup footer={lists.own && own.length === 0 ? texts.empty : null} label={texts.myRooms}>
          {rows(own, "account-group-outline")}
          <SettingsRow
            disabled={disabled}
            icon="plus"
            onPress={ticking(() => props.onOpenPage("create"))}
            title={texts.newRoom}
          />
          <SettingsRow
            disabled={disabled}
            icon="key-variant"
            onPress={ticking(() => props.onOpenPage("code"))}
            title={texts.haveCode}
          />
        </SettingsGroup>
        {found ? (
          <FoundRooms
            isComplete={lists.isKnown}
            isLoading={isKnown !== lists.isKnown}
            onExplore={() => setKnown(true)}
            rooms={found}
            rowOf={row}
          />
        ) : null}
        {lakeRoom && isHost(role) ? (
          <SettingsGroup>
            <SettingsRow
              icon="tune-variant"
              onPress={ticking(() => onOpenHostOptions(lakeRoom.code))}
              title={texts.hostOptions}
            />
          </SettingsGroup>
        ) : null}
        <SettingsGroup footer={shown?.big ? texts.pickIntentionHint : null} label={texts.pickIntention}>
          {shown?.presetIntentions.map((preset, index) => (
            <SettingsRow
              accessory="none"
              key={preset}
              onPress={ticking(() => props.onChoosePreset(index === presetChoice ? null : index))}
              title={preset}
              trailing={index === presetChoice ? <CheckMark /> : undefined}
            />
          ))}
        </SettingsGroup>
        {props.children}
      </SheetScroll>
      {error || notice ? <Answer code={tried} error={error} notice={notice} /> : null}
    </>
  );
}

/** What came of the last press. Below the list it is always in sight, and moves no row under the finger. */
function Answer({
  code,
  error,
  notice,
}: {
  /**
   * Null until a room has been pressed, for a notice can come from a share or from the parent.
   */
  code: string | null;
  error: string | null;
  notice: string | null;
}) {
  const { colors } = useTheme();
  return (
    <SheetFoot>
      <SheetNote isError>{error}</SheetNote>
      <AppealOffer code={code} message={error} />
      {notice ? (
        <AppText aria-live="polite" style={{ color: colors.primary }} variant="bodyMedium">
          {notice}
        </AppText>
      ) : null}
    </SheetFoot>
  );
}

const styles = StyleSheet.create({
  loading: { marginTop: 120 },
});
