/*
 * Turns a goal's seconds into a text, a reached flag and a share from 0 to 1.
 */
import { clamp } from "@/core/clamp";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeRoomGoal } from "@/rooms/contract/lake";

export function goalProgress({ hours, doneSeconds }: LakeRoomGoal) {
  const { goalLine, goalReached } = focusRoomsStrings.lake;
  // Only full hours count here, while the share grows with each second.
  const doneHours = Math.floor(Math.max(0, doneSeconds) / 3600);
  const reached = doneHours >= hours;
  const text = reached ? goalReached(hours) : goalLine(hours, doneHours);
  return { reached, share: clamp(doneSeconds / (hours * 3600), 0, 1), text };
}
