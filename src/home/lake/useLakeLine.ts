import { useEffect, useEffectEvent, useRef, useState } from "react";
import { serverNow } from "@/rooms/client/roomsClient";
import type { LakeView } from "@/rooms/contract/lake";
import type { LakeModeName } from "@/rooms/contract/vocabulary";
import { startedNow, startedWithCount } from "@/rooms/scene/lakeCompany";
import {
  HOST_WORD_MS,
  type LakeLine,
  lakeLineFor,
  SAMPLE_MS,
  sampleOf,
  STARTED_MS,
  YOU_HERE_MS,
} from "@/rooms/scene/lakeLineFor";

const SAMPLE_PAUSE_MS = 60_000;
/** A line is still fading in when its time would begin. */
const FADE_IN_MS = 800;

interface Passing {
  sample?: boolean;
  started?: string;
  hostWord?: boolean;
  /** So many began together with the user, who has just begun. */
  startedWith?: number;
}

function stayOf({ startedWith, hostWord, sample }: Passing): number {
  if (startedWith) return YOU_HERE_MS;
  return hostWord ? HOST_WORD_MS : sample ? SAMPLE_MS : STARTED_MS;
}

/** The sentence under the timer, with a passing line now and then. */
export function useLakeLine(
  view: LakeView | null,
  mode: LakeModeName,
  placeKey: string | null,
  lit: boolean,
): LakeLine | null {
  const [passing, setPassing] = useState<Passing | null>(null);
  const last = useRef({ placeKey, view: null as LakeView | null, sampledAt: -Infinity });
  const greetedRooms = useRef(new Set<string>());

  const choose = useEffectEvent((read: LakeView): Passing | null => {
    if (last.current.placeKey !== placeKey) last.current = { placeKey, view: null, sampledAt: -Infinity };
    const starter = startedNow(last.current.view, read);
    last.current.view = read;
    const { room } = read;
    if (lit || room?.role === "pending") return null;
    if (room?.announcement && !greetedRooms.current.has(room.code)) {
      greetedRooms.current.add(room.code);
      return { hostWord: true };
    }
    if (starter) return { started: starter.pid };
    if (!sampleOf(read) || Date.now() - last.current.sampledAt < SAMPLE_PAUSE_MS) return null;
    last.current.sampledAt = Date.now();
    return { sample: true };
  });
  useEffect(() => {
    const next = view && choose(view);
    // What a reading raises depends on the clock and on the readings before it.
    // oxlint-disable-next-line react/set-state-in-effect
    if (next) setPassing(next);
  }, [view]);
  useEffect(() => {
    if (!passing) return;
    const timer = setTimeout(() => setPassing(null), FADE_IN_MS + stayOf(passing));
    return () => clearTimeout(timer);
  }, [passing]);

  // A light that is lit before the lake has been read was only restored.
  const isWaiting = view !== null && !lit;
  const wasWaiting = useRef(false);
  const welcome = useEffectEvent(() => {
    const startedWith = startedWithCount(view, serverNow() - (view?.serverNow ?? 0));
    if (startedWith > 0) setPassing({ startedWith });
  });
  useEffect(() => {
    if (wasWaiting.current && lit) welcome();
    wasWaiting.current = isWaiting;
  }, [isWaiting, lit]);

  if (lit && view && passing?.startedWith) return { kind: "youHere", startedWith: passing.startedWith };
  return lakeLineFor({ view, mode, lit, ...passing });
}
