import { createSignal } from "@/core/state/signal";

interface RoomNotice {
  text: string;
  action?: { label: string; onPress(): void };
  /** Milliseconds that it stays; without them as long as others do. */
  duration?: number;
}

/** For whoever focuses: they look up only now and then. */
export const LASTING_NOTICE_MS = 60_000;

/** A short word about the lake or a room. The home screen shows it, so it outlasts the dialog that it comes from. */
export const roomNotice = createSignal<RoomNotice | null>(null);

export function tellOfRooms(text: string | null, more?: Omit<RoomNotice, "text">): void {
  if (text) roomNotice.set({ text, ...more });
}
