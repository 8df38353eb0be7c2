import { useEffect, useEffectEvent, useRef } from "react";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { LakeRoom } from "@/rooms/contract/lake";

/** Asks the host to let the user in, where coming to the room is not enough. A request that fails is made again with the next reading. */
export function useAccessRequest(room: LakeRoom | null, onAsked: () => void): void {
  const askedFor = useRef<string | null>(null);
  const ask = useEffectEvent(async (code: string) => {
    if (askedFor.current === code) return;
    askedFor.current = code;
    await focusRoomsApi.requestAccess(code).then(onAsked, () => (askedFor.current = null));
  });
  useEffect(() => {
    const isClosed = room?.access === "approval" || room?.locked;
    if (isClosed && room.role === "guest") void ask(room.code);
  }, [room]);
}
