import { useEffect, useState } from "react";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { NamedRoom } from "@/rooms/service/lakeMode";

const COUNTS_REFRESH_MS = 15_000;

export interface ListedRoom extends NamedRoom {
  lakeCount: number | null;
  role?: string | null;
  archived?: boolean;
}

/** Each is null when it could not be read. */
interface RoomLists {
  official: ListedRoom[] | null;
  own: ListedRoom[] | null;
}

async function readLists(hasIdentity: boolean): Promise<RoomLists> {
  const roomsOf = (answer: Promise<{ rooms: ListedRoom[] }>) =>
    answer.then(
      ({ rooms }) => rooms,
      () => null,
    );
  // Asking for one's own rooms would make an identity.
  const [official, own] = await Promise.all([
    roomsOf(focusRoomsApi.directory()),
    hasIdentity ? roomsOf(focusRoomsApi.mine()) : [],
  ]);
  return { official, own };
}

/** Adds no room: a row must not slip under the finger. */
function withCounts(shown: ListedRoom[] | null, fresh: ListedRoom[] | null): ListedRoom[] | null {
  if (!shown) return null;
  if (!fresh) return shown.map((room) => ({ ...room, lakeCount: null }));
  return shown.flatMap(({ code }) => fresh.find((room) => room.code === code) ?? []);
}

/** The official rooms and the user's own, with their counts kept current; null while they load. */
export function useRoomLists(hasIdentity: boolean): [lists: RoomLists | null, reload: () => void] {
  const [lists, setLists] = useState<RoomLists | null>(null);
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    let isStopped = false;
    let isReading = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    async function read(isFirst: boolean) {
      clearTimeout(timer);
      if (isReading || (!isFirst && getAppActivity() !== "active")) return;
      isReading = true;
      const fresh = await readLists(hasIdentity);
      isReading = false;
      if (isStopped) return;
      setLists((shown) =>
        isFirst || !shown
          ? fresh
          : { official: withCounts(shown.official, fresh.official), own: withCounts(shown.own, fresh.own) },
      );
      timer = setTimeout(() => void read(false), COUNTS_REFRESH_MS);
    }
    void read(true);
    const stopListening = onAppActivityChange(() => void read(false));
    return () => {
      isStopped = true;
      clearTimeout(timer);
      stopListening();
    };
  }, [attempt, hasIdentity]);

  function reload() {
    setLists(null);
    setAttempt(attempt + 1);
  }
  return [lists, reload];
}
