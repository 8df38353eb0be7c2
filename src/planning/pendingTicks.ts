import { asArray, asBoolean, asFields, asString } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import type { Intentions } from "@/intentions/store/intentions";
import { findState, type OccurrenceAddress } from "./model/occurrenceStates";
import type { Planning } from "./planningStore";

/** A tick, or its taking back, that the focus path of its intention has still to follow. */
interface PendingTick extends OccurrenceAddress {
  pathId: string;
  isDone: boolean;
}

type Paths = Pick<Intentions, "updateIntentionPathStatus">;

const record = createRecord<PendingTick[]>({
  key: "@ostrel/planning/pending-ticks/v1",
  empty: () => [],
  isEmpty: (ticks) => ticks.length === 0,
  parse: (stored) => asArray(stored)?.filter(isPendingTick) ?? null,
});

function isPendingTick(value: unknown): value is PendingTick {
  const { pathId, intentionId, isDone } = asFields(value) ?? {};
  return asString(pathId) !== null && asString(intentionId) !== null && asBoolean(isDone) !== null;
}

const without = (ticks: PendingTick[], { pathId }: PendingTick) =>
  ticks.filter((other) => other.pathId !== pathId);

export function followTick({ pathId, isDone }: PendingTick, paths: Paths): Promise<void> {
  return paths.updateIntentionPathStatus({
    pathId,
    status: isDone ? "completed" : "ongoing",
    nextStep: null,
  });
}

/**
 * The plan and the paths are two databases. Noted beforehand, a tick that the end of the app parts
 * from its path is finished at the next start. A note that cannot be stored holds no tick up.
 */
export async function withPendingTick<T>(tick: PendingTick, write: () => Promise<T>): Promise<T> {
  await record.update((ticks) => [...without(ticks, tick), tick]).catch(() => undefined);
  try {
    return await write();
  } finally {
    await record.update((ticks) => without(ticks, tick)).catch(() => undefined);
  }
}

/** The plan decides: a tick that never reached it is forgotten. */
export async function finishPendingTicks(planning: Pick<Planning, "getLatestData">, paths: Paths) {
  for (const tick of await record.read()) {
    const state = findState(planning.getLatestData(), tick);
    if (state?.status === (tick.isDone ? "completed" : "open")) await followTick(tick, paths);
    await record.update((ticks) => without(ticks, tick));
  }
}
