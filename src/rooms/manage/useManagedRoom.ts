import { useEffect, useEffectEvent, useRef, useState } from "react";
import { createLatest } from "@/core/async/latest";
import { onAppReturn } from "@/core/state/onAppReturn";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { RoomChanges } from "@/rooms/client/focusRoomsApi";
import { RoomApiError } from "@/rooms/client/RoomApiError";
import { focusRoomsApi, presenceApi } from "@/rooms/client/roomsClient";
import type { LakeRoom } from "@/rooms/contract/lake";
import type { ModerationLog } from "@/rooms/contract/members";
import type { RoomView, WeeklySummary } from "@/rooms/contract/roomView";
import { roomErrorMessage, roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { isHost } from "@/rooms/people/personWords";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";

const { manage } = focusRoomsStrings;

/** What hosts read besides the room itself. Whatever the service does not offer stays null, and does not show. */
interface HostReadings {
  lake: LakeRoom | null;
  log: ModerationLog | null;
  summary: WeeklySummary | null;
  /** Why the lake could not be read, which every service offers. */
  lakeFailure: string | null;
}

const NOTHING: HostReadings = { lake: null, log: null, summary: null, lakeFailure: null };

async function readForHosts({ room }: RoomView, before: HostReadings): Promise<HostReadings> {
  const { code, role, archived } = room;
  if (!isHost(role) || archived) return NOTHING;
  const [lake, log, summary] = await Promise.all([
    presenceApi.lake({ mode: "room", room: code }).then(
      (view) => ({ lake: view.room, lakeFailure: null }),
      (failure) => ({ lake: before.lake, lakeFailure: roomFailureMessage(failure) }),
    ),
    focusRoomsApi.moderationLog(code).catch(() => before.log),
    focusRoomsApi.summary(code).catch(() => before.summary),
  ]);
  return { ...lake, log, summary };
}

/** Of a change, "invalid" does not speak of a typed room code. */
function changeFailureMessage(failure: unknown): string {
  const isRefused = failure instanceof RoomApiError && failure.code === "invalid";
  return isRefused ? roomErrorMessage("unknown") : roomFailureMessage(failure);
}

/** The settings that only the lake tells. */
function lakeSettings({ lake }: HostReadings): string | null {
  return lake && JSON.stringify([lake.closingLine, lake.goal?.hours, lake.lightColor, lake.presetIntentions]);
}

/** One room for its host, and the one change to it that may run at a time. */
export function useManagedRoom(firstCode: string | null) {
  const { lakeRoom, enterRoom, forgetRoom } = useFocusRooms();
  const [view, setView] = useState<RoomView | null>(null);
  const [readings, setReadings] = useState(NOTHING);
  const [message, setMessage] = useState(firstCode ? null : roomErrorMessage("invalid"));
  const [isActing, setActing] = useState(false);
  const isBusy = useRef(false);
  const [begin] = useState(createLatest);
  const code = view?.room.code ?? firstCode;

  /** Everything appears together: a row must not slip under the finger. */
  function show(asked: Promise<RoomView>): Promise<HostReadings> {
    const isLatest = begin();
    return asked.then(async (now) => {
      const read = await readForHosts(now, readings);
      if (!isLatest()) return read;
      setView(now);
      setReadings(read);
      const { room } = now;
      if (lakeRoom?.code !== code) return read;
      if (room.archived) forgetRoom(room.code);
      // Under the old code the host would be thrown out of their own room.
      else if (room.code !== code || room.name !== lakeRoom.name) enterRoom(room);
      return read;
    });
  }

  function load() {
    if (!code) return;
    show(focusRoomsApi.getManaged(code)).then(
      ({ lakeFailure }) => lakeFailure && setMessage(lakeFailure),
      (failure) => {
        // Whoever the service does not know is no host.
        const isUnknown = failure instanceof RoomApiError && failure.code === "identity";
        setMessage(isUnknown ? manage.hostsOnly : roomFailureMessage(failure));
      },
    );
  }
  const loadFirst = useEffectEvent(load);
  useEffect(() => loadFirst(), []);
  /** The lock may have ended meanwhile, and others may have come. What was read stands while nothing newer can be. */
  const readAgain = useEffectEvent(() => {
    if (!code || isBusy.current) return;
    show(focusRoomsApi.getManaged(code)).then(
      // Until now the message told why there was no room.
      ({ lakeFailure }) => view ?? setMessage(lakeFailure),
      () => undefined,
    );
  });
  useEffect(() => onAppReturn(() => readAgain()), []);

  /** True when the change was made. */
  async function act(
    operation: () => Promise<RoomView>,
    followUp?: (read: HostReadings) => void,
  ): Promise<boolean> {
    if (isBusy.current) return false;
    isBusy.current = true;
    setActing(true);
    setMessage(null);
    const isMade = await show(operation())
      .then((read) => followUp?.(read))
      .then(
        () => true,
        (failure) => {
          setMessage(changeFailureMessage(failure));
          return false;
        },
      );
    isBusy.current = false;
    setActing(false);
    return isMade;
  }

  return {
    room: view?.room ?? null,
    nextAt: view?.next?.startsAt ?? null,
    ...readings,
    message,
    isActing,
    act,
    update: (changes: RoomChanges) => act(() => focusRoomsApi.update(code!, changes)),
    /** A service that does not know such a setting answers as usual, and changes nothing. */
    updateLake(changes: RoomChanges) {
      const before = lakeSettings(readings);
      return act(
        () => focusRoomsApi.update(code!, changes),
        (read) => {
          if (!read.lakeFailure && lakeSettings(read) === before) throw new RoomApiError("not_taken");
        },
      );
    },
    /** What went wrong with one setting says nothing of the next. */
    forgetMessage: () => setMessage(null),
    refresh() {
      setMessage(null);
      load();
    },
  };
}

export type ManagedRoom = ReturnType<typeof useManagedRoom> & { room: RoomView["room"] };
