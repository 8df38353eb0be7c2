import { toLocalDayKey } from "@/core/time/days";
import { minutesOfDay, recordFirstStart } from "./tomorrowAnchor";
import { updateTomorrowAnchorRecord } from "./tomorrowAnchorRecord";

/** Learns when the user's day of focus begins; a start that can't be kept is simply not learned. */
export async function recordAnchorFocusStart(now: number = Date.now()): Promise<void> {
  await updateTomorrowAnchorRecord((record) =>
    recordFirstStart(record, toLocalDayKey(now), minutesOfDay(now)),
  ).catch(() => undefined);
}
