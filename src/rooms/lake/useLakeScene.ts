import { useEffect, useState } from "react";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { useToday } from "@/core/time/useToday";
import type { LakeView } from "@/rooms/contract/lake";
import { buildLakeGeometry } from "@/rooms/geometry/buildLakeGeometry";
import { NO_SEATING, type Seating } from "@/rooms/scene/assignNearSlots";
import { buildLakeScene, type LakeScene } from "@/rooms/scene/buildLakeScene";
import type { LakeLayer } from "./lakeLayer";

const MOST_LABELLED_TRACES = 4;

/** The seats of each room on each day; they outlast a visit to another place. */
const roomSeats = new Map<string, Seating>();

/** The people of the reading on the places of the stage, each where they stood before. */
export function useLakeScene({ mode, placeKey, view, stage }: LakeLayer): LakeScene {
  const today = useToday();
  // Every arrangement has its own places: back from a focus, people stand where they stood before it.
  const key = `${placeKey} ${today} ${stage.front ? "islet" : stage.shore ? "shore" : "water"}`;
  const [memory, setMemory] = useState({
    key,
    previous: NO_SEATING,
    seats: roomSeats.get(key) ?? NO_SEATING,
  });
  const { previous, seats } =
    memory.key === key ? memory : { previous: NO_SEATING, seats: roomSeats.get(key) };

  // In a single row a landmark would take the places of most people; the sign names the room there.
  const roomName = stage.shore ? null : (view?.room?.name ?? null);
  const geometry = buildLakeGeometry({ ...stage, roomName, fillsGaps: true });
  const scene = buildLakeScene({ view, mode, geometry, previous, seats, traceLabels: traceLabels(view) });

  const isSame =
    scene.assignment.size === previous.size &&
    [...previous].every(([pid, id]) => scene.assignment.get(pid) === id);
  if (view && (memory.key !== key || !isSame))
    setMemory({ key, previous: scene.assignment, seats: scene.seats });
  useEffect(() => {
    if (memory.seats.size > 0) roomSeats.set(memory.key, memory.seats);
  }, [memory]);
  return scene;
}

function traceLabels(view: LakeView | null): string[] {
  if (!view) return [];
  const { traceToday } = focusRoomsStrings;
  const labels = view.room
    ? view.room.today.map(({ title, focusedSeconds }) => traceToday(title, focusedSeconds))
    : view.traces.recent.map(({ title, minutes }) => traceToday(title, minutes * 60));
  return labels.slice(0, MOST_LABELLED_TRACES);
}
