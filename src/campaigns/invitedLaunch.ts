import { createSignal, useSignal } from "@/core/state/signal";

const invited = createSignal(false);

/** An invitation to a room has started this run: no campaign comes up by itself in it. */
export function markInvitedLaunch(): void {
  invited.set(true);
}

export const isInvitedLaunch = invited.get;
export const subscribeInvitedLaunch = invited.subscribe;
export const useInvitedLaunch = (): boolean => useSignal(invited);
