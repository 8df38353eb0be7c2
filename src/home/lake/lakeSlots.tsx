/*
 * Gives the home screen its places for the lake: one loads the lake itself, the other two draw
 * what it has put into homeLakeParts. Those two render nothing while their entry is null, as it is
 * before the lake mounts.
 */
import { lazyPart } from "@/core/launch/lazyPart";
import { useSignal } from "@/core/state/signal";
import { homeLakeParts } from "./homeLakeParts";

const LakeModeSelector = lazyPart(() => import("@/rooms/lake/LakeModeSelector"), "LakeModeSelector");
const LakeSessionEnding = lazyPart(() => import("@/rooms/lake/LakeSessionEnding"), "LakeSessionEnding");

export const LakeSlot = lazyPart(() => import("./HomeLake"), "HomeLake");

export function LakeSelectorSlot() {
  const selector = useSignal(homeLakeParts, (parts) => parts.selector);
  return selector ? <LakeModeSelector {...selector} /> : null;
}

export function LakeEndingSlot() {
  const ending = useSignal(homeLakeParts, (parts) => parts.sessionEnding);
  return ending ? <LakeSessionEnding {...ending} /> : null;
}
