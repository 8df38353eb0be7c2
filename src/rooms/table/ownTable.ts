import { createSignal } from "@/core/state/signal";
import { code } from "@/rooms/contract/checks";
import { record, time } from "@/rooms/contract/readers";
import { parsePlan } from "@/rooms/contract/schedule";

/** A session at whose table one may sit. */
export type TableSession = ReturnType<typeof parseTableSession>;
export const parseTableSession = record({ code, plan: parsePlan, startsAt: time });

/** Where the user sits; the table shows while it is open. */
export const ownTable = createSignal<{ session: TableSession; isOpen: boolean } | null>(null);
