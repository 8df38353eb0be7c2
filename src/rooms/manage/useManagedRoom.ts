import { useEffect, useEffectEvent, useRef, useState } from "react";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { RoomDetails, RoomView } from "@/rooms/contract/roomView";
import { roomErrorMessage, roomFailureMessage } from "@/rooms/labels/roomErrorMessage";
import { useFocusRooms } from "@/rooms/service/FocusRoomsProvider";

/** One room for its host, and the one change to it that may run at a time. */
export function useManagedRoom(firstCode: string | null) {
  const { lakeRoom, enterRoom, forgetRoom } = useFocusRooms();
  const [room, setRoom] = useState<RoomDetails | null>(null);
  const [message, setMessage] = useState(firstCode ? null : roomErrorMessage("invalid"));
  const [isActing, setActing] = useState(false);
  const isBusy = useRef(false);
  const code = room?.code ?? firstCode;

  function show({ room: changed }: RoomView) {
    setRoom(changed);
    if (!lakeRoom || lakeRoom.code !== code) return;
    if (changed.archived) forgetRoom(changed.code);
    // Under the old code the host would be thrown out of their own room.
    else if (changed.code !== code || changed.name !== lakeRoom.name) enterRoom(changed);
  }

  async function read() {
    if (code) await focusRoomsApi.get(code).then(show, (failure) => setMessage(roomFailureMessage(failure)));
  }
  const readFirst = useEffectEvent(() => void read());
  useEffect(() => readFirst(), []);

  /** True when the change was made. */
  async function act(operation: () => Promise<RoomView>): Promise<boolean> {
    if (isBusy.current) return false;
    isBusy.current = true;
    setActing(true);
    setMessage(null);
    const view = await operation().catch((failure) => setMessage(roomFailureMessage(failure)));
    if (view) show(view);
    isBusy.current = false;
    setActing(false);
    return Boolean(view);
  }

  function refresh() {
    setMessage(null);
    void read();
  }
  return { room, message, isActing, act, refresh };
}

export type ManagedRoom = ReturnType<typeof useManagedRoom> & { room: RoomDetails };
