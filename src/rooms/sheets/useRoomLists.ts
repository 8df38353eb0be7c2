import { useEffect, useState } from "react";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { RoomCard } from "@/rooms/contract/roomLists";
import type { NamedRoom } from "@/rooms/service/lakeMode";

const COUNTS_REFRESH_MS = 15_000;

/** Not every list tells everything of its rooms. */
export interface ListedRoom extends NamedRoom, Partial<Omit<RoomCard, keyof NamedRoom | "phase">> {
  lakeCount: number | null;
  nextAt?: number | null;
  askedAt?: number;
}

interface RoomLists {
  /** Each is null when it could not be read. */
  official: ListedRoom[] | null;
  own: ListedRoom[] | null;
  /** Rooms of strangers: those that are listed, or for someone unknown those where a session runs. */
  found: ListedRoom[] | null;
  isKnown: boolean;
}

/** Asking for one's own rooms, or for all that are listed, would make an identity. */
async function readLists(isKnown: boolean): Promise<RoomLists> {
  const askedAt = Date.now();
  const orNull = <T>(answer: Promise<T>) => answer.catch(() => null);
  const [directory, mine, found] = await Promise.all([
    orNull(focusRoomsApi.directory()),
    isKnown ? orNull(focusRoomsApi.mine()) : { rooms: [] },
    isKnown ? orNull(focusRoomsApi.discover()) : orNull(focusRoomsApi.live()),
  ]);
  const cards = found && "official" in found ? found.official : [];
  return {
    official:
      directory?.rooms.map((room) => ({ ...cards.find(({ code }) => code === room.code), ...room })) ?? null,
    own: mine?.rooms ?? null,
    found: found?.rooms.map((room) => ({ lakeCount: null, iRsvped: false, ...room, askedAt })) ?? null,
    isKnown,
  };
}

/** Adds no room: a row must not slip under the finger. */
function withCounts(shown: ListedRoom[] | null, fresh: ListedRoom[] | null): ListedRoom[] | null {
  if (!shown) return null;
  if (!fresh) return shown.map((room) => ({ ...room, lakeCount: null }));
  return shown.flatMap(({ code }) => fresh.find((room) => room.code === code) ?? []);
}

/** The official rooms, the user's own and those of strangers, kept current; null while they load. */
export function useRoomLists(isKnown: boolean): [lists: RoomLists | null, reload: () => void] {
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
      const fresh = await readLists(isKnown);
      isReading = false;
      if (isStopped) return;
      setLists((shown) =>
        isFirst || !shown
          ? fresh
          : {
              official: withCounts(shown.official, fresh.official),
              own: withCounts(shown.own, fresh.own),
              found: withCounts(shown.found, fresh.found),
              isKnown,
            },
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
  }, [attempt, isKnown]);

  function reload() {
    setLists(null);
    setAttempt(attempt + 1);
  }
  return [lists, reload];
}
