/*
 * Gives a view the shared help voice in the shape of an ordinary CompanionVoice. Each use of the
 * hook gets its own owner symbol, which the store records when a line starts and compares before
 * it stops one. Without a store nothing plays, and the voice reads as muted and not ready.
 */
import { useEffect, useState } from "react";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";
import { createSignal, useSignal } from "@/core/state/signal";
import type { WylaHelpStore } from "./helpStore";
import { useWylaHelpStore } from "./WylaHelpProvider";

const NO_VOICE = createSignal<ReturnType<WylaHelpStore["get"]>>({ voice: null, owner: null });

function createShare(store: WylaHelpStore | null) {
  const owner = Symbol("help voice");
  const play: CompanionVoice["play"] = (...line) => store?.play(owner, ...line) ?? false;
  const stop = () => store?.stop(owner);
  const toggle: CompanionVoice["toggle"] = (line) => {
    const now = store?.get();
    // The owner stays recorded after its line has ended, so `active` is needed too; without it a
    // second tap would stop nothing instead of playing again.
    if (now?.owner === owner && now.voice?.active) stop();
    else play(line);
  };
  return { owner, operations: { play, stop, toggle, toggleMuted: () => store?.toggleMuted() } };
}

/** One view's share of the common voice: it tells of that view's own lines only, and stops no other. */
export function useWylaHelpVoice(store: WylaHelpStore | null): CompanionVoice {
  // Made once, because a new symbol would leave a playing line with an owner that no view can
  // stop.
  const [share] = useState(() => createShare(store));
  const { voice, owner } = useSignal(store ?? NO_VOICE);
  useEffect(() => () => share.operations.stop(), [share]);
  // What concerns a single line is reported only to its owner; muting and readiness hold for all
  // views.
  const own = owner === share.owner ? voice : null;
  return {
    ...share.operations,
    muted: voice?.muted ?? true,
    ready: voice?.ready ?? false,
    automaticReady: voice?.automaticReady ?? false,
    saveFailed: voice?.saveFailed ?? false,
    guidedPlaying: voice?.guidedPlaying ?? false,
    screenReader: voice?.screenReader ?? true,
    active: own?.active ?? false,
    speaking: own?.speaking ?? false,
    pending: own?.pending ?? false,
    lowVolume: own?.lowVolume ?? false,
    failed: own?.failed ?? false,
  };
}

/** Whoever's line it is. */
export function useWylaRecordedLowVolume(): boolean {
  return useSignal(useWylaHelpStore() ?? NO_VOICE, ({ voice }) => voice?.lowVolume ?? false);
}
