import type { LakeSlot, Point } from "@/rooms/geometry/lakeSlot";

/** From a person's id to the id of their slot. */
export type Seating = ReadonlyMap<string, string>;
export const NO_SEATING: Seating = new Map();

interface Homes {
  /** The seats that people of a room had first today. */
  seats?: Seating;
  hostSlotId?: string | null;
  hostPids?: ReadonlySet<string>;
}

/** People keep their places from one reading to the next, in whatever order the service lists them. */
export function assignNearSlots(
  people: readonly { pid: string }[],
  slots: readonly LakeSlot[],
  previous: Seating,
  max: number,
  { seats = NO_SEATING, hostSlotId = null, hostPids }: Homes = {},
): Seating {
  const ids = slots.map((slot) => slot.id);
  const valid = (id: string | undefined) => (id !== undefined && ids.includes(id) ? id : null);
  const homeOf = (pid: string) => valid(hostSlotId && hostPids?.has(pid) ? hostSlotId : seats.get(pid));
  const lastOf = (pid: string) => valid(previous.get(pid));
  const isKeeper = (pid: string) => Boolean(lastOf(pid) ?? homeOf(pid));
  const pids = [...new Set(people.map((person) => person.pid))];
  const chosen = [...pids.filter(isKeeper), ...pids.filter((pid) => !isKeeper(pid))].slice(
    0,
    Math.max(0, Math.min(max, ids.length)),
  );

  const assignment = new Map<string, string>();
  const taken = new Set<string>();
  function seat(pid: string, id: string | null | undefined) {
    if (!id || assignment.has(pid) || taken.has(id)) return;
    assignment.set(pid, id);
    taken.add(id);
  }
  for (const pid of chosen) {
    const home = homeOf(pid);
    const holder = chosen.find((other) => lastOf(other) === home) ?? pid;
    if (holder === pid) seat(pid, home);
  }
  for (const pid of chosen) seat(pid, lastOf(pid));

  // Fresh places go first, then those just left, and last the seats of people who may come back.
  const ofAbsent = (seating: Seating) =>
    [...seating].filter(([pid]) => !assignment.has(pid)).map(([, id]) => id);
  const vacated = ofAbsent(previous);
  const remembered = [...ofAbsent(seats), hostSlotId];
  const rank = (id: string) => (remembered.includes(id) ? 2 : vacated.includes(id) ? 1 : 0);
  const free = [0, 1, 2].flatMap((wanted) => ids.filter((id) => !taken.has(id) && rank(id) === wanted));
  for (const pid of chosen) if (!assignment.has(pid)) seat(pid, free.shift());
  return assignment;
}

/** A seat once given stays that person's. */
export function rememberSeats(seats: Seating, assignment: Seating): Seating {
  const next = new Map(seats);
  const given = new Set(seats.values());
  for (const [pid, id] of assignment) {
    if (next.has(pid) || given.has(id)) continue;
    next.set(pid, id);
    given.add(id);
  }
  return next;
}

/** The host sits nearest to the room's landmark. */
export function hostSlotFor(landmark: Point | null, slots: readonly LakeSlot[]): string | null {
  if (!landmark || slots.length === 0) return null;
  const distance = ({ x, y }: Point) => Math.hypot(x - landmark.x, y - landmark.y);
  return slots.reduce((nearest, slot) => (distance(slot) < distance(nearest) ? slot : nearest)).id;
}
