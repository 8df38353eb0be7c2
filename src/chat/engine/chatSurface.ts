import { emptyRound, type FocusCompanionControls } from "@/companion/store/chatShare";
import { createSignal } from "@/core/state/signal";

export type ChatSurface = ReturnType<typeof createChatSurface>;

/** What the screens tell the chat. It is kept from the start, while the chat's own code comes later. */
export function createChatSurface() {
  return {
    round: createSignal(emptyRound),
    place: createSignal({
      focus: false,
      resume: undefined as (() => void) | undefined,
      focusCompanion: null as FocusCompanionControls | null,
      scope: null as string | null,
    }),
  };
}
