import { useEffect, useState } from "react";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { LakeRoom } from "@/rooms/contract/lake";
import type { RoomView } from "@/rooms/contract/roomView";

/** All that the service tells of the lake's room; null until it is read. What needs it shows nothing until then. */
export function useRoomView({ code, nextAt }: Pick<LakeRoom, "code" | "nextAt">): RoomView | null {
  const [view, setView] = useState<RoomView | null>(null);
  // A session has begun, or the host has planned another one.
  useEffect(() => {
    const reading = new AbortController();
    focusRoomsApi.get(code, reading.signal).then(
      (fresh) => reading.signal.aborted || setView(fresh),
      () => undefined,
    );
    return () => reading.abort();
  }, [code, nextAt]);
  return view?.room.code === code ? view : null;
}
