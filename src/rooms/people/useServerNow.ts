import { useEffect, useState } from "react";
import { LOBBY_MS } from "@/rooms/client/roomClock";
import { serverNow } from "@/rooms/client/roomsClient";

const MINUTE_MS = 60_000;

/** The service's time: by the second while a session is about to start, else by the minute. */
export function useServerNow(startsAt: number | null | undefined): number {
  const [now, setNow] = useState(serverNow);
  const left = startsAt ? startsAt - now : 0;
  const isCountingDown = left > 0 && left <= LOBBY_MS + MINUTE_MS;
  useEffect(() => {
    const timer = setInterval(() => setNow(serverNow()), isCountingDown ? 1000 : MINUTE_MS);
    return () => clearInterval(timer);
  }, [isCountingDown]);
  return now;
}
