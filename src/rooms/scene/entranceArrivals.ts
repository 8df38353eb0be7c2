/*
 * Works out how each person already on the lake moves to their slot when the user enters: a delay,
 * a duration and a starting offset, keyed by pid. The people come from a built scene, and their
 * order there sets the turns unless one of them is named to lead. entranceMatches tells beforehand
 * whether a view belongs to the place being entered.
 */
import { type CoverTransform, LAKE_VIDEO } from "@/core/background/getCoverTransform";
import type { LakeView } from "@/rooms/contract/lake";
import type { PresenceMode } from "@/rooms/contract/vocabulary";
import { type Point, videoToScreen } from "@/rooms/geometry/lakeSlot";
import { phaseFor } from "@/rooms/geometry/phaseFor";
import type { PlacedPerson } from "./buildLakeScene";

export const LAKE_ENTRANCE = {
  together: { lead: 200, stagger: 110, travel: 1100 },
  room: { lead: 400, stagger: 110, travel: 900 },
  firstTravel: 650,
  kindleMs: 1000,
  fromScale: 0.32,
} as const;

/** When a light sets out, and from where, seen from its slot. */
export interface LakeArrival {
  delay: number;
  duration: number;
  dx: number;
  dy: number;
  scale: number;
}

export function entranceMatches(
  entrance: { mode: string; room?: string | null },
  view: LakeView | null,
): boolean {
  if (!view) return false;
  return entrance.mode === "room" ? view.room?.code === entrance.room : !view.room;
}

/** The people who are there when the user comes in arrive one after another. */
export function entranceArrivals(
  placed: readonly PlacedPerson[],
  mode: PresenceMode,
  transform: CoverTransform,
  origin: Point | null,
  firstPid: string | null = null,
): Map<string, LakeArrival> {
  const { lead, stagger, travel } = LAKE_ENTRANCE[mode];
  // Without a match, as with null, the given order stands and nobody gets the shorter first
  // journey.
  const first = placed.find(({ person }) => person.pid === firstPid);
  const order = first ? [first, ...placed.filter((other) => other !== first)] : placed;
  const mist = videoToScreen({ x: 0, y: LAKE_VIDEO.mistY + 12 }, transform).y;
  const scale = LAKE_ENTRANCE.fromScale;

  // The slot plus (dx, dy) is the starting point. With the mist line at 300, a slot at 420 gets a
  // dy of -120; one at 250 gets 0, so that it does not rise from below its place.
  function startOf({ person, slot }: PlacedPerson) {
    if (mode === "room" && origin) return { dx: origin.x - slot.x, dy: origin.y - slot.y, scale };
    if (slot.shore) return { dx: slot.id.startsWith("shorer") ? 70 : -70, dy: 0, scale: 0.6 };
    return { dx: (phaseFor(person.pid) - 0.5) * slot.size, dy: Math.min(0, mist - slot.y), scale };
  }
  // In a room the third light sets out at 400 + 2 × 110 = 620.
  return new Map(
    order.map((one, turn) => [
      one.person.pid,
      {
        delay: lead + turn * stagger,
        duration: one === first ? LAKE_ENTRANCE.firstTravel : travel,
        ...startOf(one),
      },
    ]),
  );
}
