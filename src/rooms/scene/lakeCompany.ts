import type { LakePerson, LakeRoom, LakeView } from "@/rooms/contract/lake";

const STARTED_WITH_MS = 180_000;

export interface RoomRoster {
  name: string;
  /** The user waits for the host's approval, and sees nobody. */
  pending: boolean;
  focusing: LakePerson[];
  resting: LakePerson[];
  /** In the room, but not listed. */
  more: number;
}

/** The service may list the user among the people near. */
export function othersNear(view: LakeView | null): LakePerson[] {
  return view?.near.filter((person) => person.pid !== view.self.pid) ?? [];
}

export function othersOnLake({ totalNow, self }: LakeView): number {
  return Math.max(0, totalNow - (self.sessionId ? 1 : 0));
}

export function focusingAround(view: LakeView | null): number {
  return othersNear(view).filter((person) => person.state === "focus").length;
}

/** Until the lake has been read with the user on it, those who began in the last minutes count. */
export function startedWithCount(view: LakeView | null, elapsedMs: number): number {
  return othersNear(view).filter(({ startedWithYou, seconds }) =>
    view?.self.sessionId
      ? startedWithYou
      : seconds !== null && seconds * 1000 + Math.max(0, elapsedMs) <= STARTED_WITH_MS,
  ).length;
}

export function roomRoster(
  room: Pick<LakeRoom, "name" | "role" | "liveCount">,
  people: readonly LakePerson[],
  ownPid: string | null,
  selfPresent: boolean,
): RoomRoster {
  const pending = room.role === "pending";
  const listed = pending ? [] : people.filter((person) => person.pid !== ownPid);
  return {
    name: room.name,
    pending,
    focusing: listed.filter((person) => person.state === "focus"),
    resting: listed.filter((person) => person.state !== "focus"),
    more: pending ? 0 : Math.max(0, (room.liveCount ?? 0) - listed.length - (selfPresent ? 1 : 0)),
  };
}

/** Somebody who has appeared since the last reading and has only just begun. */
export function startedNow(previous: LakeView | null, current: LakeView | null): LakePerson | null {
  if (!previous) return null;
  const isNew = ({ pid }: LakePerson) => !previous.near.some((person) => person.pid === pid);
  return (
    othersNear(current).find((person) => isNew(person) && person.state === "focus" && person.minutes < 1) ??
    null
  );
}

/** Hidden people still count, far away. The same view comes back when it holds none of them. */
export function withoutHiddenPeople(view: LakeView | null, hidden: ReadonlySet<string>): LakeView | null {
  if (!view) return null;
  const isShown = ({ pid }: { pid: string }) => !hidden.has(pid);
  const { room, horizon } = view;
  if (view.near.every(isShown) && (!room || room.today.every(isShown))) return view;
  const near = view.near.filter(isShown);
  return {
    ...view,
    near,
    horizon: { ...horizon, count: horizon.count + view.near.length - near.length },
    room: room && { ...room, today: room.today.filter(isShown) },
  };
}
