import { createSignal } from "@/core/state/signal";

/** A short word about the lake or a room. The home screen shows it, so it outlasts the dialog that it comes from. */
export const roomNotice = createSignal<string | null>(null);

export function tellOfRooms(text: string | null): void {
  if (text) roomNotice.set(text);
}
