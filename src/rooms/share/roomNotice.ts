import { createSignal } from "@/core/state/signal";

interface RoomNotice {
  text: string;
  action?: { label: string; onPress(): void };
}

/** A short word about the lake or a room. The home screen shows it, so it outlasts the dialog that it comes from. */
export const roomNotice = createSignal<RoomNotice | null>(null);

export function tellOfRooms(text: string | null, action?: RoomNotice["action"]): void {
  if (text) roomNotice.set({ text, action });
}
