import { createSignal } from "@/core/state/signal";
import type { RoomPlan } from "@/rooms/contract/schedule";

/** A session at whose table one may sit. */
export interface TableSession {
  code: string;
  startsAt: number;
  plan: RoomPlan;
}

/** Where the user sits; the table shows while it is open. */
export const ownTable = createSignal<{ session: TableSession; isOpen: boolean } | null>(null);
