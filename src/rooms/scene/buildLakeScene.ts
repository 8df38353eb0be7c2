/*
 * Turns one reading of the lake into what a frame shows: who sits in which slot, the room's
 * landmark, the lights on the horizon and the traces of earlier focus. Slots covered by the
 * landmark or the user are removed first, and those left are offered to assignNearSlots. Nothing
 * is stored here: the caller keeps assignment and seats and passes them to the next call, or
 * people lose their places.
 */
import { clamp } from "@/core/clamp";
import type { LakeHorizon, LakePerson, LakeView } from "@/rooms/contract/lake";
import type { PresenceMode } from "@/rooms/contract/vocabulary";
import type { LakeGeometry } from "@/rooms/geometry/buildLakeGeometry";
import type { LakeSlot } from "@/rooms/geometry/lakeSlot";
import type { LandmarkSlot } from "@/rooms/geometry/landmarkPlaces";
import { assignNearSlots, hostSlotFor, NO_SEATING, rememberSeats, type Seating } from "./assignNearSlots";
import { othersNear } from "./lakeCompany";

export const MAX_NEAR = { together: 6, room: 8 } as const;
const MAX_TRACE_LIGHTS = 12;
const HORIZON_SPRITES_BY_DENSITY = [0, 5, 10, 18, 28, 40];

export interface PlacedPerson {
  person: LakePerson;
  slot: LakeSlot;
}

export interface PlacedLandmark {
  code: string;
  name: string;
  /** The user included. */
  presentCount: number;
  slot: LandmarkSlot;
}

/** Somebody who focused here earlier: with a label on the water, without one on the horizon. */
export interface TraceLight {
  key: string;
  slot: LakeSlot;
  label: string | null;
  faint: number;
}

export interface LakeScene {
  near: PlacedPerson[];
  self: LakeSlot | null;
  landmark: PlacedLandmark | null;
  horizon: LakeSlot[];
  traces: TraceLight[];
  /** Both are handed back with the next reading, as `previous` and `seats`. */
  assignment: Seating;
  seats: Seating;
}

interface Options {
  view: LakeView | null;
  mode: PresenceMode;
  geometry: LakeGeometry;
  previous: Seating;
  seats?: Seating;
  traceLabels?: readonly (string | null)[];
  selfShown?: boolean;
}

/** Gives the places of a frame to the people of a reading. */
export function buildLakeScene(options: Options): LakeScene {
  const { view, mode, geometry, previous, seats = NO_SEATING, traceLabels = [], selfShown = true } = options;
  const { self } = geometry;
  // Without a reading both seatings come back empty, so places held before are forgotten if this
  // result is handed on.
  if (!view)
    return {
      near: [],
      self,
      landmark: null,
      horizon: [],
      traces: [],
      assignment: NO_SEATING,
      seats: NO_SEATING,
    };

  const room = mode === "room" ? view.room : null;
  const others = othersNear(view);
  // The user is the + 1. liveCount can exceed the listed people, and null counts as 0: three
  // others with a liveCount of 2 give 4.
  const presentCount = Math.max(others.length + 1, room?.liveCount ?? 0);
  const landmark = room &&
    geometry.landmark && { code: room.code, name: room.name, presentCount, slot: geometry.landmark };
  const covered = [
    ...(landmark ? geometry.landmarkConflicts : []),
    ...(selfShown ? geometry.selfConflicts : []),
  ];
  const free = geometry.near.filter((slot) => !covered.includes(slot.id));
  // A few people gather at the front of the ring.
  const isRing = free.every((slot) => slot.id.startsWith("ring"));
  // Three people are offered only the first three ring slots, so none of them can land further
  // along. Other layouts offer all the free slots.
  const offered = isRing ? free.slice(0, Math.min(others.length, MAX_NEAR[mode])) : free;
  const homes = room && {
    seats,
    hostSlotId: hostSlotFor(landmark?.slot ?? null, free),
    hostPids: new Set(others.filter((person) => person.host).map((person) => person.pid)),
  };
  const assignment = assignNearSlots(others, offered, previous, MAX_NEAR[mode], homes ?? {});
  // The assignment is keyed by pid, so a person listed twice would be drawn twice in one slot;
  // only the first entry is kept. Whoever got no slot drops out here.
  const near = others.flatMap((person, index) => {
    const slot = free.find(({ id }) => id === assignment.get(person.pid));
    return slot && others.findIndex(({ pid }) => pid === person.pid) === index ? [{ person, slot }] : [];
  });
  const traceCount = room ? room.today.length : Math.max(view.traces.finished24h, view.traces.recent.length);
  return {
    near,
    self,
    landmark,
    horizon: geometry.horizon.slice(0, horizonSpriteCount(view.horizon)),
    traces: near.length > 0 ? [] : placeTraces(traceCount, traceLabels, free, geometry.horizon),
    assignment,
    seats: room ? rememberSeats(seats, assignment) : NO_SEATING,
  };
}

function placeTraces(
  count: number,
  labels: readonly (string | null)[],
  free: LakeSlot[],
  horizon: LakeSlot[],
) {
  // A null label still uses up a slot on the water. With fewer slots than labels the later labels
  // are lost, and the horizon makes up the count.
  const onWater = free
    .filter((slot) => !slot.shore)
    .slice(0, labels.length)
    .map((slot, index) => ({ slot, label: labels[index] ?? null, faint: 1 }));
  // Traces fill the horizon from its end because the horizon sprites fill it from the start. The
  // two overlap only when together they outnumber the slots.
  const farAway = horizon.toReversed().map((slot) => ({ slot, label: null, faint: 0.6 }));
  return [...onWater, ...farAway]
    .slice(0, Math.min(count, MAX_TRACE_LIGHTS))
    .map((trace, index) => ({ key: `t${index}`, ...trace }));
}

/**
 * Density sets the cap and the count fills it: a count of 7.9 at density 1 gives 5, and 3 at
 * density 2 gives 3. A count that is not finite gives 0.
 */
export function horizonSpriteCount({ count, density }: LakeHorizon): number {
  const most = HORIZON_SPRITES_BY_DENSITY[clamp(Math.round(density), 0, 5)] ?? 0;
  return Number.isFinite(count) ? clamp(Math.floor(count), 0, most) : 0;
}

/**
 * Counts the limits that are exceeded, so a limit itself belongs to the lower step: 6 gives 1, 7
 * gives 2, and above 600 gives 5, the last index of the sprite table.
 */
export function densityForCount(count: number): number {
  return [0, 6, 30, 120, 600].filter((most) => count > most).length;
}
