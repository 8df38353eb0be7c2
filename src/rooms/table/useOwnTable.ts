import { useEffect } from "react";
import { useSignal } from "@/core/state/signal";
import { sessionDurationMs } from "@/rooms/client/roomClock";
import { serverNow } from "@/rooms/client/roomsClient";
import { lakePlaceKey } from "@/rooms/presence/lakePlaceKey";
import { roomStorage } from "@/rooms/service/roomStorage";
import { ownTable } from "./ownTable";

/** The user's table at one place. Whoever leaves that gets up; a restart in the middle of the session does not count. */
export function useOwnTable(placeKey: string) {
  useEffect(() => {
    let isHere = true;
    async function sitDownAgain() {
      const session = await roomStorage.table.read();
      if (!session || !isHere || ownTable.get() || lakePlaceKey("room", session.code) !== placeKey) return;
      const endsAt = session.startsAt + sessionDurationMs(session.plan);
      if (serverNow() < endsAt) ownTable.set({ session, isOpen: false });
    }
    sitDownAgain().catch(() => undefined);
    return () => {
      isHere = false;
      ownTable.set(null);
    };
  }, [placeKey]);
  return useSignal(ownTable);
}
