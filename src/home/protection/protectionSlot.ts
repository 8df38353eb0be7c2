import type { ReactNode } from "react";
import type { GestureResponderEvent } from "react-native";
import { createSignal } from "@/core/state/signal";

interface ProtectionSlot {
  label: string;
  draw(look: { compact: boolean; onDarkSurface: boolean; maxWidth: number }): ReactNode;
  /** Whether a point of the page lies on the segment. */
  covers(pageX: number, pageY: number): boolean;
  press(): void;
}

/** The dial's segment of protection. Empty on a device that cannot block apps, which never loads its code. */
export const protectionSlot = createSignal<ProtectionSlot | null>(null);

/** For the surfaces that lie over the segment in quiet focus: hands it a tap that was meant for it. */
export function passTapToProtection(event: GestureResponderEvent | undefined): boolean {
  const slot = protectionSlot.get();
  if (!event?.nativeEvent || !slot?.covers(event.nativeEvent.pageX, event.nativeEvent.pageY)) return false;
  slot.press();
  return true;
}
